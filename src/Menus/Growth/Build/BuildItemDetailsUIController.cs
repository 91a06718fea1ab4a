/*
 * Shows the name and comment of one item in a window that slides in and out. Show fills the texts
 * and, if the window was shut, opens it and takes over the back key; Close undoes both. IsOpen
 * keeps the two in step, so repeated calls do not trigger the animation or the lock again.
 */
namespace Qov;

/// <summary>What a thing is good for. It stays open while the player looks at others, and back closes it first.</summary>
public partial class BuildItemDetailsUIController : Component
{
    const string BackKeyLock = "BuildItemDetails";

    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseTextBox titleText, contentsText;
    [Authored] BaseImgButtonCallbackEvent closeButton;

    public bool IsOpen { get; private set; }

    protected override void OnFirstFrame() => this.On(closeButton, Close);

    /// <summary>
    /// The window can go while it is still open, and the lock and the handler must not outlive it.
    /// </summary>
    protected override void OnDestroyed() => ReleaseBackKey();

    public void Show(ItemInfo item)
    {
        titleText.SetTextLabel(item.name);
        contentsText.SetTextLabel(item.comment);
        // The texts are already new by now, so an open window just changes its content.
        if (IsOpen)
            return;
        IsOpen = true;
        animator.SetTrigger("In");
        HistoryManager.LockBackKey(BackKeyLock);
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBack);
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        animator.SetTrigger("Out");
        ReleaseBackKey();
    }

    void OnBack(CommonUIManager.EventParameter parameter) => Close();

    void ReleaseBackKey()
    {
        HistoryManager.ReleaseBackKey(BackKeyLock);
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBack);
    }
}
