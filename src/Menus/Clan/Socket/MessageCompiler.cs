namespace Qov.Socket;

/// <summary>Turns the channel's records into messages and keeps those, sorted, until the frame in which they are handled.</summary>
public abstract class MessageCompiler
{
    /// <summary>Where errors are kept.</summary>
    public const int SystemErrorType = -1;

    protected readonly Dictionary<Type, Action<CommonSocketData>> onRecieveProcessDic = [];
    protected readonly Dictionary<int, IMessageContainer> messageContainerDic = [];

    /// <summary>One at rest drops all records, though not what happens to the line.</summary>
    public bool IsActive { get; set; } = true;

    public virtual void Setup() => messageContainerDic[SystemErrorType] = new MessageLatestHolder();

    /// <summary>Whether such a status throws the player out, and with which words.</summary>
    protected abstract bool StatusCheck(SocketStatus.Status status, out string message);

    public void Cleanup()
    {
        messageContainerDic.Clear();
        onRecieveProcessDic.Clear();
    }

    public void SetContainerActivate(int type, bool active) => messageContainerDic[type].Active = active;

    public bool IsMessage(int type) => messageContainerDic.GetValueOrDefault(type)?.IsMessage == true;

    public void SetMessage(int type, IMessage message) => messageContainerDic.GetValueOrDefault(type)?.Set(message);

    /// <summary>Takes them out.</summary>
    public List<IMessage> GetMessage(int type) => messageContainerDic.GetValueOrDefault(type)?.Get() ?? [];

    public void ClearMessage(int type) => messageContainerDic.GetValueOrDefault(type)?.Clear();

    public void ClearAllMessage()
    {
        foreach (var container in messageContainerDic.Values)
            container.Clear();
    }

    public void Receive(CommonSocketData data)
    {
        if (!IsActive)
            return;
        if (StatusCheck(data.GetStatus, out string message))
            SetMessage(SystemErrorType, new MessageError(MessageError.Level.ForceQuit, message));
        else if (data.GetDataType is { } type && onRecieveProcessDic.TryGetValue(type, out var handle))
            handle(data);
    }

    /// <summary>A line that merely ends doesn't hide why it did.</summary>
    public void SocketEvent(SocketEvent what, SocketErrorInfo? info)
    {
        if (info is not null)
            SetMessage(SystemErrorType, new MessageError(MessageError.Level.FatalError, info.errorMessageLabel));
        else if (!IsMessage(SystemErrorType))
            SetMessage(SystemErrorType, new MessageError(MessageError.Level.Reconnect, ""));
    }
}
