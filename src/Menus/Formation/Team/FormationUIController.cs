/*
 * Shows the selected team with its members, values and abilities, and sends each change to the
 * server. Load fetches the teams and wires head, panels and buttons; Refresh then draws everything
 * from the team that FormationSceneManager has selected. Moving a member or filling the team first
 * passes IsBlocked, then sends its request and ends in Reload, which fetches the teams again
 * before drawing. To replace a member, the selection screens are added over this one, which hides
 * on their enter event and reloads on their leave event.
 */
using System.Collections;
using static Qov.FormationSceneManager;
using static Qov.LoadUIController;
using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>
/// A saved team and all that it is worth. Whatever the player does here is asked for at once; the desk is the place to try things out.
/// </summary>
public partial class FormationUIController : Component
{
    [Authored] TeamHead head;

    /// <summary>Leader, left and right; over each of them a button that puts somebody else there.</summary>
    [Authored] List<SimpleTeamPanelGroupController> teamPanelGroupList;
    [Authored] List<BaseImgButtonCallbackEvent> statueChangeButtonList;

    [Authored] TeamWorth worth;
    [Authored] BaseTextBox hpText, atkText, defText, mindCapacityText;

    /// <summary>How many rushes a battle by hand can have.</summary>
    [Authored] BaseTextBox kivTotalCountText;
    [Authored] SceneObject kivStock;

    /// <summary>What the leader, or certain members together, do for the team.</summary>
    [Authored] AbilityPart leaderAbilityUI;
    [Authored] List<AbilityPart> vemoLinkUIGroupList;

    [Authored] MemberSkillWindow skillWindow;
    [Authored] BaseImgButtonCallbackEvent autosetButton;
    [Authored] UIEventController uiEventAutoSet;

    /// <summary>Everything, attack, defence, HP.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> autosetPlanButtonList;

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static CommonUIManager Common => CommonUIManager.Instance;

