/*
 * Shows a comment that reaches it as an event: whoever has the words wraps their label in an
 * EventData, and OnComment puts it into the text box.
 */
using static Qov.CommonUIManager;

namespace Qov;

/// <summary>The one who won it says a word.</summary>
public partial class BattleResultCutUIController : BattleCut
{
    /// <summary>What is said.</summary>
    public sealed class EventData(string commentTextLabel) : EventParameter(UIEventType.BattleResultCutComment)
    {
        public string Label { get; } = commentTextLabel;
    }

    [Authored] BaseTextBox charaComment;

    /// <summary>
    /// Registered and removed with the same method, so that the manager doesn't go on calling a
    /// destroyed cut.
    /// </summary>
    protected override void OnCreate() => CommonUIManager.Instance.RegistEvent(UIEventType.BattleResultCutComment, OnComment);
    protected override void OnDestroyed() => CommonUIManager.Instance.RemoveEvent(UIEventType.BattleResultCutComment, OnComment);

    void OnComment(EventParameter parameter)
    {
        if (parameter is EventData comment)
            charaComment.SetTextLabel(comment.Label);
    }
}
