/*
 * Opens the hall on the main team. OnFirstFrame wipes the picks and list positions that other
 * screens left in the shared FormationSceneManager, sets the edit mode, wires the buttons and
 * starts Load, which fetches the teams, selects one and shows its statues, plates and worth. A tap
 * writes its choice into that same manager and only then loads a scene, so the manager carries the
 * choice from one screen to the next.
 */
using System.Collections;
using static Qov.FormationShareBGController;

namespace Qov;

/// <summary>Where the player comes to see his statues: the main team stands there,
/// and from here it goes on to all that can be done with them.</summary>
public partial class FormationTopUIController : Component
{
    [Authored] List<TeamPlate> teamPlateList;
    [Authored] TeamWorth teamWorth;

    /// <summary>Over the statues, in the same order as their plates.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> statueButtonList;

    /// <summary>To the teams for battles by hand.</summary>
    [Authored] BaseImgButtonCallbackEvent oldModeButtonEvents;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        Formation.SimpleSelectClear();
        Formation.backupSaleSelectList = [];
        Formation.backupSaleNormalizePosition = 1;
        Formation.selectTreeStatueUID = GameConst.InvalidStatueUID;
        Formation.backupSelectEvolutionStatueUID = GameConst.InvalidStatueUID;
        Formation.isJumpEvolutionDetailPhase = false;
        Formation.DataBase.ShowEverything();
        Formation.IsResetTeamIndex = true;
        Formation.SetupTeamEditMode(TeamType.Default, dtMode: true);
        BuildSceneManager.Instance.Clear();
        // Comes after SetupTeamEditMode, as the room's look is picked from the manager's edit mode
        // flags.
        UpdateBackGroundUI(BgType.Focus);
        // Zip pairs button and role by position and stops at the shorter list, so the buttons must
        // keep the order of TeamMemberRoleList.
        foreach (var (button, role) in statueButtonList.Zip(GameConst.TeamMemberRoleList))
            this.On(button, () => LookAt(role));
        this.On(oldModeButtonEvents, OpenTeamsByHand);
        this.Open(Load());
    }

    static void OpenTeamsByHand()
    {
        Formation.SetupTeamEditMode(TeamType.Default, dtMode: false);
        LoadingManager.Instance.StartLoad(ScneType.FormationTop, LoadUIController.LoadType.Blank);
    }

    static void LookAt(TeamStatueRole role)
    {
        // Without a selected team, or with nobody in that place, the tap ends here and the stored
        // role stays as it was.
        if (Formation.GetSelectedTeamInfo()?.GetStatueInfo(role) is null)
            return;
        Formation.selectedStatuePositionRole = role;
        LoadingManager.Instance.StartLoad(ScneType.FormationStatueMind, LoadUIController.LoadType.Blank);
    }

    IEnumerator Load()
    {
        yield return Formation.DataBase.SetupTeamList(TeamType.Default);
        // Needs the list fetched by the step before. If no team comes of it, Load ends without
        // touching plates or worth.
        Formation.DefaultSelectedTeamIdx = Formation.DataBase.GetMainTeamIdx(dtMode: true);
        if (Formation.GetSelectedTeamInfo() is not { } team)
            yield break;
        Formation.ShowTeam(GameConst.TeamMemberRoleList.Select(role => (role, team.GetStatueInfo(role))));
        foreach (var (plate, role) in teamPlateList.Zip(GameConst.TeamMemberRoleList))
            plate.Show(team.GetStatueInfo(role));
        teamWorth.Show(team);
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the team");
    }
}
