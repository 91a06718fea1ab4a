/*
 * Opens the windows over the desk and carries out what is chosen in them. SetupWindows wires the
 * buttons once. Each change to a whole team goes through Finish, which makes it, steps back to
 * close the window and clears the choice, so that the desk is redrawn. The changes touch only the
 * edited team; saving stays with the decide button.
 */
namespace Qov;

// What opens over the desk: one press for a whole team, what can be done with a team, and the next slot for minds.
public partial class SimpleFormationUIController
{
    const string MindsDropped = "Formation_Massage_02", AssistsDropped = "Formation_Massage_14", DefaultLeader = "4000_01";

    [Authored] UIEventController uiEventAutoSet, uiEventMenu;
    [Authored] BaseToggleGroup autosetTypeToggleSet, autosetParamToggleSet;
    [Authored] Toggle autosetStatueToggle, autosetMindToggle, autosetAssistToggle;
    [Authored] BaseImgButtonCallbackEvent autosetDecide;
    [Authored]
    BaseImgButtonCallbackEvent menuButtonTeamCopy, menuButtonTeamPaste, menuButtonTeamRemove, menuButtonAssistRemove,
        menuButtonMindRemove;
    [Authored] MindEqipmentUnlockController unlockController;
    [Authored] MemberSkillWindow skillWindow;
    [Authored] AssistAbilityWindowUIController assistAbilityWindow;

    /// <summary>
    /// Both start at the enum's zero value and keep the last choice as long as the desk exists.
    /// </summary>
    AutoFormationType autosetSelectedType;
    AutoFormationPlan autosetSelectedParameter;

    void SetupWindows()
    {
        this.On(recommendButton, OpenAutoSet);
        this.On(menuButton, OpenMenu);
        this.On(autosetDecide, AutoFormationExecute);
        // The toggle's index is cast straight to the enum, so the toggles have to stand in the
        // order of the enum's values; the same goes for the plan.
        autosetTypeToggleSet.OnChosen(i => autosetSelectedType = (AutoFormationType)i);
        autosetParamToggleSet.OnChosen(i => autosetSelectedParameter = (AutoFormationPlan)i);
        this.On(menuButtonTeamCopy, () => Finish(Formation.CopySelectedEditTeam));
        this.On(menuButtonTeamPaste, () => Finish(Formation.PasteSelectedEditTeam));
        this.On(menuButtonTeamRemove, () => Finish(static () => Formation.ClearSelectedEditTeam(DefaultLeader)));
        this.On(menuButtonAssistRemove, () => Finish(static () => Formation.GetSelectedEditTeamInfo()?.RemoveAllAssist()));
        this.On(menuButtonMindRemove, () => Finish(static () => Formation.GetSelectedEditTeamInfo()?.RemoveAllMind()));
    }

    /// <summary>With what he chose last.</summary>
    void OpenAutoSet()
    {
        // The toggles are set to match the fields, so the callbacks that would write the fields
        // are not called.
        autosetTypeToggleSet.SetIsOnTrigger((int)autosetSelectedType, true, forceIgnoreCallRegistFunc: true);
        autosetParamToggleSet.SetIsOnTrigger((int)autosetSelectedParameter, true, forceIgnoreCallRegistFunc: true);
        uiEventAutoSet.Open();
    }

    void OpenSkillWindow(TeamStatueRole role)
    {
        // The edited team is converted on each press, so the window shows changes that aren't
        // saved yet.
        if (Formation.GetSelectedEditTeamInfo() is { } team)
            skillWindow.Open(team.ToTeamInfo(Formation.CurrentTeamType), role);
    }

    void OpenAbilityWindow(TeamStatueRole role)
    {
        if (Formation.GetEditStatueSetting(role) is { } member)
            assistAbilityWindow.Open(member.ToStatueSetting().assistStatueList);
    }

    void OpenMenu()
    {
        menuButtonTeamCopy.Interactable(!Formation.isPvPEditMode);
        // Pasting needs a copied team as well, and neither copying nor pasting is offered for PvP
        // teams.
        menuButtonTeamPaste.Interactable(!Formation.isPvPEditMode && Formation.IsExistCopyEditTeam);
        uiEventMenu.Open();
    }

    /// <summary>Closes the window and shows what it has done.</summary>
    void Finish(Action change)
    {
        // The change comes before ClearChoice, whose Refresh draws the team as it is then.
        change();
        HistoryManager.Instance.ExecBack();
        ClearChoice();
    }

    void AutoFormationExecute() => Finish(() =>
    {
        // Without a team nothing is set, but Finish still closes the window.
        if (Formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        // Only in PvP are the other edited teams passed along; otherwise the list is empty.
        var rivals = Formation.isPvPEditMode ? Formation.editPvpTeamList : [];
        var dropped = new AutoFormation(Owned.statueList, Owned.mindList, Owned.mindSeqInfo.GetUnlockNum(), rivals)
        {
            Battle = team.stageType,
            Type = autosetSelectedType,
            Plan = autosetSelectedParameter,
            SetsStatues = autosetStatueToggle.IsOn,
            SetsMinds = autosetMindToggle.IsOn,
            SetsAssists = autosetAssistToggle.IsOn,
        }.Execute(team);
        if (dropped.minds)
            Tell(MindsDropped);
        if (dropped.assists)
            Tell(AssistsDropped);
    });
}
