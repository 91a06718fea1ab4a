/*
 * Describes quest banners and sorts quest categories into story, daily, event and extra. A banner
 * derives its archive name and its remaining days from its fields on each call and stores neither.
 * The category checks take plain integers and compare them with ranges built from the enum, so the
 * enum's numbers and order decide every answer.
 */
namespace Qov;

/// <summary>A banner of the quest home.</summary>
public partial class QuestInfo : Record
{
    [Plain] public string questHomeId = "";
    public VorlanCategoryType category;
    public VorlanBannerType bannerType;
    /// <summary>
    /// BannerFileName cuts this at the last "_quest", case included: "abc_quest_01" becomes "abc",
    /// and a name without it stays whole.
    /// </summary>
    [Plain] public string bannerFileName = "";
    public int day, Priority;
    public string eventMasterId = "";
    [Names("date")] public string startDate = "", endDate = "";
    /// <summary>
    /// GetRemainingDay reads this, not the endDate text, and drops the time of day: at 23:50 an end
    /// at 00:10 tomorrow is 1 day away. A past day gives a negative number, ServerDate.Never gives
    /// int.MaxValue.
    /// </summary>
    public DateTime endDateTime;

    /// <summary>The name that the banner's archives begin with.</summary>
    public string BannerFileName =>
        bannerFileName.LastIndexOf("_quest", StringComparison.Ordinal) is >= 0 and var end ? bannerFileName[..end] : bannerFileName;

    /// <summary>Midnights until its end, if it has one.</summary>
    public int GetRemainingDay(DateTime now) => endDateTime == ServerDate.Never ? int.MaxValue : (endDateTime.Date - now.Date).Days;
}

public enum VorlanBannerType { None, Story, Daily, Event }

/// <summary>Quest categories. Events and extras run through their ranges; most of them need no name.</summary>
public enum VorlanCategoryType
{
    VORLAN_TYPE_NONE,
    VORLAN_TYPE_STORY_01, VORLAN_TYPE_STORY_02, VORLAN_TYPE_STORY_03, VORLAN_TYPE_STORY_04, VORLAN_TYPE_STORY_05,
    VORLAN_TYPE_DAILY_SUN, VORLAN_TYPE_DAILY_MON, VORLAN_TYPE_DAILY_TUE, VORLAN_TYPE_DAILY_WED, VORLAN_TYPE_DAILY_THU,
    VORLAN_TYPE_DAILY_FRI, VORLAN_TYPE_DAILY_STA,
    /// <summary>
    /// The values follow on from daily's 12, so the first event is 13 and number 199 is 211. The
    /// extras start at 1001 only because they come right after 1000.
    /// </summary>
    VORLAN_TYPE_EVENT_001, VORLAN_TYPE_EVENT_199 = 211, VORLAN_TYPE_EVENT_ENDNO = 1000,
    VORLAN_TYPE_EXTRA_001, VORLAN_TYPE_EXTRA_035 = 1035,
}

/// <summary>The ranges of the quest categories, both ends included.</summary>
public static class VorlanCategory
{
    public const VorlanCategoryType
        VORLAN_TYPE_STORY_START = VorlanCategoryType.VORLAN_TYPE_STORY_01, VORLAN_TYPE_STORY_END = VorlanCategoryType.VORLAN_TYPE_STORY_05,
        VORLAN_TYPE_DAILY_START = VorlanCategoryType.VORLAN_TYPE_DAILY_SUN,
        VORLAN_TYPE_DAILY_END = VorlanCategoryType.VORLAN_TYPE_DAILY_STA,
        VORLAN_TYPE_EVENT_START = VorlanCategoryType.VORLAN_TYPE_EVENT_001,
        VORLAN_TYPE_EVENT_END = VorlanCategoryType.VORLAN_TYPE_EVENT_ENDNO,
        VORLAN_TYPE_EXTRA_START = VorlanCategoryType.VORLAN_TYPE_EXTRA_001,
            VORLAN_TYPE_EXTRA_END = VorlanCategoryType.VORLAN_TYPE_EXTRA_035;

    /// <summary>
    /// Numbers without a named member count too: 500 is an event. 0 and anything above 1035 belong
    /// to no range.
    /// </summary>
    public static bool IsStory(int category) => category is >= (int)VORLAN_TYPE_STORY_START and <= (int)VORLAN_TYPE_STORY_END;
    public static bool IsDaily(int category) => category is >= (int)VORLAN_TYPE_DAILY_START and <= (int)VORLAN_TYPE_DAILY_END;
    public static bool IsEvent(int category) => category is >= (int)VORLAN_TYPE_EVENT_START and <= (int)VORLAN_TYPE_EVENT_END;
    public static bool IsExtra(int category) => category is >= (int)VORLAN_TYPE_EXTRA_START and <= (int)VORLAN_TYPE_EXTRA_END;
}
