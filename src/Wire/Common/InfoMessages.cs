/*
 * Asks for what the home and information screens show: events, notice pages, banners, badges and
 * locked functions. Each request class hands RequestParam its path and the class of its answer.
 * Flags are mostly BoolType, since the server sends them as numbers, and the notice categories
 * share one enum for asking and answering.
 */
namespace Qov;

/// <summary>Running event campaigns (home screen).</summary>
public partial class EventListRequest() : RequestParam<EventListResponse>("/info/event_list");

public partial class EventListResponse : ResponseParamBase
{
    public List<EventCampaignInfo> eventList = [];
    public UserBattleInfo? userBattleInfo;
    public RaidInfo? raidInfo;

    /// <summary>
    /// Takes the first match in the list's own order, without looking at dates: of Gasha, PvpAuto,
    /// Pvp it returns PvpAuto. Null if the list has neither kind.
    /// </summary>
    public EventCampaignInfo? GetNearyPVPInfo() =>
        eventList.Find(item => item.eventType is EventCampaignType.Pvp or EventCampaignType.PvpAuto);

    public partial class EventCampaignInfo : Record
    {
        public string eventCampaignId = "";
        /// <summary>
        /// 0 until set, which is none of the names, as they begin at 1.
        /// </summary>
        public EventCampaignType eventType;
        public string eventEndDate = "", eventFinishedDate = "";
    }

    public partial class UserBattleInfo : Record { public string fieverEndTime = ""; }
}

/// <summary>Addresses of the notice pages (information screen).</summary>
public partial class NotifyListRequest() : RequestParam<NotifyListResponse>("/info/notify_list");

public partial class NotifyListResponse : ResponseParamBase
{
    public string updateUrl = "", failureUrl = "", otherUrl = "";
    public BoolType updateNewFlg, failureNewFlg, otherNewFlg;
}

/// <summary>The player looks at a page of notices (information screen).</summary>
public partial class ReadNotifyRequest() : RequestParam<ReadNotifyResponse>("/info/read_notify") { public ForceNotifyType category; }

public partial class ReadNotifyResponse : ResponseParamBase;

/// <summary>Banners of the home screen's board.</summary>
public partial class BannerListRequest() : RequestParam<BannerListResponse>("/info/banner_list");

public partial class BannerListResponse : ResponseParamBase { public List<BannerInfo> bannerList = []; }

/// <summary>Badge counts and locked functions of the menus.</summary>
public partial class GetMenuNotifyRequest() : RequestParam<GetMenuNotifyResponse>("/info/get_menu_notify");

public partial class GetMenuNotifyResponse : ResponseParamBase
{
    public List<NotAllowedType> notAllowedFunction = [];
    public int unopenedNotify, unopenedPresent, unopenedAchievement, unopenedFollower, gashaPlayNum, myTownMember;
    public BoolType unreadChatFlg;
    /// <summary>
    /// A plain number, unlike unreadChatFlg, so its type allows more than 0 and 1.
    /// </summary>
    public int unapprovedMemberFlg;

    /// <summary>
    /// Numbered by place from 0: Login is 0 and Clan 12. A name put in between shifts those after
    /// it, so new ones belong at the end.
    /// </summary>
    public enum NotAllowedType
    {
        Login, Vorrlann, Growth, Tree, TeamFormation, Sell, GetPresent, Gasha, BuyItem, BuyStone, UseItem, Friend, Clan, SNS,
    }
}

/// <summary>Whether a notice must be shown at once.</summary>
public partial class CheckForcedNotifyRequest() : RequestParam<CheckForcedNotifyResponse>("/info/check_forced_notify");

public partial class CheckForcedNotifyResponse : ResponseParamBase { public ForceNotifyType category; }

/// <summary>
/// Counts on from 1, so Pvp is 6 and PvpAuto 7.
/// </summary>
public enum EventCampaignType { GrowthTree = 1, Stage, Strength, EventVorlan, Gasha, Pvp, PvpAuto, Raid }
/// <summary>
/// None is 0, and so also the category of a CheckForcedNotifyResponse that brought none.
/// </summary>
public enum ForceNotifyType { None, UpdateInfo, FaultInfo, OtherInfo }
