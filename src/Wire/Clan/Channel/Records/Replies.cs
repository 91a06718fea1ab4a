/*
 * Answers the channel's requests; most classes add nothing to CommonResponse's result and status
 * but must stay separate, because ProtocolUtil finds a kind by its class.
 */
namespace Qov.Socket;

public sealed partial class LoginResponse : CommonResponse;

public sealed partial class ChatResponse : CommonResponse;

public sealed partial class CharMoveResponse : CommonResponse;

public sealed partial class LogoutResponse : CommonResponse;

public sealed partial class CharActionResponse : CommonResponse;

public sealed partial class ChatAlreadyReadResponse : CommonResponse;

public sealed partial class SetClanObjectResponse : CommonResponse;

public sealed partial class SetClanBGResponse : CommonResponse;

public sealed partial class HeartBeatResponse : CommonResponse
{
    /// <summary>
    /// Also false when the key doesn't come.
    /// </summary>
    public bool maintenance_flg;
    public string? maintenance_message;
}
