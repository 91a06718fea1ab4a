namespace Qov;

/// <summary>What the header's two timers show.</summary>
public readonly record struct HeaderTimes(int NextMinutes, int Hours, int Minutes, int Seconds)
{
    /// <param name="span">Until stamina is full; a time that has passed shows as 0.</param>
    /// <param name="secondsForOne">What one point takes; 0 shows the whole time as that to the next point.</param>
    public static HeaderTimes Of(TimeSpan span, int secondsForOne)
    {
        if (span < TimeSpan.Zero)
            return default;
        int hours = (int)span.TotalHours;
        int total = hours * 3600 + span.Minutes * 60 + span.Seconds;
        return new HeaderTimes((secondsForOne == 0 ? total : total % secondsForOne) / 60, hours, span.Minutes, span.Seconds);
    }
}
