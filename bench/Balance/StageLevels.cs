using System.Globalization;
using Qov.Server;

namespace Qov.dtbattle.Bench;

/// <summary>How hard stages are for a team that was only levelled: at the level that the stage asks for, and around it.</summary>
static class StageLevels
{
    const int Tries = 60;

    static readonly int[] steps = [-6, -3, 0, 3, 6];
    static readonly string[][] teams =
    [
        ["4000_01", "4020_01", "4010_01"], ["4110_01", "4080_01", "4020_01"], ["3040_01", "4290_01", "4000_01"],
    ];

    /// <param name="part">Of the names of those that are tried.</param>
    public static void Tell(string part)
    {
        foreach (var (world, stage, start) in Enter(part))
            foreach (int level in steps.Select(step => stage.stageDifficulty + step).Where(static level => level > 0))
                Console.WriteLine($"{stage.stageId} at level {level,2}: {OddsAt(world, start, stage, level)}");
    }

    /// <summary>By how much enemies must hit harder or softer for such a team to win so often at the stage's own level.</summary>
    /// <param name="wanted">In percent; bosses have a goal of their own.</param>
    public static void Tune(string part, int wanted, int wantedOfBosses)
    {
        const double least = 0.3, most = 3;
        const int rounds = 9;
        foreach (var (world, stage, start) in Enter(part))
        {
            int goal = start.areaList[^1].clearAreaType == DTBattleClearAreaType.KILL_BOSS ? wantedOfBosses : wanted;
            var enemies = start.areaList.SelectMany(static area => area.areaSettingList).Select(static row => row.enemyStatueInfo!)
                .Select(static enemy => (Enemy: enemy, enemy.atk)).ToList();
            var (low, high) = (least, most);
            for (int round = 0; round < rounds; round++)
            {
                double middle = (low + high) / 2;
                enemies.ForEach(one => one.Enemy.atk = (int)(one.atk * middle));
                (low, high) = OddsAt(world, start, stage, stage.stageDifficulty).Won > goal ? (middle, high) : (low, middle);
            }
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{stage.stageId} strength x {(low + high) / 2:0.00}: {OddsAt(world, start, stage, stage.stageDifficulty)}"));
        }
    }

    static IEnumerable<(World World, Stage Stage, VorlanStartResponse Start)> Enter(string part)
    {
        using var server = new PlayServer(opensAll: true);
        var turns = server.World.Stages.Where(stage => server.World.Chapter(stage.chapterId).stageType == BattleType.DTBattle);
        foreach (var stage in turns.Where(stage => stage.stageId.Contains(part, StringComparison.Ordinal)))
            if (server.Enter(stage.stageId) is { status: ResponseParameterCode.Status.E_OK } start)
                yield return (server.World, stage, start);
            else
                Console.WriteLine($"{stage.stageId} can't be begun");
    }

    static Odds OddsAt(World world, VorlanStartResponse start, Stage stage, int level)
    {
        if (stage.presetTeamId != "")
            return Odds.Of(Tries, seed => Outcome.Of(start, seed));
        var comparison = new Comparison(world, level);
        int size = stage.useStatueCount > 0 ? stage.useStatueCount : 3;
        return Odds.Of(Tries, seed => Outcome.Of(start, seed, comparison.Team([.. teams[seed % teams.Length].Take(size)])));
    }
}
