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
        using var server = new PlayServer(opensAll: true);
        var turns = server.World.Stages.Where(stage => server.World.Chapter(stage.chapterId).stageType == BattleType.DTBattle);
        foreach (var stage in turns.Where(stage => stage.stageId.Contains(part, StringComparison.Ordinal)))
        {
            var start = server.Enter(stage.stageId);
            if (start.status != ResponseParameterCode.Status.E_OK)
            {
                Console.WriteLine($"{stage.stageId} {start.status}");
                continue;
            }
            foreach (int level in steps.Select(step => stage.stageDifficulty + step).Where(static level => level > 0))
                Console.WriteLine($"{stage.stageId} at level {level,2}: {OddsAt(server.World, start, stage, level)}");
        }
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
