/*
 * Runs the desk from loading to the redraw after each tap, while FormationSceneManager holds the
 * teams and the choice. Load fetches the data, wires buttons, lists and windows, and draws for the
 * first time. From then on a handler changes the state, mostly through members, assists or minds,
 * and ends in Refresh or in ClearChoice, which calls it. Refresh draws team, lists, hints and
 * buttons from that state. The way back goes over two history steps: infoStep closes what is
 * looked up, and leavingStep asks about unsaved teams.
 */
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

    /// <summary>
    /// The order has to match modeButtonList and modeButtonAnimatorList, which are reached by the
    /// same index: the second button chooses MindSelect.
    /// </summary>
    static readonly SimpleFormationMode[] modes =
        [SimpleFormationMode.StatueSelect, SimpleFormationMode.MindSelect, SimpleFormationMode.AssistSelect];

    /// <summary>The team with all that belongs to it; while the player looks something up, that stands there instead.</summary>
    [Authored] SceneObject teamObject;
    [Authored] PickedInfoUIController pickedInfo;

    [Authored] TeamHead head;
    [Authored] BaseImgButtonCallbackEvent menuButton, recommendButton, decideButton, infoButton;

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
    /// <summary>
    /// The uids of the statues put up last, joined by spaces, or empty while something is looked
    /// up. ShowStatues compares against it.
    /// </summary>
    string shownStatues = "";

    /// <summary>Who stands on the pedestals; nobody yet at first.</summary>
    List<string> standing = [];

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static FormationDataBase Owned => Formation.DataBase;

    /// <summary>
    /// The choices take the manager as it is now, so FormationSceneManager has to exist before this
    /// component is made.
    /// </summary>
    public SimpleFormationUIController()
    {
        members = new(Formation, Tell);
        assists = new(Formation);
        minds = new(Formation);
        // Each step is made once and kept, because AskBeforeLeaving searches the history for this
        // very object before adding it.
        leavingStep = new(() => this.Do(AskAndLeave(GoBack)));
        infoStep = new(CloseInfo);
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
        if (!IsLookingUp)
            Formation.SimpleSelectClear(); // else he comes back to it
    }

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(100);
        yield return HangingMinds.Prepare();
        yield return Owned.SetupTeamList(TeamType.Default);
        yield return Owned.SetupTeamList(TeamType.PvP);
        yield return Owned.SetupStatueList();
        yield return Owned.SetupMindList();
        yield return Owned.SetupItemList();
        TeamHead.Choose();
        // Read before SimpleSelectClear, since the clearing would lose what was looked up before
        // the player left.
        var lookedUp = LookedUp;
        Formation.SimpleSelectClear();
        Formation.setupSimpleTeamInfo();
        SetupButtons();
        // Needs the statues and minds loaded above, as it hands those lists to the two list
        // controllers.
        SetupLists();
        SetupWindows();
        Refresh();
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the team");
        // This step goes in before the one that LookUp may add. Going back then closes the info
        // first, and only the next step back asks about leaving.
        AskBeforeLeaving();
        LookUp(lookedUp.mode, lookedUp.uid);
        Start(Formation.ShowFormationDialog());
    }

    void SetupButtons()
    {
        head.Initialize(this, ClearChoice, MakeMain);
        pickedInfo.Initialize(LeaveFor);
        this.On(decideButton, Decide);
        this.On(infoButton, LookUpPicked);
        // Each turn of the loop has its own i, so every button keeps its own mode.
        foreach (var (i, button) in modeButtonList.Index())
            this.On(button, () => Choose(modes[i]));
        // Panels and roles are paired by position, so the panels have to be authored in the order
        // of TeamMemberRoleList. Zip stops at the shorter of the two.
        foreach (var (panel, role) in teamPanelGroupList.Zip(GameConst.TeamMemberRoleList))
            panel.Initialize(role, new()
            {
                OnPlace = () => TapPlace(role),
                OnRoles = ClearChoice,
                OnSkills = () => OpenSkillWindow(role),
                Move = to => Move(role, to),
                OnMind = seq => TapMindSlot(role, seq),
                OnAssist = seq => TapAssistSlot(role, seq),
                OnAbilities = () => OpenAbilityWindow(role),
            });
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
        // Going back runs CloseInfo, which draws with the old mode; the new mode is set after it
        // and drawn by ClearChoice.
        if (IsLookingUp)
            GoBack();
        Formation.SimpleFormationExecMode = mode;
        ClearChoice();
    }

    IEnumerator MakeMain()
    {
        if (Formation.GetSelectedTeamInfo() is { } team)
            Formation.SetEditMainTeam(team.teamNum);
        Refresh();
        // Set after Refresh, because ShowHint in there writes to the same text and would replace
        // it. The next Refresh does so.
        hintText.SetTextLabel("Formation_Hint_Main");
        yield break;
    }

    /// <summary>Two members change places. Somebody has to lead.</summary>
    IEnumerator Move(TeamStatueRole from, TeamStatueRole to)
    {
        // With no team selected the result is null, which equals no error code, so nothing is
        // said. The choice is cleared whether or not the swap worked.
        if (Formation.GetSelectedEditTeamInfo()?.Swap(from, to) == EditTeamSwapErrorCode.LeaderAndEmpty)
            Tell(LeaderNeeded);
        ClearChoice();
        yield break;
    }

    // Taps on the team

    void TapPlace(TeamStatueRole role)
    {
        // Places can be chosen only while statues are; in the other modes a tap here just redraws.
        if (Formation.SimpleFormationExecMode == SimpleFormationMode.StatueSelect)
            members.TapPlace(role);
        Refresh();
    }

    void TapMindSlot(TeamStatueRole role, int seq)
    {
        // A slot that isn't found is treated like a closed one and leads to the unlock window.
        // Refresh goes along as its callback, so that the slot is drawn as open once that window
        // has closed.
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
        // Both the saved and the edited team are needed to show what has changed; if either is
        // missing, the desk stays as it was last drawn.
        if (Formation.GetSelectedTeamInfo() is not { } saved || Formation.GetSelectedEditTeamInfo() is not { } edited)
            return;
        var team = AsTeam(edited);
        teamObject.Active = !IsLookingUp; // first: frames and locks forget what they are told while they are hidden
        head.Show(team, saved, Formation.IsEditMainTeam(edited.teamNum, Formation.isDtEditMode));
        // Whether the team is blocked is asked of the saved team, not of the edited one.
        bool isFree = TeamHead.WhyBlocked(saved) is null && !IsLookingUp;
        recommendButton.Interactable(isFree);
        menuButton.Interactable(isFree);
        // Lights the button at the mode's index in modes.
        modeButtonAnimatorList.Light(Array.IndexOf(modes, Formation.SimpleFormationExecMode));
        foreach (var panel in teamPanelGroupList)
            ShowMember(panel, saved, edited, team);
        ShowStatues(edited);
        ShowInfo();
        RefreshLists();
        ShowHint();
        decideButton.Interactable(Formation.IsEdittingTeam);
    }

    /// <summary>
    /// In green and red: what a picked statue would change here, or what has changed since the team was saved. While minds or assists are
    /// chosen, what those add that the member has.
    /// </summary>
    void ShowMember(SimpleTeamPanelGroupController panel, TeamInfo saved, EditTeamInfo edited, TeamInfo team)
    {
        var (member, values) = (edited.GetStatueSetting(panel.Role)!, MemberValues.Of(team, panel.Role));
        if (Formation.SimpleFormationExecMode != SimpleFormationMode.StatueSelect)
        {
            // The same team without its minds, or without its assists, is the base. If a value is
            // 120 with them and 100 without, the panel gets 100 and a change of 20.
            var without = MemberValues.Of(AsTeam(edited.Without(Formation.SimpleFormationExecMode)), panel.Role);
            panel.UpdateUI(member, without, values - without, MessageType.None);
            return;
        }
        var whyNot = members.MessageAt(edited, panel.Role);
        // A statue is tried out in this place only if it was picked from the list and nothing
        // speaks against putting it here.
        bool isTried = whyNot == MessageType.None && Formation.SimpleFormationSelectStateStatue == SimpleFormationSelectState.Inventory;
        // Say a value was 100 when saved, is 130 now and would be 90 with the picked statue.
        // Trying it shows -40, against the team as it is now; otherwise +30 is shown, against the
        // saved one.
        var changes = isTried && Formation.SimpleSelectedStatueInfo is { } picked
            ? MemberValues.Of(AsTeam(edited.With(panel.Role, picked)), panel.Role) - values : values - MemberValues.Of(saved, panel.Role);
        panel.UpdateUI(member, values, changes, whyNot);
    }

    static TeamInfo AsTeam(EditTeamInfo team) => team.ToTeamInfo(Formation.CurrentTeamType);

    void ShowHint()
    {
        if (IsLookingUp)
        {
            hintText.SetTextLabel("Formation_Hint_Info");
            pickedText.SetText("");
            return;
        }
        var mode = Formation.SimpleFormationExecMode;
        var state = mode switch
        {
            SimpleFormationMode.MindSelect => Formation.SimpleFormationSelectStateMind,
            SimpleFormationMode.AssistSelect => Formation.SimpleFormationSelectStateAssist,
            _ => Formation.SimpleFormationSelectStateStatue,
        };
        // The label is put together from the names of the enum values, such as
        // Formation_Hint_MindSelect_Inventory. Renaming a value, or adding one, needs a matching
        // text.
        hintText.SetTextLabel($"Formation_Hint_{mode}_{state}");
        var battle = Formation.EditedBattle;
        // With nothing picked, PickedTexts returns an empty string, which clears the line.
        pickedText.SetText(mode switch
        {
            SimpleFormationMode.MindSelect => PickedTexts.About(Formation.SimpleSelectedMindInfo, battle),
            SimpleFormationMode.AssistSelect => PickedTexts.AboutAssist(Formation.SimpleSelectedStatueInfo),
            _ => PickedTexts.About(Formation.SimpleSelectedStatueInfo, battle),
        });
    }

    void ShowStatues(EditTeamInfo team)
    {
        // Looking something up empties the key. With "12 7 31" before, it becomes "" and then "12
        // 7 31" again on the way back, so the team is put up anew after something else stood
        // there.
        string statues = IsLookingUp ? "" : string.Join(' ', team.Places.Select(static place => place.member.statueuId));
        if (statues == shownStatues)
            return;
        shownStatues = statues;
        if (IsLookingUp)
            return;
        Formation.ShowTeam(team.Places.Select(static place => (place.role, place.member.statueInfo)));
        var members = team.Places.Select(static place => place.member.statueInfo?.statueId).OfType<string>().ToList();
        // Only statues that weren't there before are passed to Wake: after A and B, a team of A
        // and C wakes C. With nobody standing before, as at the first draw, nobody is woken. Two
        // members who change places are put up anew, but not woken.
        if (standing.Count > 0)
            Start(Wake([.. members.Except(standing)]));
        standing = members;
    }
}
