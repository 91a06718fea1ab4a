/*
 * Runs the arena screen from loading to the choice of a team and of an opponent. Open loads
 * everything through StartLoad, plays the waiting news, and then lets the tutorial and the updates
 * begin. ShowTeams, ShowActions and ShowOpponents redraw from shared state: the team and opponent
 * lists, selectTeamIndex, alradySortietNo and pvpIsOver. Whoever changes one of these has to call
 * the matching one afterwards. Taps run as coroutines inside Undisturbed, while Watch hands over
 * to CheckNews.
 */
using System.Collections;

namespace Qov;

/// <summary>
/// The arena: five teams of which one goes out at a time. Others come for them while the player is away; the gauges tell it when he is
/// back.
/// </summary>
public partial class PvP2HomeController : PvPHomeData
{
    [Authored(Plays = "Close Open StayOpen")] Animator shutterAnim;
    [Authored] BaseImgButtonCallbackEvent sortieButton, shuffleButton, brisnelButton;

    /// <summary>To those who wait for anybody.</summary>
    [Authored] BaseImgButtonCallbackEvent ringButton;

    /// <summary>News on the closed gate.</summary>
    [Authored] SlidePanelGroupController campaignPanelGroup;
    [Authored] BaseImgScript rallyGauge;
    [Authored] SceneObject rallyGroup;

    /// <summary>A season in which minds fight for both.</summary>
    [Authored] SceneObject autoBattle;
    [Authored] BaseTextBox todaysPoints, shutterText;

    /// <summary>Battles until all teams are fresh again.</summary>
    [Authored] List<SceneObject> bpRecoveryBattleGauge;

    [Authored] List<PvP2HomeTeamBannerController> teamList;
    [Authored] BaseScrollRectController scrollRectOpponentTable;

    readonly Thumbnails thumbnails = new();
    /// <summary>
    /// Blank until the server answers, and left so if it fails, so Points can be read either way.
    /// </summary>
    Pvp2GetConfigResponse config = new();
    List<EventCampaignInfo> campaigns = [];

    /// <summary>The team that is out, as a place in the list; -1 while all are in.</summary>
    int alradySortietNo = -1;

    protected override void OnFirstFrame()
    {
        scrollRectOpponentTable.loadThumnail = (row, index) =>
        {
            // Looked up whenever a row is drawn, so a lock or the end of the season shows only
            // once the row is drawn again.
            bool isLocked = pvpIsOver || opponentErrorLockList.Contains(index);
            row.Get<PvP2HomeOpponentBannerController>()
                ?.UpdateUI(pvpOpponentTeamList[index], index, isLocked, Points, pvpTeamList.ElementAtOrDefault(alradySortietNo));
        };
        // The team is read at the tap. With -1 BattleStartFunc finds no team, says so and stops.
        scrollRectOpponentTable.onClickThumnail = (_, index) => this.Do(Undisturbed(BattleStartFunc(alradySortietNo, index)));
        this.Do(Open());
    }

    protected override void OnDestroyed() => thumbnails.Release();

    /// <summary>
    /// Built anew at each use, because a poll may change the winning streak. A streak rate of 5000
    /// stands for half as much again: 60 points become 90.
    /// </summary>
    ArenaPoints Points =>
        new(config.teamPowerBasePointList, ArenaPoints.RateOf(config.winningStreakPointRateList, pvpUserInfo.winningStreak));

