/*
 * Lets the player change his own name and greeting, each in its own window. SetUpEdits hands SetUp
 * what differs between the two: the refusal labels, how to read the present text, which request to
 * send and how to show the result. Opening a window adds an entry to the back history, and the
 * close button, an unchanged text and a finished request all leave through HistoryManager. Change
 * does the sending, and the card and userInfoMini take the new text only after the server has
 * accepted it.
 */
using System.Collections;
using GwSystem.GwUI;
using static Qov.ResponseParameterCode;

namespace Qov;

public partial class UserDataUIController
{
    /// <summary>A text that the player can change, and the window in which he does.</summary>
    [Authored]
    public partial class TextEdit
    {
        public Animator window;
        public UIEventController windowEvent;
        public BaseInputField textField;
        public BaseImgButtonCallbackEvent confirmButton, closeButton;
    }

    /// <summary>What a refusal says; statuses that it doesn't name speak for themselves.</summary>
    sealed record Refusals(string BadWord, string TooLong, string? TooShort);

    static readonly Refusals nameRefusals = new("ERROR_TEXT_00100003", "ERROR_TEXT_00100001", "ERROR_TEXT_00100002");
    /// <summary>
    /// A greeting has no label for being too short, so with null that status falls through to
    /// GetErrorTextLabel in Change.
    /// </summary>
    static readonly Refusals introRefusals = new("ERROR_TEXT_00100006", "ERROR_TEXT_00100005", null);

    [Authored] BaseImgButtonCallbackEvent nameEditButton, introEditButton;
    [Authored] TextEdit nameWindow, introWindow;

    void SetUpEdits(bool isOwn)
    {
        // The present name is passed as a function, not as a value, so that it is read afresh at
        // each opening and each confirmation, also after an earlier change.
        SetUp(nameEditButton, nameWindow, isOwn, nameRefusals, () => userInfoMini.username, static text =>
            Api.Ask(new UpdateUserNameRequest { username = text }), text =>
        {
            userInfoMini.username = text;
            nameText.SetText(text);
        });
        SetUp(introEditButton, introWindow, isOwn, introRefusals, () => userInfoMini.comment, static text =>
            Api.Ask(new UpdateCommentRequest { comment = text }), text =>
        {
            userInfoMini.comment = text;
            introText.SetText(text);
        });
    }

    void SetUp(BaseImgButtonCallbackEvent open, TextEdit edit, bool isOwn, Refusals refusals, Func<string> read,
        Func<string, ResponseInfo> send, Action<string> show)
    {
        open.SetActive(isOwn);
        this.On(open, () =>
        {
            // The present text becomes the field's default while the field itself starts empty.
            edit.textField.SetDefaultText(read());
            edit.textField.SetText("");
            edit.window.SetTrigger("In");
            edit.windowEvent.AddOpenHistory();
        });
        edit.closeButton.SetOnClickEvent(static () => HistoryManager.Instance.ExecBack());
        edit.textField.RegistOnValueChanged(text =>
        {
            string clean = NgWordManager.Instance.ReplaceEmoji(text, removeNewLine: false);
            // Written back only if cleaning changed something, so that a clean text is not set
            // again from within its own change handler.
            if (clean != text)
                edit.textField.SetText(clean);
        });
        this.On(edit.confirmButton, () => Change(edit.textField.GetText(), refusals, read, send, show));
    }

    static IEnumerator Change(string typed, Refusals refusals, Func<string> read, Func<string, ResponseInfo> send, Action<string> show)
    {
        string text = NgWordManager.Instance.ReplaceEmoji(typed, removeNewLine: false);
        // An empty text counts as no change, just like the present one: with "Ann" on the card,
        // typing "Ann" closes the window without a request.
        if (text == "" || text == read())
        {
            HistoryManager.Instance.ExecBack();
            yield break;
        }
        if (NgWordManager.Instance.NgCheck(text))
        {
            yield return Tell(refusals.BadWord); // the window stays: the text is nearly right
            yield break;
        }
        var reply = send(text);
        yield return reply;
        // The window closes whatever the reply is, so a refusal by the server is told over the
        // card, while one by the check above leaves the window open.
        HistoryManager.Instance.ExecBack();
        if (reply.Succeeded)
            show(text);
        else if (reply.IsOk)
            yield return Tell(reply.Status switch
            {
                Status.E_NG_WORD or Status.E_CHAR_TYPE => refusals.BadWord,
                Status.E_STRLEN_ULIMIT => refusals.TooLong,
                Status.E_STRLEN_LLIMIT when refusals.TooShort is { } tooShort => tooShort,
                _ => GetErrorTextLabel(reply.Status),
            });
    }

    /// <summary>
    /// Ends only when the text box is gone, so a caller that yields it goes on after the player has
    /// read the message.
    /// </summary>
    static IEnumerator Tell(string label)
    {
        Common.OpenTextBox(MultiWindowUIController.Type.Single, label, Ok);
        yield return Wait.ForPlayer(static () => !Common.HasTextBox);
    }
}
