using GwSystem.GwFrameWork;

namespace Qov;

public class RankingDataManager : HostedSingleton<RankingDataManager>;
