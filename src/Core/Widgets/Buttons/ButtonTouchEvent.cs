/*
 * Hands the pointer events of its object to a controller of its own, which keeps the state of the
 * touch and the handlers set through the properties here. Pointer calls begin and end a touch; the
 * frame call between them drives the held and long-press calls. No lock is checked here, but the
 * controller drops a long press that falls due under the shared touch lock.
 */
using System.Numerics;

namespace GwSystem.GwUI;

/// <summary>An area that hears touches, whatever locks are held.</summary>
public partial class ButtonTouchEvent : Component, IPointerDown, IPointerUp, IPointerClick, IPointerExit
{
    [Authored] public bool isCallStaticEvent = false;

    protected ButtonTouchEventController toucheEventController { get; } = new();

    /// <summary>
    /// The event is the controller's own, so handlers added here also hear of picture buttons whose
    /// flag is set.
    /// </summary>
    public static event Action<ButtonTouchEventController, TouchEventKind, PointerEvent?>? callAllEventList
    {
        add => ButtonTouchEventController.callAllEventList += value;
        remove => ButtonTouchEventController.callAllEventList -= value;
    }

    public Action<PointerEvent?>? downCallEvent
    {
        get => toucheEventController.downCallEvent; set => toucheEventController.downCallEvent = value;
    }
    public Action<PointerEvent?>? upCallEvent
    {
        get => toucheEventController.upCallEvent; set => toucheEventController.upCallEvent = value;
    }
    public Action<PointerEvent?>? clickCallEvent
    {
        get => toucheEventController.clickCallEvent; set => toucheEventController.clickCallEvent = value;
    }
    /// <summary>
    /// Needs a squared move below 10 since the press: (3, 0) gives 9 and calls it, (3, 1) gives 10
    /// and doesn't.
    /// </summary>
    public Action<Vector2>? clickCallEventPos
    {
        get => toucheEventController.clickCallEventPos; set => toucheEventController.clickCallEventPos = value;
    }
    public Action? touchingCallEvent
    {
        get => toucheEventController.touchingCallEvent; set => toucheEventController.touchingCallEvent = value;
    }
    public Action<PointerEvent?>? touchExitCallEvent
    {
        get => toucheEventController.touchExitCallEvent; set => toucheEventController.touchExitCallEvent = value;
    }
    public Action? longPressedCallEvent
    {
        get => toucheEventController.longPressedCallEvent; set => toucheEventController.longPressedCallEvent = value;
    }

    /// <summary>
    /// Read when a press starts the timer, so a touch already held keeps its old time.
    /// </summary>
    public void SetLongPressedTime(float seconds) => toucheEventController.longPressedTimeSec = seconds;

    protected override void OnCreate() => toucheEventController.isCallStaticEvent = isCallStaticEvent;

    protected override void OnFrame() => toucheEventController.PointerTouching();

    public virtual void OnPointerDown(PointerEvent e) => toucheEventController.PointerDown(e);
    public void OnPointerUp(PointerEvent e) => toucheEventController.PointerUp(e);
    public virtual void OnPointerClick(PointerEvent e) => toucheEventController.PointerClick(e);
    public void OnPointerExit(PointerEvent e) => toucheEventController.PointerExit(e);
}
