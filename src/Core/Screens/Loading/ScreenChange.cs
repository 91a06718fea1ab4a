namespace Qov;

/// <summary>
/// What other layers do while the screen changes. Each adds its own steps when it is registered:
/// <c>ScreenChange.Steps.Add(301, "collisions", CollisionManager.Instance.ClearCollisionObjAll)</c>. The hundreds say when a step runs.
/// </summary>
public static class ScreenChange
{
    /// <summary>A load begins; touches are locked.</summary>
    public const int Begin = 100;

    /// <summary>The old screen is covered and about to go: let go of its objects.</summary>
    public const int Leave = 200;

    /// <summary>The next screen begins with empty collisions and a plain camera.</summary>
    public const int ClearLibraries = 300;

    /// <summary>The new screen is complete, still covered.</summary>
    public const int Arrive = 400;

    public static NumberedSteps Steps { get; } = new();

    internal static void Run(int moment) => Steps.Run(moment, moment + 100);
}
