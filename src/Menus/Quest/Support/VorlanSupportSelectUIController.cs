/*
 * Runs the screen where the player picks a team and a supporter and starts a stage; for an item
 * lock it opens ItemConditionWindow instead. OnFirstFrame chooses between the two coroutines.
 * StartLoad gets the teams, then the supporters, and connects the buttons last. From then on
 * UpdateTeamInfoUI redraws after a change of team and ChooseSupport after a change of supporter,
 * while OnFrame keeps the stamina current. OnStart reads the same Team and Support that are drawn,
 * checks them and hands them to the scene manager.
 */
using System.Collections;
using static Qov.VorlanQuestSceneManager;

namespace Qov;

/// <summary>The last screen before a stage: the player's team, who comes along, and the start.</summary>
public partial class VorlanSupportSelectUIController : Component
{
    static readonly Color enough = Color.Parse("#FFF6DC"), tooLittle = Color.Parse("#FF8A7A");

    const string Ok = "Client_Mes_OK";

    /// <summary>Who comes along, and what he does for the whole team.</summary>
    [Authored]
    public partial class ChosenSupport
    {
        public SceneObject rootObject, supportIcon;
        public BaseTextBox supportLevel, supportConvergenceText, supportNameText, leaderAbilityName, leaderAbilityDetail;

        /// <summary>Only those who follow each other share it.</summary>
        public SceneObject leaderAbilityCannotBox;
    }

    [Authored(Plays = "In>Open")] Animator page;
    [Authored] SceneObject supportWindow;
    [Authored] WingPicture corner;
    [Authored] BaseTextBox stageNameText, apText, currentApText;
    [Authored] BaseImgButtonCallbackEvent vorlanStartButton, teamLeftArrowButton, teamRightArrowButton;
    [Authored] BaseImgButtonCallbackEvent gotoFormationButton, trainTeamButton, reloadSupportList;
    [Authored] BaseTextBox teamName;

    /// <summary>Each way to fight has teams of its own: whoever has made the other one stronger is told.</summary>
    [Authored] SceneObject strongerElsewhere;

    /// <summary>Says from which level the stage is good, while the team is below, and leads to where it grows.</summary>
    [Authored] SceneObject belowLevel;
    [Authored] BaseTextBox belowLevelText;

    /// <summary>The leader, the left and the right one.</summary>
    [Authored] List<TeamUIInfo> teamUIInfoList;
    [Authored] ChosenSupport chosen;
    [Authored] BaseScrollRectController supportMemberScrollRect;
    [Authored] SceneObject emptyGroup;
    [Authored] ItemConditionWindow itemCondition;
    [Authored] StatueConditionWindow statueCondition;

    readonly Thumbnails thumbnails = new();
    /// <summary>
    /// Empty until the list is loaded: Current is then null and Turn does nothing.
    /// </summary>
    QuestTeams teams = new([], BattleType.Unknown, -1);

    /// <summary>The stage's own team, in place of the player's.</summary>
    TeamInfo? lent;

    /// <summary>
    /// Teams of both kinds of battle. QuestTeams picks from it, but the index kept by the scene
    /// manager counts in this whole list.
    /// </summary>
    List<TeamInfo> teamInfoList = [];
    List<SupportUserResponse.SupportUserInfoFrame> supportMemberList = [];
    /// <summary>
    /// An index into supportMemberList, so it has to be set back whenever that list is replaced.
    /// </summary>
    int selectSupportMemberIdx;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static RequestResponseManager Requests => RequestResponseManager.Instance;
    static BattleType ChapterStageType => Quest.selectedChapterInfo?.stageType ?? BattleType.Unknown;

    /// <summary>
    /// A lent team goes before the player's own. Drawing and starting both go through here, so what
    /// is shown is what goes in.
    /// </summary>
    TeamInfo? Team => lent ?? teams.Current;

    /// <summary>
    /// Null when the list is empty; the stage can then be started without a supporter.
    /// </summary>
    SupportUserInfo? Support => supportMemberList.ElementAtOrDefault(selectSupportMemberIdx)?.supportUserInfo;

