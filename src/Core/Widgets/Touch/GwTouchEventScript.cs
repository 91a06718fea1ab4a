using System.Numerics;
using GwSystem.GwGraphics;

namespace GwSystem.GwTouch;

/// <summary>
/// The stick of battles and of the clan's town: appears where a finger goes down on the area. A second finger never moves it.
/// </summary>
public partial class GwTouchEventScript : Component, IPointerDown, IDrag, IPointerUp
{
    /// <summary>No finger is followed.</summary>
    public static int PointerInvalidId => -1;

    [Authored] public SceneObject joystickObj;

    /// <summary>Shown where the finger went down.</summary>
    [Authored(Optional = true)] public SceneObject? joystickBaseImageObj;

    Joystick? joystickComponent;
    int pointerId = PointerInvalidId;

    /// <summary>Of length 1, or nothing.</summary>
    public Vector2 StickDir { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float StickStrength { get; private set; }

    public bool VirtualKeyTouchDown => joystickComponent is { IsTouched: true };

    protected override void OnFirstFrame()
    {
        joystickComponent = joystickObj.Get<Joystick>();
        Show(false);
    }

    protected override void OnFrame()
    {
        bool isTouched = VirtualKeyTouchDown;
        var way = isTouched ? joystickComponent!.Position - joystickComponent.StartPosition : Vector2.Zero;
        StickDir = way == Vector2.Zero ? way : Vector2.Normalize(way);
        StickStrength = isTouched && joystickComponent!.movementRange > 0
            ? joystickComponent.DragLength / joystickComponent.movementRange : 0;
    }

    protected override void OnDisabled() => ForceClear();

    protected override void OnAppPause(bool paused)
    {
        if (paused)
            ForceClear();
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (pointerId != PointerInvalidId)
            return;
        pointerId = e.Id;
        TouchStart(e.Position);
    }

    public void OnDrag(PointerEvent e)
    {
        if (e.Id == pointerId)
            joystickComponent?.Drag(e.Position);
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (e.Id != pointerId)
            return;
        TouchEnd(e.Position);
        pointerId = PointerInvalidId;
    }

    public void TouchStart(Vector2 position)
    {
        if (joystickComponent is null)
            return;
        Show(true);
        joystickComponent.PointerDown(position);
        if (joystickBaseImageObj is not null)
            Joystick.PutAt(joystickBaseImageObj, position);
    }

    public void TouchEnd(Vector2 position)
    {
        if (joystickComponent is null)
            return;
        joystickComponent.PointerUp(position);
        Show(false);
    }

    /// <summary>Lets go of the stick: a dialog or another screen comes.</summary>
    public void ForceClear()
    {
        pointerId = PointerInvalidId;
        TouchEnd(Vector2.Zero);
        StickDir = Vector2.Zero;
        StickStrength = 0;
    }

    void Show(bool shown)
    {
        joystickObj.Active = shown;
        joystickBaseImageObj?.Active = shown;
    }

    // Touches as they come from the screen

    /// <summary>Of the touch at this place in the list; one that isn't there has ended.</summary>
    public static TouchPhase GetTouchPhase(int index) => At(index)?.Phase ?? TouchPhase.Ended;

    public static Vector2 GetTouchPosition(int index, float canvasScaleFactor) => (At(index)?.Position ?? Vector2.Zero) / canvasScaleFactor;

    public static Vector2 GetTouchPosition(int index, int baseWidth, int baseHeight) =>
        (At(index)?.Position ?? Vector2.Zero) * ScreenManager.GetScrennRate(baseWidth, baseHeight);

    static Touch? At(int index) => index >= 0 && index < Input.Touches.Count ? Input.Touches[index] : null;
}
