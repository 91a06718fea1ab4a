using Qov.Server;
using Qov.Tests.Server;

namespace Qov.dtbattle.Tests;

/// <summary>The stages that are fought in turns, as the server gives them, played out by the AI with teams of different strength.</summary>
public sealed class StageTests(ITestOutputHelper output) : IDisposable
{
    const int battles = 20;

    static readonly string[] newcomers = ["4000_01", "4020_01", "4010_01"], summoned = ["4110_01", "4080_01", "4020_01"],
        lent = ["3040_01", "4010_01", "4110_01"]; // DEPOT_HANDS

    readonly TestServer server = new();
    readonly World world = new(new() { DataFolder = "" });

    public void Dispose() => server.Dispose();

    StatueSetting Member(string statueId, int level) => new() { statueInfo = world.StatueAt<StatueInfo>(statueId, level) };

    int Wins(VorlanStartResponse stage, string[] team, int level)
    {
        int won = 0, turns = 0;
        for (int seed = 1; seed <= battles; seed++)
        {
            var battle = new BattleManager(new BattleSceneControllerData(seed, stage.stageInfo!)
            {
                areaInfoList = stage.areaList,
                backupAutoMode = AutoMode.On,
                teamInfo = new()
                {
                    teamOrder = new()
                    {
                        leaderStatue = Member(team[0], level), memberLeftStatue = Member(team[1], level),
                        memberRightStatue = Member(team[2], level)
                    }
                },
            });
            battle.PlayOut();
            won += battle.nextSceneControllType == NextSceneControllType.Result ? 1 : 0;
            turns += battle.Blackboard.TotalTurnNum;
        }
        output.WriteLine($"{stage.stageInfo!.stageId}  {team[0][..4]} and friends at level {level,2}: {won,2} of {battles}, {turns / battles} turns");
        return won;
    }

    /// <summary>
    /// A newcomer wins the first ones as he is. From the sixth on his statues must have grown, and the tenth asks for a good team.
    /// </summary>
    [Fact]
    public void StagesGetHarderAsTeamsGrow()
    {
        TurnWorld.UseTables();
        Dictionary<string, int[]> levels = new() // when a player comes there
        {
            ["CHAPTER_01_01"] = [1, 1, 1, 4, 5], ["CHAPTER_01_02"] = [10, 12, 13, 15, 20], ["CHAPTER_01_03"] = [20, 20, 22, 24, 30],
            ["CHAPTER_01_04"] = [27, 29, 31, 31, 35], ["CHAPTER_01_05"] = [41, 41, 40, 43, 49],
            ["CHAPTER_01_06"] = [50, 52, 50, 55, 60], ["CHAPTER_01_07"] = [60, 62, 64, 66, 69],
        };
        List<string> wrong = [];
        Dictionary<string, int> tooEarly = new()
        {
            ["STAGE_01_02_01"] = 1, ["STAGE_01_02_05"] = 11, ["STAGE_01_03_05"] = 20, ["STAGE_01_06_01"] = 30, ["STAGE_01_07_01"] = 40,
        };

        server.Restart(static options => options with { OpensAll = true });
        var caller = new Caller(server).Begin();
        foreach (var (stage, level) in levels.SelectMany(chapter => world.StagesOf(chapter.Key).Zip(chapter.Value))
            .Where(static pair => pair.First.useStatueCount == 0)) // others let no whole team in
        {
            server.Now = server.Now.AddDays(1); // with all his stamina
            caller.Login();
            var start = caller.Ask(new VorlanStartRequest { stageId = stage.stageId, teamNo = 1 });
            var team = level < 20 ? newcomers : summoned;
            if (stage.presetTeamId != "")
                team = lent;
            if (Wins(start, team, level) < battles * 8 / 10)
                wrong.Add($"{stage.stageId} is too hard at level {level}");
            if (tooEarly.TryGetValue(stage.stageId, out int weak) && Wins(start, newcomers, weak) > battles / 2)
                wrong.Add($"{stage.stageId} is too easy at level {weak}");
            caller.Ask(new VorlanEndRequest { stageId = stage.stageId });
        }
        Assert.Empty(wrong);
    }
}
