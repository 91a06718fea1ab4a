using System.Numerics;

namespace Qov.Engine;

/// <summary>What scenery mustn't hide: it gives way to the eye.</summary>
/// <param name="Point">The middle of those who are shown, as high as their knees.</param>
/// <param name="Width">So far around the point, in metres; 0: everything stays as it is.</param>
public readonly record struct Outlook(Vector3 Point, float Width)
{
    /// <summary>Where somebody stands who is seen down to his feet: before him even what is low gives way.</summary>
    public Vector3? Hero { get; init; }

    /// <summary>Of a shot that shows one alone, from his face or heart down to his feet.</summary>
    public static Outlook Around(Vector3 middle) => new(middle - new Vector3(0, 0.7f, 0), 1.4f);

    /// <summary>Knees of whoever stands there.</summary>
    public static readonly Vector3 Knees = new(0, 0.6f, 0);

    /// <summary>What is so low in a room is its ground, or a step.</summary>
    public const float Ground = 0.3f;

    /// <summary>How much of a place is seen, from 0 to 1. The shader of scenery reckons the same.</summary>
    public float Leaves(Vector3 place, Vector3 eye)
    {
        var (way, to) = (eye - Point, place - Point);
        float along = Vector3.Dot(to, way) / way.LengthSquared(), close = Step(0.4f, 0.6f, along);
        if (Width <= 0)
            return 1;
        float others = 1 - BeforeHero(place, eye);
        if (along < 0.08f || place.Y < Ground)
            return others;
        float off = Vector3.Distance(place, Point + way * along) / (Width * (1 - along) + 0.3f);
        float low = 1 - Step(0.5f, 0.8f, place.Y - Point.Y);
        return MathF.Max(low, Step(0.6f, 1, off)) * (1 - close) * others;
    }

    /// <summary>Whether a place is so near before him that even a rope hides him, from 0 to 1.</summary>
    float BeforeHero(Vector3 place, Vector3 eye)
    {
        if (Hero is not { } hero)
            return 0;
        Vector2 way = new(eye.X - hero.X, eye.Z - hero.Z), to = new(place.X - hero.X, place.Z - hero.Z);
        float along = Vector2.Dot(to, way) / way.LengthSquared();
        return Step(0.02f, 0.05f, along) * (1 - Step(0.2f, 0.3f, along)) * (1 - Step(0.7f, 1.2f, Vector2.Distance(to, way * along)));
    }

    static float Step(float from, float to, float value)
    {
        float share = Math.Clamp((value - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }
}

/// <summary>
/// Where a camera stands and how it sees, and the way from the world to its picture and back. This is the one place where
/// game space meets the space of the graphics memory.
/// </summary>
public readonly record struct Viewpoint(Vector3 Position, Quaternion Rotation)
{
    /// <summary>From the bottom to the top of the picture, in degrees.</summary>
    public float FieldOfView { get; init; } = 60;

    /// <summary>If above 0, nothing gets smaller with distance: this much height is seen.</summary>
    public float FlatHeight { get; init; }

    public float Near { get; init; } = 0.3f;
    public float Far { get; init; } = 1000;

    public Outlook Outlook { get; init; }

    /// <summary>How much of its light the room gets; who stands in it keeps that of the sun and of lamps.</summary>
    public float RoomLight { get; init; } = 1;

    /// <summary>The size of the picture. Points in it count from its lower left corner.</summary>
    public Vector2 Size { get; init; } = new(Picture.Width, Picture.Height);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From the world to the camera's own space, z being the depth.</summary>
    public Matrix4x4 View
    {
        get
        {
            var back = Quaternion.Conjugate(Rotation);
            var view = Matrix4x4.CreateFromQuaternion(back);
            view.Translation = -Vector3.Transform(Position, back);
            return view;
        }
    }

    /// <summary>From the camera's space to a cube from -1 to 1, near plane first.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float depth = Far - Near;
            var half = HalfAt(1);
            var m = new Matrix4x4 { M11 = 1 / half.X, M22 = 1 / half.Y };
            if (FlatHeight > 0)
            {
                m.M33 = 2 / depth;
                m.M43 = -(Far + Near) / depth;
                m.M44 = 1;
            }
            else
            {
                m.M33 = (Far + Near) / depth;
                m.M43 = -2 * Far * Near / depth;
                m.M34 = 1;
            }
            return m;
        }
    }

    /// <summary>A point of the world as x and y in the picture and its depth before the camera.</summary>
    public Vector3 ToPicture(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var half = HalfAt(seen.Z);
        return new Vector3((seen.X / half.X + 1) / 2 * Size.X, (seen.Y / half.Y + 1) / 2 * Size.Y, seen.Z);
    }

    /// <summary>The point of the world that is seen at x and y, as deep as z says.</summary>
    public Vector3 ToWorld(Vector3 point)
    {
        var half = HalfAt(point.Z);
        var seen = new Vector3((point.X / Size.X * 2 - 1) * half.X, (point.Y / Size.Y * 2 - 1) * half.Y, point.Z);
        return Position + Vector3.Transform(seen, Rotation);
    }

    /// <summary>Whether a ball can be seen at all.</summary>
    public bool Sees(Vector3 center, float radius)
    {
        var seen = Vector3.Transform(center, View);
        if (seen.Z + radius < Near || seen.Z - radius > Far)
            return false;
        var half = HalfAt(1);
        return FlatHeight > 0
            ? MathF.Abs(seen.X) < half.X + radius && MathF.Abs(seen.Y) < half.Y + radius
            : Inside(MathF.Abs(seen.X), half.X) && Inside(MathF.Abs(seen.Y), half.Y);

        // The distance from a side of the pyramid of sight, along that side's normal.
        bool Inside(float away, float slope) => (away - seen.Z * slope) / MathF.Sqrt(1 + slope * slope) < radius;
    }

    /// <summary>How much of the picture's height a metre has at a depth.</summary>
    public float Length(float depth) => 0.5f / HalfAt(MathF.Max(Near, depth)).Y;

    /// <summary>Half the width and height of what is seen at a depth.</summary>
    Vector2 HalfAt(float depth)
    {
        float height = FlatHeight > 0 ? FlatHeight / 2 : MathF.Tan(FieldOfView * MathF.PI / 360) * depth;
        return new Vector2(height * Size.X / Size.Y, height);
    }
}
