/*
 * Ties kinds of message to the record classes that they carry, in both directions. The table
 * records makes an empty record for a kind, and kinds is its inverse, built once from the same
 * rows. An arriving message goes through Read, which makes the record and lets PackReader fill it;
 * for a record at hand KindOf finds the kind.
 */
using static Qov.Socket.PRTID;

namespace Qov.Socket;

/// <summary>Which record each kind of message carries.</summary>
public static class ProtocolUtil
{
    /// <summary>
    /// The names resolve in Qov.Socket first, so SetClanObjectRequest is the channel's record and
    /// not the request of that name in Qov. A new message needs a row here, or Read and KindOf both
    /// throw.
    /// </summary>
    static readonly Dictionary<PRTID, Func<SocketRecord>> records = new()
    {
        [REQ_LOGIN] = static () => new LoginRequest(),
        [REQ_CHAT_SEND] = static () => new ChatRequest(),
        [REQ_CHAR_MOVE] = static () => new CharMoveRequest(),
        [REQ_LOGOUT] = static () => new LogoutRequest(),
        [REQ_CHAR_ACTION] = static () => new CharActionRequest(),
        [REQ_CHAT_READED] = static () => new ChatAlreadyReadRequest(),
        [REQ_SET_CLAN_OBJECT] = static () => new SetClanObjectRequest(),
        [REQ_SET_CLAN_BG] = static () => new SetClanBGRequest(),
        [REQ_HEART_BEAT] = static () => new HeartBeatRequest(),

        [RES_LOGIN] = static () => new LoginResponse(),
        [RES_CHAT_SEND] = static () => new ChatResponse(),
        [RES_CHAR_MOVE] = static () => new CharMoveResponse(),
        [RES_LOGOUT] = static () => new LogoutResponse(),
        [RES_CHAR_ACTION] = static () => new CharActionResponse(),
        [RES_CHAT_READED] = static () => new ChatAlreadyReadResponse(),
        [RES_SET_CLAN_OBJECT] = static () => new SetClanObjectResponse(),
        [RES_SET_CLAN_BG] = static () => new SetClanBGResponse(),
        [RES_HEART_BEAT] = static () => new HeartBeatResponse(),

        [NOTICE_LOGIN] = static () => new LoginNotify(),
        [NOTICE_CHAT_SEND] = static () => new ChatNotify(),
        [NOTICE_CHAR_MOVE] = static () => new CharMoveNotify(),
        [NOTICE_LOGOUT] = static () => new LogoutNotify(),
        [NOTICE_CHAR_ACTION] = static () => new CharActionNotify(),
        [NOTICE_SET_CLAN_OBJECT] = static () => new SetClanObjectNotify(),
        [NOTICE_SET_CLAN_BG] = static () => new SetClanBGNotify(),
        [NOTICE_POSITION_CHANGE] = static () => new PositionChangeNotify(),
        [NOTICE_RANKUP] = static () => new RankUpNotify(),
    };

    /// <summary>
    /// Must stay below records, as static fields are set in the order of the text. It makes one
    /// record per row to learn its class; a class in two rows would throw here and leave the whole
    /// type unusable.
    /// </summary>
    static readonly Dictionary<Type, PRTID> kinds = records.ToDictionary(static row => row.Value().GetType(), static row => row.Key);

    /// <summary>
    /// Makes a record only to learn its class; null for a kind without a row.
    /// </summary>
    public static Type? GetProtocolType(PRTID kind) => records.GetValueOrDefault(kind)?.Invoke().GetType();

    /// <summary>
    /// Looks up the exact class; one without a row throws KeyNotFoundException.
    /// </summary>
    public static PRTID KindOf(SocketRecord record) => kinds[record.GetType()];

    /// <summary>The record in the body of a message of this kind; nothing for a body that is nil.</summary>
    /// <exception cref="ArgumentException">There is no such kind.</exception>
    /// <exception cref="FormatException">The body holds something else.</exception>
    public static SocketRecord? Read(PRTID kind, ReadOnlySpan<byte> body)
    {
        var record = records.GetValueOrDefault(kind)?.Invoke() ?? throw new ArgumentException($"no message is of kind {(int)kind}");
        var pack = new PackReader(body);
        return pack.ReadFields(record) ? record : null;
    }
}