    protected override void OnFirstFrame()
    {
        bool unlocks = Quest.supportUIType is SupportUIType.ItemConditionChapter or SupportUIType.ItemConditionStage;
        supportWindow.Active = !unlocks;
        this.Open(unlocks ? OpenLock() : StartLoad());
    }

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator OpenLock()
    {
        yield return thumbnails.Prepare(5);
        corner.Show(Quest.selectedChapterInfo);
        itemCondition.Open();
        page.SetTrigger("In");
    }

    IEnumerator StartLoad()
    {
        yield return thumbnails.Prepare(40);
        ShowStage();
        yield return UpdateTeamInfoList();
        // Turning by 0 keeps the current team and just draws it. This needs the teams and the lent
        // team from the step before.
        UpdateTeamInfoUI(0);
        // Has to be set before the list is filled by ReloadSupportMemberList, which calls Init.
        // Frames without a user are taken out when a list arrives from the server, hence no null
        // check here.
        supportMemberScrollRect.loadThumnail = (row, index) =>
            row.Get<VorlanSupportSelectGroupController>()
                ?.UpdateUI(supportMemberList[index].supportUserInfo!, ChapterStageType, index == selectSupportMemberIdx);
        supportMemberScrollRect.onClickThumnail = (_, index) => ChooseSupport(index);
        yield return ReloadSupportMemberList();
        statueCondition.ShowConditions(Quest.selectedStageInfo);
        page.SetTrigger("In");

        // Connected after all loading, so that a press can't start a stage or turn teams while the
        // lists are still on their way.
        this.On(vorlanStartButton, OnStart);
        this.On(teamLeftArrowButton, () => UpdateTeamInfoUI(-1));
        this.On(teamRightArrowButton, () => UpdateTeamInfoUI(1));
        this.On(gotoFormationButton, static () =>
        {
            Quest.GoToTeams();
            FormationSceneManager.Instance.SetupTeamEditMode(TeamType.Default, dtMode: ChapterStageType != BattleType.Battle);
        });
        this.On(trainTeamButton, Quest.GoToTeams);
        this.On(statueCondition.trainButton, Quest.GoToTeams);
        this.On(reloadSupportList, () =>
        {
            // Without this, ReloadSupportMemberList would find the known list and not ask the
            // server.
            Requests.responseCacheManager.supportMemberList = null;
            return ReloadSupportMemberList();
        });
    }

    void ShowStage()
    {
        corner.ShowCorner(Quest.selectedChapterInfo, Quest.selectedStageInfo?.stageId ?? "");
        stageNameText.SetTextLabel(Quest.selectedStageInfo?.GetStageNameTextLabel());
        apText.SetIntegerText(Quest.selectedStageInfo?.StaminaPrice ?? 0);
    }

    /// <summary>What the quest costs stands beside it: once that is paid, the sum would be wrong.</summary>
    bool isPaying;

    protected override void OnFrame()
    {
        if (isPaying)
            return;
        int stamina = Requests.responseCacheManager.userInfo?.GetCurrentStamina() ?? 0;
        currentApText.SetIntegerText(stamina);
        // At a price of 10, a stamina of 9 is too little and 10 is enough. With no stage the
        // comparison with null is false, which gives the normal colour.
        UIUtil.SetTextColor(currentApText, stamina < Quest.selectedStageInfo?.StaminaPrice ? tooLittle : enough);
    }

    // The team

    IEnumerator UpdateTeamInfoList()
    {
        // A known list saves the request. If the request fails, the list stays as it was, at first
        // empty, and without a lent team the start button is then off.
        if (Requests.responseCacheManager.teamInfoList is { } known)
            teamInfoList = known;
        else
        {
            var reply = Api.Ask(new TeamInfoRequest());
            yield return reply;
            if (reply.Succeeded)
                teamInfoList = reply.Param.teamList ?? [];
        }
        teams = new(teamInfoList, ChapterStageType, Quest.selectedTeamInfoIndex);
        // The lent team takes over the number of the player's current team, or 0 when he has none.
        // It stays null when the stage names no preset that the table knows.
        lent = PresetTeamTable.Find(Quest.selectedStageInfo?.presetTeamId ?? "")
            ?.Form(teams.Current?.teamNum ?? 0, static (id, level) => new() { statueId = id, level = level });
    }

