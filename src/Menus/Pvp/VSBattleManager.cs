using GwSystem.GwFrameWork;

namespace Qov;

public class VSBattleManager : BaseSingleton<VSBattleManager>;
