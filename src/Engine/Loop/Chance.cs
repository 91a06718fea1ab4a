namespace Qov.Engine;

/// <summary>Where the dice of a run begin.</summary>
public static class Chance
{
    /// <summary>Another number in each run. Set before the start, it makes all dice fall as in the last run with it.</summary>
    public static int Seed { get; set; } = Random.Shared.Next();

    /// <summary>For what only looks or sounds different each time; on the main thread.</summary>
    public static Random Looks { get; private set; } = new(Seed);

    internal static void Reset() => Looks = new(Seed);
}
