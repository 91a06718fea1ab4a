/*
 * Checks how FormationDataBase counts, numbers and searches teams, on lists that are filled by
 * hand. Lists builds them from SampleTeams with uids that follow from the team number, so a result
 * tells which team it came from. The last test stands apart and turns a SortSetting into the
 * server's number and back.
 */
using static Qov.Tests.Formation.SampleTeams;

namespace Qov.Tests.Formation;

public class TeamListTests
{
    /// <summary>Three teams for the action battle, then four for that of turns.</summary>
    static FormationDataBase Lists()
    {
        var lists = new FormationDataBase();
        // Team n has statue n as leader with mind 100 + n in slot 3. Teams 2 and 6 are the main
        // ones of their kinds.
        for (int num = 1; num <= 7; num++)
            lists.teamList.Add(Team(num, num <= 3 ? BattleType.Battle : BattleType.DTBattle, isMain: num is 2 or 6,
                Member(Statue(num), Mind(100 + num, seq: 3))));
        // PvP team n has no leader. Statue 20 + n stands on the left with mind 120 + n in slot 1,
        // so a search has to get past an empty place.
        for (int num = 1; num <= 9; num++)
            lists.pvpTeamList.Add(PvpTeam(num, null, Member(Statue(20 + num), Mind(120 + num, seq: 1))));
        return lists;
    }

    [Fact]
    public void TeamsCountWithinTheirKind()
    {
        var lists = Lists();
        Assert.Equal((3, 4, 9),
            (lists.GetTeamListCount(TeamType.Default, isDT: false), lists.GetTeamListCount(TeamType.Default, isDT: true),
            lists.GetTeamListCount(TeamType.PvP, isDT: true)));
        // The index starts again at 0 for each kind, so index 0 with dtMode gives team 4.
        Assert.Equal((1, 4, 1),
            (lists.GetTeamInfo(TeamType.Default, 0, dtMode: false)?.teamNum, lists.GetTeamInfo(TeamType.Default, 0, dtMode: true)?.teamNum,
            lists.GetTeamInfo(TeamType.PvP, 0, dtMode: true)?.teamNum));
        // Team 6 is the third of the teams 4 to 7, hence index 2.
        Assert.Equal((1, 2), (lists.GetMainTeamIdx(dtMode: false), lists.GetMainTeamIdx(dtMode: true)));
        Assert.Equal([1, 2, 3, 1, 2, 3, 4], lists.teamList.Select(lists.GetTeamDisplayNo));
        // Four teams have the indexes 0 to 3, and one beyond gives null instead of throwing.
        Assert.Null(lists.GetTeamInfo(TeamType.Default, 4, dtMode: true));
        Assert.Equal((0, 0), (new FormationDataBase().GetMainTeamIdx(dtMode: true), new FormationDataBase().GetMainTeamIdx(dtMode: false)));
    }

    [Fact]
    public void WhoStandsInATeamIsFoundThere()
    {
        var lists = Lists();
        // Statue 7 leads team 7 and 29 stands in PvP team 9. Nobody has 8, and 0 must not match
        // the empty places.
        Assert.Equal([true, true, false, false], new[] { 7, 29, 8, 0 }.Select(lists.IsExistStatueInTeamList));
        Assert.True(lists.IsExistMindInTeamList(105, out int team, out var role, out int seq));
        Assert.Equal((5, TeamStatueRole.Leader, 3), (team, role, seq));
        Assert.True(lists.IsExistMindInTeamList(129, out team, out role, out seq));
        Assert.Equal((9, TeamStatueRole.Left, 1), (team, role, seq));
        Assert.False(lists.IsExistMindInTeamList(0, out _, out _, out _));
    }

    [Fact]
    public void ASortOrderTravelsAsOneNumber()
    {
        var setting = new SortSetting();
        setting.SetupWithResponseOnServer(16777219);
        Assert.Equal((SortType.Level, SortOrderType.Descending, false),
            (setting.sortType, setting.sortOrderType, setting.IsDirtyOnServerParameter));
        setting.sortType = SortType.Cost;
        // Going from Level to Cost with the same order raises the number by 2, and the setting
        // counts as dirty because it differs from what the server sent.
        Assert.Equal((true, 16777221), (setting.IsDirtyOnServerParameter, setting.CreateServerSortParameter()));
    }
}
