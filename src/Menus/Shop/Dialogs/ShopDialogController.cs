namespace Qov;

/// <summary>
/// A window of the shop that asks or tells something. Whoever opens it waits with <see cref="Closed"/>, then reads the choice. The back key
/// says no.
/// </summary>
public abstract partial class ShopDialogController : Component
{
    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseImgButtonCallbackEvent confirmButton;
    [Authored] BaseImgButtonCallbackEvent? cancelButton;

    bool m_isConfirm = true;

    /// <summary>It has left the screen.</summary>
    public bool isClosedWindow => m_isConfirm && (animator.Is("End") || animator.Is("Wait"));

    /// <summary>What the player chose.</summary>
    public bool IsAccepted { get; private set; }

    public Wait Closed => Wait.ForPlayer(() => isClosedWindow);

    protected override void OnFirstFrame()
    {
        this.On(confirmButton, () => Choose(true));
        this.On(cancelButton, () => Choose(false));
    }

    protected override void OnDestroyed() => LeaveBackKey();

    /// <summary>While the window is open the key is its own: the screen stays.</summary>
    void TakeBackKey()
    {
        HistoryManager.LockBackKey(GetType().Name);
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBack);
    }

    void LeaveBackKey()
    {
        HistoryManager.ReleaseBackKey(GetType().Name);
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBack);
    }

    protected void Open()
    {
        m_isConfirm = IsAccepted = false;
        animator.ResetTriggers();
        animator.SetTrigger("In");
        TakeBackKey();
    }

    void OnBack(CommonUIManager.EventParameter parameter) => Choose(cancelButton is null);

    protected void Choose(bool accepted)
    {
        if (m_isConfirm)
            return;
        m_isConfirm = true;
        IsAccepted = accepted;
        animator.SetTrigger("Out");
        LeaveBackKey();
    }
}
