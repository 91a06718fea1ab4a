using System.Collections;
using static Qov.FormationSceneManager;
using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>
/// The desk at which the player puts his teams together. The team stands there; whatever he taps is drawn from the one state that
/// <see cref="FormationSceneManager"/> holds. Nothing is sent before he decides.
/// </summary>
public partial class SimpleFormationUIController : Component
{
    static readonly SimpleFormationMode[] modes =
        [SimpleFormationMode.StatueSelect, SimpleFormationMode.MindSelect, SimpleFormationMode.AssistSelect];

    /// <summary>Teams for quests, against players, and for battles by hand.</summary>
    static readonly (TeamType type, bool dtMode)[] kinds = [(TeamType.Default, true), (TeamType.PvP, true), (TeamType.Default, false)];

    [Authored] BaseImgButtonCallbackEvent showLeftTeam, showRightTeam, mainTeamButton, menuButton, recommendButton, decideButton;
    [Authored] SceneObject mainTeamMark;
    [Authored] BaseTextBox teamNumberText;
    [Authored] TeamWorth teamWorth;

    /// <summary>Statues, minds, assists.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> modeButtonList;
    [Authored(Plays = "On Off")] List<Animator> modeButtonAnimatorList;

    /// <summary>Leader, left and right.</summary>
    [Authored] List<SimpleTeamPanelGroupController> teamPanelGroupList;

    [Authored] BaseToggleGroup switchTeamToggleGroup;
    [Authored] SceneObject pvpEditBlock;

    /// <summary>What to do next, and what is picked.</summary>
    [Authored] BaseTextBox hintText, pickedText;

    [Authored] BaseTextBox pvpEditDisableText;

    readonly Thumbnails thumbnails = new();
    readonly MemberChoice members;
    readonly AssistChoice assists;
    readonly MindChoice minds;
    string shownStatues = "";

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static FormationDataBase Owned => Formation.DataBase;

    public SimpleFormationUIController()
    {
        members = new(Formation, Tell);
        assists = new(Formation);
        minds = new(Formation);
    }

    static void Tell(string label) => CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");

