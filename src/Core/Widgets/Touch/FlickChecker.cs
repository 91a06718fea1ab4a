using System.Numerics;

namespace GwSystem.GwUI;

/// <summary>Measures how fast a finger leaves the area after a swipe, in points of the picture a second.</summary>
public partial class FlickChecker : Component, IPointerDown, IDragStart, IDrag
{
    /// <summary>Only so much of a swipe's end is measured.</summary>
    const float FlickDetectTime = 0.3f;

    /// <summary>Keeps the speed of each axis between the two limits; below the smaller one it is none.</summary>
    [Authored] public bool checkFlickVelocityLimit = false;

    [Authored] public Vector2 minFlickVelocity = default;
    [Authored] public Vector2 maxFlickVelocity = default;

    int flickTouchId;
    Vector2 flickStartPos, earlierStartPos;
    double flickStartTime, earlierStartTime;

    /// <summary>How far the touch has come since it went down, in points of the picture; it stays until the next one.</summary>
    public Vector2 Way { get; private set; }

    /// <summary>A touch is being measured.</summary>
    public bool isFlick { get; private set; }

    /// <summary>The flick that ended in this frame; none otherwise.</summary>
    public Vector2 flickVelocity { get; private set; }

    public Action<Vector2>? onFlick { get; set; }

    public void OnPointerDown(PointerEvent e) => Begin(e);

    public void OnDragStart(PointerEvent e) => Begin(e);

    void Begin(PointerEvent e)
    {
        isFlick = true;
        flickTouchId = e.Id;
        Way = Vector2.Zero;
        flickStartPos = earlierStartPos = e.Position;
        flickStartTime = earlierStartTime = Clock.RealTime;
    }

    public void OnDrag(PointerEvent e)
    {
        if (!isFlick || e.Id != flickTouchId)
            return;
        Way = e.Position - e.PressPosition;
        if (Clock.RealTime - flickStartTime <= FlickDetectTime)
            return;
        earlierStartPos = flickStartPos;
        earlierStartTime = flickStartTime;
        flickStartPos = e.Position;
        flickStartTime = Clock.RealTime;
    }

    protected override void OnFrame()
    {
        flickVelocity = Vector2.Zero;
        if (!isFlick)
            return;
        foreach (var touch in Input.Touches)
            if (touch.Id == flickTouchId)
            {
                if (touch.Phase == TouchPhase.Ended)
                    End(touch.Position);
                else if (touch.Phase != TouchPhase.Cancelled)
                    return;
            }
        isFlick = false; // ended, or taken away by the system
    }

    void End(Vector2 position)
    {
        float time = (float)(Clock.RealTime - flickStartTime);
        if (time > FlickDetectTime + 1e-4f)
            return;
        if (time == 0) // the measuring began anew with the very last move: that says nothing
        {
            flickStartPos = earlierStartPos;
            time = (float)(Clock.RealTime - earlierStartTime);
        }
        flickVelocity = LimitFlickVelocity((position - flickStartPos) / time);
        onFlick?.Invoke(flickVelocity);
    }

    public Vector2 LimitFlickVelocity(Vector2 velocity)
    {
        if (checkFlickVelocityLimit)
            velocity = new Vector2(Limit(velocity.X, minFlickVelocity.X, maxFlickVelocity.X),
                Limit(velocity.Y, minFlickVelocity.Y, maxFlickVelocity.Y));
        return float.IsFinite(velocity.X) && float.IsFinite(velocity.Y) ? velocity : Vector2.Zero;
    }

    static float Limit(float speed, float least, float most) =>
        MathF.Abs(speed) < least ? 0 : MathF.CopySign(MathF.Min(MathF.Abs(speed), most), speed);
}
