using GwSystem.GwFrameWork;

namespace Qov;

public class VSBattleSceneManager : HostedSingleton<VSBattleSceneManager>;
