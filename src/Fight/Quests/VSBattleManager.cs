namespace Qov;

/// <summary>What of the arena outlives a screen: the event, the battle that was begun there, and the fever.</summary>
public class VSBattleManager : BaseSingleton<VSBattleManager>
{
    const int Unknown = -1;

    readonly int[] battleBeforeHP = [Unknown, Unknown, Unknown, Unknown, Unknown];
    DateTime _limitDate;
    TimeSpan _feverLocalTimeOffset;

    /// <summary>The event that the player entered.</summary>
    public EventListResponse.EventCampaignInfo? pvpEventCampaignInfo { get; set; }

    /// <summary>Of the running action battle.</summary>
    public float restLimitTimeSec { get; set; }

    /// <summary>How the current battle was started, and how it ended.</summary>
    public PvpBattleStartResponse? pvpBattleStartResponse { get; set; }
    public PvpBattleEndResponse? pvpBattleEndResponse { get; set; }

    public bool pvpFeverModeEndExtended { get; private set; }

    /// <summary>The shop opens on what brings battle points back.</summary>
    public bool pvpRecoveryMode { get; set; }

    /// <summary>The screen of the arena from which it was begun.</summary>
    public ScneType homeScene { get; set; } = ScneType.PvpHome;

    /// <summary>The team that the player has chosen, as a place in the list; -1 while he leaves it to the arena.</summary>
    public int selectedTeamIndex { get; set; } = -1;

    /// <summary>How many battles in a row the player had won before this one.</summary>
    public int winningStreak => pvpBattleStartResponse?.winningStreak ?? 0;

    /// <summary>The battle is fought by the minds on both sides.</summary>
    public bool AIArenaMode => pvpBattleStartResponse?.battleModeInfo?.battleType == PvpBattleType.PvpAuto;

    /// <summary>Back from the battle. From the open ring one comes to the arena.</summary>
    public void GoHome()
    {
        if (homeScene != ScneType.PvpRing)
        {
            LoadingManager.Instance.JumpLoad(ScneType.PvpHome);
            return;
        }
        HistoryManager.Instance.ClearAllHistory();
        HistoryManager.Instance.AddDummyHistory(ScneType.PvpHome, LoadUIController.LoadType.Normal);
        LoadingManager.Instance.StartLoad(ScneType.PvpRing, LoadUIController.LoadType.Normal);
    }

    public void Clear()
    {
        pvpEventCampaignInfo = null;
        pvpBattleStartResponse = null;
        pvpBattleEndResponse = null;
        pvpFeverModeEndExtended = false;
        _limitDate = default;
    }

    // The fever goes by the clock: it passes on other screens, and while the machine sleeps.

    /// <param name="server">The server's time now.</param>
    /// <param name="limit">The fever's end by that time; one that has passed makes it 0.</param>
    public void InitFeverTimeLeftSec(DateTime server, DateTime limit, bool extended)
    {
        _feverLocalTimeOffset = server - Clock.Now;
        _limitDate = limit;
        pvpFeverModeEndExtended = extended;
    }

    public double GetFeverTimeLeftSec() => Math.Max(0, (_limitDate - (Clock.Now + _feverLocalTimeOffset)).TotalSeconds);

    public override void OnFrame()
    {
        if (pvpFeverModeEndExtended && GetFeverTimeLeftSec() == 0)
            pvpFeverModeEndExtended = false;
    }

    // The teams' strength before the battle: what has happened since is played on the gauges.

    public void ClearTeamHitPoint() => Array.Fill(battleBeforeHP, Unknown);

    public bool IsTeamHitPoint() => Array.Exists(battleBeforeHP, static hp => hp != Unknown);

    public int GetTeamHitPoint(int teamId) => Math.Max(0, battleBeforeHP.ElementAtOrDefault(teamId));

    public void SetTeamHitPoint(int teamId, int hp)
    {
        if (teamId >= 0 && teamId < battleBeforeHP.Length)
            battleBeforeHP[teamId] = hp;
    }
}
