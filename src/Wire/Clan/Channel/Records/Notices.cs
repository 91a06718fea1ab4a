/*
 * Declares the records of the NOTICE kinds, which ProtocolUtil creates and PackReader fills. The
 * field names are the keys in the message, so renaming one breaks the exchange. Classes under
 * CommonNotify also carry its status, those under EmptyNotify don't. Texts and lists are null and
 * numbers 0 when their key doesn't come.
 */
namespace Qov.Socket;

/// <summary>Who is in the town now. To the one who came: everybody, and what was said; to the others: him alone.</summary>
public sealed partial class LoginNotify : CommonNotify
{
    public List<Member>? member;
    public string? leader_user_id, last_leader_user_id;
    public List<ClanObject>? clan_object;
    public int background_id;
    public List<chatLog>? chat_log;

    /// <summary>How far the player has read the chat.</summary>
    public uint last_seq_id;

    public sealed partial class Member : SocketRecord
    {
        public string? user_id, statue_id;
        public List<string>? model_list;
        public float x, y, z;
        public string? user_name;
        public bool vampire_flg;
        public string? comment;
        /// <summary>
        /// A number apart from x, y and z; PositionChangeNotify brings the same field for each
        /// user_id.
        /// </summary>
        public int position;
    }

    public sealed partial class ClanObject : SocketRecord { public int object_id, slot_index; }

    public sealed partial class chatLog : SocketRecord
    {
        public string? user_id, message, message_at;
        /// <summary>
        /// ChatAlreadyReadRequest sends such a number back to say how far the player has read.
        /// </summary>
        public uint seq_id;
    }
}

public sealed partial class ChatNotify : CommonNotify
{
    public string? user_id, message, message_at;
    public uint seq_id;
}

public sealed partial class CharMoveNotify : CommonNotify
{
    public string? user_id;
    public float x, y, z;
}

public sealed partial class LogoutNotify : CommonNotify { public string? user_id; }

public sealed partial class CharActionNotify : CommonNotify { public string? user_id; }

public sealed partial class SetClanObjectNotify : CommonNotify
{
    public List<ObjectInfo>? clan_object;

    public sealed partial class ObjectInfo : SocketRecord { public int object_id, slot_index; }
}

/// <summary>The town is another one, and everybody stands where it begins.</summary>
public sealed partial class SetClanBGNotify : CommonNotify
{
    /// <summary>
    /// This Member is a class of its own, not LoginNotify's: it has only id and place, so names and
    /// statues must be kept from before.
    /// </summary>
    public List<Member>? member;
    public List<ObjectInfo>? clan_object;
    public int background_id;

    public sealed partial class Member : SocketRecord
    {
        public string? user_id;
        public float x, y, z;
    }

    public sealed partial class ObjectInfo : SocketRecord { public int object_id, slot_index; }
}

public sealed partial class PositionChangeNotify : EmptyNotify
{
    /// <summary>
    /// The key position occurs on two levels: here it is the list, inside each entry a number.
    /// </summary>
    public List<MemberPositionInfo>? position;

    public sealed partial class MemberPositionInfo : SocketRecord
    {
        public string? user_id;
        public int position;
    }
}

public sealed partial class RankUpNotify : EmptyNotify { public int clanLevel; }
