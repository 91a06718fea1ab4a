/*
 * Holds the data of quest events: the running event and its banners, the reward steps, the points
 * of clan members, and what one quest or ranking attempt brought. The records are nearly all plain
 * fields, with lists and texts that start empty and item sets that start as null. Only
 * EventResultInfo works something out: its two properties read eventType to tell which of its
 * other fields matter.
 */
namespace Qov;

/// <summary>The running event of a quest category.</summary>
public partial class EventInfo : Record
{
    [Names("event")] public string eventCampaignId = "";
    public int eventShopFlg;

    /// <summary>An EventCollectType.</summary>
    public int eventCollectType;

    public int eventRankingFlg, eventMissiongFlg;
    public string eventBg = "";
    [Names("page")] public string htmlLink = "";

    /// <summary>A music cue's number as text.</summary>
    public string eventBgm = "";

    public string eventTutorialImage = "";
    public List<ItemInfo> eventItemList = [];
    public string eventPointImage = "";
    /// <summary>
    /// These totals are ints, while the reply to EventPointListRequest holds the clan's points as a
    /// long.
    /// </summary>
    public int userEventPoint, clanEventPoint;

    /// <summary>The end of play, and of the event itself; the latter may be empty.</summary>
    [Names("date")] public string endDate = "", finishedDate = "";

    [Names("sprite", "banners/*_large")] public string banner = "";
}

public partial class EventCampaignInfo : Record
{
    [Names("event")] public string eventCampaignId = "";
    [Names("sprite", "banners/*_small")] public string banner = "";
    [Names("page")] public string htmlLink = "";
    public int signboardPriority;
    public bool vorlanHomeFlag;
    public string signboardParam = "";
}

/// <summary>A step of an event's rewards.</summary>
public partial class EventPointInfo : Record
{
    public string rewardTitle = "", rewardTitleReplace = "", rewardText = "", rewardTextReplace = "";
    public int necessaryEventPoint;
    /// <summary>
    /// Null until it is filled, so a reader has to check it before showing the reward.
    /// </summary>
    public ItemSetInfo? itemSetInfo;
    public int getFlg;
}

public partial class EventMemberPointInfo : Record
{
    public string userId = "";
    public int userEventPoint;
}

/// <summary>What a quest brought for the event.</summary>
public partial class EventResultInfo : Record
{
    public QuestEventType eventType;
    public int userEventPointAll, getUserEventPoint;
    public List<EventRewardList> eventRewardList = [];
    public List<EventItemInfo> getEventItemList = [];

    /// <summary>
    /// Goes by the type alone, so it is also true when getUserEventPoint is 0.
    /// </summary>
    public bool HasEventPoint => eventType is QuestEventType.UserEventPoint or QuestEventType.ClanEventPoint;
    /// <summary>
    /// "or" belongs to the pattern and binds before "&amp;&amp;", so the count is checked for both
    /// types: an Item event with an empty list gives false.
    /// </summary>
    public bool HasGetEventItem => eventType is QuestEventType.Item or QuestEventType.UserHighScoreShop && getEventItemList.Count > 0;
}

public partial class EventRewardList : Record
{
    public ItemSetInfo? itemSetInfo;
    public int necessaryEventPoint;
}

public partial class EventItemInfo : Record { public int itemId, count; }

public partial class EventRankingSendInfo : Record
{
    public int turn;
    public long maxDamage, totalDamage;
}

public partial class EventRankingResultInfo : Record
{
    public int point;
    public List<EventRankingData> eventDataList = [];

    public partial class EventRankingData : Record
    {
        public EventRankingMode mode;
        /// <summary>
        /// A long for each mode, since damage is counted in longs in EventRankingSendInfo too.
        /// </summary>
        public long data;
    }
}

/// <summary>
/// Numbered by position from 0 to 8, so a name put in the middle would shift those after it.
/// EventInfo keeps the value as an int, and comparing the two takes a cast.
/// </summary>
public enum EventCollectType { None, Point, Item, PointItem, HiScore, HiScoreShop, Raid, RaidShop, Undefined }
/// <summary>
/// Item is 3 and UserHighScoreShop is set to 8; 4 to 7 have no name, and with them both properties
/// of EventResultInfo are false. The numbers differ from EventCollectType, where HiScoreShop is 5,
/// so one can't be cast to the other.
/// </summary>
public enum QuestEventType { None, UserEventPoint, ClanEventPoint, Item, UserHighScoreShop = 8 }
public enum EventRankingMode { None, Point, Turn, MaxDamage, TotalDamage }
