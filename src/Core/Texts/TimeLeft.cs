namespace Qov;

/// <summary>Times that run down.</summary>
public static class TimeLeft
{
    /// <summary>Whole hours, also more than a day of them.</summary>
    public static string Text(TimeSpan left)
    {
        left = left < TimeSpan.Zero ? TimeSpan.Zero : left;
        return $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}";
    }

    /// <summary>Days and hours as long as there are any.</summary>
    public static string DaysText(TimeSpan left) =>
        left.Days > 0 ? TextManager.Instance.GetStringFormat("Arena_DaysLeft", left.Days, left.Hours) : Text(left);

    /// <summary>Until the arena's battles end, and from then on until the next ones begin.</summary>
    public static string SeasonText(DateTime now, DateTime ends, DateTime closes)
    {
        bool runs = now < ends;
        return $"{TextManager.Instance.GetString(runs ? "PVPHOME_00018_TEXT" : "Arena_NextIn")} {DaysText((runs ? ends : closes) - now)}";
    }
}
