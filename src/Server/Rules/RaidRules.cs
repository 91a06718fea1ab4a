namespace Qov.Server;

/// <summary>No raid runs: one that is begun is over.</summary>
public static class RaidRules
{
    public static RaidStartResponse raid_start(RaidStartRequest request, Call call) => new()
    {
        userInfo = call.UserInfo(),
        enableRaidStart = RaidStartState.Timeout,
        teamInfo = call.Team(call.Player.MainTeam),
        raidStageInfo = new(),
        raidBossInfo = new(),
    };

    public static RaidEndResponse raid_end(RaidEndRequest request, Call call) => new()
    {
        userInfo = call.UserInfo(),
        clearResult = RaidResultType.Timeout,
        raidEventResult = new(),
        raidStageInfo = new(),
        raidBossInfo = new(),
    };

    public static RaidOfferRescueResponse raid_offer_rescue(RaidOfferRescueRequest request, Call call) =>
        new() { result = RaidRescueType.FailedForEscape };

    public static RaidListResponse raid_list(RaidListRequest request, Call call) =>
        new() { userInfo = call.UserInfo(), teamInfoList = call.Teams() };

    public static RaidHistoryListResponse raid_history_list(RaidHistoryListRequest request, Call call) =>
        new() { nowDate = ServerDate.Text(call.Now) };

    public static GetRaidRewardResponse get_raid_reward(GetRaidRewardRequest request, Call call) => new() { raidRewardInfo = new() };
}
