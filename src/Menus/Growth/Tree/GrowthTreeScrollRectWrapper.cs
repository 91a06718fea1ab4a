using System.Numerics;

namespace Qov;

/// <summary>
/// The window on the board: dragged with a finger, made larger and smaller with two or with the wheel, about the place where they are.
/// </summary>
public partial class GrowthTreeScrollRectWrapper : Component, IDragBegin, IDrag, IDragEnd, IWheel, IPointerClick
{
    const float WheelStep = 1.12f, GlideSeconds = 0.25f;

    [Authored] public SceneObject boardImageObj;
    [Authored] public float minMapScale = 0.35f, maxMapScale = 1.3f, defaultMapScale = 0.72f;

    /// <summary>How far the middle may be moved away, at full size.</summary>
    [Authored] public Vector2 reach = new(1100, 800);

    readonly List<PointerEvent> fingers = [];
    Vector2 last;
    float lastSpread;
    Vector3? goal;

    /// <summary>Somebody touched the board itself.</summary>
    public event Action? Tapped;

    protected float Scale => boardImageObj.LocalScale.X;

    protected override void OnCreate() => boardImageObj.LocalScale = new(defaultMapScale, defaultMapScale, 1);

    /// <summary>Elsewhere in the menus only the first finger counts.</summary>
    protected override void OnEnabled() => TouchManager.EnableMultiTouch();

    protected override void OnDisabled() => TouchManager.DisableMultiTouch();

    public void OnPointerClick(PointerEvent e)
    {
        if (fingers.Count == 0) // one that rests while another moves the board means nothing
            Tapped?.Invoke();
    }

    public void OnDragBegin(PointerEvent e)
    {
        goal = null;
        fingers.Add(e);
        Remember();
    }

    public void OnDragEnd(PointerEvent e)
    {
        fingers.Remove(e);
        Remember();
    }

    public void OnDrag(PointerEvent e)
    {
        if (fingers.Count == 0)
            return;
        var (middle, spread) = Where();
        Move(middle - last);
        if (lastSpread > 0 && spread > 0)
            Zoom(spread / lastSpread, middle);
        last = middle;
        lastSpread = spread;
    }

    public void OnWheel(Vector2 steps)
    {
        goal = null;
        Zoom(MathF.Pow(WheelStep, steps.Y), Object.NeedArea().FromPicture(Input.Pointer));
    }

    /// <summary>Brings a place of the board into view, beside the window that tells of it.</summary>
    public void Focus(Vector3 place) => goal = Bounded(new Vector3(-60, 0, 0) - place * Scale);

    protected override void OnFrame()
    {
        if (goal is not { } to)
            return;
        boardImageObj.LocalPosition = Vector3.Lerp(boardImageObj.LocalPosition, to, Math.Min(1, Clock.RealDelta / GlideSeconds * 3));
        if (Vector3.Distance(boardImageObj.LocalPosition, to) < 0.5f)
            goal = null;
    }

    (Vector2 Middle, float Spread) Where()
    {
        var first = fingers[0].In(Object);
        if (fingers.Count == 1)
            return (first, 0);
        var second = fingers[1].In(Object);
        return ((first + second) / 2, Vector2.Distance(first, second));
    }

    void Remember() => (last, lastSpread) = fingers.Count > 0 ? Where() : default;

    void Move(Vector2 way) => boardImageObj.LocalPosition = Bounded(boardImageObj.LocalPosition + new Vector3(way, 0));

    void Zoom(float factor, Vector2 about)
    {
        float scale = Math.Clamp(Scale * factor, minMapScale, maxMapScale);
        var place = new Vector3(about, 0);
        var moved = place + (boardImageObj.LocalPosition - place) * (scale / Scale);
        boardImageObj.LocalScale = new(scale, scale, 1);
        boardImageObj.LocalPosition = Bounded(moved);
    }

    /// <summary>How far the middle may be away now.</summary>
    protected virtual Vector2 Most => reach * Scale;

    protected Vector3 Bounded(Vector3 place)
    {
        var most = new Vector3(Most, 0);
        return Vector3.Clamp(place, -most, most);
    }
}