    protected override void OnFirstFrame()
    {
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.CloseFooter, "");
        // Both handlers are taken off again in OnDestroyed; a new registration here needs its
        // counterpart there.
        Common.RegistEvent(UIEventType.EnterStatueSelectUI, OnEnterStatueSelectUI);
        Common.RegistEvent(UIEventType.LeaveStatueSelectUI, OnLeaveStatueSelectUI);
        this.Open(Load());
    }

    protected override void OnDestroyed()
    {
        Common.RemoveEvent(UIEventType.EnterStatueSelectUI, OnEnterStatueSelectUI);
        Common.RemoveEvent(UIEventType.LeaveStatueSelectUI, OnLeaveStatueSelectUI);
    }

    IEnumerator Load()
    {
        // Both lists come before the first look at the selected team, because its place is wrapped
        // by their length: with five teams, place 5 reads as 0.
        yield return Formation.DataBase.SetupTeamList(TeamType.Default);
        yield return Formation.DataBase.SetupTeamList(TeamType.PvP);
        TeamHead.Choose();
        Formation.SimpleSelectClear();
        Formation.selectedStatuePositionRole = TeamStatueRole.None;
        head.Initialize(this, Refresh, MakeMain);
        head.worthObject.Active = false; // it stands beside the team, in large
        // Role, panel and change button belong together by position, so both authored lists must
        // follow the order of TeamMemberRoleList and be at least as long.
        foreach (var (i, role) in GameConst.TeamMemberRoleList.Index())
        {
            teamPanelGroupList[i].Initialize(role, new()
            {
                OnPlace = () => LookAt(role),
                OnRoles = () => teamPanelGroupList.ForEach(static panel => panel.CloseRoles()),
                OnSkills = () => OpenSkillWindow(role),
                Move = to => Move(role, to),
            });
            this.On(statueChangeButtonList[i], () => Replace(role));
        }
        this.On(autosetButton, uiEventAutoSet.Open);
        // Plans are counted from 1: the first button sends plan 1, the fourth plan 4. Reordering
        // the buttons changes what they ask for.
        foreach (var (i, button) in autosetPlanButtonList.Index())
            this.On(button, () => Fill((AutChangePlan)(i + 1)));
        Refresh();
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the team");
        Start(Formation.ShowFormationDialog());
    }

    protected override void OnFrame()
    {
        // Asked every frame, so that the lock over the team is drawn anew once the head reports a
        // change, without a tap.
        if (head.GetsFree())
            Refresh();
    }

    // Who stands there is looked at and replaced on screens of their own

    void LookAt(TeamStatueRole role)
    {
        if (IsBlocked())
            return;
        // Set before loading, since the next screen finds its member through this role.
        Formation.selectedStatuePositionRole = role;
        LoadingManager.Instance.StartLoad(ScneType.FormationStatueMind, LoadType.Blank);
    }

    /// <summary>
    /// Changes nothing, so it isn't held up by IsBlocked; without a team no window opens.
    /// </summary>
    void OpenSkillWindow(TeamStatueRole role)
    {
        if (Formation.GetSelectedTeamInfo() is { } team)
            skillWindow.Open(team, role);
    }

    void Replace(TeamStatueRole role)
    {
        if (IsBlocked())
            return;
        Formation.selectedStatuePositionRole = role;
        // Added and not loaded in place of this screen, which therefore lives on and gets the
        // enter and leave events.
        LoadingManager.Instance.StartAddSceneLoad(["StatueSelectUI", "StatueInfoUI"], LoadType.Blank);
    }

    void OnEnterStatueSelectUI(CommonUIManager.EventParameter parameter)
    {
        Object.Active = false;
        Formation.ShowNobody();
    }

    /// <summary>
    /// Fetches the team again even if nobody was replaced, as the event doesn't say so here.
    /// </summary>
    void OnLeaveStatueSelectUI(CommonUIManager.EventParameter parameter)
    {
        Object.Active = true;
        Formation.selectedStatuePositionRole = TeamStatueRole.None;
        this.Do(Reload());
    }

    // What is asked for at once

    /// <summary>Tells the player why, if the team can't be changed now.</summary>
    static bool IsBlocked(bool isAboutLeader = false)
    {
        var team = Formation.GetSelectedTeamInfo();
        // Null means free. No team counts as free, and so does a change of leader while
        // CanChooseLeader allows it; otherwise WhyBlocked decides and its label is shown.
        string? why = team is null || isAboutLeader && TeamHead.CanChooseLeader(team) ? null : TeamHead.WhyBlocked(team);
        if (why is not null)
            Tell(why);
        return why is not null;
    }

    static void Tell(string label) => Common.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");

    IEnumerator MakeMain()
    {
        var result = new ResponseResult();
        // Compared with false on purpose: a missing team gives null and, like a team that is main
        // already, sends nothing. Refresh follows in each case.
        if (Formation.GetSelectedTeamInfo()?.IsMainTeam(Formation.isDtEditMode) == false)
            yield return Formation.SaveCurrentTeamSet(isMain: true, result);
        Refresh();
    }

    /// <summary>Against players and by hand only the leader's place matters.</summary>
    IEnumerator Move(TeamStatueRole from, TeamStatueRole to)
    {
        bool isAboutLeader = from == TeamStatueRole.Leader || to == TeamStatueRole.Leader;
        if (IsBlocked(isAboutLeader))
            yield break;
        // The member who isn't leader: Leader to Left and Left to Leader both give Left. It is
        // used only for a change of leader.
        var other = from == TeamStatueRole.Leader ? to : from;
        // The target place must be filled, or moving the leader to an empty one would leave the
        // team without a leader. A missing team order counts as empty.
        if (isAboutLeader && Formation.GetSelectedTeamInfo()?.teamOrder?.IsExistsStatue(to) != true)
        {
            Tell(SimpleFormationUIController.LeaderNeeded);
            yield break;
        }
        var result = new ResponseResult();
        // Only a change of leader, against players or outside the turn-based battle, goes through
        // RequestChangeLeader. All else, such as left to right, swaps roles by ChangeStatueRole.
        yield return isAboutLeader && (Formation.isPvPEditMode || !Formation.isDtEditMode)
            ? Formation.RequestChangeLeader(other, result) : Formation.ChangeStatueRole(result, from, to);
        yield return Reload();
    }

    IEnumerator Fill(AutChangePlan plan)
    {
        // The plan window closes first, so a message from IsBlocked doesn't open while it is still
        // there.
        HistoryManager.Instance.ExecBack();
        yield return uiEventAutoSet.WaitClose();
        if (IsBlocked())
            yield break;
        yield return Formation.RequestAutoFormation(plan, new());
        yield return Reload();
    }

    /// <summary>After a change, and after a refusal: the team is as the server has it.</summary>
    IEnumerator Reload()
    {
        // Fetches only the kind of team being edited; the other list stays as it was.
        yield return Formation.DataBase.SetupTeamList(Formation.CurrentTeamType);
        Refresh();
        yield return Formation.ShowFormationDialog();
    }

    // Showing

    void Refresh()
    {
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Focus);
        // Without a team only the background is set, and the panels keep what they showed.
        if (Formation.GetSelectedTeamInfo() is not { } team)
            return;
        head.Show(team, team, team.IsMainTeam(Formation.isDtEditMode));
        head.pvpEditBlock.Active = !TeamHead.CanChooseLeader(team);
        var members = EditTeamInfo.Of(team);
        foreach (var panel in teamPanelGroupList)
            panel.UpdateUI(members.GetStatueSetting(panel.Role)!, MemberValues.Of(team, panel.Role), default, MessageType.None);
        // Empty places are passed too, with null as their statue.
        Formation.ShowTeam(GameConst.TeamMemberRoleList.Select(role => (role, team.GetStatueInfo(role))));
        ShowWorth(team);
        leaderAbilityUI.Show(team.GetStatueInfo(TeamStatueRole.Leader)?.LeaderAbilityIn(team.stageType));
        // Turn-based teams hide all links; otherwise a part without a link at its place gets null.
        foreach (var (i, link) in vemoLinkUIGroupList.Index())
            link.Show(Formation.isDtEditMode ? null : team.vemoLinkList.ElementAtOrDefault(i)?.abilityInfo);
    }

    /// <summary>
    /// The rush total is written in both modes, but its box is visible only outside the turn-based
    /// battle.
    /// </summary>
    void ShowWorth(TeamInfo team)
    {
        worth.Show(team);
        var sums = TeamRankUtil.AnalyzeTeamRank(team);
        hpText.SetLongText(sums.totalHp);
        atkText.SetIntegerText(sums.totalAtk);
        defText.SetIntegerText(sums.totalDef);
        mindCapacityText.SetIntegerText(sums.totalMindCapacity);
        kivTotalCountText.SetIntegerText(sums.totalKivStock);
        kivStock.Active = !Formation.isDtEditMode;
    }
}
