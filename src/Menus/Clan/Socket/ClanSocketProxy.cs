using GwSystem.GwFrameWork;

namespace Qov.Socket;

/// <summary>What may happen to the clan's line.</summary>
public enum ClanSocketEvent { Error, ResponseError, DataError, ConnectClose, Timeout }

/// <summary>
/// The clan's line as the rest of the game uses it. Whatever happens to it ends it; then all listeners hear of it, and the player,
/// if another line wouldn't help.
/// </summary>
public static class ClanSocketProxy
{
    public static MessageManager<ClanSocketEvent, SocketErrorInfo?> messageManager { get; } = new();

    /// <summary>The line stands.</summary>
    public static bool IsConnecting => SocketManager.Instance.connected;

    static Socket Line => SocketManager.Instance.socket;

    /// <summary>A new line; the old one is given up. Its result is false if there is nobody.</summary>
    public static Job<bool> Connect(string ip, int port, string cryptKey) => Line.Connect(ip, port, cryptKey);

    /// <summary>A new line to where the last one led; nothing if that isn't known.</summary>
    public static Job<bool>? Reconnect() => Line.Reconnect();

    /// <summary>Where the server is stays known.</summary>
    public static void Disconnect() => Line.Disconnect();

    /// <summary>Without a line the message is dropped.</summary>
    public static void SendRequest(CommonSocketData data) => SocketManager.Instance.sendRequest(data);

    internal static void OnSocketEvent(SocketEvent what, SocketErrorInfo? info)
    {
        Disconnect();
        messageManager.PushEvent(Translate(what), info);
        if (info is not null)
            ErrorManager.Instance.SetError(info.errorReasonType, info.errorMessageLabel, null, null, true);
    }

    static ClanSocketEvent Translate(SocketEvent what) => what switch
    {
        SocketEvent.ResponseError => ClanSocketEvent.ResponseError,
        SocketEvent.DataError => ClanSocketEvent.DataError,
        SocketEvent.ConnectClose => ClanSocketEvent.ConnectClose,
        SocketEvent.Timeout => ClanSocketEvent.Timeout,
        _ => ClanSocketEvent.Error,
    };
}
