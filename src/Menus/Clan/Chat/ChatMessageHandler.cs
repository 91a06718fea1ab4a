using System.Collections;
using GwSystem.GwUI;
using Message = Qov.Socket.ClanMessageCompiler.Type;

namespace Qov.Socket;

/// <summary>Keeps the clan's chat as long as the player is with his clan, whether he looks at it or not.</summary>
public sealed partial class ChatMessageHandler : IMessageHandler
{
    public enum Type { All, Chat, System }

    readonly Dictionary<Type, RecordContainer> recordContainerDic = [];

    public int Priority => (int)ClanManager.MessageHandlerPriority.Chat;
    public bool IsActive => true;

    /// <summary>The player may say something: his last line has been answered.</summary>
    public bool IsSpeak { get; private set; } = true;

    public void Cleanup() => recordContainerDic.Clear();

    public RecordContainer GetRecordContainer(Type type) =>
        recordContainerDic.TryGetValue(type, out var container) ? container : recordContainerDic[type] = new();

    public ProcessingResult Processing(MessageCompiler compiler)
    {
        if (compiler.IsMessage((int)Message.Chat))
            foreach (var line in compiler.GetMessage((int)Message.Chat).OfType<MessageChat>())
                Add(line);
        if (compiler.IsMessage((int)Message.ChatInit))
            foreach (var mark in compiler.GetMessage((int)Message.ChatInit).OfType<MessageChatInit>())
                GetRecordContainer(Type.Chat).ConfirmedSequenceId = mark.SequenceId;
        return ProcessingResult.Continue;
    }

    void Add(MessageChat line)
    {
        string from = line.MessageType == 0 ? line.UserId : "";
        var type = from == "" ? Type.System : Type.Chat;
        GetRecordContainer(type).Add(new(from, line.Message, line.MessageAt, line.SequenceId, line.MessageType));
    }

    /// <summary>Tells the server how far the player has read. False without a connection.</summary>
    public static bool AlreadyRead(uint sequenceId)
    {
        ClanManager.Send(new ChatAlreadyReadRequest { seq_id = sequenceId });
        return ClanSocketProxy.IsConnecting;
    }

    /// <summary>
    /// Says something. One line at a time: another one is dropped meanwhile. It goes on if the screen that said it closes, so
    /// the host of the routine must outlive it.
    /// </summary>
    public IEnumerator SendCoroutine(string message)
    {
        if (!IsSpeak)
            yield break;
        IsSpeak = false;
        try
        {
            yield return ClanManager.Instance.ChatSendCoroutine(message, static (isSaid, status) =>
            {
                if (!isSaid)
                    DefaultErrorHandling(status);
            });
        }
        finally
        {
            IsSpeak = true;
        }
    }

    static void DefaultErrorHandling(SocketStatus.Status status) =>
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single,
        status switch
        {
            SocketStatus.Status.E_CHAT_NGWORD => "ERROR_TEXT_00900020",
            SocketStatus.Status.E_CHAT_LENGTH => "ERROR_TEXT_00900021",
            _ => SocketStatus.GetErrorTextLabel(status),
        },
        "ClanOkText_01");
}