    IEnumerator Open()
    {
        yield return this.Open(StartLoad());
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading, "the load screen to open");
        yield return Undisturbed(NotifyExec());
        if (!pvpIsOver)
            yield return TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintPvpHomeLabel);
        isEnableUpdate = true;
    }

    IEnumerator StartLoad()
    {
        yield return thumbnails.Prepare(64);
        Arena.pvpRecoveryMode = false;
        // A campaign that is already set is kept. Otherwise it is looked up in the event list
        // answer, and stays null if there is none.
        Arena.pvpEventCampaignInfo ??= Requests.GetResponse<EventListResponse>()?.GetNearyPVPInfo();
        var points = Api.Ask(new Pvp2GetConfigRequest { eventCampaignId = EventId });
        yield return points;
        if (points.Succeeded)
            config = points.Param;
        yield return LoadRecoveryItems();
        // Stored hit points mean that the player comes from a battle. Poll compares them with the
        // new ones, so they are cleared only afterwards; left in place, they would make the next
        // visit look like a return from battle too.
        yield return Poll(Arena.IsTeamHitPoint() ? PollKind.AfterBattle : PollKind.First);
        Arena.ClearTeamHitPoint();
        // Needs the campaigns that Poll has just filled in, and the panels need the downloaded
        // pictures.
        string[] banners = [.. campaigns.Select(static campaign => $"{campaign.banner}_small.bytes")];
        yield return ResourceUtility.Instance.DownloadFileAndWait(banners);
        yield return SlidePanelGroupController.SetSlidePanel(campaignPanelGroup, campaigns, ResourceConst.BannersAssetPath);
        InitButtons();
        this.On(sortieButton, () => Undisturbed(SortiePreparation()));
        this.On(shuffleButton, () => Undisturbed(ShuffleEnemyTeam()));
        this.On(brisnelButton, () => Undisturbed(Rally()));
    }

    protected override void Watch()
    {
        base.Watch();
        CheckNews();
    }

    protected override void EndBattles()
    {
        base.EndBattles();
        ShowActions();
    }

    // Teams

    void ShowTeams()
    {
        for (int i = 0; i < teamList.Count; i++)
        {
            // A copy for each round: the callbacks run later, and all of them would otherwise see
            // the loop's final i.
            int index = i;
            teamList[i].Object.Active = i < pvpTeamList.Count;
            if (i >= pvpTeamList.Count)
                continue;
            teamList[i].Chosen = () => Choose(index);
            teamList[i].Recover = () => Undisturbed(Wake(index));
            // Only raises the flag; CheckNews polls when nothing else is going on.
            teamList[i].Recovered = () => forcePolling = true;
            // The gauge gets the strength shown so far, not the team's hp, so that a loss stays
            // unseen until NotifyExec plays it.
            teamList[i].UpdateUI(pvpTeamList[i], strength.Shown[i], i, i == selectTeamIndex);
            teamList[i].SelectedUI(PlateOf(i));
        }
        ShowActions();
    }

    /// <summary>
    /// With team 2 out, banner 2 is Selected and the others are NotSelected; with -1 all are
    /// Normal.
    /// </summary>
    PvP2HomeTeamBannerController.plateType PlateOf(int index)
    {
        if (alradySortietNo < 0)
            return PvP2HomeTeamBannerController.plateType.Normal;
        return alradySortietNo == index
            ? PvP2HomeTeamBannerController.plateType.Selected
            : PvP2HomeTeamBannerController.plateType.NotSelected;
    }

    void Choose(int index)
    {
        // An empty team can be filled even while another is out. It isn't ready, so the next test
        // ends the method without choosing it.
        if (pvpTeamList[index].IsEmptyMember)
            EditTeam(index);
        if (alradySortietNo >= 0 || !teamList[index].IsReady)
            return;
        // Also kept in Arena, outside this screen.
        selectTeamIndex = Arena.selectedTeamIndex = index;
        for (int i = 0; i < teamList.Count; i++)
            teamList[i].Select(i == index);
        ShowActions();
    }

    void ShowActions()
    {
        bool canGo = !pvpIsOver && selectTeamIndex >= 0;
        sortieButton.Interactable(canGo);
        shuffleButton.Interactable(!pvpIsOver);
        brisnelButton.Interactable(!pvpIsOver);
        shuffleButton.SetActive(alradySortietNo >= 0);
        // The rally button and its gauge take turns: below the maximum the gauge shows, from the
        // maximum on the button.
        bool isRallied = pvpUserInfo.tormalidPoint >= GameConst.PVP_TORMALID_MAX;
        brisnelButton.SetActive(isRallied);
        rallyGroup.Active = !isRallied;
        rallyGauge.SettingUpdate(pvpUserInfo.tormalidPoint, GameConst.PVP_TORMALID_MAX);
        // Index 2 gives C. Without the cast the sum would be a number and the text would say 67.
        if (canGo)
            shutterText.SetText(TextManager.Instance.GetStringFormat("Arena_SendOut", (char)('A' + selectTeamIndex)));
        else
            shutterText.SetTextLabel(pvpIsOver ? "PVPHOME_00020_TEXT" : "Arena_NobodyReady");
    }

    // Opponents

    void ShowOpponents(string shutter)
    {
        // The locks are row numbers of the previous list and would hit the wrong opponents in a
        // new one, so they go before the table is set up.
        opponentErrorLockList.Clear();
        scrollRectOpponentTable.Init(pvpOpponentTeamList.Count);
        shutterAnim.SetTrigger(shutter);
        // Any trigger but Close counts as an open gate: sending out, ringing and the campaign
        // panels belong to the closed one.
        sortieButton.SetActive(shutter == "Close");
        ringButton.SetActive(shutter == "Close");
        campaignPanelGroup.Object.Active = shutter == "Close" && campaigns.Count > 0;
        ShowActions();
    }
}
