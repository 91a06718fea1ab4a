/*
 * Serves the points, rankings and ranking rewards of two kinds of contest: the events of the World
 * and the arena's season. Requests that carry an event id are first matched against the events
 * through Running, and a hit is answered by the event logic of the call or, for rewards, with an
 * empty reply. Without a hit the arena's figures are used, with the season's id serving as the
 * event id.
 */
namespace Qov.Server;

/// <summary>Points and rankings of events.</summary>
public static class EventRules
{
    const string rankingKey = "arena";

    public static EventPointListResponse point_reward_list(EventPointListRequest request, Call call)
    {
        // Events go first; only an id that isn't among them is compared with the arena's season,
        // and a strange one gets an empty reply.
        if (Running(request.eventCampaignId, call) is { } other)
            return call.Steps(other);
        var arena = call.Arena();
        if (request.eventCampaignId != arena.season)
            return new();
        // A step counts as reached when its points are equalled: with 300 points, steps at 100 and
        // 300 get getFlg 1 and one at 500 gets 0.
        return new()
        {
            userEventPoint = arena.points,
            userPointRewardList = [.. call.World.ArenaPoints.Select(step => new EventPointInfo
            {
                necessaryEventPoint = step.points,
                itemSetInfo = call.ItemSet(step.gives),
                getFlg = step.points <= arena.points ? 1 : 0,
            })],
        };
    }

    public static EventClanMemberPointListResponse clan_member_event_point_list(EventClanMemberPointListRequest request, Call call)
    {
        if (call.OwnClan is not { } clan)
            return new() { status = ResponseParameterCode.Status.E_CLAN_NOT_AFFILIATION };
        // No points from MemberPointsOf means that no event is open for them, which is another
        // refusal than having no clan.
        return call.MemberPointsOf(clan) is { } points ? new() { clanMemberList = points }
            : new() { status = ResponseParameterCode.Status.E_EVENT_NOT_OPEN };
    }

    /// <summary>
    /// Goes by the id alone and looks at no dates; null sends the callers on to the arena.
    /// </summary>
    static Event? Running(string id, Call call) => call.World.Events.FirstOrDefault(running => running.eventCampaignId == id);

    public static RankingListResponse get_event_ranking_list(RankingListRequest request, Call call) => new()
    {
        eventList =
        [
            .. call.EventRankings(),
            new()
            {
                eventCampaignId = Season.At(call.Now).Id,
                order = 1,
                rankingList =
                [
                    new()
                    {
                        type = RankingType.Personal,
                        eventType = RankingEventType.Pvp,
                        rankingKey = rankingKey,
                        rankingName = "Arena_Ranking",
                        order = 1,
                    },
                ],
            },
        ],
    };

    /// <summary>The best hundred, or those around the player.</summary>
    /// <param name="own">The player's row; below 0 if he has none.</param>
    internal static List<T> Page<T>(List<T> rows, int own, RankingDetailRequest request)
    {
        // With own at 25 the page is rows 15 to 35. Near the top the window isn't centred: own at
        // 4 skips nothing, as Skip ignores a negative count, and gives rows 0 to 20. A player
        // without a row gets the first hundred whatever he asked for.
        const int page = 100, around = 10;
        bool isAround = request.rankingRange == 0 && own >= 0;
        return isAround ? [.. rows.Skip(own - around).Take(2 * around + 1)] : [.. rows.Take(page)];
    }

    public static RankingDetailResponse get_event_ranking_detail(RankingDetailRequest request, Call call)
    {
        if (Running(request.eventCampaignId, call) is { } running)
            return call.RankingOf(running, request);
        var (arena, season) = (call.Arena(), Season.At(call.Now));
        if (request.eventCampaignId != season.Id)
            return new() { status = ResponseParameterCode.Status.E_EVENT_NOT_OPEN };
        var rows = call.Places();
        // FindIndex gives -1 for a player without a place; his rank is then sent as 0, and Page
        // falls back to the top.
        int own = rows.FindIndex(row => row.userId == call.Player.id);
        return new()
        {
            eventCampaignName = "Home_Pvp",
            endDate = ServerDate.Text(season.Ends),
            personalRank = own < 0 ? 0 : rows[own].rank,
            userEventPoint = arena.points,
            type = RankingType.Personal,
            eventType = RankingEventType.Pvp,
            rankingKey = request.rankingKey,
            rankingName = "Arena_Ranking",
            personalRankList = Page(rows, own, request),
        };
    }

    /// <summary>An event's places bring honour alone.</summary>
    public static RankingRewardResponse get_event_ranking_reward(RankingRewardRequest request, Call call)
    {
        if (Running(request.eventCampaignId, call) is not null)
            return new();
        // The arena's bands don't hang on the season, so the id isn't compared with it here.
        return new()
        {
            rankingRewardList = [.. call.World.ArenaPlaces.Select(band => new RankingRewardInfo
            {
                rankMin = band.rankMin,
                rankMax = band.rankMax,
                rewardItemSet = call.ItemSet(band.gives),
            })],
        };
    }
}
