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

    /// <summary>The teams that the last players came with try again, and one that was only levelled.</summary>
    /// <param name="strength">How hard enemies hit, in percent of what they do now.</param>
    /// <param name="other">The teams that first came to this stage try, in place of each stage's own.</param>
    public static void Again(string part, int strength, string? other)
    {
        foreach (var (world, stage, start) in Enter(part))
        {
            foreach (var row in start.areaList.SelectMany(static area => area.areaSettingList))
                row.enemyStatueInfo!.atk = row.enemyStatueInfo.atk * strength / 100;
            var tries = FirstTeams.Of(other ?? stage.stageId).ConvertAll(first =>
            {
                first.stageInfo = start.stageInfo;
                first.areaList = start.areaList;
                return Odds.Of(Tries, seed => Outcome.Of(first, seed));
            });
            if (tries.Count == 0)
                continue;
            string each = string.Join(' ', tries.Select(static odds => $"{odds.Won:0}"));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{stage.stageId}: {tries.Average(static odds => odds.Won):0}% "
                + $"({each}) in {tries.Average(static odds => odds.Turns):0} turns; only levelled: ")
                + OddsAt(world, start, stage, stage.stageDifficulty));
        }
    }

    /// <summary>
    /// By how much enemies must hit harder and bear less for such a team to win so often at the stage's own level, in so many turns.
    /// </summary>
    /// <param name="wanted">In percent; bosses have a goal of their own.</param>
    public static void Tune(string part, int wanted, int wantedOfBosses, int turns)
    {
        const int passes = 4;
        foreach (var (world, stage, start) in Enter(part))
        {
            bool hasBoss = start.areaList[^1].clearAreaType == DTBattleClearAreaType.KILL_BOSS;
            int goal = hasBoss ? wantedOfBosses : wanted;
            double strength = 1, toughness = 1;
            for (int pass = 1; pass <= passes; pass++)
            {
                toughness *= Math.Clamp(turns / Play().Turns, 0.5, 2);
                strength = StrengthFor(goal);
            }
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{stage.stageId} strength x {strength:0.00}, toughness x {toughness:0.00}: {Play()}"));

            double StrengthFor(int won)
            {
                const double least = 0.3, most = 4;
                const int rounds = 7;
                var (low, high) = (least, most);
                for (int round = 0; round < rounds; round++)
                {
                    double middle = (low + high) / 2;
                    (low, high) = Play(middle / strength).Won > won ? (middle, high) : (low, middle);
                }
                return (low + high) / 2;
            }

            Odds Play(double harder = 1)
            {
                var enemies = start.areaList.SelectMany(static area => area.areaSettingList).Select(static row => row.enemyStatueInfo!);
                var own = enemies.Select(static enemy => (Enemy: enemy, enemy.atk, enemy.hp, enemy.def)).ToList();
                foreach (var (enemy, atk, hp, def) in own)
                {
                    enemy.atk = (int)(atk * strength * harder);
                    enemy.hp = (long)(hp * toughness);
                    enemy.def = (int)(def * toughness);
                }
                var odds = OddsAt(world, start, stage, stage.stageDifficulty);
                foreach (var (enemy, atk, hp, def) in own)
                {
                    enemy.atk = atk;
                    enemy.hp = hp;
                    enemy.def = def;
                }
                return odds;
            }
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
        var required = stage.startConditionList.Where(static condition => condition is { type: StartConditionType.StatueID, optionType: 1 })
            .Select(static condition => condition.value).ToList();
        return Odds.Of(Tries, seed =>
            Outcome.Of(start, seed, comparison.Team([.. required.Union(teams[seed % teams.Length]).Take(size)])));
    }
}
