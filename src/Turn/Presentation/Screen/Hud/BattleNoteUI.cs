namespace Qov.dtbattle;

/// <summary>What changes for one fighter, in small words at him: one after the other, and the last one stays longest.</summary>
public partial class BattleNoteUI : Component
{
    [Authored(Plays = "In>Open Out>Wait")] Animator animator;
    [Authored] BaseTextBox noteText;
    [Authored] Image noteIcon;

    /// <summary>Long enough to be read while others wait.</summary>
    const float HurriedTextSeconds = 0.5f;

    /// <summary>So much has room from the start.</summary>
    const int Letters = 48, Notes = 8;

    /// <param name="Count">How often it works; 0 isn't told.</param>
    readonly record struct Note(string Text, int Count, Sprite? Icon);

    readonly Queue<Note> waiting = new(Notes);
    readonly Timer timer = new(TimeMode.GameTime);

    public ObjectHandle Target { get; private set; }

    /// <summary>It shows nothing, and nothing waits to be shown.</summary>
    public bool IsFree => waiting.Count == 0 && !timer.IsRunning() && animator.Is("Wait");

    protected override void OnCreate() => noteText.Get<Text>()?.Expect(Letters);

    /// <param name="count">How often it works; 0 isn't told.</param>
    public void Show(ObjectHandle target, string text, int count, Sprite? icon)
    {
        Target = target;
        foreach (var note in waiting)
            if (note.Text == text && note.Count == count && note.Icon == icon)
                return;
        waiting.Enqueue(new(text, count, icon));
    }

    protected override void OnFrame()
    {
        if (timer.IsRunning())
            return;
        if (waiting.TryDequeue(out var next))
        {
            if (next.Count == 0)
                noteText.SetText(next.Text);
            else
                noteText.Write($"{next.Text} {TextConvertUtil.StackSign}{next.Count}");
            noteIcon.Object.Active = next.Icon is not null;
            noteIcon.Sprite = next.Icon;
            animator.SetTrigger("In");
            timer.SetTimer(waiting.Count == 0 ? GameConst.BuffTextLastShowSec : HurriedTextSeconds);
        }
        else if (animator.Is("Open"))
            animator.SetTrigger("Out");
    }
}
