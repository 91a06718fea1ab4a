/*
 * Checks how a team's totals become a score and a rank, and how a statue's strength becomes a
 * level. The first test asks the table directly. The others go through TeamRankUtil, which takes
 * its tables from what was set with Use.
 */
using static Qov.Tests.Formation.SampleTeams;

namespace Qov.Tests.Formation;

public sealed class TeamRankTests : IDisposable
{
    /// <summary>
    /// The entries are out of order. A lookup that stopped at the first score passed would give C
    /// for 54, where B is right.
    /// </summary>
    static readonly TeamRankTable table = new()
    {
        paramList = [new() { rank = FormationTeamRank.C, passingScore = 40 }, new() { rank = FormationTeamRank.A, passingScore = 60 },
            new() { rank = FormationTeamRank.B, passingScore = 50 }],
    };

    [Theory]
    [InlineData(30000, 54, FormationTeamRank.B)]
    [InlineData(36000, 60, FormationTeamRank.A)]
    [InlineData(35999, 59, FormationTeamRank.B)]
    [InlineData(0, 24, FormationTeamRank.E)]
    public void AScoreReachesTheHighestRankThatItPasses(long hp, int score, FormationTeamRank rank)
    {
        // In these rows 1000 hp make one point, on top of 24 from the other values, and fractions
        // are dropped: 35999 hp give 59. A score of 24 passes no entry and gives E.
        Assert.Equal(rank, table.AnalyzeTeamRank(hp, 12000, 12000, 6, 2000, out int reached));
        Assert.Equal(score, reached);
    }

    [Fact]
    public void ATeamIsWorthWhatItsMembersAre()
    {
        TeamRankTable.Use(table);
        // The third member has a statueInfo but no statueuId, so his 9000 hp don't count and the
        // total stays at 60000.
        var team = Team(1, BattleType.DTBattle, isMain: true, Member(Statue(1, hp: 60000)), null,
            new StatueSetting { statueInfo = new() { hp = 9000 } });
        var worth = TeamRankUtil.AnalyzeTeamRank(team);
        Assert.Equal((60000, 100, 10, 60, FormationTeamRank.A),
            (worth.totalHp, worth.totalAtk, worth.totalMindCapacity, worth.teamScore, worth.teamRank));
        Assert.Equal(default, TeamRankUtil.AnalyzeTeamRank(null));
    }

    /// <summary>Awakenings, trees and minds count as levels, and nobody counts as less than he has.</summary>
    [Theory]
    [InlineData(12, 30)]
    [InlineData(40, 40)]
    public void WhoIsStrongerThanHisLevelCountsAsAHigherOne(int level, int worth)
    {
        // From level 1 to 60 hp grows by 100 a level, atk and def by 10. So 3900 hp is 1000 + 29 ×
        // 100, which is level 30, and 390 and 340 say the same. Level 12 then counts as 30, and
        // level 40 stays 40.
        LevelTableData.Use(new()
        {
            paramList =
                [new() { statueId = "1_01", maxLevel = 60, hp = 1000, hpMax = 6900, atk = 100, atkMax = 690, def = 50, defMax = 640 }],
        });
        var statue = Statue(1, hp: 3900, atk: 390, def: 340);
        (statue.level, statue.maxLevel) = (level, 60);
        var team = Team(1, BattleType.DTBattle, isMain: true, Member(statue));
        Assert.Equal(worth, TeamRankUtil.LevelOf(team, TeamStatueRole.Leader));
        Assert.Equal(0, TeamRankUtil.LevelOf(team, TeamStatueRole.Left));
    }

    /// <summary>
    /// The table is static and would otherwise still be there for the next test.
    /// </summary>
    public void Dispose() => TeamRankTable.Use(null);
}
