/*
 * Provides one shared GameSceneSetManager through BaseSingleton, adding no members.
 */
namespace Qov;

public class GameSceneSetManager : BaseSingleton<GameSceneSetManager>;
