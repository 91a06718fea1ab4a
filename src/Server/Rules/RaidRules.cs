/*
 * Answers the raid requests with what the Call does and knows: start, end and the rescue offer are
 * passed on to it, and the list is gathered from it. The history and reward answers read nothing
 * of a raid.
 */
namespace Qov.Server;

/// <summary>Uninvited guests.</summary>
public static class RaidRules
{
    public static RaidStartResponse raid_start(RaidStartRequest request, Call call) => call.Begin(request);
    public static RaidEndResponse raid_end(RaidEndRequest request, Call call) => call.End(request);

    public static RaidOfferRescueResponse raid_offer_rescue(RaidOfferRescueRequest request, Call call) =>
        new() { status = call.Share(request.offerType) };

    public static RaidListResponse raid_list(RaidListRequest request, Call call)
    {
        // Must come first: user info, teams and the raid below are then read as they stand after
        // it. Without a raid the boss list stays empty.
        call.GiveUpRaid();
        var reply = new RaidListResponse { userInfo = call.UserInfo(), teamInfoList = call.Teams() };
        if (call.Raid() is { } raid)
            reply.raidBossList.Add(new()
            {
                raidStageInfo = call.Stage(raid),
                raidBossInfo = call.Boss(raid),
                subjugateRewardList = [call.ItemSet(call.KindOf(raid).defeat)],
            });
        return reply;
    }

    public static RaidHistoryListResponse raid_history_list(RaidHistoryListRequest request, Call call) =>
        new() { nowDate = ServerDate.Text(call.Now) };

    public static GetRaidRewardResponse get_raid_reward(GetRaidRewardRequest request, Call call) => new() { raidRewardInfo = new() };
}