    protected override void OnFirstFrame()
    {
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.CloseFooter, "");
        this.Open(Load());
    }

    protected override void OnDestroyed()
    {
        statueSelect.Destroy();
        mindSelect.Destroy();
        thumbnails.Release();
        Formation.clearSimpleTeamInfo();
        Formation.SimpleSelectClear();
    }

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(100);
        yield return Owned.SetupTeamList(TeamType.Default);
        yield return Owned.SetupTeamList(TeamType.PvP);
        yield return Owned.SetupStatueList();
        yield return Owned.SetupMindList();
        if (Owned.GetTeamListCount(Formation.CurrentTeamType, Formation.isDtEditMode) == 0)
            Formation.SetupTeamEditMode(TeamType.Default, dtMode: true);
        Formation.SimpleSelectClear();
        Formation.setupSimpleTeamInfo();
        if (Formation.IsResetTeamIndex)
        {
            Formation.DefaultSelectedTeamIdx = Owned.GetMainTeamIdx(Formation.isDtEditMode);
            Formation.PvPSelectedTeamIdx = 0;
            Formation.IsResetTeamIndex = false;
        }
        SetupButtons();
        SetupLists();
        SetupWindows();
        UpdateBPStatus(withRecovery: false);
        Refresh();
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the team");
        AskBeforeLeaving();
    }

    void SetupButtons()
    {
        this.On(showLeftTeam, () => Page(-1));
        this.On(showRightTeam, () => Page(1));
        this.On(mainTeamButton, MakeMain);
        this.On(decideButton, Decide);
        foreach (var (i, button) in modeButtonList.Index())
            this.On(button, () => Choose(modes[i]));
        foreach (var (panel, role) in teamPanelGroupList.Zip(GameConst.TeamMemberRoleList))
            panel.Initialize(role, () => TapPlace(role), seq => TapMindSlot(role, seq), seq => TapAssistSlot(role, seq));
        int kind = Array.IndexOf(kinds, (Formation.CurrentTeamType, Formation.isDtEditMode));
        switchTeamToggleGroup.SetIsOnTrigger(kind, true, forceIgnoreCallRegistFunc: true);
        Listen(switchTeamToggleGroup, i => Switch(kinds[i].type, kinds[i].dtMode));
    }

    // Which team, and what of it

    void Page(int step)
    {
        Formation.SelectedTeamIdx += step;
        ClearChoice();
    }

    void Switch(TeamType type, bool dtMode)
    {
        if ((type, dtMode) == (Formation.CurrentTeamType, Formation.isDtEditMode))
            return;
        Formation.SetupTeamEditMode(type, dtMode);
        if (type == TeamType.Default)
            Formation.DefaultSelectedTeamIdx = Owned.GetMainTeamIdx(dtMode);
        ClearChoice();
    }

    void Choose(SimpleFormationMode mode)
    {
        if (mode == Formation.SimpleFormationExecMode)
            return;
        Formation.SimpleFormationExecMode = mode;
        ClearChoice();
    }

    void MakeMain()
    {
        if (Formation.GetSelectedTeamInfo() is { } team)
            Formation.SetEditMainTeam(team.teamNum);
        Refresh();
        hintText.SetTextLabel("Formation_Hint_Main");
    }

    // Taps on the team

    void TapPlace(TeamStatueRole role)
    {
        if (Formation.SimpleFormationExecMode == SimpleFormationMode.StatueSelect)
            members.TapPlace(role);
        Refresh();
    }

    void TapMindSlot(TeamStatueRole role, int seq)
    {
        if (Owned.mindSeqInfo.GetSeqInfo(seq) is { IsOpen: true })
            minds.TapSlot(role, seq);
        else
            OpenUnlockWindow();
        Refresh();
    }

    void TapAssistSlot(TeamStatueRole role, int seq)
    {
        assists.TapSlot(role, seq);
        Refresh();
    }

    void ClearChoice()
    {
        members.Clear();
        assists.Clear();
        minds.Clear();
        Refresh();
    }

    // Showing

    /// <summary>Draws everything from the state: after each tap.</summary>
    void Refresh()
    {
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Focus);
        if (Formation.GetSelectedTeamInfo() is not { } saved || Formation.GetSelectedEditTeamInfo() is not { } edited)
            return;
        var team = edited.ToTeamInfo(Formation.CurrentTeamType);
        ShowHead(saved, edited, team);
        foreach (var panel in teamPanelGroupList)
            ShowMember(panel, saved, edited, team);
        ShowStatues(edited);
        RefreshLists();
        ShowHint();
        decideButton.Interactable(Formation.IsEdittingTeam);
    }

    void ShowHead(TeamInfo saved, EditTeamInfo edited, TeamInfo team)
    {
        teamNumberText.SetText(NameOf(saved));
        teamWorth.Show(team, saved);
        mainTeamButton.Object.Active = !Formation.isPvPEditMode;
        mainTeamMark.Active = Formation.IsEditMainTeam(edited.teamNum, Formation.isDtEditMode);
        UpdateBpCostUI(saved);
        pvpEditBlock.Active = edited.IsEditDisable;
        pvpEditDisableText.SetTextLabel(LabelOfRest(saved as PvpTeamInfo));
        for (int i = 0; i < modes.Length; i++)
        {
            modeButtonAnimatorList[i].ResetTriggers();
            modeButtonAnimatorList[i].SetTrigger(modes[i] == Formation.SimpleFormationExecMode ? "On" : "Off");
        }
    }

    /// <summary>Teams against players have letters.</summary>
    static string NameOf(TeamInfo team) => team switch
    {
        { IsPvPTeam: true } => TextManager.Instance.GetStringFormat("Formation_ArenaTeam", (char)('A' + team.teamNum - 1)),
        { stageType: BattleType.Battle } => TextManager.Instance.GetStringFormat("Formation_HandTeam", Owned.GetTeamDisplayNo(team)),
        _ => TextManager.Instance.GetStringFormat("Formation_Team", Owned.GetTeamDisplayNo(team)),
    };

    static string LabelOfRest(PvpTeamInfo? team) => team switch
    {
        { useFlg: 1 } => "Formation_Massage_11",
        { IsFormationInterval: true } => "Formation_Massage_08",
        _ => "Formation_Massage_06",
    };

    /// <summary>While a statue of the list is picked, what it would change here; else what has changed since the team was saved.</summary>
    void ShowMember(SimpleTeamPanelGroupController panel, TeamInfo saved, EditTeamInfo edited, TeamInfo team)
    {
        var whyNot = Formation.SimpleFormationExecMode == SimpleFormationMode.StatueSelect
            ? members.MessageAt(edited, panel.Role) : MessageType.None;
        var values = MemberValues.Of(team, panel.Role);
        var changes = values - MemberValues.Of(saved, panel.Role);
        if (whyNot == MessageType.None && Formation.SimpleFormationSelectStateStatue == SimpleFormationSelectState.Inventory
            && Formation.SimpleSelectedStatueInfo is { } picked)
            changes = MemberValues.Of(With(edited, panel.Role, picked), panel.Role) - values;
        panel.UpdateUI(edited.GetStatueSetting(panel.Role)!, values, changes, whyNot);
    }

    static TeamInfo With(EditTeamInfo team, TeamStatueRole role, StatueInfo statue)
    {
        var trial = new EditTeamInfo(team);
        var place = trial.GetStatueSetting(role)!;
        place.SetStatueInfo(statue);
        place.CheckEquipMind();
        return trial.ToTeamInfo(Formation.CurrentTeamType);
    }

    void ShowHint()
    {
        var mode = Formation.SimpleFormationExecMode;
        var state = mode switch
        {
            SimpleFormationMode.MindSelect => Formation.SimpleFormationSelectStateMind,
            SimpleFormationMode.AssistSelect => Formation.SimpleFormationSelectStateAssist,
            _ => Formation.SimpleFormationSelectStateStatue,
        };
        hintText.SetTextLabel($"Formation_Hint_{mode}_{state}");
        pickedText.SetText(mode switch
        {
            SimpleFormationMode.MindSelect => About(Formation.SimpleSelectedMindInfo),
            SimpleFormationMode.AssistSelect => AboutAssist(Formation.SimpleSelectedStatueInfo),
            _ => About(Formation.SimpleSelectedStatueInfo),
        });
    }

    /// <summary>What the mind gives, or the skill that it teaches.</summary>
    static string About(MindInfo? mind)
    {
        if (mind is null)
            return "";
        string gives = mind.dtSkillInfo is { } skill ? TextManager.Instance.GetString(skill.Detail) : TextOf(mind.dtAbilityInfo);
        return $"{TextManager.Instance.GetString(mind.name)}: {gives}";
    }

    /// <summary>What everybody has of him if he leads.</summary>
    static string About(StatueInfo? statue) =>
        statue is null ? "" : $"{TextManager.Instance.GetString(statue.name)}, "
            + $"{TextManager.Instance.GetString("Formation_AsLeader")} {TextOf(statue.dtLeaderAbilityInfo)}";

    /// <summary>What he brings, and with whom.</summary>
    static string AboutAssist(StatueInfo? statue)
    {
        if (statue?.assistAbilityList.FirstOrDefault() is not { } ability)
            return "";
        var needs = AssistAbilityConditionTableData.GetParameter(statue.statueId).FirstOrDefault()?.assistAbilityCondition ?? [];
        string kin = string.Join(", ",
            needs.Select(static need => $"{need.count} {TextManager.Instance.GetString($"FILTER_{(int)need.statueType}")}"));
        return $"{TextManager.Instance.GetString(statue.name)}: {TextOf(ability)}{(kin == "" ? "" : $" ({kin})")}";
    }

    static string TextOf(AbilityInfo? ability) =>
        ability is { IsValid: true }
            ? AffectTextUtil.CreateAffectText(ability.AbilityParamList, ability.AbilityLevel).Replace('\n', ' ') : "-";

    void ShowStatues(EditTeamInfo team)
    {
        string statues = string.Join(' ', team.Places.Select(static place => place.member.statueuId));
        if (statues == shownStatues)
            return;
        shownStatues = statues;
        Formation.ShowTeam(team.Places.Select(static place => (place.role, place.member.statueInfo)));
    }
}
