namespace GwSystem.GwUI;

/// <summary>A button with a picture.</summary>
public partial class GwBaseImgButtonScript<T> : Component where T : TriggerAnimationInfo
{
    public event Action? callEvent;

    [Authored] public List<T> triggerInfoList = [];

    /// <summary>A click doesn't take the shared touch lock.</summary>
    [Authored] public bool DisableButtonAutoLock = false;

    /// <summary>It works under touch locks.</summary>
    [Authored] public bool NotUseButtonTouchLock = false;

    public void SetOnClickEvent(Action? action) => callEvent = action;

    public T? GetTriggerInfo() => null;

    public virtual bool IsEnableEvent() => callEvent is not null;

    public virtual void OnClick() => OnClickExec();

    public virtual bool OnClickCallEvent()
    {
        callEvent?.Invoke();
        return callEvent is not null;
    }

    /// <summary>One click's work; false when there was nothing to do.</summary>
    public bool OnClickExec() => OnClickCallEvent();
}
