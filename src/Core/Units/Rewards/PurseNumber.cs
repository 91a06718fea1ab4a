namespace Qov;

/// <summary>
/// How much a screen shows of the player's gold or stones: what he pays is gone at once, what he gets counts up. What still flies
/// there isn't in it yet.
/// </summary>
public sealed class PurseNumber(int itemId)
{
    const float Seconds = 0.4f;

    static readonly Dictionary<int, long> coming = [];

    long from, goal = -1;
    float passed;

    public long Shown { get; private set; } = -1;

    /// <summary>Something is on its way: it counts once it has arrived, by the same call with less than 0.</summary>
    public static void Expect(int itemId, long count) => coming[itemId] = coming.GetValueOrDefault(itemId) + count;

    /// <summary>What is shown only later isn't counted yet. Let go of it before it is shown, by the same call with -1.</summary>
    public static void Hold(IEnumerable<RewardItemSet> rewards, int sign = 1)
    {
        foreach (var reward in rewards)
            if (reward.Purse is { } purse)
                Expect(purse, sign * reward.count);
    }

    /// <summary>Shows what has arrived by now, without counting up to it.</summary>
    public void Restart() => Shown = goal = -1;

    /// <summary>Call it each frame.</summary>
    /// <param name="held">What the player has by the server's word.</param>
    /// <param name="glow">Something has arrived.</param>
    /// <returns>True when there is another number to show.</returns>
    public bool Follow(long held, Action glow)
    {
        long old = Shown, arrived = held - coming.GetValueOrDefault(itemId);
        // The server's word may come later than the picture: the number never falls because of what is on its way.
        long next = old < 0 ? arrived : Math.Max(arrived, Math.Min(old, held));
        if (next > goal && old >= 0)
        {
            from = old;
            passed = 0;
            glow();
        }
        goal = next;
        passed += Clock.RealDelta;
        float left = 1 - Math.Min(1, passed / Seconds);
        Shown = old < 0 || goal <= old ? goal : goal - (long)((goal - from) * left * left);
        return Shown != old;
    }
}
