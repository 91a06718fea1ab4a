using System.Collections;

namespace Qov;

// A saved team, one change at a time. Each is asked for at once, and the team is then as the server says.
public partial class FormationSceneManager
{
    /// <summary>Nothing would change: this statue stands in the selected place already, or nobody does.</summary>
    public bool IsChangeTeamStatue(int statueuId) =>
        statueuId == (GetSelectedTeamInfo()?.teamOrder?.GetStatueUID(selectedStatuePositionRole) ?? GameConst.InvalidStatueUID);

    /// <summary>Puts a statue into the selected place of the selected team; 0 empties it.</summary>
    public IEnumerator ChangeCurrentTeamStatu(int statueuId, ResponseResult result)
    {
        if (GetSelectedTeamInfo() is not { } team)
            yield break;
        var (num, role) = (team.teamNum, (int)selectedStatuePositionRole);
        yield return team.IsPvPTeam
            ? Change(team, new PvpStatueChangeRequest { teamNum = num, statueSeq = role, statueuId = statueuId },
                static reply => reply.pvpTeamInfo, result)
            : Change(team, new StatueChangeRequest { teamNum = num, statueSeq = role, statueuId = statueuId },
                static reply => reply.teamInfo, result);
    }

    /// <summary>Leaders change all that their team is worth; nobody leaves his place empty.</summary>
    public IEnumerator RequestChangeLeader(TeamStatueRole role, ResponseResult result)
    {
        if (GetSelectedTeamInfo() is not { } team)
            yield break;
        yield return team.IsPvPTeam
            ? Change(team, new PvpLeaderChangeRequest { teamNum = team.teamNum, statueSeq = role },
                static reply => reply.pvpTeamInfo, result)
            : Change(team, new LeaderChangeRequest { teamNum = team.teamNum, statueSeq = role }, static reply => reply.teamInfo, result);
    }

    /// <summary>The server fills and equips the selected team.</summary>
    public IEnumerator RequestAutoFormation(AutChangePlan plan, ResponseResult result)
    {
        if (GetSelectedTeamInfo() is not { } team)
            yield break;
        yield return team.IsPvPTeam
            ? Change(team, new PvpAutoFomationRequest { teamNum = team.teamNum, changePlan = plan },
                static reply => reply.pvpTeamInfo, result)
            : Change(team, new AutoFomationRequest { teamNum = team.teamNum, changePlan = plan }, static reply => reply.teamInfo, result);
    }

    IEnumerator Change<T>(TeamInfo team, RequestParam<T> request, Func<T, TeamInfo?> changed, ResponseResult result)
        where T : ResponseParamBase, new() => Ask(request, result, reply =>
    {
        DataBase.SetTeamInfo(team.IsPvPTeam ? TeamType.PvP : TeamType.Default, team.teamNum, changed(reply));
        ClearUnitLists();
    });

    /// <summary>Who stands in a team, and what he carries, is marked in the lists.</summary>
    void ClearUnitLists()
    {
        DataBase.ClearStatueListCache();
        DataBase.ClearMindListCache();
    }

    /// <summary>Makes the selected team the main one of its battles.</summary>
    public IEnumerator SaveCurrentTeamSet(bool isMain, ResponseResult result)
    {
        if (GetSelectedTeamInfo() is { } team)
            yield return OnSaveCurrentTeamSet(team, isMain, MembersOf(team), result);
    }

    /// <summary>Two members of the selected team change places.</summary>
    public IEnumerator ChangeStatueRole(ResponseResult result, TeamStatueRole from, TeamStatueRole to)
    {
        if (GetSelectedTeamInfo() is not { } team)
            yield break;
        int[] members = MembersOf(team);
        var (one, two) = ((int)from - 1, (int)to - 1);
        (members[one], members[two]) = (members[two], members[one]);
        yield return OnSaveCurrentTeamSet(team, team.IsMainTeam(isDtEditMode), members, result);
    }

    static int[] MembersOf(TeamInfo team) => [.. GameConst.TeamMemberRoleList.Select(role => team.teamOrder?.GetStatueUID(role) ?? 0)];

    /// <summary>The other teams lose their star only when this one has got it. Against players there is no main team.</summary>
    IEnumerator OnSaveCurrentTeamSet(TeamInfo team, bool isMain, int[] members, ResponseResult result)
    {
        var (leader, left, right) = (members[0], members[1], members[2]);
        if (team.IsPvPTeam)
            return Change(team, new PvpSetTeamRequest
            {
                teamNum = team.teamNum,
                leaderstatueuId = leader,
                memberLeftStatueuId = left,
                memberRightStatueuId = right,
            }, static reply => reply.pvpTeamInfo, result);
        return Ask(new SetTeamRequest
        {
            teamNum = team.teamNum,
            mainFlg = isMain ? 1 : 0,
            leaderstatueuId = leader,
            memberLeftStatueuId = left,
            memberRightStatueuId = right,
        }, result, reply =>
        {
            if (isMain)
                DataBase.teamList.FindAll(other => other.stageType == team.stageType).ForEach(static other => other.mainFlg = 0);
            DataBase.SetTeamInfo(TeamType.Default, team.teamNum, reply.teamInfo);
            if (!members.SequenceEqual(MembersOf(team)))
                ClearUnitLists();
        });
    }
}
