using System.Numerics;

namespace Qov;

/// <summary>Keeps a camera out of walls: with one behind it, it comes nearer and climbs, so that it sees as much as before.</summary>
public sealed class CameraRoom
{
    const float Distance = 0.35f, Climb = 0.55f, Wider = 14, MostHeight = 4.6f, Narrow = 2.5f, ReturnSpeed = 2.5f;
    const uint Walls = 1u << (int)CollisionLayer.MapWall | 1u << (int)CollisionLayer.MapFloor;

    readonly ShapeHit[] hits = new ShapeHit[8];

    /// <summary>How much nearer it stands than it would like to, from 0 to 1.</summary>
    public float Missing { get; private set; }

    /// <param name="seconds">0: it stands at once where it can.</param>
    public CameraPose Keep(in CameraPose wanted, float seconds)
    {
        var back = (wanted.Position - wanted.LookAt) with { Y = 0 };
        float length = back.Length(), height = wanted.Position.Y - wanted.LookAt.Y;
        if (length < Distance)
            return wanted;
        // High enough to look over what merely stands about.
        float needed = 1 - FreeShare(wanted.LookAt with { Y = wanted.Position.Y }, back);
        Missing = seconds > 0 ? MathF.Max(needed, Missing * MathF.Exp(-ReturnSpeed * seconds)) : needed;
        float climbed = MathF.Max(height, MathF.Min(height + length * Missing * Climb, MostHeight));
        return new(wanted.LookAt + back * (1 - Missing) + new Vector3(0, climbed, 0), wanted.LookAt, wanted.Fov + Wider * Missing);
    }

    float FreeShare(Vector3 from, Vector3 way)
    {
        int count = Shapes.BallCast(from, Distance, way, Walls, hits);
        float length = way.Length();
        for (int i = 0; i < count; i++)
            if (IsWall(hits[i].Shape))
                return Math.Clamp(hits[i].Distance / length, 0, 1);
        return 1;
    }

    /// <summary>What is narrow gives way to the eye: the camera passes through it.</summary>
    static bool IsWall(Shape shape) => shape is BoxShape box && MathF.Max(box.Size.X, box.Size.Z) > Narrow;
}
