using System.Collections;
using static Qov.FormationShareBGController;

namespace Qov;

/// <summary>Where the player comes to see his statues: the main team stands there, and from here it goes on to all that can be done with them.</summary>
public partial class FormationTopUIController : Component
{
    [Authored] List<TeamPlate> teamPlateList;
    [Authored] TeamWorth teamWorth;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        Formation.SimpleSelectClear();
        Formation.IsResetTeamIndex = true;
        Formation.SetupTeamEditMode(TeamType.Default, dtMode: true);
        UpdateBackGroundUI(BgType.Focus);
        this.Open(Load());
    }

    IEnumerator Load()
    {
        yield return Formation.DataBase.SetupTeamList(TeamType.Default);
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
