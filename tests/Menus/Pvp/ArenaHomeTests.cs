using static Qov.PvpHomeInfoResponse;
using static Qov.Tests.Formation.SampleTeams;

namespace Qov.Tests.Pvp;

public sealed class ArenaHomeTests
{
    /// <summary>
    /// Three teams have 9000, 6000 and 4000 now. News are written as "team:damage"; what the player knew before is 10000, 8000 and 4000.
    /// </summary>
    [Theory]
    [InlineData(PollKind.First, "", "9000 6000 4000", "")]
    [InlineData(PollKind.First, "2:1500 2:0 2:2000", "9000 9500 4000", "1:3500")]
    [InlineData(PollKind.First, "3:8000", "9000 6000 10000", "2:6000")] // never more than full
    [InlineData(PollKind.AfterBattle, "1:1000 2:500", "10000 8000 4000", "0:1000 1:2000")]
    [InlineData(PollKind.Timed, "3:0 9:100 0:100", "9000 6000 4000", "2:0")] // it held out; the others are nobody's teams
    [InlineData(PollKind.Forced, "1:1000", "9000 6000 4000", "0:0")]
    public void GaugesStandWhereThePlayerLeftThem(PollKind kind, string entries, string shown, string news)
    {
        int[] known = [10_000, 8_000, 4_000];
        List<PvpTeamInfo> teams = [new() { hp = 9_000 }, new() { hp = 6_000 }, new() { hp = 4_000 }];
        var told = entries.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static entry => entry.Split(':'))
            .Select(static entry => new DefenseInfo { teamNo = int.Parse(entry[0]), damage = int.Parse(entry[1]) });
        var strength = new TeamStrength();
        strength.Update(kind, team => known[team], teams, told);
        Assert.Equal(shown, string.Join(' ', strength.Shown.Take(teams.Count)));
        Assert.Equal(news, string.Join(' ', strength.News.Select(static team => $"{team.Key}:{team.Value.totalDamage}")));
    }

    /// <summary>Each team is "strength:attack of its leader"; the strength is 0 while it rests.</summary>
    [Theory]
    [InlineData("10:100 90:300 90:200", -1, 1)]
    [InlineData("10:100 90:300 90:200", 2, 2)]
    [InlineData("10:100 0:300 90:200", 1, 2)]
    [InlineData("0:100 0:300", 0, -1)]
    public void TheStrongestGoesUntilThePlayerChoosesAnother(string teams, int chosen, int expected)
    {
        var all = teams.Split(' ').Select(static team => Array.ConvertAll(team.Split(':'), int.Parse)).Select(static team => new PvpTeamInfo
        {
            hp = team[0],
            stageType = BattleType.DTBattle,
            teamOrder = new() { leaderStatue = Member(Statue(1, atk: team[1])) },
        });
        Assert.Equal(expected, PvPHomeData.Best([.. all], chosen));
    }

    [Theory]
    [InlineData(FormationTeamRank.E, 60, 0, 60)]
    [InlineData(FormationTeamRank.D, 100, 1, 330)] // a streak of two from the next win on
    [InlineData(FormationTeamRank.SSSPlus, 100, 9, 115)] // no points for a grade that the server doesn't name
    public void OpponentsSayWhatTheyAreWorth(FormationTeamRank rank, int winPoints, int streak, int expected)
    {
        List<winningStreakPointRate> steps =
        [
            new() { winningStreakNum = 2, pointRate = 1000 },
            new() { winningStreakNum = 5, pointRate = 1500 },
            new() { winningStreakNum = 99, pointRate = 9000 },
        ];
        List<TeamPowerBasePoint> grades = [new(), new() { addPoint = 200 }];
        Assert.Equal(expected, new ArenaPoints(grades, ArenaPoints.RateOf(steps, streak)).Of(rank, winPoints));
    }
}
