namespace GwSystem.GwUI;

public enum TouchEventKind { Exit = 1, Down = 2, Up = 3, Click = 4, Touching = 8 }

/// <summary>Turns the pointer events of one area into calls: down, up, click, exit, held, and one long press.</summary>
public sealed class ButtonTouchEventController
{
    /// <summary>The most that a tap may move between press and release, in squared points of the picture.</summary>
    const float TapDistanceSquared = 10;

    readonly Timer longPressedTimer = new(TimeMode.SystemTime);
    bool isTouching, isLongPressed;

    /// <summary>Hears of every area that says so by <see cref="isCallStaticEvent"/>.</summary>
    public static event Action<ButtonTouchEventController, TouchEventKind, PointerEvent?>? callAllEventList;

    public bool isCallStaticEvent { get; set; }

    public Action<PointerEvent?>? downCallEvent { get; set; }
    public Action<PointerEvent?>? upCallEvent { get; set; }
    public Action<PointerEvent?>? clickCallEvent { get; set; }
    public Action<PointerEvent?>? touchExitCallEvent { get; set; }

    /// <summary>A tap, and where it was.</summary>
    public Action<System.Numerics.Vector2>? clickCallEventPos { get; set; }

    /// <summary>Every frame while the area is held.</summary>
    public Action? touchingCallEvent { get; set; }

    /// <summary>Once a touch; the click at its end comes all the same.</summary>
    public Action? longPressedCallEvent { get; set; }

    public float longPressedTimeSec { get; set; } = 1.5f;

    public void PointerDown(PointerEvent? data)
    {
        isTouching = true;
        isLongPressed = false;
        longPressedTimer.SetTimer(longPressedTimeSec);
        downCallEvent?.Invoke(data);
        Report(TouchEventKind.Down, data);
    }

    public void PointerUp(PointerEvent? data)
    {
        LetGo();
        upCallEvent?.Invoke(data);
        Report(TouchEventKind.Up, data);
    }

    public void PointerClick(PointerEvent? data)
    {
        LetGo();
        clickCallEvent?.Invoke(data);
        if (data is not null && (data.Position - data.PressPosition).LengthSquared() < TapDistanceSquared)
            clickCallEventPos?.Invoke(data.Position);
        Report(TouchEventKind.Click, data);
    }

    public void PointerExit(PointerEvent? data)
    {
        LetGo();
        touchExitCallEvent?.Invoke(data);
        Report(TouchEventKind.Exit, data);
    }

    /// <summary>The finger is gone, and nobody is to hear of it: else the area would count as held for ever.</summary>
    public void LetGo() => isTouching = isLongPressed = false;

    /// <summary>Once a frame.</summary>
    public void PointerTouching()
    {
        if (!isTouching)
            return;
        touchingCallEvent?.Invoke();
        Report(TouchEventKind.Touching, null);
        if (isLongPressed || longPressedTimer.IsRunning())
            return;
        isLongPressed = true;
        if (!UIManager.ButtonTouchLock)
            longPressedCallEvent?.Invoke();
    }

    void Report(TouchEventKind kind, PointerEvent? data)
    {
        if (isCallStaticEvent)
            callAllEventList?.Invoke(this, kind, data);
    }
}
