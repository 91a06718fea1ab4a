namespace Qov;

/// <summary>Times that run down.</summary>
public static class ArenaTime
{
    /// <summary>Whole hours, also more than a day of them.</summary>
    public static string Text(TimeSpan left)
    {
        left = left < TimeSpan.Zero ? TimeSpan.Zero : left;
        return $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}";
    }
}
