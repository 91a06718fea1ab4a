using System.Numerics;

namespace Qov;

/// <summary>
/// Keeps a camera before walls. With one behind it, it comes nearer and sees wider; where that would be too near, it looks down from
/// higher.
/// </summary>
public sealed class CameraRoom
{
    /// <summary>Radius of what has to have room; the fight can be seen from this far, at up to this angle.</summary>
    const float Eye = 0.25f, Enough = 4.6f, Steepest = 1.3f;
    const float Climb = 0.1f, Widest = 54, ClimbSpeed = 5, ReturnSpeed = 2.5f, Narrow = 2.5f, Low = 1.25f;
    const uint Walls = 1u << (int)CollisionLayer.MapWall | 1u << (int)CollisionLayer.MapFloor;

    /// <summary>What is so near beside the way to the camera, and wider than that, would fill half of the picture.</summary>
    const float Beside = 2, Wide = 1.5f, StepSpeed = 2;

    readonly ShapeHit[] hits = new ShapeHit[8];
    float climbed, stepped;

    /// <summary>How much nearer it stands than it would like to, from 0 to 1.</summary>
    public float Missing { get; private set; }

    /// <param name="seconds">0: it stands at once where it can.</param>
    public CameraPose Keep(CameraPose wanted, float seconds)
    {
        var around = CameraPose.Around.Of(wanted);
        if (around.Length < Eye)
            return wanted;
        wanted = StepAway(wanted, seconds);
        float needed = FindClimb(wanted.LookAt, around);
        climbed = seconds > 0 ? float.Lerp(needed, climbed, MathF.Exp(-ClimbSpeed * seconds)) : needed;
        around = around with { Pitch = around.Pitch + climbed };
        float missing = 1 - Free(wanted.LookAt, around.Offset) / around.Length;
        Missing = seconds > 0 ? MathF.Max(missing, Missing * MathF.Exp(-ReturnSpeed * seconds)) : missing;
        float near = 1 - Missing;
        float fov = MathF.Atan(MathF.Tan(wanted.Fov * MathF.PI / 360) / MathF.Max(near, 0.1f)) * 360 / MathF.PI;
        return new(wanted.LookAt + around.Offset * near, wanted.LookAt, MathF.Max(wanted.Fov, MathF.Min(fov, Widest)));
    }

    /// <summary>Along a wall it stands, and looks, a little farther into the room.</summary>
    CameraPose StepAway(in CameraPose wanted, float seconds)
    {
        var back = (wanted.Position - wanted.LookAt) with { Y = 0 };
        if (back == default)
            return wanted;
        var side = Vector3.Normalize(Vector3.Cross(back, Vector3.UnitY)) * Beside;
        float right = Beside, left = Beside, open = Free(wanted.LookAt, back) / back.Length();
        for (float along = 0; along <= 1; along += 0.5f)
        {
            var from = wanted.LookAt + back * (along * open);
            right = MathF.Min(right, Free(from, side, Wide));
            left = MathF.Min(left, Free(from, -side, Wide));
        }
        float needed = (right - left) / Beside;
        stepped = seconds > 0 ? float.Lerp(needed, stepped, MathF.Exp(-StepSpeed * seconds)) : needed;
        return wanted with { Position = wanted.Position + side * stepped, LookAt = wanted.LookAt + side * stepped };
    }

    /// <summary>By how much it has to look down more steeply, until there is room for it; else to where there is most.</summary>
    float FindClimb(Vector3 lookAt, in CameraPose.Around around)
    {
        float enough = MathF.Min(Enough, around.Length), most = 0, best = 0;
        for (float climb = 0; around.Pitch + climb < Steepest && most < enough; climb += Climb)
            if (Free(lookAt, (around with { Pitch = around.Pitch + climb }).Offset) is var free && free > most + Eye)
            {
                most = free;
                best = climb;
            }
        return best;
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

    /// <summary>Metres up to the first wall, or the whole way.</summary>
    float Free(Vector3 from, Vector3 way, float narrow = Narrow)
    {
        int count = Shapes.BallCast(from, Eye, way, Walls, hits);
        for (int i = 0; i < count; i++)
            if (IsWall(hits[i].Shape, narrow))
                return hits[i].Distance;
        return way.Length();
    }

    /// <summary>What is narrow gives way to the eye, so the camera passes through it; over what is low it sees anyway.</summary>
    static bool IsWall(Shape shape, float narrow) =>
        shape is BoxShape { Size.Y: > Low } box && MathF.Max(box.Size.X, box.Size.Z) > narrow;
}
