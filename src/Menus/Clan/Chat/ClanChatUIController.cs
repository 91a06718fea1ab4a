/*
 * Shows the lines that ChatMessageHandler keeps and sends new ones through it. Build fills the
 * list once the thumbnails are prepared; from then on OnFrame looks for unconfirmed lines and
 * shows them. Both confirm what they showed, so the same lines aren't handled again in each frame.
 */
using Qov.Socket;

namespace Qov;

/// <summary>The clan's chat over its town: what was said, the newest below, and a line to say something.</summary>
public partial class ClanChatUIController : Component
{
    [Authored] BaseScrollRectController scrollRect;
    [Authored] BaseInputField textLine;
    [Authored] BaseImgButtonCallbackEvent sendButton, btnTerms;

    /// <summary>Until somebody says something.</summary>
    [Authored] SceneObject emptyGroup;

    readonly Thumbnails thumbnails = new();
    bool ready;

    static ChatMessageHandler? Chat => ClanManager.Instance.ChatMessageHandlerInstance;
    static ChatMessageHandler.RecordContainer? Lines => Chat?.GetRecordContainer(ChatMessageHandler.Type.Chat);

    protected override void OnFirstFrame()
    {
        scrollRect.loadThumnail = static (row, index) =>
        {
            // Without a clan chat Lines is null, the comparison is false and the row stays as it
            // is.
            if (index < Lines?.Count)
                row.Get<ClanChatMessageController>()?.Show(Lines.RecordList[index]);
        };
        textLine.RegistOnEndEdit(text =>
        {
            // Editing can end without Enter; then the text just stays in the field.
            if (Input.IsPressed(Key.Enter))
                Send(text);
        });
        this.On(sendButton, () => Send(textLine.GetText()));
        this.On(btnTerms, static () => WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.TosURL, show: true, null));
        this.Open(Build());
    }

    protected override void OnDestroyed() => thumbnails.Release();

    System.Collections.IEnumerator Build()
    {
        yield return thumbnails.Prepare(GameConst.ClanMemberCountMax);
        if (Lines is not { } lines)
            yield break;
        // Index of the first line after the last confirmed one. With the numbers 1 to 10 and 7
        // confirmed it is 7, the line numbered 8. If all are read it is the count, which is
        // limited to the last line below.
        int firstUnread =
            lines.RecordList.Index().FirstOrDefault(line => line.Item.sequenceId > lines.ConfirmedSequenceId, (lines.Count, null!)).Index;
        scrollRect.Init(lines.Count);
        emptyGroup.Active = lines.Count == 0;
        if (lines.Count > 0)
            scrollRect.FocusThumbnail(Math.Min(firstUnread, lines.Count - 1));
        Confirm(lines);
        ready = true;
    }

    static void Confirm(ChatMessageHandler.RecordContainer lines)
    {
        // Asked before Confirm, so the server is told only when there is something new.
        if (lines.IsUnconfirmed)
            ChatMessageHandler.AlreadyRead(lines.LatestSequenceId);
        lines.Confirm();
    }

    protected override void OnFrame()
    {
        // Until Build is through, new lines wait: it shows them itself and scrolls to the first
        // unread one, not to the end.
        if (!ready || Lines is not { IsUnconfirmed: true } lines)
            return;
        emptyGroup.Active = false;
        scrollRect.Init(lines.Count);
        scrollRect.FocusThumbnail(lines.Count - 1);
        Confirm(lines);
    }

    /// <summary>It goes its way even if the chat is closed at once.</summary>
    void Send(string text)
    {
        string line = NgWordManager.Instance.ReplaceEmoji(text.Replace("\n", ""), removeNewLine: false);
        // On this way out the field keeps its text, so the player can try again, for example once
        // his last line is answered.
        if (!ClanManager.Instance.IsLogin || line == "" || Chat is not { IsSpeak: true } chat)
            return;
        textLine.SetText("");
        // A line with a forbidden word never reaches the server. The routine runs on
        // CommonUIManager, not on this component, so that closing the chat doesn't stop it before
        // IsSpeak is true again.
        if (NgWordManager.Instance.NgCheck(line))
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "ERROR_TEXT_00900020", "Client_Mes_OK");
        else
            CommonUIManager.Instance.StartStepRoutine(chat.SendCoroutine(line));
    }
}
