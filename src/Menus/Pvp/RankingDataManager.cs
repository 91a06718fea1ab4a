/*
 * Adds no members of its own; what it offers comes from HostedSingleton.
 */
namespace Qov;

public class RankingDataManager : HostedSingleton<RankingDataManager>;
