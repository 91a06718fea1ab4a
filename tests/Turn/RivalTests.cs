using Qov.Server;
using Qov.Tests.Server;

namespace Qov.dtbattle.Tests;

/// <summary>The three whom the arena offers to a team, fought by the AI on both sides.</summary>
public sealed class RivalTests(ITestOutputHelper output) : IDisposable
{
    const int draws = 60;

    readonly TestServer server = new();
    readonly World world = new(new() { DataFolder = "" });

    public void Dispose() => server.Dispose();

    /// <summary>Whoever has just come beats the first one; the third one is a fight. So it stays while his statues grow.</summary>
    [Fact]
    public void TheyFitThePlayer()
    {
        TurnWorld.UseTables();
        var caller = new Caller(server).Begin();
        int[] levels = [1, 12, 40], won = [0, 0, 0];
        for (int draw = 0; draw < draws; draw++)
        {
            if (draw % 12 == 0)
                caller = new Caller(server).Begin(); // others are asked for with stones, and nobody has so many
            var offered = caller.Ask(new PvpOpponentInfoRequest { teamNo = 1, reChoiceFlg = draw % 12 == 0 ? 0 : 1 }).pvpTeamList;
            foreach (int level in levels)
            {
                var own = caller.Ask(new PvpTeamInfoPvpRequest()).pvpTeamList[0];
                for (int place = 0; place < won.Length; place++)
                    won[place] += IsWon(Grown(own, level, 100), Grown(offered[place].pvpTeamInfo!, level, null), draw) ? 1 : 0;
            }
        }
        int all = draws * levels.Length;
        output.WriteLine($"{string.Join(", ", won)} of {all}");
        Assert.True(won[0] >= all * 3 / 4 && won[2] >= all / 10 && won[2] <= all * 9 / 10, string.Join(", ", won));
    }

    /// <param name="percent">Of what a player's statue has; null keeps the share that the server gave.</param>
    Qov.TeamInfo Grown(Qov.TeamInfo team, int level, int? percent)
    {
        foreach (var role in GameConst.TeamMemberRoleList)
        {
            var statue = team.GetStatueInfo(role)!;
            long share = percent ?? statue.hp * 100 / world.StatueAt<StatueInfo>(statue.statueId, statue.level).hp + 1;
            var grown = world.StatueAt<StatueInfo>(statue.statueId, level);
            statue.level = level;
            statue.hp = grown.hp * share / 100;
            statue.atk = (int)(grown.atk * share / 100);
            statue.def = (int)(grown.def * share / 100);
        }
        return team;
    }

    static bool IsWon(Qov.TeamInfo own, Qov.TeamInfo other, int seed)
    {
        var battle = new BattleManager(new BattleScenePVPControllerData(seed, other)
        {
            teamInfo = own,
            backupAutoMode = AutoMode.On,
            areaInfoList = [new() { clearAreaType = DTBattleClearAreaType.KILL_ALL, limitTurn = 100 }],
        });
        battle.PlayOut();
        return battle.nextSceneControllType == NextSceneControllType.Result;
    }
}
