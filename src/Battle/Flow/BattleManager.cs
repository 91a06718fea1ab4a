using GwSystem.GwFrameWork;

namespace Qov;

public class BattleManager : BaseSingleton<BattleManager>;
