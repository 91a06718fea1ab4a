/*
 * Describes a trophy with its progress, state, reward and the days or dates that it belongs to.
 */
namespace Qov;

public partial class TrophyInfo : Record
{
    [Plain] public string achievementId = "";
    public int count;
    public TrophyAchivement status;
    public int achievementType;
    public string id = "";

    /// <summary>The count that it takes; 0 for a trophy without one.</summary>
    public int param;

    public TrophyDayType day;
    public int achievementGroupNo, achievementOrder;
    [Names("text")] public string achievementTitle = "", achievementText = "";
    public ItemSetInfo? itemSetInfo;
    public string acStart = "", acEnd = "";
}

public enum TrophyAchivement { NotAchieved, Achived, AchivedRecieved, NotActive }
/// <summary>
/// Monday to Saturday match System.DayOfWeek as 1 to 6, but Sun is 7 here and 0 there, so a direct
/// cast fails on Sundays.
/// </summary>
public enum TrophyDayType { All, Mon, Tue, Wed, Ths, Fri, Sat, Sun, Limited }