    /// <summary>
    /// Takes -1 or 1 from the arrows and 0 to draw without turning. QuestTeams wraps around at both
    /// ends.
    /// </summary>
    void UpdateTeamInfoUI(int turn)
    {
        teams.Turn(turn);
        // Stored as the place in the whole list, not among the teams of this kind: if the first
        // two teams are of the other kind, the first own one is stored as 2. With no team it is
        // -1.
        Quest.LookAtTeam(teams.Current is { } team ? teamInfoList.IndexOf(team) : -1);
        if (lent is null)
            teamName.SetText(TextManager.Instance.GetStringFormat(
                ChapterStageType == BattleType.Battle ? "Quest_HandTeam" : "Quest_Team", teams.Number));
        else
            teamName.SetTextLabel("Quest_LentTeam");
        for (int i = 0; i < teamUIInfoList.Count; i++)
            teamUIInfoList[i].Show(Team?.GetStatueInfo(i));
        var rank = TeamRankUtil.AnalyzeTeamRank(Team).teamRank;
        // The other teams are ranked with this team's CalcMode, so that both sides are measured
        // alike, and an equal rank doesn't count as stronger.
        strongerElsewhere.Active = lent is null // a stage that asks for certain statues says so in the same place
            && VorlanCondition.GetConditionStage(Quest.selectedStageInfo) != VorlanCondition.ConditionType.Statue
            && teamInfoList.Exists(team => TeamRankUtil.AnalyzeTeamRank(team, Team?.CalcMode).teamRank > rank);
        // Has to follow the line that sets strongerElsewhere, because ShowLevel reads whether that
        // hint is on.
        ShowLevel();
        vorlanStartButton.Interactable(Team is { IsEmptyMember: false });
        // A lent team can be neither turned nor edited, so the arrows and the way to the formation
        // go off with it.
        teamLeftArrowButton.Interactable(lent is null && teams.HasMore);
        teamRightArrowButton.Interactable(lent is null && teams.HasMore);
        gotoFormationButton.SetActive(lent is null);
    }

    void ShowLevel()
    {
        var stage = Quest.selectedStageInfo;
        int own = TeamRankUtil.LevelOf(Team);
        // Gives way to the hint about a stronger team, and to the statue conditions, whose window
        // tells about the level itself through ShowLevels.
        belowLevel.Active = lent is null && !strongerElsewhere.Active && !TeamRankUtil.IsUpTo(own, Team, stage)
            && VorlanCondition.GetConditionStage(stage) != VorlanCondition.ConditionType.Statue;
        belowLevelText.SetText(TextManager.Instance.GetStringFormat("Quest_BelowLevel", stage?.stageDifficulty ?? 0, own));
        statueCondition.ShowLevels(stage, Team, own);
    }

    // Who comes along

    IEnumerator ReloadSupportMemberList()
    {
        // When the request fails, the method ends before anything is redrawn, so the former list
        // and choice stay.
        if (Requests.responseCacheManager.supportMemberList is { } known)
            supportMemberList = known;
        else
        {
            var reply = Api.Ask(new SupportUserRequest { dummyFlg = Quest.useDummySupportMember, stageType = ChapterStageType });
            yield return reply;
            if (!reply.Succeeded)
                yield break; // he can go alone
            supportMemberList = reply.Param.supportUserList ?? [];
            // Has to come before the rows are drawn, since they read the user without a check.
            supportMemberList.RemoveAll(static frame => frame.supportUserInfo is null);
            SupportSort.Sort(supportMemberList);
        }
        // The old index belonged to the old list, so the choice returns to the first, who is also
        // the best placed after sorting.
        selectSupportMemberIdx = 0;
        supportMemberScrollRect.Init(supportMemberList.Count);
        emptyGroup.Active = supportMemberList.Count == 0;
        UpdateSuportMemberUI();
    }

