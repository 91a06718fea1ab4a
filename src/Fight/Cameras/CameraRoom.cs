using System.Numerics;

namespace Qov;

/// <summary>
/// Keeps a camera before walls. With one behind it, it comes nearer and sees wider; where that would be too near, it looks down from
/// higher.
/// </summary>
public sealed class CameraRoom
{
    /// <summary>Radius of what has to have room; the fight can be seen from this far, at up to this angle.</summary>
    const float Eye = 0.25f, Thin = 0.01f, Enough = 4.6f, Steepest = 1.3f;
    const float Climb = 0.1f, Widest = 54, ClimbSpeed = 5, ReturnSpeed = 2.5f, Narrow = 2.5f, Parapet = 1.25f;
    const uint Wall = 1u << (int)CollisionLayer.MapWall, Floor = 1u << (int)CollisionLayer.MapFloor, Walls = Wall | Floor;

    /// <summary>A shot may begin so low over the ground.</summary>
    const float Low = 0.1f;

    /// <summary>What is so near beside the way to the camera, and wider than that, would fill half of the picture.</summary>
    const float Beside = 2.5f, Wide = 1.5f, Looks = 0.55f, StepSpeed = 2, HasteSpeed = 20;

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
        return new(wanted.LookAt + around.Offset * near, wanted.LookAt, Wider(wanted.Fov, near));
    }

    /// <summary>Along a wall it stands farther into the room, and looks a little farther, too: the fight stays off the picture's edge.
    /// </summary>
    CameraPose StepAway(in CameraPose wanted, float seconds)
    {
        var back = (wanted.Position - wanted.LookAt) with { Y = 0 };
        if (back == default)
            return wanted;
        var side = Vector3.Normalize(Vector3.Cross(back, Vector3.UnitY)) * Beside;
        // Thin looks: a ball would touch the wall from the start, and not tell on which side it is.
        float right = Beside, left = Beside, open = Free(wanted.LookAt, back, Narrow, Thin) / back.Length();
        for (float along = 0; along <= 1; along += 0.5f)
        {
            var from = wanted.LookAt + back * (along * open);
            right = MathF.Min(right, Free(from, side, Wide, Thin));
            left = MathF.Min(left, Free(from, -side, Wide, Thin));
        }
        float needed = (right - left) / Beside;
        float speed = StepSpeed + HasteSpeed * MathF.Abs(needed - stepped); // who leaps to a wall doesn't take it along
        stepped = seconds > 0 ? float.Lerp(needed, stepped, MathF.Exp(-speed * seconds)) : needed;
        return wanted with { Position = wanted.Position + side * stepped, LookAt = wanted.LookAt + side * (stepped * Looks) };
    }

    /// <summary>As much of a way as stays before the next wall.</summary>
    public Vector3 UpToWall(Vector3 from, Vector3 way)
    {
        float length = way.Length();
        if (length < Eye)
            return way;
        float free = Free(from, way * (1 + Eye / length), Wide, Thin) - Eye;
        return way * (Math.Clamp(free, 0, length) / length);
    }

    /// <summary>Where a shot looks, from somebody's feet: up to the stone that he stands before, never into it.</summary>
    public Vector3 LookBeforeWall(Vector3 feet, Vector3 offset)
    {
        var from = feet + offset with { X = 0, Z = 0 };
        var ahead = offset with { Y = 0 };
        if (ahead == default || Shapes.BallCast(from, Eye, ahead, Wall, hits) == 0)
            return from + ahead;
        return from + ahead * (MathF.Max(0, hits[0].Distance - Low) / ahead.Length());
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

    /// <summary>By how many degrees a shot has to be turned around what it looks at, so that as little as can be stands before the
    /// camera, wherever it is on its way.</summary>
    public float TurnFor(params ReadOnlySpan<CameraPose> way)
    {
        float most = -1, best = 0;
        foreach (float turn in turns)
        {
            float open = 1;
            foreach (var pose in way)
                if (open > most)
                    open = MathF.Min(open, Open(pose.Turned(turn)));
            if (open >= 1)
                return turn;
            if (open > most)
            {
                most = open;
                best = turn;
            }
        }
        return best;
    }

    static readonly float[] turns = [0, 30, -30, 60, -60, 90, -90, 120, -120, 150, -150, 180];

    /// <summary>How much of the way to the camera is free, from 0 to 1.</summary>
    float Open(in CameraPose pose)
    {
        var from = pose.LookAt;
        var way = pose.Position - from;
        return MathF.Min(UpTo(Wall, Eye), UpTo(Floor, Low));

        float UpTo(uint layer, float thick) =>
            Shapes.BallCast(from, thick, way, layer, hits) == 0 ? 1 : hits[0].Distance / way.Length();
    }

    /// <summary>A shot that has no room comes nearer, and sees wider.</summary>
    public CameraPose Before(in CameraPose wanted)
    {
        const float Nearest = 0.25f;
        float open = MathF.Max(Open(wanted), Nearest);
        return open >= 1 ? wanted
            : wanted with { Position = Vector3.Lerp(wanted.LookAt, wanted.Position, open), Fov = Wider(wanted.Fov, open) };
    }

    /// <summary>So that from so much nearer one sees as much, if that isn't too wide.</summary>
    static float Wider(float fov, float near) => MathF.Max(fov,
        MathF.Min(MathF.Atan(MathF.Tan(fov * MathF.PI / 360) / MathF.Max(near, 0.1f)) * 360 / MathF.PI, Widest));

    /// <summary>Metres up to the first wall, or the whole way.</summary>
    float Free(Vector3 from, Vector3 way, float narrow = Narrow, float thick = Eye)
    {
        int count = Shapes.BallCast(from, thick, way, Walls, hits);
        for (int i = 0; i < count; i++)
            if (IsWall(hits[i].Shape, narrow))
                return hits[i].Distance;
        return way.Length();
    }

    /// <summary>What is narrow gives way to the eye, so the camera passes through it; over what is low it sees anyway.</summary>
    static bool IsWall(Shape shape, float narrow) =>
        shape is BoxShape { Size.Y: > Parapet } box && MathF.Max(box.Size.X, box.Size.Z) > narrow;
}
