/*
 * Lets the back key close a window: HistoryManager pops this entry and calls RunBack, which sets
 * the animator's trigger, then runs the callbacks.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>A window inside a screen, which closes by its animation.</summary>
public class AnimatorHistoryData : HistoryData
{
    readonly Animator? animator;
    readonly string closeAnimationStateName;
    readonly bool lockButtonWithBack;

    public AnimatorHistoryData(Animator? animator, string closeAnimationStateName, Action? closeCallback = null,
        bool lockButtonWithBack = false)
        : base(HistoryType.Window, LoadUIController.LoadType.Blank)
    {
        this.animator = animator;
        this.closeAnimationStateName = closeAnimationStateName;
        this.lockButtonWithBack = lockButtonWithBack;
        this.closeCallback += closeCallback;
    }

    public event Action? closeCallback;

    public override void RunBack()
    {
        // Without an animator or trigger name, callbacks and lock are skipped too, though the
        // entry is already popped.
        if (!animator.Exists() || closeAnimationStateName == "")
            return;
        animator.SetTrigger(closeAnimationStateName);
        closeCallback?.Invoke();
        // HistoryManager.ExecBack releases this same lock name ten frames after RunBack, whether
        // or not it was taken here.
        if (lockButtonWithBack)
            UIManager.LockButtonTouch(UIManager.DefaultLockName);
    }

    public override string ToString() => $"Window : \n Animator : {animator}\n CloseAnimationStateName : {closeAnimationStateName}\n";
}
