using GwSystem.GwFrameWork;

namespace Qov.dtbattle;

public class BattleProxy : HostedSingleton<BattleProxy>;
