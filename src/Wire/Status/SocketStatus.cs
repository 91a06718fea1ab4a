namespace Qov;

/// <summary>How the clan's socket answers.</summary>
public static partial class SocketStatus
{
    public enum Status
    {
        E_None = -1, E_OK = 10000, E_NG = 10001, E_VERSION = 10002, E_MEMORY = 10003, E_PART_MAINTENANCE = 10004,
        E_PARAM = 10101, E_BAN = 10102, E_MEMBER_INFO = 10103,
        E_CONNECT_CLAN = 20001, E_CHAT_LENGTH = 30001, E_CHAT_NGWORD = 30002,
        E_SET_OBJECT_POSITION = 40001, E_SET_OBJECT_RANK = 40002, E_SET_OBJECT_CLAN_POSITION = 40003,
        E_SET_BACKGROUND_RANK = 50001, E_SET_BACKGROUND_CLAN_POSIITON = 50002,
    }
}
