/*
 * Pairs each event operation of the server with its reply. A request hands its path to the base
 * constructor and names its reply as the type argument; RequestBase.Put packs it into the
 * envelope, and ResponseBase.Get reads the reply out. The list of rankings brings the
 * eventCampaignId and rankingKey by which the detail and reward requests name one ranking.
 */
namespace Qov;

/// <summary>The player's and the clan's event points with their reward steps.</summary>
public partial class EventPointListRequest() : RequestParam<EventPointListResponse>("/event/point_reward_list")
{
    public string eventCampaignId = "";
}

public partial class EventPointListResponse : ResponseParamBase
{
    public int userEventPoint;
    /// <summary>
    /// A long, unlike the player's own points, so the clan's sum may pass 2,147,483,647.
    /// </summary>
    public long clanEventPoint;
    /// <summary>
    /// Both lists use the same record, so only the list tells whether a step counts the player's or
    /// the clan's points.
    /// </summary>
    public List<EventPointInfo> userPointRewardList = [], clanPointRewardList = [];
}

/// <summary>Event points of each clan member.</summary>
public partial class EventClanMemberPointListRequest() : RequestParam<EventClanMemberPointListResponse>("/event/clan_member_event_point_list");

public partial class EventClanMemberPointListResponse : ResponseParamBase { public List<EventMemberPointInfo> clanMemberList = []; }

/// <summary>The events that have rankings.</summary>
public partial class RankingListRequest() : RequestParam<RankingListResponse>("/event/get_event_ranking_list");

public partial class RankingListResponse : ResponseParamBase { public List<RankingEventInfo> eventList = []; }

/// <summary>A range of one ranking.</summary>
public partial class RankingDetailRequest() : RequestParam<RankingDetailResponse>("/event/get_event_ranking_detail")
{
    /// <summary>
    /// Both texts start empty and have to be set before sending, as one event can have several
    /// rankings.
    /// </summary>
    public string eventCampaignId = "", rankingKey = "";
    public int rankingRange;
}

public partial class RankingDetailResponse : ResponseParamBase
{
    public string eventCampaignName = "", endDate = "";
    public int personalRank, userGroupNo, userEventPoint, clanRank;
    public long clanEventPoint;
    public RankingType type;
    public int groupNo;
    public string rankingKey = "", rankingName = "";
    /// <summary>
    /// Players and clans have rows of different types, hence two lists; both start empty, so they
    /// can be walked through without looking at type first.
    /// </summary>
    public List<PersonalRankingInfo> personalRankList = [];
    public List<ClanRankingInfo> clanRankList = [];
    public RankingEventType eventType;
}

/// <summary>The rewards of one ranking.</summary>
public partial class RankingRewardRequest() : RequestParam<RankingRewardResponse>("/event/get_event_ranking_reward")
{
    public string eventCampaignId = "", rankingKey = "";
}

public partial class RankingRewardResponse : ResponseParamBase { public List<RankingRewardInfo> rankingRewardList = []; }
