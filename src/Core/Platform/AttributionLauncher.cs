using System.Globalization;

namespace Qov;

/// <summary>Tells where players come from and which of them buy.</summary>
public static class AttributionLauncher
{
    public enum EventType { Purchase, MainTutorialClear, Max }

    /// <summary>The events' names at the attribution service: settings of the build.</summary>
    public static string[] EventTokenList { get; } = ["buy001", "tut001"];

    public static void TrackEvent(EventType type) => Analytics.Send(EventTokenList[(int)type]);

    /// <param name="amount">In whole units of the currency.</param>
    public static void TrackRevenueEvent(EventType type, double amount, string currency) =>
        Analytics.Send(EventTokenList[(int)type], string.Create(CultureInfo.InvariantCulture, $"{amount} {currency}"));
}
