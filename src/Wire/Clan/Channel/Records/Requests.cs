namespace Qov.Socket;

/// <summary>Who comes, by his secret. Nothing else is answered before.</summary>
public sealed partial class LoginRequest : CommonRequest { public string? uu_id; }

public sealed partial class ChatRequest : CommonRequest { public string? message; }

/// <summary>Where the player's figure walks to.</summary>
public sealed partial class CharMoveRequest : CommonRequest { public float x, y, z; }

public sealed partial class LogoutRequest : CommonRequest;

public sealed partial class CharActionRequest : CommonRequest;

/// <summary>The player has read the chat up to this line.</summary>
public sealed partial class ChatAlreadyReadRequest : CommonRequest { public uint seq_id; }

/// <summary>What stands in the town from now on; slots that aren't named are empty.</summary>
public sealed partial class SetClanObjectRequest : CommonRequest
{
    public string? user_id;
    public List<ObjectInfo>? clan_object;

    public sealed partial class ObjectInfo : SocketRecord { public int object_id, slot_index; }
}

public sealed partial class SetClanBGRequest : CommonRequest
{
    public string? user_id;
    public int background_id;
}

public sealed partial class HeartBeatRequest : CommonRequest;
