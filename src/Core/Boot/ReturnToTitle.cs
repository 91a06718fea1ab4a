namespace Qov;

/// <summary>
/// What every way to the title screen clears and sets up, the first one included. Each subsystem adds its own steps when its
/// layer is registered: <c>ReturnToTitle.Steps.Add(103, "quests", …)</c>. The hundreds say when a step runs.
/// </summary>
public static class ReturnToTitle
{
    /// <summary>At once, while the old screens may still be there: what shows or holds them.</summary>
    public const int TearDown = 100;

    /// <summary>No screen is loading any more: locks, history, requests, save data.</summary>
    public const int ScreensRest = 200;

    /// <summary>No archive is loading any more: the resource engine itself.</summary>
    public const int ArchivesRest = 300;

    /// <summary>The texts of the application are there: tags that stand in them.</summary>
    public const int Texts = 400;

    /// <summary>The sounds of the application are there: the device's settings.</summary>
    public const int Settings = 500;

    public static NumberedSteps Steps { get; } = new();

    public static void Run(int moment) => Steps.Run(moment, moment + 100);
}
