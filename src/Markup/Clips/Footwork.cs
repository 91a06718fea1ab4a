using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Bends legs so that feet stand where they should, however the body above them moves. A clip with <c>feet="ground"</c> keeps them where
/// its pose puts them (<c>standR="0.2 -0.2 30"</c>: to the right, ahead, degrees by which it turns out); <c>stepR="0 0 0, 0 0.1 0.2, 0 0
/// 0.4"</c> leads a foot along the ground, in metres from there, and <c>rollR</c> turns it.
/// </summary>
static class Footwork
{
    /// <summary>How feet are led.</summary>
    public static readonly string[] Ways = ["stepR", "stepL", "rollR", "rollL"];

    public static readonly string[] Words = ["feet", .. Ways];

    /// <summary>What a pose says of feet.</summary>
    public static readonly string[] Stands = ["standR", "standL"];

    /// <summary>Legs as the common skeleton has them.</summary>
    const float Thigh = 0.43f, Shin = 0.42f, Ankle = 0.08f, Hip = 0.97f;

    const float SecondsBetweenKeys = 1f / 24;

    static readonly Vector3 legOfRight = new(0.092f, -0.04f, 0);

    /// <summary>Gives the legs of a clip their turns.</summary>
    /// <param name="clip">With all that moves the body.</param>
    /// <param name="stance">The turns of its pose.</param>
    /// <param name="keys">Of an attribute; null if it isn't there.</param>
    public static Clip Solve(Clip clip, IReadOnlyDictionary<string, Vector3> stance, Func<string, ClipKey[]?> keys)
    {
        int count = Math.Max(1, (int)MathF.Ceiling(clip.Length / SecondsBetweenKeys));
        var tracks = clip.Tracks.Where(static track => !track.Bone.StartsWith("THIGH") && !track.Bone.StartsWith("CLANK")
            && !track.Bone.StartsWith("FOOT")).ToList();
        var waist = Array.Find(clip.Tracks, static track => track.Bone == "WAIST") ?? new ClipTrack("WAIST", [], []);
        foreach (char side in "RL")
        {
            var leg = legOfRight * new Vector3(side == 'R' ? 1 : -1, 1, 1);
            var (ankle, foot) = Rest(leg, side, stance);
            ClipKey[]? steps = keys("step" + side), rolls = keys("roll" + side);
            var turns = new[] { new ClipKey[count + (clip.Loops ? 0 : 1)], new ClipKey[count + (clip.Loops ? 0 : 1)],
                new ClipKey[count + (clip.Loops ? 0 : 1)] };
            for (int i = 0; i < turns[0].Length; i++)
            {
                float time = clip.Length * i / count;
                // The figure as a whole goes its way, a foot on the ground stays behind.
                var target = ankle + (steps is null ? default : clip.At(steps, time)) - clip.WayAt(time);
                var body = Space.Rotation(clip.At(waist.Turns, time));
                var hip = new Vector3(0, Hip, 0) + clip.At(waist.Moves, time) + Vector3.Transform(leg, body);
                var sole = Space.Rotation(foot + (rolls is null ? default : clip.At(rolls, time)));
                var (thigh, knee, heel) = Bend(Vector3.Transform(target - hip, Quaternion.Inverse(body)), body, sole);
                turns[0][i] = new(time, thigh);
                turns[1][i] = new(time, knee);
                turns[2][i] = new(time, heel);
            }
            Smooth(turns[0]);
            Smooth(turns[2]);
            tracks.Add(new ClipTrack($"THIGH_{side}", turns[0], []));
            tracks.Add(new ClipTrack($"CLANK_{side}", turns[1], []));
            tracks.Add(new ClipTrack($"FOOT_{side}", turns[2], []));
        }
        return clip with { Tracks = [.. tracks] };
    }

    /// <summary>Where the pose puts the ankle, on the ground, and how the foot lies there.</summary>
    static (Vector3 ankle, Vector3 foot) Rest(Vector3 leg, char side, IReadOnlyDictionary<string, Vector3> stance)
    {
        if (stance.TryGetValue("stand" + side, out var place))
            return (new Vector3(place.X, Ankle, place.Y), new Vector3(0, place.Z, 0));
        var body = Turn("WAIST");
        var thigh = body * Turn("THIGH_" + side);
        var shin = thigh * Turn("CLANK_" + side);
        var ankle = new Vector3(0, Hip, 0) + stance.GetValueOrDefault("WAIST.at") + Vector3.Transform(leg, body)
            + Vector3.Transform(new Vector3(0, -Thigh, 0), thigh) + Vector3.Transform(new Vector3(0, -Shin, 0), shin);
        float yaw = Space.AnglesOf(shin * Turn("FOOT_" + side)).Y;
        return (ankle with { Y = Ankle }, new Vector3(0, yaw > 180 ? yaw - 360 : yaw, 0));

        Quaternion Turn(string bone) => Space.Rotation(stance.GetValueOrDefault(bone));
    }

    /// <summary>The turns of thigh, shin and foot that bring the ankle there, seen from the waist.</summary>
    static (Vector3 thigh, Vector3 knee, Vector3 foot) Bend(Vector3 way, Quaternion body, Quaternion sole)
    {
        float length = Math.Clamp(way.Length(), 0.2f, Thigh + Shin - 0.002f);
        var along = Vector3.Normalize(way);
        float bend = 180 - Degrees((Thigh * Thigh + Shin * Shin - length * length) / (2 * Thigh * Shin));
        float lead = MathF.Acos(Math.Clamp((Thigh * Thigh + length * length - Shin * Shin) / (2 * Thigh * length), -1, 1));
        // Knees look where the foot does.
        var ahead = Vector3.Transform(Vector3.UnitZ, Quaternion.Inverse(body) * sole);
        ahead = Vector3.Normalize(ahead - along * Vector3.Dot(ahead, along));
        var down = along * MathF.Cos(lead) + ahead * MathF.Sin(lead);
        var z = ahead * MathF.Cos(lead) - along * MathF.Sin(lead);
        var x = Vector3.Cross(-down, z);
        var thigh = Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, -down.X, -down.Y, -down.Z, 0, z.X, z.Y, z.Z, 0, 0,
            0, 0, 1));
        var shin = body * thigh * Space.Rotation(new Vector3(bend, 0, 0));
        return (Near(Space.AnglesOf(thigh)), new Vector3(bend, 0, 0), Near(Space.AnglesOf(Quaternion.Inverse(shin) * sole)));

        static float Degrees(float cosine) => MathF.Acos(Math.Clamp(cosine, -1, 1)) * 180 / MathF.PI;
    }

    /// <summary>Angles from -180 to 180, so that what lies between two keys does too.</summary>
    static Vector3 Near(Vector3 angles) =>
        new(angles.X > 180 ? angles.X - 360 : angles.X, angles.Y > 180 ? angles.Y - 360 : angles.Y, angles.Z > 180 ? angles.Z - 360
        : angles.Z);

    /// <summary>No key turns the long way round from the one before.</summary>
    static void Smooth(ClipKey[] keys)
    {
        for (int i = 1; i < keys.Length; i++)
        {
            var (before, value) = (keys[i - 1].Value, keys[i].Value);
            keys[i] = keys[i] with { Value = new Vector3(Turn(before.X, value.X), Turn(before.Y, value.Y), Turn(before.Z, value.Z)) };
        }

        static float Turn(float before, float now) => now - 360 * MathF.Round((now - before) / 360);
    }
}
