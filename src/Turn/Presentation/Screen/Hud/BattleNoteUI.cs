namespace Qov.dtbattle;

/// <summary>What changes for one fighter, in small words at him: one after the other, and the last one stays longest.</summary>
public partial class BattleNoteUI : Component
{
    [Authored(Plays = "In>Open Out>Wait")] Animator animator;
    [Authored] BaseTextBox noteText;
    [Authored] Image noteIcon;

    /// <summary>Long enough to be read while others wait.</summary>
    const float HurriedTextSeconds = 0.5f;

    readonly Queue<(string Text, Sprite? Icon)> waiting = [];
    readonly Timer timer = new(TimeMode.GameTime);

    public ObjectHandle Target { get; private set; }

    /// <summary>It shows nothing, and nothing waits to be shown.</summary>
    public bool IsFree => waiting.Count == 0 && !timer.IsRunning() && animator.Is("Wait");

    public void Show(ObjectHandle target, string text, Sprite? icon)
    {
        Target = target;
        if (!waiting.Contains((text, icon)))
            waiting.Enqueue((text, icon));
    }

    protected override void OnFrame()
    {
        if (timer.IsRunning())
            return;
        if (waiting.TryDequeue(out var next))
        {
            noteText.SetText(next.Text);
            noteIcon.Object.Active = next.Icon is not null;
            noteIcon.Sprite = next.Icon;
            animator.SetTrigger("In");
            timer.SetTimer(waiting.Count == 0 ? GameConst.BuffTextLastShowSec : HurriedTextSeconds);
        }
        else if (animator.Is("Open"))
            animator.SetTrigger("Out");
    }
}
