using System.Numerics;

namespace Qov.Engine;

/// <summary>What a ray or a moved shape meets.</summary>
/// <param name="Normal">Away from what was hit; none if it was touched from the start.</param>
public readonly record struct ShapeHit(Shape Shape, float Distance, Vector3 Point, Vector3 Normal);

/// <summary>
/// All shapes that there are: rays, moved balls and capsules, and who touches whom. It is one flat list, for rooms with some
/// hundred walls.
/// </summary>
public static class Shapes
{
    static readonly uint[] meets = new uint[32];
    static readonly List<Shape> all = new(512);
    static readonly List<(Shape Own, Shape Other, bool IsNew)> touching = new(64);
    static HashSet<(int, int)> before = new(64), now = new(64);

    /// <summary>Shapes of these layers touch each other and stop each other's bodies. At first none do.</summary>
    public static void Meet(int layer, int other)
    {
        meets[layer] |= 1u << other;
        meets[other] |= 1u << layer;
    }

    /// <summary>The layers that this one meets, each a bit.</summary>
    public static uint MetBy(int layer) => meets[layer];

    /// <summary>Solid shapes on the way, the nearest first.</summary>
    /// <param name="way">Direction and length.</param>
    /// <returns>How many were written.</returns>
    public static int RayCast(Vector3 from, Vector3 way, uint layers, Span<ShapeHit> hits)
    {
        int count = 0;
        float length = way.Length();
        var (least, most) = (Vector3.Min(from, from + way), Vector3.Max(from, from + way));
        foreach (var shape in all)
            if (IsSolidIn(shape, layers) && IsNear(shape, least, most) && shape.Placed.Ray(from, way, out float share, out var normal))
                Put(hits, ref count, new ShapeHit(shape, share * length, from + way * share, normal));
        return count;
    }

    /// <inheritdoc cref="RayCast"/>
    public static int BallCast(Vector3 from, float radius, Vector3 way, uint layers, Span<ShapeHit> hits) =>
        Cast(new Placed(new Form(default, radius), from, Quaternion.Identity), way, layers, hits);

    /// <inheritdoc cref="RayCast"/>
    /// <param name="from">The middle of an upright capsule.</param>
    public static int CapsuleCast(Vector3 from, float radius, float height, Vector3 way, uint layers, Span<ShapeHit> hits) =>
        Cast(new Placed(new Form(new Vector3(0, MathF.Max(0, height / 2 - radius), 0), radius), from, Quaternion.Identity), way,
            layers, hits);

    /// <summary>Whatever touches a ball, solid or not.</summary>
    public static int Overlap(Vector3 center, float radius, uint layers, Span<Shape> found)
    {
        var ball = new Placed(new Form(default, radius), center, Quaternion.Identity);
        int count = 0;
        foreach (var shape in all)
            if (count < found.Length && (layers >> shape.Object.Layer & 1) != 0
                && IsNear(shape, center - new Vector3(radius), center + new Vector3(radius)) && ball.Touches(shape.Placed))
                found[count++] = shape;
        return count;
    }

    /// <summary>The body's own, or one that widens it.</summary>
    static bool IsOf(Shape shape, Shape? body) => body is not null && (shape == body || shape.Object.Parent == body.Object);

    internal static int Cast(in Placed moved, Vector3 way, uint layers, Span<ShapeHit> hits, Shape? but = null)
    {
        int count = 0;
        float length = way.Length();
        var reach = moved.Form.Half + new Vector3(moved.Form.Radius);
        var (least, most) = (Vector3.Min(moved.Position, moved.Position + way) - reach,
            Vector3.Max(moved.Position, moved.Position + way) + reach);
        foreach (var shape in all)
            if (!IsOf(shape, but) && IsSolidIn(shape, layers) && IsNear(shape, least, most)
                && moved.Sweep(way, shape.Placed, out float share, out var point, out var normal))
                Put(hits, ref count, new ShapeHit(shape, share * length, point, normal));
        return count;
    }

    /// <summary>Lets two boxes overlap: otherwise the first frame in which bodies do has to make what that needs.</summary>
    public static void GetReady()
    {
        var box = new Placed(new Form(Vector3.One, 0), default, Quaternion.Identity);
        box.WayOut(box with { Position = new(0.5f, 0.3f, 0.1f) });
    }

