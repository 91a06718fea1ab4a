using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// Walks: slides along walls, climbs steps, stays on the ground and leaves whom it stands in. It is as large as the
/// <see cref="CapsuleShape"/> beside it, and the layers that this one meets stop it.
/// </summary>
public sealed partial class Body : Component
{
    const float Gravity = 9.81f, Gap = 0.002f;
    const int MostSlides = 4;

    readonly ShapeHit[] hits = new ShapeHit[4];
    CapsuleShape? shape;
    float fall;

    /// <summary>What it climbs without being stopped.</summary>
    [Authored] public float StepHeight { get; set; } = 0.25f;

    public bool IsOnGround { get; private set; }

    /// <summary>Metres a second that it went in the last move.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>A move ended at something, or pushed it out of something.</summary>
    public event Action<Shape>? Touched;

    /// <summary>Acts at once.</summary>
    /// <param name="way">Where it wants to go.</param>
    /// <param name="seconds">How long that takes: so long it falls.</param>
    public void Move(Vector3 way, float seconds)
    {
        if ((shape ??= Get<CapsuleShape>()) is not { IsActive: true } own || seconds <= 0)
            return;
        uint layers = Shapes.MetBy(Object.Layer);
        var start = Object.Position;
        own.Follow();

        // The feet are lifted while it goes: so low things don't stop it.
        float lift = MathF.Min(StepHeight, own.Placed.Form.Half.Y);
        var upper = own.Placed with
        {
            Form = new Form(own.Placed.Form.Half - new Vector3(0, lift / 2, 0), own.Placed.Form.Radius),
            Position = own.Placed.Position + new Vector3(0, lift / 2, 0),
        };
        // With a little air around it: whoever just touches something could never leave it again.
        var gone = Shapes.WayOut(upper with { Form = new Form(upper.Form.Half, upper.Form.Radius + Gap / 2) }, layers, own, Touched);
        gone += Slide(upper with { Position = upper.Position + gone }, way with { Y = 0 }, layers, own);
        float height = Drop(own.Placed with { Position = own.Placed.Position + gone + new Vector3(0, lift, 0) }, lift, way.Y, seconds,
            layers, own);
        Object.Position = start + gone with { Y = height };
        Velocity = (Object.Position - start) / seconds;
    }

    Vector3 Slide(Placed body, Vector3 way, uint layers, Shape own)
    {
        var start = body.Position;
        for (int i = 0; i < MostSlides && way.LengthSquared() > 1e-8f; i++)
        {
            if (Shapes.Cast(body, way, layers, hits, own) == 0)
            {
                body = body with { Position = body.Position + way };
                break;
            }
            var hit = hits[0];
            Touched?.Invoke(hit.Shape);
            float length = way.Length(), free = MathF.Max(0, hit.Distance - Gap);
            body = body with { Position = body.Position + way * (free / length) };
            var wall = hit.Normal with { Y = 0 };
            if (wall.LengthSquared() < 1e-6f)
                break; // it stands in something that it can't leave
            wall = Vector3.Normalize(wall);
            way *= 1 - free / length;
            way -= wall * MathF.Min(0, Vector3.Dot(way, wall));
        }
        return body.Position - start;
    }

    /// <summary>From lifted feet down to the ground, or as far as it falls. Tells how much higher it stands than before.</summary>
    float Drop(Placed body, float lift, float up, float seconds, uint layers, Shape own)
    {
        fall = IsOnGround || up > 0 ? 0 : fall + Gravity * seconds;
        float down = fall * seconds - up, search = IsOnGround && up <= 0 ? MathF.Max(down, StepHeight) : MathF.Max(down, 0);
        var way = new Vector3(0, -(lift + search), 0);
        var below = hits.AsSpan(0, Shapes.Cast(body, way, layers, hits, own));
        while (below is [{ Normal: var normal }, ..] && normal == default)
            below = below[1..]; // it stands in somebody: that is no ground
        IsOnGround = below.Length > 0;
        return IsOnGround ? lift - below[0].Distance + Gap : -down;
    }
}
