using System.Security.Cryptography;

namespace Qov.Server;

/// <summary>What a server leaves to chance, apart from secrets. Nobody foresees it, unless it has a seed, as in tests.</summary>
public sealed class Dice(int? seed = null)
{
    readonly Random? seeded = seed is { } known ? new(known) : null; // also the lock

    /// <summary>From 0 to one less than so many.</summary>
    public int Below(int many) => Between(0, many);

    /// <summary>From the least up to, but never, the end.</summary>
    public int Between(int least, int end)
    {
        if (seeded is null)
            return RandomNumberGenerator.GetInt32(least, end);
        lock (seeded)
            return seeded.Next(least, end);
    }

    /// <summary>The seed of a battle.</summary>
    public int Seed() => Below(int.MaxValue);

    public void Shuffle<T>(Span<T> items)
    {
        for (int left = items.Length; left > 1; left--)
        {
            int chosen = Below(left);
            (items[chosen], items[left - 1]) = (items[left - 1], items[chosen]);
        }
    }
}
