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
}
