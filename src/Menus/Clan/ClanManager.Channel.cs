using System.Collections;
using System.Numerics;
using Qov.Socket;
using Message = Qov.Socket.ClanMessageCompiler.Type;
using static Qov.SocketStatus;
using ServerStatus = Qov.ResponseParameterCode.Status;

namespace Qov;

// The line to the clan's server, and what is said on it.
public partial class ClanManager
{
    /// <summary>Who is silent for so long has gone: the line is given up and another one begins.</summary>
    const double answerLimit = 20;

    public static void Send(CommonRequest request) => ClanSocketProxy.SendRequest(new(ProtocolUtil.KindOf(request), request));

    /// <summary>Where the player's figure walks to.</summary>
    public static void MoveNotify(Vector3 goal) => Send(new CharMoveRequest { x = goal.X, y = goal.Y, z = goal.Z });

    public static void ActionNotify() => Send(new CharActionRequest());

    /// <summary>Finds the server and opens a line to it, unless there is one.</summary>
    public IEnumerator ConnectCoroutine(Action<ServerStatus>? errorCallback, Action? connectFailedCallback)
    {
        if (ClanSocketProxy.IsConnecting)
            yield break;
        bool isFailed = false;
        yield return SetupUserClanInfoCoroutine(false, status =>
        {
            isFailed = true;
            errorCallback?.Invoke(status);
        });
        if (isFailed)
            yield break;
        var connect = ClanSocketProxy.Reconnect();
        if (connect is null)
        {
            var address = Api.Ask(new GetConnectServerInfoRequest { clanId = clanId });
            yield return address;
            if (!address.IsOk || ResponseError(address.Status, errorCallback))
                yield break;
            connect = ClanSocketProxy.Connect(address.Param.ipAddress, address.Param.port, address.Param.crypt_key);
        }
        yield return connect;
        if (!connect.Result)
            connectFailedCallback?.Invoke();
    }

    /// <summary>He has asked to leave the clan: the line that ends with it isn't to be replaced.</summary>
    public bool IsLeaving { get; set; }

    /// <summary>Tells the server who comes. Look at <see cref="IsLogin"/> afterwards: three refusals end it without a word.</summary>
    public IEnumerator LoginCoroutine(Action<ServerStatus>? errorCallback, Action? connectFailedCallback)
    {
        if (uuid == "")
        {
            ErrorManager.Instance.SetError(ErrorReasonType.None, "ERROR_TEXT_00300006", null, null, true);
            yield break;
        }
        yield return ConnectCoroutine(errorCallback, connectFailedCallback);
        if (!ClanSocketProxy.IsConnecting || IsLogin || compiler is not { } messages)
            yield break;
        messages.ClearAllMessage();
        for (int tries = 0; tries < GameConst.clanLoginRetryMax && !IsLogin; tries++)
        {
            MessageCommonResponse? reply = null;
            yield return Ask(new Socket.LoginRequest { uu_id = uuid }, Message.LoginResult, answer => reply = answer);
            if (reply is null)
            {
                connectFailedCallback?.Invoke();
                yield break;
            }
            IsLogin = reply.Result;
        }
    }

    public IEnumerator ChatSendCoroutine(string message, Action<bool, Status>? resultCallback) =>
        Ask(new ChatRequest { message = message }, Message.ChatResult, reply => resultCallback?.Invoke(reply.Result, reply.Status));

    /// <param name="clanObjectSlotInfo">The object on each of the town's places; -1 for none.</param>
    public IEnumerator SetClanObjectCoroutine(IReadOnlyList<int> clanObjectSlotInfo, Action<bool, Status>? resultCallback)
    {
        var placed = clanObjectSlotInfo.Index().Where(static slot => slot.Item != -1)
            .Select(static slot => new Socket.SetClanObjectRequest.ObjectInfo { object_id = slot.Item, slot_index = slot.Index });
        return Ask(new Socket.SetClanObjectRequest { user_id = userId, clan_object = [.. placed] }, Message.SetObjectResult,
            reply => resultCallback?.Invoke(reply.Result, reply.Status));
    }

    public IEnumerator SetClanBackgroundCoroutine(int backgroundId, Action<bool, Status>? resultCallback) =>
        Ask(new SetClanBGRequest { user_id = userId, background_id = backgroundId }, Message.SetBgResult,
            reply => resultCallback?.Invoke(reply.Result, reply.Status));

    /// <summary>
    /// Sends something and waits for its answer. There is none if the line ends before, even if another one is open by then; a
    /// server that stays silent loses its line.
    /// </summary>
    IEnumerator Ask(CommonRequest request, Message kind, Action<MessageCommonResponse> answer)
    {
        if (compiler is not { } messages)
            yield break;
        var socket = SocketManager.Instance.socket;
        int line = socket.Line;
        double limit = Clock.RealTime + answerLimit;
        messages.ClearMessage(kind); // one that came too late for the last question
        Send(request);
        yield return Wait.Until(() => messages.IsMessage(kind) || !socket.connected || socket.Line != line || Clock.RealTime > limit,
            $"the answer to {request.GetType().Name}");
        if (socket.Line != line)
            yield break;
        if (messages.GetMessage(kind) is [MessageCommonResponse reply])
            answer(reply);
        else if (socket.connected)
        {
            Log.Warning($"the clan's server doesn't answer to {request.GetType().Name}");
            socket.Ignite(SocketEvent.Timeout);
        }
    }

    public void Logout()
    {
        if (ClanSocketProxy.IsConnecting && IsLogin)
            Send(new LogoutRequest());
        Shutdown();
    }

    /// <summary>Ends the line. Where the server is stays known.</summary>
    public void Shutdown()
    {
        IsLogin = false;
        ClanSocketProxy.Disconnect();
    }

    /// <summary>Has the town send the player home, with these words or without any.</summary>
    public void SetError(string message) =>
        compiler?.SetMessage(MessageCompiler.SystemErrorType, new MessageError(MessageError.Level.ForceQuit, message));
}
