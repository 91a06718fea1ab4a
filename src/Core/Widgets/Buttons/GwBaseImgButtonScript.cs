namespace GwSystem.GwUI;

/// <summary>
/// A button with a picture. A click calls its handlers, unless a touch lock is held, and fires the next of its triggers on
/// another object's animator.
/// </summary>
public partial class GwBaseImgButtonScript<T> : Component, IPointerDown, IPointerUp, IPointerExit where T : TriggerAnimationInfo
{
    [Authored(Optional = true)] public Button? button;
    [Authored(Optional = true)] public Image? image;

    /// <summary>Its state <see cref="eventCallState"/> clicks the button.</summary>
    [Authored(Optional = true)] public Animator? checkAnimator;

    /// <summary>Gets the triggers of <see cref="triggerInfoList"/>, in turn; the first click fires the second.</summary>
    [Authored(Optional = true)] public SceneObject? playAnimationObject;

    [Authored] public List<T> triggerInfoList = [];

    /// <summary>Its clicks are told to <see cref="callAllEventList"/>, its touches to those who hear of all areas.</summary>
    [Authored] public bool isCallStaticEvent = false;

    /// <summary>A click doesn't take the shared touch lock.</summary>
    [Authored] public bool DisableButtonAutoLock = false;

    /// <summary>It works under touch locks.</summary>
    [Authored] public bool NotUseButtonTouchLock = false;

    [Authored] public string eventCallState = "";
    [Authored] public float fadeInTimeSec = 0;
    [Authored] public float fadeInWaitTimeSec = 0;

    readonly ButtonTouchEventController toucheEventController = new();
    Button? wired;
    Routine? fade;
    Action? faded;
    int eventCallStateHashName, triggerIdx;
    bool alreadyDelayCallEvent;

    public static event Action<GwBaseImgButtonScript<T>>? callAllEventList;

    event Action? callEvent;

    public Action<PointerEvent?>? downCallEvent
    {
        get => toucheEventController.downCallEvent; set => toucheEventController.downCallEvent = value;
    }
    public Action<PointerEvent?>? upCallEvent
    {
        get => toucheEventController.upCallEvent; set => toucheEventController.upCallEvent = value;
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
    public float LongPressedTime
    {
        get => toucheEventController.longPressedTimeSec; set => toucheEventController.longPressedTimeSec = value;
    }

    bool IsLocked => !NotUseButtonTouchLock && UIManager.ButtonTouchLock;

    // Its life

    protected override void OnCreate()
    {
        eventCallStateHashName = Animator.Hash(eventCallState);
        toucheEventController.isCallStaticEvent = isCallStaticEvent;
        FindParts();
    }

    protected override void OnFirstFrame() => FindParts();

    void FindParts()
    {
        button ??= Get<Button>();
        image ??= Get<Image>();
        checkAnimator ??= Get<Animator>();
        if (button is null || button == wired)
            return;
        wired = button;
        button.Clicked += () => OnClick();
    }

    /// <summary>Made once: lists show pictures all the time.</summary>
    Action Faded => faded ??= () => fade = null;

    protected override void OnEnabled() => fade = BaseImgScript.ContinueFadeIn(this, fade, image, fadeInTimeSec, fadeInWaitTimeSec, Faded);

    protected override void OnDestroyed() => RemoveSprite();

    protected override void OnFrame()
    {
        toucheEventController.PointerTouching();
        if (alreadyDelayCallEvent || eventCallStateHashName == 0 || checkAnimator?.StateHash != eventCallStateHashName)
            return;
        alreadyDelayCallEvent = true;
        OnClickCallEvent();
    }

    // Touches

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (!IsLocked)
            toucheEventController.PointerDown(e);
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (IsLocked)
            toucheEventController.LetGo();
        else
            toucheEventController.PointerUp(e);
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        if (IsLocked)
            toucheEventController.LetGo();
        else
            toucheEventController.PointerExit(e);
    }

    // Clicks

    /// <summary>Puts this in the place of all handlers.</summary>
    public void SetOnClickEvent(Action? action) => callEvent = action;

    public void AddOnClickEvent(Action action) => callEvent += action;
    public void RemoveOnClickEvent(Action action) => callEvent -= action;
    public void RemoveAllOnClickEvent() => callEvent = null;

    /// <summary>Whether a click would do anything.</summary>
    public virtual bool IsEnableEvent() => callEvent is not null || playAnimationObject is not null;

    public virtual void OnClick()
    {
        if (!IsLocked)
            OnClickExec();
    }

    /// <summary>One click's work; false when there was nothing to do.</summary>
    public bool OnClickExec()
    {
        if (isCallStaticEvent)
            callAllEventList?.Invoke(this);
        return OnClickCallEvent() | FireTrigger();
    }

    /// <summary>Calls the handlers; false when there are none.</summary>
    public virtual bool OnClickCallEvent()
    {
        if (callEvent is not { } handlers)
            return false;
        if (!DisableButtonAutoLock)
            UIManager.LockButtonTouch(UIManager.DefaultLockName);
        handlers();
        return true;
    }

    bool FireTrigger()
    {
        if (triggerInfoList.Count == 0 || playAnimationObject?.Get<Animator>() is not { } animator)
            return false;
        triggerIdx = (triggerIdx + 1) % triggerInfoList.Count;
        animator.SetTrigger(triggerInfoList[triggerIdx].animationStateName);
        return true;
    }

    /// <summary>The trigger that the last click fired.</summary>
    public T? GetTriggerInfo() => triggerIdx < triggerInfoList.Count ? triggerInfoList[triggerIdx] : null;

    public void Interactable(bool interactable) => button?.Interactable = interactable;

    // Its picture

    /// <summary>Shows a picture, fading it in.</summary>
    public void SetSprite(Sprite? sprite)
    {
        if (image is null)
            return;
        image.Sprite = sprite;
        fade = BaseImgScript.StartFadeIn(this, fade, image, fadeInTimeSec, fadeInWaitTimeSec, Faded);
    }

    /// <summary>Shows a picture as it is.</summary>
    public void SetButtonSprite(Sprite? sprite) => image?.Sprite = sprite;

    public void RemoveSprite() => SetButtonSprite(null);
}
