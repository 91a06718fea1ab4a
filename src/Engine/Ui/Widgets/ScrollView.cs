using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// Shows a part of a larger content and moves it with the finger or the wheel. It goes on by itself for a while when let go.
/// </summary>
public partial class ScrollView : Component, IDragStart, IDragBegin, IDrag, IDragEnd, IWheel
{
    const float WheelStep = 90, Slowest = 5;

    /// <summary>How softly a list ends where it goes on: no line stands there cut in half.</summary>
    const float SoftEnd = 30;

    Vector2 pressed, start, last;
    bool held;

    /// <summary>What moves; the first child unless given.</summary>
    [Authored] public SceneObject? Content { get; set; }

    [Authored] public bool Horizontal { get; set; }
    [Authored] public bool Vertical { get; set; } = true;

    /// <summary>Goes on moving when let go.</summary>
    [Authored] public bool Inertia { get; set; } = true;

    /// <summary>The share of its speed that is left after a second.</summary>
    [Authored] public float Deceleration { get; set; } = 0.135f;

    /// <summary>May be drawn beyond its ends, and swings back.</summary>
    [Authored] public bool IsElastic { get; set; } = true;

    /// <summary>Units a second, x right, y up.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Told when the content has moved.</summary>
    public event Action? Scrolled;

    /// <summary>1 shows the top, 0 the bottom; 1 if all of it is in view.</summary>
    public float VerticalPosition
    {
        get => Range.Y <= 0 ? 1 : 1 - Offset.Y / Range.Y;
        set => MoveTo(Offset with { Y = Range.Y * (1 - Finite(value, 1)) });
    }

    /// <summary>How far there is to scroll; nothing if all is in view.</summary>
    public Vector2 Range => Content?.Area is { } area ? Vector2.Max(Vector2.Zero, area.Size - View.Size) : Vector2.Zero;

    Area View => Object.NeedArea();

    /// <summary>How far the view's upper left corner has moved into the content, right and down.</summary>
    Vector2 Offset
    {
        get
        {
            if (Content?.Area is not { } area)
                return Vector2.Zero;
            var place = Content.LocalPosition;
            return new Vector2(View.Min.X - place.X - area.Min.X, place.Y + area.Max.Y - View.Max.Y);
        }
    }

    static float Finite(float value, float otherwise) => float.IsFinite(value) ? value : otherwise;

    protected internal override void OnCreate()
    {
        View.Clips = true;
        Content ??= Object.Children.Count > 0 ? Object.Children[0] : null;
        Content?.NeedArea();
        if (Get<Graphic>() is null)
            Object.Add<TouchArea>(); // so that the space between the cells can be dragged too
    }

    void MoveTo(Vector2 offset)
    {
        if (Content is null)
            return;
        var way = offset - Offset;
        if (way == Vector2.Zero)
            return;
        Content.LocalPosition += new Vector3(-way.X, way.Y, 0);
        Scrolled?.Invoke();
    }

    public virtual void OnDragStart(PointerEvent e) => Velocity = Vector2.Zero;

    public virtual void OnDragBegin(PointerEvent e)
    {
        held = true;
        pressed = e.In(Object);
        start = Offset;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!held)
            return;
        var way = (e.In(Object) - pressed) * new Vector2(-1, 1);
        var to = start + way * new Vector2(Horizontal ? 1 : 0, Vertical ? 1 : 0);
        var beyond = to - Vector2.Clamp(to, Vector2.Zero, Range);
        MoveTo(to - beyond + (IsElastic ? Rubber(beyond, View.Size) : Vector2.Zero));
    }

    public virtual void OnDragEnd(PointerEvent e) => held = false;

    public virtual void OnWheel(Vector2 steps)
    {
        Velocity = Vector2.Zero;
        float across = Horizontal ? steps.X : 0;
        var way = Vertical ? new Vector2(across, -steps.Y) : new Vector2(steps.X - steps.Y, 0);
        MoveTo(Vector2.Clamp(Offset + way * WheelStep, Vector2.Zero, Range));
    }

    /// <summary>The further beyond the end, the harder it gets.</summary>
    static Vector2 Rubber(Vector2 beyond, Vector2 view) => new(Rubber(beyond.X, view.X), Rubber(beyond.Y, view.Y));

    static float Rubber(float beyond, float view) =>
        beyond == 0 || view <= 0 ? 0 : MathF.Sign(beyond) * (1 - 1 / (MathF.Abs(beyond) * 0.55f / view + 1)) * view;

    protected internal override void OnFrameEnd()
    {
        float time = Clock.RealDelta;
        if (Content is null || time <= 0)
            return;
        var offset = Offset;
        if (held)
        {
            // The speed of the last moments, so that a finger that rests before it leaves gives none.
            var speed = (offset - last) / time * new Vector2(-1, 1);
            Velocity = Inertia ? Vector2.Lerp(Velocity, speed, Math.Min(1, time * 10)) : Vector2.Zero;
        }
        else
        {
            var inside = Vector2.Clamp(offset, Vector2.Zero, Range);
            var next = new Vector2(Glide(offset.X, inside.X, -Velocity.X, time, out float x),
                Glide(offset.Y, inside.Y, Velocity.Y, time, out float y));
            Velocity = new Vector2(-x, y);
            MoveTo(next);
        }
        last = Offset;
        View.SoftTop = Vertical ? Math.Clamp(last.Y, 0, SoftEnd) : 0;
        View.SoftBottom = Vertical ? Math.Clamp(Range.Y - last.Y, 0, SoftEnd) : 0;
    }

    float Glide(float offset, float inside, float speed, float time, out float left)
    {
        if (offset != inside)
        {
            left = 0; // swings back to the end
            float way = (inside - offset) * Math.Min(1, time * 12);
            return MathF.Abs(inside - offset - way) < 0.3f ? inside : offset + way;
        }
        left = Inertia ? speed * MathF.Pow(Deceleration, time) : 0;
        if (MathF.Abs(left) < Slowest)
            left = 0;
        return offset + left * time;
    }
}
