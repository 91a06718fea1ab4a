using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>
/// What an arena's home shows and does, whatever kind of contest runs there: the player's place, battle points, fever, the season's
/// end, and the way into a battle.
/// </summary>
public abstract partial class PvPHomeData : Component
{
    protected const string Ok = "PVPHOME_00001_TEXT", Yes = "PVPHOME_00010_TEXT", No = "PVPHOME_00011_TEXT";

    const string Nothing = "Ranking_None";

    /// <summary>What the server's refusals mean here. Any other one shows its code.</summary>
    static readonly Dictionary<Status, string> refusals = new()
    {
        [Status.E_PVP_ENEMY_NOT_FIND] = "ERROR_TEXT_01300002",
        [Status.E_EVENT_NOT_OPEN] = "ERROR_TEXT_00600019",
        [Status.E_PVP_FEVER_GAUGE_LACK] = "ERROR_TEXT_01300003",
        [Status.E_BATTLE_POINT_FULL] = "ERROR_TEXT_01300008",
        [Status.E_BATTLE_POINT_LACK] = "ERROR_TEXT_01300009",
        [Status.E_PVP_TEAM_ENEMY_EMPTY] = "ERROR_TEXT_01300010",
        [Status.E_PVP_HP_RECOVER_MATERIAL_LACK] = "PVPHOME_00054_TEXT",
        [Status.E_PVP_TEAM_INTERVAL_ALREADY_FINISHED] = "PVPHOME_00055_TEXT",
        [Status.E_PVP_TEAM_INTERVAL] = "PVPHOME_00056_TEXT",
    };

    [Authored] BaseTextBox playerRank, playerPoint, winningStreakNum, bpTimeText, bpStockText, rewardNextPoint;
    [Authored] SceneObject winnerStreak, bpTimeGroup;
    [Authored] List<SceneObject> bpStockGauge;
    [Authored] ItemIconController rewardPrizeIcon;
    [Authored] BaseImgButtonCallbackEvent teamEditButton, bpRecoveryButton, rankingPageButton, rewardPageButton, pvpInformationButton;

    int battlePointOld = -1, running;

    protected List<PvpTeamInfo> pvpTeamList { get; set; } = [];
    protected List<PvpOpponentTeamInfo> pvpOpponentTeamList { get; set; } = [];
    protected PvpUserInfo pvpUserInfo { get; set; } = new();
    protected PvpBattleType battleType { get; set; }

    /// <summary>The team that the player looks at, as a place in the list; -1 for none.</summary>
    protected int selectTeamIndex { get; set; } = -1;

    protected static bool IsReady(PvpTeamInfo? team) => team is { IsEmptyMember: false, hp: > 0 };

    protected void reSelectCursor() => selectTeamIndex = Best(pvpTeamList, Arena.selectedTeamIndex);

    /// <summary>The team that the player has chosen, if it can go, else the strongest that can; -1 if none can.</summary>
    public static int Best(List<PvpTeamInfo> teams, int chosen) => IsReady(teams.ElementAtOrDefault(chosen))
        ? chosen
        : teams.IndexOf(teams.Where(IsReady).MaxBy(static team => TeamRankUtil.AnalyzeTeamRank(team).Worth)!);

    /// <summary>The player is on his way to a battle or to the shop.</summary>
    protected bool isStartBattle { get; set; }

    /// <summary>All is there: from now on the screen follows the clock.</summary>
    protected bool isEnableUpdate { get; set; }

    protected static CommonUIManager Common => CommonUIManager.Instance;
    protected static RequestResponseManager Requests => RequestResponseManager.Instance;
    protected static VSBattleManager Arena => VSBattleManager.Instance;
    protected static string EventId => Arena.pvpEventCampaignInfo?.eventCampaignId ?? "";
    protected static UserInfo Player => Requests.responseCacheManager.userInfo ?? new();

    /// <summary>Nothing asks for the player's attention, and no window hides the teams: there may be news now.</summary>
    protected bool IsFree => running == 0 && !isStartBattle && !Common.HasTextBox && !LoadingManager.Instance.IsLoading && !IsCovered;

    static bool IsCovered =>
        GameSceneSetManager.Instance.GetLatestSceneSet()?.SceneSetName != $"{GameSceneSetManager.Instance.CurrentSceneType}";

    protected override void OnFrame()
    {
        if (isEnableUpdate)
            Watch();
    }

    protected virtual void Watch()
    {
        PvPEndcheck();
        UpdateBPStatus();
        CalcFeverStatus();
    }

    /// <summary>While these steps run the player isn't disturbed, not even where they wait for him.</summary>
    protected IEnumerator Undisturbed(IEnumerator steps)
    {
        running++;
        try
        {
            yield return steps;
        }
        finally
        {
            running--;
        }
    }

    protected static IEnumerator Tell(string label) => TellPlain(TextManager.Instance.GetString(label));

    protected static IEnumerator TellPlain(string text)
    {
        Common.OpenPlaneTextBox(MultiWindowUIController.Type.Single, text, Ok);
        yield return Wait.ForPlayer(static () => !Common.HasTextBox, "the player to read");
    }

    protected static IEnumerator Ask(string text, string yes, string no, Action<bool> answer) => Ask(() => text, yes, no, answer);

