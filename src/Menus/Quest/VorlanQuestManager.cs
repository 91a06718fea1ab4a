/*
 * Derives from HostedSingleton closed over itself, the same base that LuaStateManager uses.
 */
using GwSystem.GwFrameWork;

namespace Qov;

public class VorlanQuestManager : HostedSingleton<VorlanQuestManager>;
