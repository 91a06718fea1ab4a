namespace Qov.Server;

/// <summary>Rankings and points of events: empty while none runs.</summary>
public static class EventRules
{
    public static EventPointListResponse point_reward_list(EventPointListRequest request, Call call) => new();

    public static EventClanMemberPointListResponse clan_member_event_point_list(EventClanMemberPointListRequest request, Call call) =>
        new();

    public static RankingListResponse get_event_ranking_list(RankingListRequest request, Call call) => new();

    public static RankingDetailResponse get_event_ranking_detail(RankingDetailRequest request, Call call) =>
        new() { endDate = ServerDate.Text(call.Now.Date), rankingKey = request.rankingKey };

    public static RankingRewardResponse get_event_ranking_reward(RankingRewardRequest request, Call call) => new();
}