    /// <param name="text">It may change while the player thinks about it.</param>
    /// <param name="yes">The label of the left button.</param>
    /// <param name="no">The label of the right one.</param>
    /// <param name="answer">What he has said.</param>
    protected static IEnumerator Ask(Func<string> text, string yes, string no, Action<bool> answer)
    {
        string shown = text();
        Common.OpenPlaneTextBox(MultiWindowUIController.Type.Multi, shown, yes, no, answer);
        yield return Wait.ForPlayer(IsAnswered, "the player's answer");

        bool IsAnswered()
        {
            string now = text();
            if (now != shown)
                Common.PushEvent(new MultWindowEventParameter(shown = now));
            return !Common.HasTextBox;
        }
    }

    protected static IEnumerator pvpHomeCommErrorDisp(Status status)
    {
        if (refusals.TryGetValue(status, out string? label))
            Common.OpenTextBox(MultiWindowUIController.Type.Single, label, Ok);
        else
            Common.OpenTextBox(MultiWindowUIController.Type.Single, status, "PVPHOME_00021_TEXT", Ok);
        yield return Wait.ForPlayer(static () => !Common.HasTextBox, "the player to read");
    }

    // The player's place

    protected void SetPlayerInformation()
    {
        bool isPlaced = pvpUserInfo.rank >= 1;
        playerRank.SetText(TextManager.Instance.GetStringFormat(isPlaced ? "Arena_Place" : Nothing, pvpUserInfo.rank));
        playerPoint.SetText(isPlaced && pvpUserInfo.rankingPoint >= 0 ? pvpUserInfo.rankingPoint.ToString("N0") : "0");
        winnerStreak.Active = pvpUserInfo.winningStreak > 1;
        winningStreakNum.SetText(TextManager.Instance.GetStringFormat("Arena_Streak", pvpUserInfo.winningStreak));
        battlePointOld = Player.GetCurrentBattlePoint();
        ShowBattlePoints(battlePointOld);
        ShowRecovery();
        InitFeverStatus();
        SetRewardInformation();
    }

    void SetRewardInformation()
    {
        int need = pvpUserInfo.nextEventPoint < 0 ? -1 : Math.Max(0, pvpUserInfo.nextEventPoint - pvpUserInfo.rankingPoint);
        rewardNextPoint.SetText(need < 0 ? TextManager.Instance.GetString(Nothing) : need.ToString("N0"));
        rewardPrizeIcon.Object.Active = RewardIcon.Show(rewardPrizeIcon, pvpUserInfo.nextEventItem);
    }

    // Battle points come back by the clock, and make all teams less tired when they are full.

    void UpdateBPStatus()
    {
        int points = Player.GetCurrentBattlePoint();
        ShowRecovery();
        if (points == battlePointOld)
            return;
        if (points >= GameConst.battlePointFatigue && points > battlePointOld)
            UpdateFatigueStatus(SystemConfigManager.Instance.SystemConfig?.bpMaxFatiguDown ?? 0);
        battlePointOld = points;
        ShowBattlePoints(points);
    }

    void ShowRecovery()
    {
        var toFull = Player.GetBattlePointRecoveryTimeSpan();
        bpTimeGroup.Active = toFull > TimeSpan.Zero;
        bpTimeText.SetText(TimeLeft.Text(toFull));
    }

    void ShowBattlePoints(int points)
    {
        bpStockText.SetIntegerText(points);
        foreach (var (i, cell) in bpStockGauge.Index())
            cell.Active = i < points;
    }

    void UpdateFatigueStatus(int recovery)
    {
        foreach (var team in pvpTeamList)
            team.fatiguCount = Math.Max(0, team.fatiguCount - recovery);
        Common.PushEvent(new PvPHomeFatiqueEventParam([.. pvpTeamList.Select(CostOf)]));
    }

    /// <summary>The battle points that a team takes along.</summary>
    protected static int CostOf(PvpTeamInfo team) => team.fatiguCount + 1;

    /// <summary>What each team costs now.</summary>
    public sealed class PvPHomeFatiqueEventParam(int[] fatigueList) : CommonUIManager.EventParameter(UIEventType.PvPUpdateFatigue)
    {
        public int[] fatigueList { get; } = fatigueList;
    }

    /// <summary>This opponent is gone; -1 for all of them: the season is over.</summary>
    public sealed class PvPHomeOpponentLockEventParam(int targetIndex) : CommonUIManager.EventParameter(UIEventType.PvPBattleIsOver)
    {
        public int targetIndex { get; } = targetIndex;
    }

    // Where else one can go

    protected void InitButtons()
    {
        this.On(bpRecoveryButton, () => Undisturbed(RechargeBattlePointButtonFunc(-1)));
        this.On(teamEditButton, static () => EditTeam(0));
        this.On(rankingPageButton, () =>
        {
            var kind = battleType == PvpBattleType.PvpAuto ? RankingEventType.PvpAuto : RankingEventType.Pvp;
            RankingDataManager.Instance.SetRankingParam(EventId, kind, pvpUserInfo.rankingPoint);
            LoadingManager.Instance.StartAddSceneLoad("RankingUI", LoadUIController.LoadType.Blank);
        });
        this.On(rewardPageButton,
            static () => LoadingManager.Instance.StartAddSceneLoad("VSPointRewardListUI", LoadUIController.LoadType.Blank));
        this.On(pvpInformationButton, static () =>
            WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.PvpHelpURL, show: true, null));
    }

    protected static void EditTeam(int index)
    {
        FormationSceneManager.Instance.SetupTeamEditMode(TeamType.PvP, dtMode: true);
        FormationSceneManager.Instance.PvPSelectedTeamIdx = index;
        FormationSceneManager.Instance.IsResetTeamIndex = false;
        LoadingManager.Instance.StartLoad(ScneType.FormationTop, LoadUIController.LoadType.Normal);
    }
}
