/*
 * Provides one shared GameSceneManager through BaseSingleton, adding no members.
 */
namespace GwSystem.GwFrameWork;

public class GameSceneManager : BaseSingleton<GameSceneManager>;
