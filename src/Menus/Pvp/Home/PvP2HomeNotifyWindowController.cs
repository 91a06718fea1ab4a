namespace Qov;

/// <summary>A line that tells what has happened, and goes by itself.</summary>
public partial class PvP2HomeNotifyWindowController : Component
{
    [Authored(Plays = "In>Open>Out>End")] Animator animator;
    [Authored] BaseTextBox notifyText;

    public bool isClosedWindow => animator.Is("Wait") || animator.Is("End");

    public void initDialog(string text)
    {
        notifyText.SetText(text);
        animator.SetTrigger("In");
    }
}
