using System.Globalization;

namespace Qov;

/// <summary>Young players have a limit for what they spend in a month.</summary>
public static class BuyerAge
{
    /// <summary>Full years, by the calendar. A birthday that is still to come counts as 0.</summary>
    public static int Of(DateTime birthday, DateTime now) => Math.Max(0, (Number(now) - Number(birthday)) / 10000);

    static int Number(DateTime date) => int.Parse(date.ToString("yyyyMMdd", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);

    /// <summary>Null: none.</summary>
    public static int? MonthlyLimit(int age) => age switch
    {
        < PlatformConst.limitAge16 => PlatformConst.limitUnder16,
        < PlatformConst.limitAge20 => PlatformConst.limitUnder20,
        _ => null,
    };
}
