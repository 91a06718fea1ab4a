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

    /// <summary>How long each area takes such a team at the level that the stage asks for, and how hard both sides strike.</summary>
    public static void TellBlows(string part)
    {
        Console.WriteLine($"won | {Blows.Head}");
        foreach (var (world, stage, start) in Enter(part))
        {
            var blows = new Blows();
            var odds = OddsAt(world, start, stage, stage.stageDifficulty, blows);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{stage.stageId,-15} {odds.Won,3:0}% | {blows}"));
        }
    }

    /// <summary>Whether it is worth while to choose: such a team on auto play, and led by players who know more and more.</summary>
    public static void TellChoices(string part)
    {
        foreach (var (world, stage, start) in Enter(part))
        {
            var told = Enum.GetValues<Choices.Way>().Select(way => Tell($"{way}", new Choices(way))).Prepend(Tell("Auto", null));
            Console.WriteLine($"{stage.stageId,-15} {string.Join(" | ", told)}");

            string Tell(string name, Choices? player)
            {
                var odds = OddsAt(world, start, stage, stage.stageDifficulty, player);
                return string.Create(CultureInfo.InvariantCulture,
                    $"{name} {odds.Won,3:0}% {odds.Turns,2:0} turns {odds.Fallen:0.0} fallen");
            }
        }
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
    /// By how much enemies must hit harder and bear less for such a team to win so often at the stage's own level, and for no area to take
    /// fewer or more turns.
    /// </summary>
    /// <param name="wanted">In percent; bosses have a goal of their own.</param>
    /// <param name="most">Of an ordinary area's turns: one with a boss takes twice as many.</param>
    public static void Tune(string part, int wanted, int wantedOfBosses, int fewest, int most)
    {
        const int passes = 4, tries = 120;
        foreach (var (world, stage, start) in Enter(part))
        {
            int goal = HasBoss(start.areaList[^1]) ? wantedOfBosses : wanted;
            double strength = 1;
            var toughness = start.areaList.ConvertAll(static _ => 1.0);
            for (int pass = 1; pass <= passes; pass++)
            {
                var blows = new Blows();
                Play(1, blows);
                foreach (var (i, area) in start.areaList.Index())
                {
                    double turns = blows.TurnsOf(area.areaNum), times = HasBoss(area) ? 2 : 1;
                    toughness[i] *= Math.Clamp(Math.Clamp(turns, fewest * times, most * times) / turns, 0.5, 2);
                }
                strength = StrengthFor(goal);
            }
            var end = new Blows();
            string bears = string.Join(' ', toughness.Select(static one => one.ToString("0.00", CultureInfo.InvariantCulture)));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{stage.stageId} strength x {strength:0.00}, toughness x {bears}: {Play(1, end).Won:0}% won | {end}"));

            double StrengthFor(int won)
            {
                const int rounds = 6;
                var (low, high) = (0.5, 2.0);
                for (int round = 0; round < rounds; round++)
                {
                    double middle = Math.Sqrt(low * high);
                    (low, high) = Play(middle).Won > won ? (middle, high) : (low, middle);
                }
                return strength * Math.Sqrt(low * high);
            }

            Odds Play(double harder, Blows? blows = null)
            {
                var own = start.areaList;
                start.areaList = own.ConvertAll(static area => area.Copy<AreaInfo>());
                foreach (var (i, area) in start.areaList.Index())
                    foreach (var row in area.areaSettingList)
                    {
                        var enemy = row.enemyStatueInfo!;
                        enemy.atk = (int)(enemy.atk * strength * harder);
                        enemy.hp = (long)(enemy.hp * toughness[i]);
                        enemy.def = (int)(enemy.def * toughness[i]);
                    }
                var odds = OddsAt(world, start, stage, stage.stageDifficulty, blows, tries);
                start.areaList = own;
                return odds;
            }
        }

        static bool HasBoss(AreaInfo area) => area.clearAreaType == DTBattleClearAreaType.KILL_BOSS;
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

    static Odds OddsAt(World world, VorlanStartResponse start, Stage stage, int level, IBattlePresentation? watcher = null,
        int tries = Tries)
    {
        if (stage.presetTeamId != "")
            return Odds.Of(tries, seed => Outcome.Of(start, seed, watcher: watcher));
        var comparison = new Comparison(world, level);
        int size = stage.useStatueCount > 0 ? stage.useStatueCount : 3;
        var required = stage.startConditionList.Where(static condition => condition is { type: StartConditionType.StatueID, optionType: 1 })
            .Select(static condition => condition.value).ToList();
        return Odds.Of(tries, seed =>
            Outcome.Of(start, seed, comparison.Team([.. required.Union(teams[seed % teams.Length]).Take(size)]),
            watcher: watcher));
    }
}
