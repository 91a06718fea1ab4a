using Qov.Desktop;
using Qov.Engine;

namespace Qov.dtbattle.Bench;

/// <summary>
/// Stages that are fought by hand, in the whole game without a window, with teams that were only levelled: on auto play, by somebody who
/// steps aside and uses what he has, by one who knows one key, and by one who does nothing.
/// </summary>
static class ByHand
{
    const string Auto = "auto play";

    static readonly (string Name, string? Keys)[] players =
    [
        (Auto, null), ("steps aside", "duel JJJKJJLJJURJF 9999"), ("one key", "fight J 9999"), ("nothing", "X 9999"),
    ];

    static readonly string[] friends = ["4000_01", "4020_01", "4010_01"];

    /// <param name="part">Of the names of those that are tried.</param>
    /// <param name="ahead">Levels that the team has more than the stage asks for. One with fewer has its whole trees instead.</param>
    /// <param name="who">Part of a player's name, for him alone.</param>
    public static void Tell(string part, int times, int ahead, string who) => Enter(part, (stage, _, play) =>
    {
        foreach (var (name, keys) in players.Where(player => player.Name.Contains(who, StringComparison.Ordinal)))
            Console.WriteLine($"{stage.stageId} {name,-12} {Odds(times, seed => play(keys, seed, ahead, 1))}");
    });

    /// <summary>By how much enemies must hit harder or softer for auto play to win so often.</summary>
    /// <param name="wanted">In percent; bosses have a goal of their own.</param>
    public static void Tune(string part, int times, int wanted, int wantedOfBosses) => Enter(part, (stage, hasBoss, play) =>
    {
        const double least = 0.5, most = 4;
        const int rounds = 5;
        int goal = hasBoss ? wantedOfBosses : wanted;
        var (low, high) = (least, most);
        for (int round = 0; round < rounds; round++)
        {
            double middle = Math.Sqrt(low * high);
            double won = Enumerable.Range(1, times).Average(seed => play(null, seed, 0, middle).IsWon ? 100.0 : 0);
            (low, high) = won > goal ? (middle, high) : (low, middle);
        }
        double strength = Math.Sqrt(low * high);
        foreach (var (name, keys) in players)
            Console.WriteLine($"{stage.stageId} strength x {strength:0.00} {name,-12} "
                + Odds(times, seed => play(keys, seed, 0, strength)));
    });

    static string Odds(int times, Func<int, Fought> play)
    {
        var all = Enumerable.Range(1, times).Select(play).ToList();
        double won = all.Average(static end => end.IsWon ? 100.0 : 0), life = all.Average(static end => end.LifeLeft * 100);
        return $"{won,3:0}% won in {all.Average(static end => end.Seconds),3:0} s, {life,3:0}% of the life left";
    }

    delegate Fought Game(string? keys, int seed, int ahead, double strength);

    static void Enter(string part, Action<Server.Stage, bool, Game> tell)
    {
        string folder = Directory.CreateTempSubdirectory("qov-hand").FullName;
        using (new Client(folder, stepped: true, opensAll: true))
        {
            var world = new Server.World(new Server.ServerOptions { DataFolder = "" });
            var person = new Player();
            var road = new Road(person);
            foreach (var stage in world.Stages.Where(stage => stage.stageId.Contains(part, StringComparison.Ordinal)))
                if (world.Chapter(stage.chapterId).stageType == BattleType.Battle
                    && world.AreasOf(stage.stageId).Any(static area => area.enemies.Exists(static enemy => enemy.IsBoss)) is var hasBoss)
                    tell(stage, hasBoss, (keys, seed, ahead, strength) => Play(stage, keys, seed, ahead, strength));

            Fought Play(Server.Stage stage, string? keys, int seed, int ahead, double strength)
            {
                road.To("Mypage");
                road.Rest();
                var asked = stage.startConditionList.Where(static one => one.optionType == 1).Select(static one => one.value);
                string team = string.Join(' ', asked.Concat(friends).Distinct().Take(3));
                var options = new Options { Headless = true, Seed = seed, Hand = keys, Team = $"@{stage.stageDifficulty + ahead} {team}" };
                try
                {
                    return FightWatch.Play(person, options, stage.stageId, quest =>
                    {
                        TriedTeam.For(options)(quest);
                        if (ahead < 0)
                            Grow(quest.selectedTeamInfo!);
                        foreach (var enemy in quest.selectedAreaInfoList.SelectMany(static area => area.waveList))
                            if (enemy.enemyStatueInfo is { } statue)
                                statue.atk = (int)(statue.atk * strength);
                    }, null, TextWriter.Null);
                }
                catch (PlayerException error)
                {
                    Console.WriteLine($"{stage.stageId} {keys}, seed {seed}: {error.Message}");
                    return default;
                }
            }

            void Grow(Qov.TeamInfo team)
            {
                for (int member = 0; member < 3; member++)
                    if (team.GetStatueInfo(member) is { } statue)
                        Server.Trees.Apply(statue, world.Squares.Where(square =>
                            world.Forms[statue.statueId].tree.Contains(square.treeId)));
            }
        }
        Directory.Delete(folder, recursive: true);
    }
}
