using System.Globalization;

namespace Qov;

/// <summary>Dates on the wire: the server's wall clock, without a time zone.</summary>
public static class ServerDate
{
    public static string Text(DateTime date) => date.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>None when the text is missing or no date.</summary>
    public static DateTime? Parse(string? text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? DateTime.SpecifyKind(date, DateTimeKind.Unspecified) : null;
}
