using System.Numerics;

namespace Qov.Engine;

/// <summary>A rectangle whose y runs downwards.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Top => Y;
    public float Right => X + Width;
    public float Bottom => Y + Height;
    public Vector2 Position => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public bool IsEmpty => !(Width > 0 && Height > 0);

    public static Rect FromEdges(float left, float top, float right, float bottom) => new(left, top, right - left, bottom - top);

    public bool Overlaps(Rect other) => X < other.Right && other.X < Right && Y < other.Bottom && other.Y < Bottom;

    /// <summary>Smaller by this on every side; a negative distance makes it larger.</summary>
    public Rect Inset(float distance) => new(X + distance, Y + distance, Width - 2 * distance, Height - 2 * distance);

    public Rect Offset(Vector2 by) => new(X + by.X, Y + by.Y, Width, Height);

    /// <summary>What both cover; empty, never negative, if they do not meet.</summary>
    public Rect Intersect(Rect other)
    {
        float left = Math.Max(X, other.X), top = Math.Max(Y, other.Y);
        return new Rect(left, top, Math.Max(0, Math.Min(Right, other.Right) - left), Math.Max(0, Math.Min(Bottom, other.Bottom) - top));
    }

    /// <summary>The upright rectangle around this one after a transform.</summary>
    public Rect Transformed(in Matrix3x2 by)
    {
        Vector2 a = Vector2.Transform(new(X, Y), by), b = Vector2.Transform(new(Right, Y), by);
        Vector2 c = Vector2.Transform(new(X, Bottom), by), d = Vector2.Transform(new(Right, Bottom), by);
        Vector2 min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return FromEdges(min.X, min.Y, max.X, max.Y);
    }
}