    /// <summary>Leads a body out of the solid shapes that it stands in.</summary>
    internal static Vector3 WayOut(Placed body, uint layers, Shape but, Action<Shape>? tell)
    {
        var (start, reach) = (body.Position, body.Form.Half + new Vector3(body.Form.Radius));
        foreach (var shape in all)
        {
            if (IsOf(shape, but) || !IsSolidIn(shape, layers) || !IsNear(shape, body.Position - reach, body.Position + reach))
                continue;
            var way = body.WayOut(shape.Placed);
            if (way == default)
                continue;
            if (!shape.IsFixed)
                way = UpToWalls(body, way with { Y = 0 }, layers); // nobody is lifted by another
            body = body with { Position = body.Position + way };
            tell?.Invoke(shape);
        }
        return body.Position - start;
    }

    /// <summary>However hard somebody pushes, nobody goes through a wall.</summary>
    static Vector3 UpToWalls(in Placed body, Vector3 way, uint layers)
    {
        const float give = 0.02f, air = 0.002f; // whoever leans on a wall already must still feel it, also the next time
        var core = body with { Form = new Form(body.Form.Half, MathF.Max(give, body.Form.Radius - give)) };
        var reach = body.Form.Half + new Vector3(body.Form.Radius);
        var (least, most) = (Vector3.Min(body.Position, body.Position + way) - reach,
            Vector3.Max(body.Position, body.Position + way) + reach);
        float length = way.Length(), free = length;
        foreach (var shape in all)
            if (shape.IsFixed && IsSolidIn(shape, layers) && IsNear(shape, least, most)
                && core.Sweep(way, shape.Placed, out float share, out _, out var normal) && normal != default)
                free = MathF.Min(free, share * length - air);
        return free > 0 ? way * (free / length) : default;
    }

    static bool IsSolidIn(Shape shape, uint layers) => shape.IsSolid && (layers >> shape.Object.Layer & 1) != 0;

    static bool IsNear(Shape shape, Vector3 least, Vector3 most)
    {
        shape.Follow();
        return shape.Least.X <= most.X && shape.Most.X >= least.X && shape.Least.Z <= most.Z && shape.Most.Z >= least.Z
            && shape.Least.Y <= most.Y && shape.Most.Y >= least.Y;
    }

    /// <summary>Keeps the nearest, in order.</summary>
    static void Put(Span<ShapeHit> hits, ref int count, ShapeHit hit)
    {
        int at = count;
        while (at > 0 && hits[at - 1].Distance > hit.Distance)
            at--;
        if (at == hits.Length)
            return;
        count = Math.Min(count + 1, hits.Length);
        for (int i = count - 1; i > at; i--)
            hits[i] = hits[i - 1];
        hits[at] = hit;
    }

    /// <summary>Tells who touches whom. First all are found, then told: who is told may hide or make others.</summary>
    internal static void Touch()
    {
        foreach (var shape in all)
            shape.Follow();
        for (int i = 0; i < all.Count; i++)
            if (all[i].Listener is not null)
                for (int j = 0; j < all.Count; j++)
                    if (j > i || all[j].Listener is null) // two listeners meet once
                        Touch(all[i], all[j]);
        foreach (var (own, other, isNew) in touching)
        {
            Tell(own, other, isNew);
            Tell(other, own, isNew);
        }
        touching.Clear();
        (before, now) = (now, before);
        now.Clear();
    }

    static void Touch(Shape own, Shape other)
    {
        if ((meets[own.Object.Layer] >> other.Object.Layer & 1) == 0 || own.Object == other.Object || !IsNear(own, other.Least, other.Most)
            || !own.Placed.Touches(other.Placed))
            return;
        var pair = (Math.Min(own.Id, other.Id), Math.Max(own.Id, other.Id));
        now.Add(pair);
        touching.Add((own, other, !before.Contains(pair)));
    }

    static void Tell(Shape own, Shape other, bool isNew)
    {
        if (own.Listener is not { } listener || !own.IsActive || !other.IsActive)
            return;
        try
        {
            listener.OnTouch(own, other, isNew);
        }
        catch (Exception error)
        {
            Log.Error(own.Path, error);
        }
    }

    internal static void Add(Shape shape) => all.Add(shape);
    internal static void Remove(Shape shape) => all.Remove(shape);

    internal static void Reset()
    {
        Array.Clear(meets);
        all.Clear();
        before.Clear();
    }
}
