/*
 * Collects the pages of a story in a queue through Note and shows them when Open is called. Open
 * builds the list anew each time by copying a template line, then plays the opening animation and
 * arms the close button.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>What was said so far, to be read again.</summary>
public partial class ScriptLogController : Component
{
    const int MostLines = 200;

    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] ScrollView scroll;
    [Authored] SceneObject lineBase;
    [Authored] BaseImgButtonCallbackEvent closeButton;

    readonly Queue<(string Speaker, string Page)> lines = new();

    public void Note(string speaker, string page)
    {
        lines.Enqueue((speaker, page));
        // The 201st page pushes out the first.
        if (lines.Count > MostLines)
            lines.Dequeue();
    }

    /// <param name="closed">Called when the player is back in the story.</param>
    public void Open(Action closed)
    {
        // Walks a copy, because destroying lines may change Children meanwhile.
        foreach (var old in scroll.Content!.Children.ToArray())
            old.Destroy();
        string before = "";
        foreach (var (speaker, page) in lines)
        {
            var line = lineBase.Copy(scroll.Content);
            line.Active = true;
            var (who, what) = (line.Find("who")!, line.Find("what")!);
            // The name stands only where the speaker changes: pages by A, A and B show A, no name,
            // B.
            who.Active = speaker != "" && speaker != before;
            who.Get<BaseTextBox>()?.SetText(speaker);
            what.Get<BaseTextBox>()?.SetText(page);
            before = speaker;
        }
        scroll.VerticalPosition = 0;
        animator.SetTrigger("In");
        closeButton.SetOnClickEvent(() =>
        {
            animator.SetTrigger("Out");
            closed();
        });
    }
}
