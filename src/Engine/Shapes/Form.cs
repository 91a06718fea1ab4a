using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Qov.Engine;

/// <summary>The outline of every shape: a box that is rounded off. A ball has no box left, a capsule only its height.</summary>
readonly struct Form(Vector3 half, float radius) : ISupportMappable
{
    public Vector3 Half => half;
    public float Radius => radius;

    /// <summary>Half the size of the box around it when it is turned like this.</summary>
    public Vector3 Reach(Matrix4x4 turn) => new(
        MathF.Abs(turn.M11) * half.X + MathF.Abs(turn.M21) * half.Y + MathF.Abs(turn.M31) * half.Z + radius,
        MathF.Abs(turn.M12) * half.X + MathF.Abs(turn.M22) * half.Y + MathF.Abs(turn.M32) * half.Z + radius,
        MathF.Abs(turn.M13) * half.X + MathF.Abs(turn.M23) * half.Y + MathF.Abs(turn.M33) * half.Z + radius);

    public void SupportMap(in JVector direction, out JVector result)
    {
        float length = direction.Length(), round = length > 0 ? radius / length : 0;
        result = new JVector(
            MathF.CopySign(half.X, direction.X) + direction.X * round,
            MathF.CopySign(half.Y, direction.Y) + direction.Y * round,
            MathF.CopySign(half.Z, direction.Z) + direction.Z * round);
    }

    public void GetCenter(out JVector point) => point = JVector.Zero;
}

/// <summary>A form at its place. All arithmetic with shapes is here.</summary>
readonly record struct Placed(Form Form, Vector3 Position, Quaternion Rotation)
{
    public bool Touches(in Placed other) =>
        NarrowPhase.Overlap(Form, other.Form, Turn(Rotation), Turn(other.Rotation), Point(Position), Point(other.Position));

    /// <summary>The shortest way by which this one gets out of the other; none if they don't touch.</summary>
    public Vector3 WayOut(in Placed other) =>
        NarrowPhase.MprEpa(other.Form, Form, Turn(other.Rotation), Turn(Rotation), Point(other.Position), Point(Position), out _, out _,
            out var normal, out float depth)
            ? Vector(normal) * depth : default;

    /// <summary>Moves this one until it touches the other.</summary>
    /// <param name="share">How much of the way it went.</param>
    /// <param name="normal">Away from the other; none if they touched before.</param>
    public bool Sweep(Vector3 way, in Placed other, out float share, out Vector3 point, out Vector3 normal)
    {
        bool isHit = NarrowPhase.Sweep(Form, other.Form, Turn(Rotation), Turn(other.Rotation), Point(Position), Point(other.Position),
            Point(way), JVector.Zero,
            out _, out var there, out var along, out share);
        point = Vector(there);
        normal = -Vector(along);
        return isHit && share <= 1;
    }

    /// <summary>The same for a point.</summary>
    public bool Ray(Vector3 from, Vector3 way, out float share, out Vector3 normal)
    {
        bool isHit = NarrowPhase.RayCast(Form, Turn(Rotation), Point(Position), Point(from), Point(way), out share, out var out_);
        normal = Vector(out_);
        return isHit && share <= 1;
    }

    static JVector Point(Vector3 v) => new(v.X, v.Y, v.Z);
    static Vector3 Vector(JVector v) => new(v.X, v.Y, v.Z);
    static JQuaternion Turn(Quaternion q) => new(q.X, q.Y, q.Z, q.W);
}
