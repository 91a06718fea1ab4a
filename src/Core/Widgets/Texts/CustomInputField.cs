namespace GwSystem.GwUI;

/// <summary>
/// A field that holds a touch lock of its own while it is edited. A press elsewhere ends the editing first, so it is free then.
/// </summary>
public partial class CustomInputField : TextField
{
    string LockName => $"CustomInputField Lock {Id}";

    protected override void OnFirstFrame() => Ended += _ => UIManager.ReleaseButtonTouch(LockName);

    protected override void OnDestroyed() => UIManager.ReleaseButtonTouch(LockName);

    public override void OnPointerDown(PointerEvent e)
    {
        if (UIManager.ButtonTouchLock && !IsEditing || !IsUsable)
            return;
        base.OnPointerDown(e);
    }

    public override void BeginEdit()
    {
        UIManager.LockButtonTouch(LockName);
        base.BeginEdit();
    }

    public override void OnPointerClick(PointerEvent e)
    {
        if (!UIManager.ButtonTouchLock)
            base.OnPointerClick(e);
    }
}
