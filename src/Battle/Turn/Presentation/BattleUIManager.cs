using GwSystem.GwFrameWork;

namespace Qov.dtbattle;

public class BattleUIManager : HostedSingleton<BattleUIManager>;
