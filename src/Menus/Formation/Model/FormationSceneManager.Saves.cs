using System.Collections;

namespace Qov;

// All that the player has changed, saved at once. What didn't change isn't sent, and the result stays None.
public partial class FormationSceneManager
{
    /// <summary>Statues whose mark as new the player has seen.</summary>
    public HashSet<int> statueNewReleaseUIdList { get; } = [];

    public IEnumerator SetTeamAllAPI(ResponseResult result)
    {
        result.result = ResponseResult.Result.None;
        if (!IsEdittingTeamNormal)
            yield break;
        var request = new SetTeamAllRequest
        {
            teamList = editTeamList.ConvertAll(static team => new EquipTeamInfo
            {
                teamNum = team.teamNum,
                mainFlg = team.mainFlg,
                leaderStatueInfo = team.leaderStatue.ToRequest(),
                memberLeftStatueInfo = team.memberLeftStatue.ToRequest(),
                memberRightStatueInfo = team.memberRightStatue.ToRequest(),
            }),
        };
        yield return Ask(request, result, reply => TakeIn(TeamType.Default, reply.teamList));
    }

    /// <summary>Teams that rest or fight stay as they are.</summary>
    public IEnumerator PvpSetTeamAllAPI(ResponseResult result)
    {
        result.result = ResponseResult.Result.None;
        if (!IsEdittingTeamPvp)
            yield break;
        var free = editPvpTeamList.FindAll(team => !team.IsEditDisable || GetPvPTeamInfo(team.teamNum) is not { IsFormationBlocked: true });
        var request = new PvpSetTeamAllRequest
        {
            teamList = free.ConvertAll(static team => new EquipPvpTeamInfo
            {
                teamNum = team.teamNum,
                leaderStatueInfo = team.leaderStatue.ToRequest(),
                memberLeftStatueInfo = team.memberLeftStatue.ToRequest(),
                memberRightStatueInfo = team.memberRightStatue.ToRequest(),
            }),
        };
        yield return Ask(request, result, reply => TakeIn(TeamType.PvP, reply.pvpTeamList));
    }

    void TakeIn(TeamType type, IEnumerable<TeamInfo> teams)
    {
        foreach (var team in teams)
            DataBase.SetTeamInfo(type, team.teamNum, team);
        DataBase.ClearPvpTeamCache(); // the first one follows the main team
        DataBase.ClearStatueListCache(); // who stands in a team is marked in the lists
        DataBase.ClearMindListCache();
    }

    /// <summary>How the lists are sorted, and which marks on new things have been seen.</summary>
    public IEnumerator SaveAllFlgAPI(ResponseResult result)
    {
        result.result = ResponseResult.Result.None;
        var (statueSort, mindSort) = (DataBase.statueSortSetting, DataBase.defaultMindSortSetting);
        var newMinds = DataBase.mindList.FindAll(static mind => mind.newFlg > 0);
        var request = new SaveAllFlgRequest
        {
            statueSortType = statueSort.CreateServerSortParameter(),
            mindSortType = mindSort.CreateServerSortParameter(),
            releaseStatueList = [.. statueNewReleaseUIdList],
            releaseMindList = newMinds.ConvertAll(static mind => mind.minduId),
        };
        bool isSorted = statueSort.IsDirtyOnServerParameter || mindSort.IsDirtyOnServerParameter;
        if (!isSorted && request.releaseStatueList.Count + newMinds.Count == 0)
            yield break;
        yield return Ask(request, result, _ =>
        {
            DataBase.SimpleFormationSortDirtyRelease();
            foreach (var statue in DataBase.statueList.Where(statue => statueNewReleaseUIdList.Contains(statue.statueuId)))
                statue.newFlg = 0;
            statueNewReleaseUIdList.Clear();
            newMinds.ForEach(static mind => mind.newFlg = 0);
        });
    }
}
