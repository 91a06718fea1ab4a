/*
 * Provides one shared GameSceneSetManager through BaseSingleton, adding no members.
 */
using GwSystem.GwFrameWork;

namespace Qov;

public class GameSceneSetManager : BaseSingleton<GameSceneSetManager>;
