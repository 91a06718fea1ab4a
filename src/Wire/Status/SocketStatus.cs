/*
 * Sorts the socket's status codes by how they are handled and finds the text label for each.
 * IsSafeStatus looks a code up in a short list, and GetErrorTextLabel looks it up in a table with
 * a common label as fallback. The two are independent: a code may be in both, in one or in
 * neither.
 */
namespace Qov;

/// <summary>How the clan's socket answers.</summary>
public static partial class SocketStatus
{
    public enum Status
    {
        /// <summary>
        /// The default of this enum is 0, which has no name here; E_None is -1 and must be set
        /// explicitly.
        /// </summary>
        E_None = -1, E_OK = 10000, E_NG = 10001, E_VERSION = 10002, E_MEMORY = 10003, E_PART_MAINTENANCE = 10004,
        E_PARAM = 10101, E_BAN = 10102, E_MEMBER_INFO = 10103,
        E_CONNECT_CLAN = 20001, E_CHAT_LENGTH = 30001, E_CHAT_NGWORD = 30002,
        E_SET_OBJECT_POSITION = 40001, E_SET_OBJECT_RANK = 40002, E_SET_OBJECT_CLAN_POSITION = 40003,
        E_SET_BACKGROUND_RANK = 50001, E_SET_BACKGROUND_CLAN_POSIITON = 50002,
    }
    /// <summary>What the clan's screens answer themselves. All others end the connection.</summary>
    public static readonly Status[] SafeSocketStatusList =
        [Status.E_MEMORY, Status.E_CHAT_LENGTH, Status.E_CHAT_NGWORD, Status.E_PART_MAINTENANCE, Status.E_SET_OBJECT_CLAN_POSITION,
            Status.E_SET_BACKGROUND_CLAN_POSIITON];

    public const string CommonErrorTextLabel = "ERROR_TEXT_00900030";

    public static readonly IReadOnlyDictionary<Status, string> ErrorResponseInfoList = new Dictionary<Status, string>
    {
        [Status.E_NG] = "ERROR_TEXT_00900028",
        [Status.E_VERSION] = "ERROR_TEXT_00900024",
        [Status.E_MEMORY] = "ERROR_TEXT_00900029",
        [Status.E_PART_MAINTENANCE] = "Maintenance_Info",
        [Status.E_PARAM] = "ERROR_TEXT_00900025",
        [Status.E_BAN] = "ERROR_TEXT_00900026",
        [Status.E_MEMBER_INFO] = "ERROR_TEXT_00900027",
        [Status.E_CONNECT_CLAN] = "ERROR_TEXT_00900017",
    };

    /// <summary>
    /// E_OK isn't in the list either, so false alone doesn't mean an error.
    /// </summary>
    public static bool IsSafeStatus(Status status) => SafeSocketStatusList.Contains(status);

    /// <summary>
    /// E_BAN gives ERROR_TEXT_00900026; E_CHAT_LENGTH has no entry and gets the common label.
    /// </summary>
    public static string GetErrorTextLabel(Status status) => ErrorResponseInfoList.GetValueOrDefault(status, CommonErrorTextLabel);
}
