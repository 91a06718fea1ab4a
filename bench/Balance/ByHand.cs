using Qov.Desktop;
using Qov.Engine;

namespace Qov.dtbattle.Bench;

/// <summary>
/// Stages that are fought by hand, in the whole game without a window, with teams that were only levelled: on auto play, by somebody who
/// steps aside and uses what he has, by one who knows one key, and by one who does nothing.
/// </summary>
static class ByHand
{
    static readonly (string Name, string? Keys)[] players =
    [
        ("auto play", null), ("steps aside", "duel JJJKJJLJJURJF 9999"), ("one key", "fight J 9999"), ("nothing", "X 9999"),
    ];

    static readonly string[] friends = ["4000_01", "4020_01", "4010_01"];

    /// <param name="part">Of the names of those that are tried.</param>
    /// <param name="ahead">Levels that the team has more than the stage asks for.</param>
    public static void Tell(string part, int times, int ahead)
    {
        string folder = Directory.CreateTempSubdirectory("qov-hand").FullName;
        using (new Client(folder, stepped: true, opensAll: true))
        {
            var world = new Server.World(new Server.ServerOptions { DataFolder = "" });
            var person = new Player();
            var road = new Road(person);
            foreach (var stage in world.Stages.Where(stage => stage.stageId.Contains(part, StringComparison.Ordinal)))
                if (world.Chapter(stage.chapterId).stageType == BattleType.Battle)
                    foreach (var (name, keys) in players)
                    {
                        var all = Enumerable.Range(1, times).Select(seed => Play(stage, keys, seed)).ToList();
                        double won = all.Average(static end => end.IsWon ? 100.0 : 0), life = all.Average(static end => end.LifeLeft * 100);
                        Console.WriteLine($"{stage.stageId} {name,-12} {won,3:0}% won in {all.Average(static end => end.Seconds),3:0} s, "
                            + $"{life,3:0}% of the life left");
                    }

            Fought Play(Server.Stage stage, string? keys, int seed)
            {
                road.To("Mypage");
                road.Rest();
                var asked = stage.startConditionList.Where(static one => one.optionType == 1).Select(static one => one.value);
                string team = string.Join(' ', asked.Concat(friends).Distinct().Take(3));
                var options = new Options { Headless = true, Seed = seed, Hand = keys, Team = $"@{stage.stageDifficulty + ahead} {team}" };
                try
                {
                    return FightWatch.Play(person, options, stage.stageId, null, TextWriter.Null);
                }
                catch (PlayerException error)
                {
                    Console.WriteLine($"{stage.stageId} {keys}, seed {seed}: {error.Message}");
                    return default;
                }
            }
        }
        Directory.Delete(folder, recursive: true);
    }
}
