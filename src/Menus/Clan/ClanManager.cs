using Qov.Socket;

namespace Qov;

/// <summary>
/// What the game knows of the player's clan while he walks through its screens, and his line to its server. It decides nothing
/// that a screen shows: screens ask it, and read what it found.
/// </summary>
public partial class ClanManager : BaseSingleton<ClanManager>
{
    /// <summary>Who hears of the server's messages first.</summary>
    public enum MessageHandlerPriority { Error, ChangeBackground, Character, ChangeObject, TownInfo, Chat }

    /// <summary>The town of a new clan.</summary>
    public const int FirstBackground = 9000;

    const float HeartbeatInterval = 10;

    readonly MessageProcessor messageProcessor = new();
    ClanMessageCompiler? compiler;
    float heartbeatTimer;

    public bool IsSetup { get; private set; }

    /// <summary>The clan's server knows the player, on this line.</summary>
    public bool IsLogin { get; private set; }

    /// <summary>Somebody waits for the leader to let him in.</summary>
    public bool newApplicant { get; set; }

    /// <summary>1 while applicants wait, as the menu's notice says.</summary>
    public int unapprovedMemberFlg { get; set; }

    public string userId { get; private set; } = "";

    /// <summary>The player's secret.</summary>
    string uuid = "";

    /// <summary>0 without a clan.</summary>
    public int clanId { get; private set; }

    /// <summary>A <see cref="ClanCommonUtility.ClanStatus"/>.</summary>
    public int addStatus { get; private set; }

    public int backgroundId { get; set; } = FirstBackground;

    /// <summary>Grows with each new record: a screen sees that what it shows is old.</summary>
    public int ClanInfoRevision { get; private set; }

    /// <summary>Nothing until it was asked for.</summary>
    public ClanInfo? ClanInfoCache
    {
        get;
        set
        {
            field = value;
            ClanInfoRevision++;
            MemberList.Clear();
            foreach (var member in value?.clanMemberList ?? [])
                if (member.clanUserInfo is { } user)
                    MemberList[user.id] = member;
        }
    }

    /// <summary>The clan's members by their numbers.</summary>
    public Dictionary<string, ClanMemberList> MemberList { get; } = [];

    /// <summary>Whoever comes in while the player is in the town may be newer than the list.</summary>
    public void Meet(string id, MessageCharacterHandle.Info who) => MemberList.TryAdd(id, new()
    {
        clanUserInfo = new()
        {
            id = id, username = who.UserName, position = who.ClanPosition, statueInfo = new() { statueId = who.StatueId },
        },
    });

    /// <summary>What stands in the town.</summary>
    public List<ClanObjectSetInfo> clanObjectSetInfoList { get; set; } = [];

    /// <summary>Both only while the manager is set up.</summary>
    public ErrorMessageHandler? ErrorMessageHandlerInstance { get; private set; }

    public ChatMessageHandler? ChatMessageHandlerInstance { get; private set; }

    public bool IsNewChatMessage => ChatMessageHandlerInstance?.GetRecordContainer(ChatMessageHandler.Type.Chat).IsUnconfirmed == true;

    /// <summary>It never falls.</summary>
    public int ClanLevel
    {
        get => clanLevel = Math.Max(clanLevel, ClanInfoCache?.clanLevel ?? 0);
        set => clanLevel = Math.Max(clanLevel, value);
    }

    int clanLevel = 1;

    public int ClanLevelMax => Math.Max(1, ClanInfoCache?.clanLevelMax ?? 0);

    /// <summary>A <see cref="ClanCommonUtility.ClanPosition"/>.</summary>
    public int ClanPosition
    {
        get => MemberList.GetValueOrDefault(userId)?.clanUserInfo?.position ?? field;
        private set;
    }

    /// <summary>Does nothing the second time, unless another player has taken the place of the first.</summary>
    public void Setup()
    {
        userId = SaveDataManager.Instance.LoadUserId() ?? "";
        uuid = SaveDataManager.Instance.LoadUUID() ?? "";
        if (IsSetup)
            return;
        compiler = new();
        compiler.Setup();
        SocketManager.Instance.RegisterCompiler(compiler);
        ClanSocketProxy.messageManager.RegistCallbackFunc(OnLineEnded);
        Register(ErrorMessageHandlerInstance = new());
        Register(ChatMessageHandlerInstance = new());
        IsSetup = true;
        IsLogin = false;
        clanId = 0;
        addStatus = 0;
        ClanPosition = 0;
        backgroundId = FirstBackground;
        heartbeatTimer = 0;
        ClanInfoCache = null;
        clanLevel = 1; // it may be another clan
    }

    /// <summary>The handlers that screens brought stay until those take them away.</summary>
    /// <param name="force">Ends the line too, and forgets where the server is.</param>
    public void Cleanup(bool force)
    {
        if (!IsSetup)
            return;
        Unregister(ErrorMessageHandlerInstance!);
        Unregister(ChatMessageHandlerInstance!);
        ErrorMessageHandlerInstance = null;
        ChatMessageHandlerInstance = null;
        compiler = null;
        SocketManager.Instance.DisposeCompiler();
        ClanSocketProxy.messageManager.UnRegistCallbackFunc(OnLineEnded);
        IsSetup = IsLogin = IsLeaving = false;
        if (force)
            SocketManager.Instance.Dispose();
    }

    void OnLineEnded(ClanSocketEvent what, SocketErrorInfo? info) => IsLogin = false;

    public void Register(IMessageHandler handler) => messageProcessor.Register(handler);

    public void Unregister(IMessageHandler handler) => messageProcessor.Unregister(handler);

    public override void OnFrame()
    {
        if (compiler is null)
            return;
        messageProcessor.Processing(compiler);
        Heartbeat();
    }

    void Heartbeat()
    {
        if (!IsLogin || !ClanSocketProxy.IsConnecting)
            return;
        if (heartbeatTimer > HeartbeatInterval)
        {
            Send(new HeartBeatRequest());
            heartbeatTimer = 0;
        }
        else
            heartbeatTimer += Clock.Delta;
    }
}
