using System.Numerics;

namespace Qov.Engine;

/// <summary>Where something is at a moment of a clip.</summary>
public readonly record struct ClipKey(float Time, Vector3 Value);

/// <summary>How one bone moves: degrees by which it turns, and the way from where it rests. Between keys it moves smoothly.</summary>
public sealed record ClipTrack(string Bone, ClipKey[] Turns, ClipKey[] Moves);

/// <summary>A movement that any figure can make whose bones have these names.</summary>
public sealed record Clip(string Name, float Length, bool Loops, ClipTrack[] Tracks)
{
    /// <summary>No bone: the first move of the track of this name says when and how the figure falls apart.</summary>
    public const string Breaks = "BREAKS";

    /// <summary>The way that the figure as a whole goes. The game applies it, not the clip.</summary>
    public ClipKey[] Way { get; init; } = [];

    /// <summary>The degrees by which it turns as a whole, likewise.</summary>
    public ClipKey[] Turn { get; init; } = [];

    public bool Equals(Clip? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);

    /// <summary>How far the figure as a whole has gone.</summary>
    public Vector3 WayAt(float time) => At(Way, time, around: false);

    /// <summary>How far it has turned.</summary>
    public Vector3 TurnAt(float time) => At(Turn, time, around: false);

    /// <summary>A value between keys. A loop's last key leads on to its first.</summary>
    public Vector3 At(ClipKey[] keys, float time) => At(keys, time, Loops);

    Vector3 At(ClipKey[] keys, float time, bool around)
    {
        if (keys.Length == 0)
            return default;
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (!around && (next == 0 || next == keys.Length))
            return keys[next == 0 ? 0 : ^1].Value;
        ClipKey before = Key(next - 2), from = Key(next - 1), to = Key(next), after = Key(next + 1);
        float span = to.Time - from.Time;
        if (span <= 0)
            return from.Value;
        float t = (time - from.Time) / span;
        // A curve that passes each key as fast as the way between its neighbours says.
        var speedFrom = Speed(before, to) * span;
        var speedTo = Speed(from, after) * span;
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * speedFrom + (3 * t2 - 2 * t3) * to.Value + (t3 - t2) * speedTo;

        static Vector3 Speed(ClipKey a, ClipKey b) => b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : default;

        ClipKey Key(int i)
        {
            if (!around)
                return keys[Math.Clamp(i, 0, keys.Length - 1)];
            int round = (int)MathF.Floor((float)i / keys.Length);
            var key = keys[i - round * keys.Length];
            return key with { Time = key.Time + round * Length };
        }
    }
}
