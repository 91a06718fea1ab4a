/*
 * Holds the rows of the ranking messages. An event has a list of rankings, each known by its
 * rankingKey; the places in one are rows for players or for clans, and its rewards are given by
 * ranges of places.
 */
namespace Qov;

public partial class RankingEventInfo : Record
{
    public string eventCampaignId = "";
    public int order;
    public List<RankingInfo> rankingList = [];
}

/// <summary>One of an event's rankings.</summary>
public partial class RankingInfo : Record
{
    public RankingType type;
    public RankingEventType eventType;
    public int groupNo;
    public string rankingKey = "", rankingName = "";

    /// <summary>The ranking with the highest order is shown first.</summary>
    public int order;
}

public partial class PersonalRankingInfo : Record
{
    public int rank;
    public string statueId = "", userId = "", username = "";
    public int userRank;
    public string clanName = "";
    public int winCount, loseCount;
    public string lastLoginAt = "";
    public int userEventPoint;
}

public partial class ClanRankingInfo : Record
{
    public int rank;
    public string emblem = "", clanName = "";
    public int memberNum;
    /// <summary>
    /// A long, as in the replies, where a player's points are an int.
    /// </summary>
    public long clanEventPoint;
    public int clanId;
}

/// <summary>What the places from rankMin to rankMax win.</summary>
public partial class RankingRewardInfo : Record
{
    /// <summary>
    /// Null until it is filled, so check it before reading the set.
    /// </summary>
    public ItemSetInfo? rewardItemSet;
    public int rankMin, rankMax;
    public string unit = "";
}

/// <summary>
/// Undefined is 0 and thus what a new record holds until a value is read into it.
/// </summary>
public enum RankingType { Undefined, Personal, Clan }
public enum RankingEventType { Undefined, Normal, Pvp, PvpAuto }
