/*
 * Translates the records of the clan's server into messages and files each under its Type, where
 * the handlers fetch them later. Setup gives every Type a container and ties every record class to
 * a translation. Receive, in the base class, first puts the status to StatusCheck; only if that
 * returns false does the translation run. A single record may yield several messages, as OnLogin
 * and OnSetClanBGObject show.
 */
using System.Numerics;
using static Qov.SocketStatus;

namespace Qov.Socket;

/// <summary>What the clan's server tells, sorted by those who do something about it.</summary>
public sealed class ClanMessageCompiler : MessageCompiler
{
    /// <summary>
    /// The values serve as container keys. They count up from 0 and so stay clear of
    /// SystemErrorType, which is -1.
    /// </summary>
    public enum Type
    {
        CharacterHandle, CharacterMove, CharacterAction, ChatInit, Chat, LeaderChange, PositionChange, RankUp,
        ChangeObject, ChangeBackground,
        LoginResult, LogoutResult, HeartBeatResult, SetObjectResult, SetBgResult, ChatResult,
    }

    /// <summary>
    /// Null marks a status that doesn't throw the player out; the others name the text that he gets
    /// to read.
    /// </summary>
    static readonly Dictionary<Status, string?> statusTexts = new()
    {
        [Status.E_OK] = null, [Status.E_MEMORY] = null, [Status.E_CHAT_LENGTH] = null, [Status.E_CHAT_NGWORD] = null,
        [Status.E_SET_OBJECT_CLAN_POSITION] = null, [Status.E_SET_BACKGROUND_CLAN_POSIITON] = null,
        [Status.E_NG] = "ERROR_TEXT_00900028",
        [Status.E_VERSION] = "ERROR_TEXT_00900024",
        [Status.E_PART_MAINTENANCE] = "ERROR_TEXT_00000016",
        [Status.E_PARAM] = "ERROR_TEXT_00900025",
        [Status.E_BAN] = "ERROR_TEXT_00900026",
        [Status.E_MEMBER_INFO] = "ERROR_TEXT_00900027",
        [Status.E_CONNECT_CLAN] = "ERROR_TEXT_00900017",
    };

    /// <summary>
    /// Has to run before the first record arrives: SetMessage drops what has no container, and
    /// Receive ignores a type without a handler. Cleanup empties both tables, so Setup is needed
    /// again after it.
    /// </summary>
    public override void Setup()
    {
        base.Setup();
        // The container decides what survives until the handlers run. Chat keeps every line, the
        // character kinds replace what Same calls pointless, and the rest keep only the newest
        // message.
        foreach (var type in Enum.GetValues<Type>())
            messageContainerDic[(int)type] = type switch
            {
                Type.CharacterHandle or Type.CharacterMove or Type.CharacterAction => new MessageUniqueContainer(),
                Type.Chat => new MessageContainer(),
                _ => new MessageLatestHolder(),
            };

        On<LoginNotify>(OnLogin);
        // No Info means that he leaves. If his arrival is still waiting, this message takes its
        // place.
        On<LogoutNotify>(notice => Set(Type.CharacterHandle, new MessageCharacterHandle(notice.user_id ?? "")));
        On<CharMoveNotify>(notice =>
            Set(Type.CharacterMove, new MessageCharacterMove(notice.user_id ?? "", new(notice.x, notice.y, notice.z), false)));
        On<CharActionNotify>(notice => Set(Type.CharacterAction, new MessageCharacterAction(notice.user_id ?? "")));
        On<ChatNotify>(line => Set(Type.Chat, new MessageChat(line.user_id ?? "", line.message ?? "", line.message_at ?? "", line.seq_id)));
        On<RankUpNotify>(notice => Set(Type.RankUp, new MessageRankUp(notice.clanLevel)));
        On<SetClanObjectNotify>(notice => Set(Type.ChangeObject, new MessageChangeObject(
            [.. (notice.clan_object ?? []).Select(static item => new ClanObjectSetInfo(item.object_id, item.slot_index))])));
        On<SetClanBGNotify>(OnSetClanBGObject);

        On<LoginResponse>(reply => Answer(Type.LoginResult, reply));
        On<LogoutResponse>(reply => Answer(Type.LogoutResult, reply));
        On<SetClanObjectResponse>(reply => Answer(Type.SetObjectResult, reply));
        On<SetClanBGResponse>(reply => Answer(Type.SetBgResult, reply));
        On<ChatResponse>(reply => Answer(Type.ChatResult, reply));
        On<HeartBeatResponse>(reply =>
            Set(Type.HeartBeatResult, new MessageHeartBeat(reply.maintenance_flg, reply.maintenance_message ?? "")));
    }

