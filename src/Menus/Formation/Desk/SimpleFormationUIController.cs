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
    /// <summary>Said to who would leave the team without a leader.</summary>
    public const string LeaderNeeded = "DTB_Formation_Text_MES_020";

    static readonly SimpleFormationMode[] modes =
        [SimpleFormationMode.StatueSelect, SimpleFormationMode.MindSelect, SimpleFormationMode.AssistSelect];

    [Authored] TeamHead head;
    [Authored] BaseImgButtonCallbackEvent menuButton, recommendButton, decideButton;

    /// <summary>Statues, minds, assists.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> modeButtonList;
    [Authored(Plays = "On Off")] List<Animator> modeButtonAnimatorList;

    /// <summary>Leader, left and right.</summary>
    [Authored] List<SimpleTeamPanelGroupController> teamPanelGroupList;

    /// <summary>What to do next, and what is picked.</summary>
    [Authored] BaseTextBox hintText, pickedText;

    readonly Thumbnails thumbnails = new();
    readonly MemberChoice members;
    readonly AssistChoice assists;
    readonly MindChoice minds;
    readonly UnitMarks marks = new(Formation);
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
        TeamHead.Choose();
        Formation.SimpleSelectClear();
        Formation.setupSimpleTeamInfo();
        SetupButtons();
        SetupLists();
        SetupWindows();
        Refresh();
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the team");
        AskBeforeLeaving();
    }

    void SetupButtons()
    {
        head.Initialize(this, ClearChoice, MakeMain);
        this.On(decideButton, Decide);
        foreach (var (i, button) in modeButtonList.Index())
            this.On(button, () => Choose(modes[i]));
        foreach (var (panel, role) in teamPanelGroupList.Zip(GameConst.TeamMemberRoleList))
        {
            panel.Initialize(role, () => TapPlace(role), seq => TapMindSlot(role, seq), seq => TapAssistSlot(role, seq));
            panel.InitializeRoles(to => Move(role, to));
        }
    }

    protected override void OnFrame()
    {
        if (head.GetsFree())
            Refresh();
    }

    // What is changed

    void Choose(SimpleFormationMode mode)
    {
        if (mode == Formation.SimpleFormationExecMode)
            return;
        Formation.SimpleFormationExecMode = mode;
        ClearChoice();
    }

    IEnumerator MakeMain()
    {
        if (Formation.GetSelectedTeamInfo() is { } team)
            Formation.SetEditMainTeam(team.teamNum);
        Refresh();
        hintText.SetTextLabel("Formation_Hint_Main");
        yield break;
    }

    /// <summary>Two members change places. Somebody has to lead.</summary>
    IEnumerator Move(TeamStatueRole from, TeamStatueRole to)
    {
        if (Formation.GetSelectedEditTeamInfo()?.Swap(from, to) == EditTeamSwapErrorCode.LeaderAndEmpty)
            Tell(LeaderNeeded);
        ClearChoice();
        yield break;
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
            unlockController.Open(Refresh);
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
        head.Show(team, saved, Formation.IsEditMainTeam(edited.teamNum, Formation.isDtEditMode));
        bool isFree = TeamHead.WhyBlocked(saved) is null;
        recommendButton.Interactable(isFree);
        menuButton.Interactable(isFree);
        ShowTabs();
        foreach (var panel in teamPanelGroupList)
            ShowMember(panel, saved, edited, team);
        ShowStatues(edited);
        RefreshLists();
        ShowHint();
        decideButton.Interactable(Formation.IsEdittingTeam);
    }

    void ShowTabs()
    {
        for (int i = 0; i < modes.Length; i++)
        {
            modeButtonAnimatorList[i].ResetTriggers();
            modeButtonAnimatorList[i].SetTrigger(modes[i] == Formation.SimpleFormationExecMode ? "On" : "Off");
        }
    }

    /// <summary>While a statue of the list is picked, what it would change here; else what has changed since the team was saved.</summary>
    void ShowMember(SimpleTeamPanelGroupController panel, TeamInfo saved, EditTeamInfo edited, TeamInfo team)
    {
        var whyNot = Formation.SimpleFormationExecMode == SimpleFormationMode.StatueSelect
            ? members.MessageAt(edited, panel.Role) : MessageType.None;
        var values = MemberValues.Of(team, panel.Role);
        var changes = values - MemberValues.Of(saved, panel.Role);
        if (whyNot == MessageType.None && Formation.SimpleFormationSelectStateStatue == SimpleFormationSelectState.Inventory
            && Formation.SimpleSelectedStatueInfo is { } picked)
            changes = MemberValues.Of(edited.With(panel.Role, picked).ToTeamInfo(Formation.CurrentTeamType), panel.Role) - values;
        panel.UpdateUI(edited.GetStatueSetting(panel.Role)!, values, changes, whyNot);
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
        var battle = Formation.EditedBattle;
        pickedText.SetText(mode switch
        {
            SimpleFormationMode.MindSelect => PickedTexts.About(Formation.SimpleSelectedMindInfo, battle),
            SimpleFormationMode.AssistSelect => PickedTexts.AboutAssist(Formation.SimpleSelectedStatueInfo),
            _ => PickedTexts.About(Formation.SimpleSelectedStatueInfo, battle),
        });
    }

    void ShowStatues(EditTeamInfo team)
    {
        string statues = string.Join(' ', team.Places.Select(static place => place.member.statueuId));
        if (statues == shownStatues)
            return;
        shownStatues = statues;
        Formation.ShowTeam(team.Places.Select(static place => (place.role, place.member.statueInfo)));
    }
}
