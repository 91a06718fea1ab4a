using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Something of a map that stands there: it is seen, stops light, and figures walk into it. A box, or a column if it is
/// round.</summary>
/// <param name="At">The middle of its foot.</param>
/// <param name="Turn">Degrees about the upright axis.</param>
/// <param name="Roll">Degrees by which it leans to its left, for what hangs in the air.</param>
sealed record Solid(string Kind, Place Place, Vector3 At, Vector3 Size, float Turn, string Stone, Color Tint, float Roll = 0)
{
    readonly Matrix4x4 toWorld = Standing(At, Turn, Roll);
    readonly Matrix4x4 fromWorld = Space.Inverse(Standing(At, Turn, Roll));

    static Matrix4x4 Standing(Vector3 at, float turn, float roll) =>
        Matrix4x4.CreateFromQuaternion(Space.Rotation(new Vector3(0, turn, roll))) * Matrix4x4.CreateTranslation(at);

    public bool IsRound { get; } = Kind == "Pillar";
    public bool IsFloor { get; } = Kind == "Floor";

    /// <summary>Long and thinner than the ground can show: its shadow would be a broken line.</summary>
    public bool IsThread { get; } = Kind == "Box" && Size is { X: > 1, Y: < 0.05f, Z: < 0.05f };

    /// <summary>It is only seen: nobody walks into it.</summary>
    public bool IsAir { get; init; }

    public Matrix4x4 World => toWorld;

    /// <summary>On the ground, from its side.</summary>
    public float DistanceTo(Vector3 point)
    {
        var own = Vector3.Transform(point, fromWorld);
        if (IsRound)
            return MathF.Max(0, new Vector2(own.X, own.Z).Length() - Size.X / 2);
        return new Vector2(MathF.Max(0, MathF.Abs(own.X) - Size.X / 2), MathF.Max(0, MathF.Abs(own.Z) - Size.Z / 2)).Length();
    }

    /// <summary>
    /// A place well inside it. It is only seen where this gives way to the eye, and looks then as if this had never stood there.
    /// </summary>
    /// <param name="own">As <see cref="ToOwn"/> tells it.</param>
    public bool Covers(Vector3 own)
    {
        const float Edge = 0.2f; // of the ground beside it nothing changes
        if (own.Y < 0 || own.Y > Size.Y)
            return false;
        return IsRound ? new Vector2(own.X, own.Z).Length() < Size.X / 2 - Edge
            : MathF.Abs(own.X) < Size.X / 2 - Edge && MathF.Abs(own.Z) < Size.Z / 2 - Edge;
    }

    readonly Vector3 middle = Vector3.Transform(new Vector3(0, Size.Y / 2, 0), Standing(At, Turn, Roll));
    readonly float reach = Size.Length() / 2 + 0.01f;

    /// <summary>No ray of this length from there can meet it.</summary>
    public bool IsBeyond(Vector3 from, float length) =>
        Vector3.DistanceSquared(middle, from) > (reach + length) * (reach + length);

    /// <summary>A look at the ball around it, which is quick: most rays pass most things.</summary>
    /// <param name="wider">So much further apart rays are with each metre.</param>
    public bool IsPassedBy(Vector3 from, Vector3 way, float wider = 0)
    {
        var to = middle - from;
        float along = Vector3.Dot(to, way), speed = way.LengthSquared(), near = reach;
        if (wider > 0)
            near += to.Length() * wider;
        return to.LengthSquared() * speed - along * along > near * near * speed || along < 0 && to.LengthSquared() > near * near;
    }

    /// <summary>The same for several rays of length 1, whose parts are given apart.</summary>
    public Vector<int> ArePassedBy(Vector3 from, Vector<float> x, Vector<float> y, Vector<float> z)
    {
        var to = middle - from;
        var along = x * to.X + y * to.Y + z * to.Z;
        float far = to.LengthSquared(), near = reach * reach;
        var passed = Vector.GreaterThan(new Vector<float>(far) - along * along, new Vector<float>(near));
        return far > near ? passed | Vector.LessThan(along, Vector<float>.Zero) : passed;
    }

    /// <summary>How far a ray goes until it enters; infinitely far if it doesn't.</summary>
    public float Hit(Vector3 from, Vector3 way) => HitFrom(ToOwn(from), way);

    /// <summary>A place as it is seen from here: for many rays from the same one.</summary>
    public Vector3 ToOwn(Vector3 place) => Vector3.Transform(place, fromWorld);

    public float HitFrom(Vector3 from, Vector3 way)
    {
        way = Vector3.TransformNormal(way, fromWorld);
        if (IsRound)
        {
            float r = Size.X / 2, a = way.X * way.X + way.Z * way.Z, b = from.X * way.X + from.Z * way.Z, c =
                from.X * from.X + from.Z * from.Z - r * r, root = b * b - a * c;
            if (a < 1e-9f || root <= 0 || c < 0)
                return float.PositiveInfinity;
            float t = (-b - MathF.Sqrt(root)) / a, y = from.Y + way.Y * t;
            return t > 0 && y >= 0 && y <= Size.Y ? t : float.PositiveInfinity;
        }
        // Between each two sides lies a part of the ray; what all three have in common is inside.
        Vector3 half = Size / 2, place = from - new Vector3(0, half.Y, 0), slow = Vector3.One / way, one = (-half - place) * slow,
            other = (half - place) * slow, enters = Vector3.Min(one, other), leaves = Vector3.Max(one, other);
        float near = MathF.Max(0, MathF.Max(enters.X, MathF.Max(enters.Y, enters.Z))),
            far = MathF.Min(leaves.X, MathF.Min(leaves.Y, leaves.Z));
        return near < far ? near : float.PositiveInfinity;
    }
}

/// <summary>An opening in a wall: light comes through, and its pane is seen.</summary>
/// <param name="At">The middle of its foot, on the wall's inner face.</param>
/// <param name="Dial">It is a clock's face of milk glass, seen from behind.</param>
sealed record Opening(Vector3 At, Vector2 Size, float Turn, Dial? Dial = null)
{
    /// <summary>Into the room.</summary>
    public Vector3 Normal { get; } = Vector3.Transform(Vector3.UnitZ, Space.Rotation(new Vector3(0, Turn, 0)));
    public Vector3 Right { get; } = Vector3.Transform(Vector3.UnitX, Space.Rotation(new Vector3(0, Turn, 0)));

    /// <summary>A ray that leaves the room passes through it.</summary>
    public bool Lets(Vector3 from, Vector3 way)
    {
        float speed = Vector3.Dot(way, Normal);
        if (speed >= -1e-5f)
            return false;
        float t = Vector3.Dot(At - from, Normal) / speed;
        var place = from + way * t - At;
        float x = Vector3.Dot(place, Right);
        if (Dial is not null)
            return t >= 0 && Dial.IsGlass(x * 2 / Size.X, place.Y * 2 / Size.Y - 1);
        if (t < 0 || MathF.Abs(x) > Size.X / 2 || place.Y < 0 || place.Y > Size.Y)
            return false;
        // Round above, with a cross of lead in it.
        float top = place.Y - (Size.Y - Size.X / 2);
        return (top < 0 || x * x + top * top < Size.X * Size.X / 4) && MathF.Abs(x) > 0.05f && MathF.Abs(place.Y % 1.1f - 0.55f) > 0.035f;
    }
}