    void ChooseSupport(int index)
    {
        // Set before the repaint, because each row compares its own index with this one to show
        // whether it is chosen.
        selectSupportMemberIdx = index;
        supportMemberScrollRect.RePaint();
        UpdateSuportMemberUI();
    }

    void UpdateSuportMemberUI()
    {
        chosen.rootObject.Active = Support is not null;
        if (Support is not { } user)
            return;
        VorlanSupportSelectGroupController.ShowStatue(
            chosen.supportIcon, chosen.supportLevel, chosen.supportConvergenceText, user.statueInfoSupport);
        chosen.supportNameText.SetText(Text.Literal(user.username));
        var ability = ChapterStageType == BattleType.Battle ? user.leaderAbilityInfo : user.dtLeaderAbilityInfo;
        if (ability is { IsValid: true })
            chosen.leaderAbilityName.SetTextLabel(ability.AbilityName);
        else
            chosen.leaderAbilityName.SetDefaultTextLabel();
        UIUtil.SetAbilityText(chosen.leaderAbilityDetail, ability);
        // Stays off without a valid ability, as there is then nothing that could be withheld.
        chosen.leaderAbilityCannotBox.Active = ability is { IsValid: true } && user.followStatus != FollowStatus.FollowEach;
    }

    // The start

    static int Members(TeamInfo team) =>
        Enumerable.Range(0, GameConst.TeamMemberMaxNum).Count(place => team.GetStatueInfo(place) is { IsValid: true });

    /// <summary>
    /// The checks run from the team's make-up to the stamina, and the first that fails tells the
    /// player and ends the start. Nothing is handed to the scene manager before all have passed.
    /// </summary>
    IEnumerator OnStart()
    {
        var stage = Quest.selectedStageInfo;
        if (Team is not { } team || stage is null || Requests.responseCacheManager.userInfo is not { } player)
            yield break;
        // The type has to be tested first: IsConditionStageStatueRelease is also false for a stage
        // without statue conditions, which would otherwise be refused here.
        if (Quest.supportUIType == SupportUIType.SupportSelectStatueCondition
            && !VorlanCondition.IsConditionStageStatueRelease(stage, team))
        {
            statueCondition.ShowBroken(stage, team);
            yield break;
        }
        // A count of 0 means no limit. With a limit of 2, a team of 2 passes and one of 3 is
        // refused; a lent team isn't counted.
        if (stage.useStatueCount > 0 && lent is null && Members(team) > stage.useStatueCount)
        {
            string told = TextManager.Instance.GetStringFormat("QuestCondition_TooMany", stage.useStatueCount);
            CommonUIManager.Instance.OpenPlaneTextBox(MultiWindowUIController.Type.Single, told, Ok);
            yield break;
        }
        // With 30 of 100 stamina, a cost of 120 leads to recovery, since 30 + 100 covers it, and a
        // cost of 140 is too much even then. With a full 100 of 100, a cost of 120 gives
        // TooMuchForFull.
        switch (StaminaCheck.Of(player.GetCurrentStamina(), player.staminaMax, stage.useStamina, player.apUnlimitedFlg == BoolType.True))
        {
            case StaminaAnswer.Start:
                Quest.ChooseTeam(team);
                // Set before the wait so that OnFrame stops updating the stamina at once. After
                // success it stays set; an error clears it and the display runs again.
                isPaying = true;
                yield return Quest.StartVorlanQuest(Support);
                isPaying = !Quest.vorlanQuestError;
                break;
            case StaminaAnswer.Recover:
                StaminaRecoveryUIController.ShowApNotEnough();
                break;
            case StaminaAnswer.TooMuchForFull:
                CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "ERROR_TEXT_00600017", Ok);
                break;
            case StaminaAnswer.TooMuchForRecovery:
                CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "ERROR_TEXT_00600018", Ok);
                break;
        }
    }
}
