using GwSystem.GwFrameWork;
using GwSystem.GwThread;
using static Qov.SocketStatus;

namespace Qov.Socket;

/// <summary>What a connection's threads tell the main thread.</summary>
enum CUE_NAMES { ON_CONNECT_ERROR, ON_SEND_ERROR, ON_CLOSE, ON_PARSE_FINISH, ON_PARSE_FAIL }

public enum SocketEvent { Invalid, ConnectError, SendError, ResponseError, DataError, ConnectClose, Timeout }

/// <summary>Why the line failed and what the player is told.</summary>
public sealed record SocketErrorInfo(ErrorReasonType errorReasonType, string errorMessageLabel);

/// <summary>
/// The clan's channel as the main thread sees it. Messages leave one by one on a thread of its own; what comes waits until the
/// next frame. It remembers where the server is, to come back after the line broke.
/// </summary>
public sealed class Socket : IDisposable
{
    readonly WorkerThread sendThread = new("SocketSendThread", ThreadPriority.Normal, 1 << 20, ExecuteType.RequestWait, 0);
    readonly Queue<CommonSocketData> sendDataList = [];
    readonly Queue<(Connection Line, CUE_NAMES What, object? Data)> eventCue = [];
    volatile Connection? connection;
    EPoint? _endpoint;

    public Socket() => sendThread.ThreadStart(OnSendRequest);

    /// <summary>Hears of every failure, once a frame.</summary>
    public MessageManager<SocketEvent, SocketErrorInfo?> messageManager { get; } = new();

    /// <summary>Hears every good message, once a frame.</summary>
    public event Action<CommonSocketData>? OnDataRecieve;

    public bool connected => connection?.IsOpen == true;
    public bool IsReconnect => _endpoint is not null;

    /// <summary>Grows with every attempt: an answer belongs to the line on which it was asked for.</summary>
    public int Line { get; private set; }

    /// <summary>A new line; the old one is given up. Its result is false if there is nobody.</summary>
    public Job<bool> Connect(string ip, int port, string cryptKey)
    {
        Disconnect();
        _endpoint = new(ip, port, cryptKey);
        _ = int.TryParse(SaveDataManager.Instance.LoadUserId(), out int userId);
        var line = new Connection(_endpoint,
            new() { version = VersionConst.ApplicationIntegerVersion, platform = PlatformConst.PlatformType, userId = userId }, Tell);
        connection = line;
        Line++;
        return Job.Run("the clan's channel", line.Open);
    }

    /// <summary>Nothing if no address is remembered.</summary>
    public Job<bool>? Reconnect() => _endpoint is { } known ? Connect(known.ip, known.port, known.cryptKey) : null;

    /// <summary>What waits to be sent is dropped. The address stays known.</summary>
    public void Disconnect()
    {
        CancelAllRequest();
        connection?.Dispose();
        connection = null;
    }

    public void ForgetAddress() => _endpoint = null;

    public void CancelAllRequest()
    {
        lock (sendDataList)
            sendDataList.Clear();
    }

    public void sendRequest(CommonSocketData data)
    {
        lock (sendDataList)
            sendDataList.Enqueue(data);
        sendThread.ThreadWakeup();
    }

    /// <summary>One message for each wake-up, in their order.</summary>
    void OnSendRequest()
    {
        CommonSocketData? message;
        Connection? line;
        bool isMore;
        lock (sendDataList)
        {
            line = connection; // a later one begins with its login
            if (!sendDataList.TryDequeue(out message))
                return;
            isMore = sendDataList.Count > 0;
        }
        line?.Send(message);
        if (isMore)
            sendThread.ThreadWakeup();
    }

    void Tell(Connection line, CUE_NAMES what, object? data)
    {
        lock (eventCue)
            eventCue.Enqueue((line, what, data));
    }

    /// <summary>Once a frame: hands on what came meanwhile.</summary>
    public void Processing()
    {
        while (TryTake(out var cue))
            if (cue.Line == connection)
                Handle(cue.What, cue.Data);
    }

    bool TryTake(out (Connection Line, CUE_NAMES What, object? Data) cue)
    {
        lock (eventCue)
            return eventCue.TryDequeue(out cue);
    }

    void Handle(CUE_NAMES what, object? data)
    {
        switch (what)
        {
            case CUE_NAMES.ON_PARSE_FINISH when data is CommonSocketData message:
                OnParseFinish(message);
                break;
            case CUE_NAMES.ON_CLOSE:
                messageManager.PushEvent(SocketEvent.ConnectClose, null);
                break;
            case CUE_NAMES.ON_CONNECT_ERROR:
                Fail(SocketEvent.ConnectError, ErrorReasonType.SocketError, CommonErrorTextLabel);
                break;
            case CUE_NAMES.ON_SEND_ERROR:
                Fail(SocketEvent.SendError, ErrorReasonType.SocketError, "ERROR_TEXT_00900031");
                break;
            case CUE_NAMES.ON_PARSE_FAIL:
                Log.Warning($"the clan's server sends what can't be read: {data}");
                Fail(SocketEvent.DataError, ErrorReasonType.SocketDataError, "ERROR_TEXT_00900033");
                break;
        }
    }

    /// <summary>As if this had happened to the line; what can't be raised by hand does nothing.</summary>
    public void Ignite(SocketEvent what)
    {
        switch (what)
        {
            case SocketEvent.SendError:
                Handle(CUE_NAMES.ON_SEND_ERROR, 0);
                break;
            case SocketEvent.ResponseError:
                Fail(what, ErrorReasonType.SocketResponseError, GetErrorTextLabel(Status.E_NG));
                break;
            case SocketEvent.DataError:
                Handle(CUE_NAMES.ON_PARSE_FAIL, "a developer's wish");
                break;
            case SocketEvent.ConnectClose:
                Handle(CUE_NAMES.ON_CLOSE, null);
                break;
            case SocketEvent.Timeout:
                messageManager.PushEvent(what, null);
                break;
        }
    }

    void OnParseFinish(CommonSocketData message)
    {
        if (message.IsResponseResultOK && (message.IsStatusOK || IsSafeStatus(message.GetStatus)))
            OnDataRecieve?.Invoke(message);
        else
            Fail(SocketEvent.ResponseError, ErrorReasonType.SocketResponseError, GetErrorTextLabel(message.GetStatus));
    }

    void Fail(SocketEvent what, ErrorReasonType reason, string label) => messageManager.PushEvent(what, new(reason, label));

    public void Dispose()
    {
        Disconnect();
        sendThread.ThreadStop();
    }
}
