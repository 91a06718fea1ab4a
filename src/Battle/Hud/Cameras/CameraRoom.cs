using System.Numerics;

namespace Qov;

/// <summary>
/// Keeps a camera before walls: with one behind it, it comes nearer, climbs and sees wider. Only where there is no room at all it steps
/// through; then the wall is left out.
/// </summary>
public sealed class CameraRoom
{
    const float Distance = 0.35f, Eye = 0.2f, Least = 3.2f, Climb = 0.3f, Wider = 30, MostHeight = 3.4f, Narrow = 2.5f, ReturnSpeed = 2.5f;
    const uint Walls = 1u << (int)CollisionLayer.MapWall | 1u << (int)CollisionLayer.MapFloor;

    readonly ShapeHit[] hits = new ShapeHit[8];

    /// <summary>How much nearer it stands than it would like to, from 0 to 1.</summary>
    public float Missing { get; private set; }

    /// <summary>Where the wall begins, as a share of the way to the camera; 1 if it stands before it.</summary>
    public float Cut { get; private set; } = 1;

    /// <param name="seconds">0: it stands at once where it can.</param>
    public CameraPose Keep(in CameraPose wanted, float seconds)
    {
        var back = (wanted.Position - wanted.LookAt) with { Y = 0 };
        float length = back.Length(), height = wanted.Position.Y - wanted.LookAt.Y;
        if (length < Distance)
            return wanted;
        // High enough to look over what merely stands about.
        float free = Free(wanted.LookAt with { Y = wanted.Position.Y }, back);
        float needed = 1 - MathF.Min(length, MathF.Max(free, Least)) / length;
        Missing = seconds > 0 ? MathF.Max(needed, Missing * MathF.Exp(-ReturnSpeed * seconds)) : needed;
        float reach = length * (1 - Missing);
        Cut = reach > free ? free / reach : 1;
        float climbed = MathF.Max(height, MathF.Min(height + length * Missing * Climb, MostHeight));
        return new(wanted.LookAt + back * (1 - Missing) + new Vector3(0, climbed, 0), wanted.LookAt, wanted.Fov + Wider * Missing);
    }

    /// <summary>By how many degrees a shot has to be turned around what it looks at, or something would stand before the camera.</summary>
    public float TurnFor(in CameraPose begin, in CameraPose end)
    {
        foreach (float turn in turns)
            if (IsOpen(begin.Turned(turn)) && IsOpen(end.Turned(turn)))
                return turn;
        return 0;
    }

    static readonly float[] turns = [0, 30, -30, 60, -60, 90, -90, 120, -120, 150, -150, 180];

    bool IsOpen(in CameraPose pose) => Shapes.BallCast(pose.LookAt, Eye, pose.Position - pose.LookAt, Walls, hits) == 0;

    /// <summary>Metres up to the first wall.</summary>
    float Free(Vector3 from, Vector3 way)
    {
        int count = Shapes.BallCast(from, Distance, way, Walls, hits);
        for (int i = 0; i < count; i++)
            if (IsWall(hits[i].Shape))
                return hits[i].Distance;
        return float.MaxValue;
    }

    /// <summary>What is narrow gives way to the eye: the camera passes through it.</summary>
    static bool IsWall(Shape shape) => shape is BoxShape box && MathF.Max(box.Size.X, box.Size.Z) > Narrow;
}
