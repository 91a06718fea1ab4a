using Qov.Server;
using Qov.Tests.Server;

namespace Qov.dtbattle.Tests;

/// <summary>The stages that are fought in turns, as the server gives them, played out by the AI with teams of different strength.</summary>
public sealed class StageTests(ITestOutputHelper output) : IDisposable
{
    const int battles = 20;

    /// <summary>Everybody is offered his help from the start.</summary>
    const string friend = "100000001";

    /// <summary>Whom everybody has from the start, and after the third night.</summary>
    static readonly string[] newcomers = ["4000_01", "4020_01", "4010_01"], given = ["3040_01", "4110_01", "4000_01"];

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
                SupportUserInfo = stage.supportUserInfo,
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
    /// What a stage says of its danger is the level at which a team wins there often enough that was only levelled, of statues that
    /// everybody has by then. Who is far below it loses.
    /// </summary>
    [Fact]
    public void StagesAskForTheLevelThatTheySay()
    {
        const int often = battles * 3 / 10, rarely = battles * 6 / 10, firstThatAsks = 8;
        TurnWorld.UseTables();
        List<string> wrong = [];
        server.Restart(static options => options with { OpensAll = true });
        var caller = new Caller(server).Begin();
        foreach (var stage in world.Chapters.Where(static chapter => chapter is { category: 1, stageType: BattleType.DTBattle })
            .SelectMany(chapter => world.StagesOf(chapter.chapterId))
            .Where(static stage => stage is { useStatueCount: 0, presetTeamId: "" })) // others let no whole team in, or lend one
        {
            server.Now = server.Now.AddDays(1); // with all his stamina
            caller.Login();
            var start = caller.Ask(new VorlanStartRequest { stageId = stage.stageId, teamNo = 1, supportId = friend });
            int level = stage.stageDifficulty;
            var team = level <= world.StagesOf("CHAPTER_01_03").Last().stageDifficulty ? newcomers : given;
            if (Wins(start, team, level) < often)
                wrong.Add($"{stage.stageId} is too hard at level {level}");
            if (level >= firstThatAsks && Wins(start, team, level / 2) > rarely)
                wrong.Add($"{stage.stageId} is too easy at level {level / 2}");
            caller.Ask(new VorlanEndRequest { stageId = stage.stageId });
        }
        Assert.Empty(wrong);
    }
}
