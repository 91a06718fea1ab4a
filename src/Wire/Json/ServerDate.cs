using System.Globalization;

namespace Qov;

/// <summary>Dates on the wire: the server's wall clock, without a time zone.</summary>
public static class ServerDate
{
    /// <summary>An end that stands for none.</summary>
    public const string NeverText = "2036-01-01 00:00:00";

    public static readonly DateTime Never = new(2036, 1, 1);

    public static bool HasEnded(string end, DateTime now) => Parse(end) is var date && date != Never && date <= now;

    public static string Text(DateTime date) => date.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>None when the text is missing or no date.</summary>
    public static DateTime? Parse(string? text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? DateTime.SpecifyKind(date, DateTimeKind.Unspecified) : null;
}
