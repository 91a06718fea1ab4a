using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>A slot of a member, for a mind or for an assist: what is in it, and why what is picked can't go there.</summary>
[Authored]
public partial class SlotPart
{
    public BaseImgButtonCallbackEvent button;
    public Animator animator;
    public Animator? lockIconAnimator;
    public BaseTextBox? messageText;

    string shown = "";
    bool wasLocked;

    /// <summary>A lock that was there falls off.</summary>
    public void ShowLock(bool isLocked)
    {
        lockIconAnimator?.ResetTriggers();
        lockIconAnimator?.SetTrigger((isLocked, wasLocked) switch
        {
            (true, _) => "Closed",
            (_, true) => "Open",
            _ => "Gone",
        });
        wasLocked = isLocked;
    }

    /// <param name="pool">Where the picture is.</param>
    /// <param name="asset">The picture's name; empty for an empty slot.</param>
    public void Show(ImagePoolType pool, string asset)
    {
        if (asset == shown)
            return;
        if (shown != "")
            CommonUIManager.Instance.RemoveResource(pool, button.Object, shown);
        shown = asset;
        if (asset == "")
            button.RemoveSprite();
        else
            CommonUIManager.Instance.LoadResource(pool, button.Object, asset);
    }

    public void Mark(bool isPicked, MessageType whyNot = MessageType.None)
    {
        animator.ResetTriggers();
        animator.SetTrigger((isPicked, whyNot) switch
        {
            (true, _) => "Select",
            (_, MessageType.None) => "Normal",
            _ => "Disable",
        });
        UIUtil.SetActiveObject(messageText, whyNot != MessageType.None);
        messageText?.SetTextLabel(LabelOf(whyNot));
    }
}
