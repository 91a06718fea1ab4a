using System.Globalization;

namespace Qov.Server;

/// <summary>The arena's calendar: a season begins each Monday at four in the morning; in its last hour nobody fights any more.</summary>
public readonly record struct Season(DateTime Begins)
{
    const int hour = 4;

    /// <summary>All seasons, in the table of campaigns.</summary>
    public const string Campaign = "arena";

    public DateTime Ends => Begins.AddDays(7).AddHours(-1);
    public DateTime Closes => Begins.AddDays(7);
    public string Id => string.Create(CultureInfo.InvariantCulture, $"arena_{Begins:yyyyMMdd}");

    public static Season At(DateTime now)
    {
        var day = now.AddHours(-hour).Date;
        return new(day.AddDays(-(((int)day.DayOfWeek + 6) % 7)).AddHours(hour));
    }

    public static Season Of(string id) =>
        new(DateTime.ParseExact(id, "'arena_'yyyyMMdd", CultureInfo.InvariantCulture).AddHours(hour));

    public bool IsOpen(DateTime now) => now >= Begins && now < Ends;

    /// <summary>How much of it is over, from 0 to 1.</summary>
    public double Share(DateTime now) => Math.Clamp((now - Begins) / (Ends - Begins), 0, 1);
}
