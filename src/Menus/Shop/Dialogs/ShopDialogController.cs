namespace Qov;

/// <summary>
/// A window of the shop that asks or tells something. Whoever opens it waits with <see cref="Closed"/>, then reads the choice. The back key
/// says no.
/// </summary>
public abstract partial class ShopDialogController : Component
{
    public enum kDIALOG_RESULT { kSELECT_OK, kSELECT_CANCEL }

    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseImgButtonCallbackEvent confirmButton;
    [Authored] BaseImgButtonCallbackEvent? cancelButton;

    kDIALOG_RESULT m_selectResult;
    bool m_isConfirm = true;

    public bool isDialogSelected => m_isConfirm;

    /// <summary>It has left the screen.</summary>
    public bool isClosedWindow => m_isConfirm && (animator.Is("End") || animator.Is("Wait"));

    public kDIALOG_RESULT getSelectResult => m_selectResult;

    public bool IsAccepted => m_selectResult == kDIALOG_RESULT.kSELECT_OK;

    public Wait Closed => Wait.ForPlayer(() => isClosedWindow);

    protected override void OnFirstFrame()
    {
        confirmButton.SetOnClickEvent(() => Choose(kDIALOG_RESULT.kSELECT_OK));
        cancelButton?.SetOnClickEvent(() => Choose(kDIALOG_RESULT.kSELECT_CANCEL));
    }

    protected override void OnDestroyed() => CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBack);

    protected void Open()
    {
        (m_isConfirm, m_selectResult) = (false, kDIALOG_RESULT.kSELECT_CANCEL);
        animator.ResetTriggers();
        animator.SetTrigger("In");
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBack);
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }

    void OnBack(CommonUIManager.EventParameter parameter) => Choose(cancelButton is null ? kDIALOG_RESULT.kSELECT_OK : kDIALOG_RESULT.kSELECT_CANCEL);

    void Choose(kDIALOG_RESULT result)
    {
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
        if (m_isConfirm)
            return;
        (m_isConfirm, m_selectResult) = (true, result);
        animator.SetTrigger("Out");
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBack);
    }
}
