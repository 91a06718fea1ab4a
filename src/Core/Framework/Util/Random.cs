namespace GwSystem.GwUtil;

/// <summary>
/// The game's own random numbers (xorshift with 128 bits of state). A seed or a stored state gives the same draws on every
/// device, which saved battles and the battle seeds of the server rely on.
/// </summary>
public sealed class Random
{
    /// <summary>For battles. What only looks different each time draws elsewhere: it would change a battle that has a seed.</summary>
    public static Random Shared { get; } = OfRun();

    RandomState state, mark;

    public Random() : this(Chance.Looks.Next()) { }

    public Random(int seed) => SetSeed(seed);

    /// <summary>Begins anew with each run, where <see cref="Chance"/> says.</summary>
    public static Random OfRun()
    {
        var made = new Random(Chance.Seed);
        Game.Starting += () => made.SetSeed(Chance.Seed);
        return made;
    }

    public void SetSeed(int seed)
    {
        state = new(unchecked((uint)seed), 362436069, 521288629, 88675123);
        mark = default;
    }

    /// <summary>From min to max, both included.</summary>
    public int Range(int min, int max)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(max, min);
        ulong count = (ulong)((long)max - min) + 1;
        if (count > uint.MaxValue)
            return unchecked((int)Step());
        uint n = (uint)count, threshold = unchecked(0 - n) % n, output;
        do output = Step(); while (output < threshold);
        return unchecked((int)((uint)min + (output - threshold) % n));
    }

    /// <summary>From 0 to one less than the largest int.</summary>
    public int Next()
    {
        int output;
        do output = (int)(Step() & int.MaxValue); while (output == int.MaxValue);
        return output;
    }

    /// <summary>From 0 up to, but never, 1.</summary>
    public double NextDouble() => Next() * (1.0 / int.MaxValue);

    /// <summary>
    /// Remembers this point of the sequence; <see cref="ResetMark"/> goes back to it, so that a forecast uses up no draws.
    /// </summary>
    public void Mark() => mark = state;

    public void ResetMark() => state = mark;

    public RandomState State
    {
        get => state;
        set
        {
            state = value;
            mark = default;
        }
    }

    uint Step()
    {
        uint t = state.x ^ (state.x << 11);
        uint w = state.w ^ (state.w >> 19) ^ t ^ (t >> 8);
        state = new(state.y, state.z, state.w, w);
        return w;
    }
}