    public bool IsMessage(Type type) => IsMessage((int)type);
    public List<IMessage> GetMessage(Type type) => GetMessage((int)type);
    public void ClearMessage(Type type) => ClearMessage((int)type);

    /// <summary>
    /// True throws the player out. E_OK has a null label, so the message is "" and the result
    /// false; E_BAN gets its text and gives true. A status missing from the table counts as an
    /// error too.
    /// </summary>
    protected override bool StatusCheck(Status status, out string message)
    {
        bool isKnown = statusTexts.TryGetValue(status, out string? label);
        message = !isKnown ? "UNKOWN_ERROR" : GetText(label);
        return message != "";
    }

    static string GetText(string? label) => label is null ? "" : TextManager.Instance.GetString(label);

    /// <summary>
    /// Keyed by the exact record class, so a second handler for the same class would replace the
    /// first.
    /// </summary>
    void On<T>(Action<T> handle) where T : SocketRecord => onRecieveProcessDic[typeof(T)] = data => handle((T)data.data!);

    void Set(Type type, IMessage message) => SetMessage((int)type, message);

    /// <summary>
    /// Keeps the status alone. A second answer of the same kind replaces one that nobody has
    /// fetched yet.
    /// </summary>
    void Answer(Type type, CommonResponse reply) => Set(type, new MessageCommonResponse((Status)reply.status));

    void OnLogin(LoginNotify notice)
    {
        foreach (var member in notice.member ?? [])
            Set(Type.CharacterHandle, new MessageCharacterHandle(member.user_id ?? "", new(member.statue_id ?? "", member.model_list ?? [],
                new Vector3(member.x, member.y, member.z), member.user_name ?? "", member.vampire_flg, member.position)));
        // A missing list becomes an empty one, and that is still a message: the object handler
        // then clears the town.
        Set(Type.ChangeObject, new MessageChangeObject(
            [.. (notice.clan_object ?? []).Select(static item => new ClanObjectSetInfo(item.object_id, item.slot_index))]));
        Set(Type.ChangeBackground, new MessageChangeBackground(notice.background_id));
        foreach (var line in notice.chat_log ?? [])
            Set(Type.Chat, new MessageChat(line.user_id ?? "", line.message ?? "", line.message_at ?? "", line.seq_id));
        // Without any chat lines no ChatInit is set, whatever last_seq_id says.
        if (notice.chat_log is { Count: > 0 })
            Set(Type.ChatInit, new MessageChatInit(notice.last_seq_id));
        // If "a" led last and "b" leads now, the message carries "b" and then "a". Equal ids give
        // none.
        if (notice.leader_user_id != notice.last_leader_user_id)
            Set(Type.LeaderChange, new MessageLeaderChange(notice.leader_user_id ?? "", notice.last_leader_user_id ?? ""));
    }

    /// <summary>In the other town everybody stands where it begins.</summary>
    void OnSetClanBGObject(SetClanBGNotify notice)
    {
        Set(Type.ChangeBackground, new MessageChangeBackground(notice.background_id));
        // True makes it a warp. It replaces a waiting warp of the same member, but not his waiting
        // walks.
        foreach (var member in notice.member ?? [])
            Set(Type.CharacterMove, new MessageCharacterMove(member.user_id ?? "", new(member.x, member.y, member.z), true));
    }
}
