using System.Globalization;
using System.Reflection;

namespace Qov.dtbattle.Bench;

/// <summary>One evening: what the player had at its end, and what was new.</summary>
/// <param name="Level">Of the best three.</param>
sealed record Evening(int Day, int Stages, double Level, int Squares, int Evolved, int Awakened, int Statues, long Gold, int Stones,
    int Keys, int Tokens, int ArenaPoints, int ArenaPlace, int Floors, int Battles, int Lost, int MinutesLeft, int New)
{
    static readonly PropertyInfo[] columns = typeof(Evening).GetProperties(BindingFlags.Public | BindingFlags.Instance);

    public static string Head => string.Join(',', columns.Select(static column => column.Name));

    public override string ToString() =>
        string.Join(',', columns.Select(column => string.Create(CultureInfo.InvariantCulture, $"{column.GetValue(this):0.#}")));
}

sealed record FirstTry(string Stage, int Day, Qov.TeamInfo Team, Odds Odds, VorlanStartResponse? Start);

/// <summary>What a player met for the first time, and when; and how hard it was for the team that came there.</summary>
sealed class Diary
{
    readonly Dictionary<string, int> firsts = [];
    int day;

    public List<Evening> Evenings { get; } = [];
    public List<FirstTry> FirstTries { get; } = [];

    /// <summary>A place won, somebody who has come, an evolution, a guest seen off; prizes for counting along are no news.</summary>
    public int NewToday => firsts.Count(first => first.Value == day);

    public void Begin(int evening) => day = evening;
    public void Saw(string what) => firsts.TryAdd(what, day);
    public bool Has(string what) => firsts.ContainsKey(what);

    /// <param name="start">Of a stage that others may try with the same team.</param>
    public void Tried(string stage, Qov.TeamInfo team, Odds odds, VorlanStartResponse? start = null) =>
        FirstTries.Add(new(stage, day, team, odds, start));

    public void End(Evening evening)
    {
        Evenings.Add(evening);
        Console.WriteLine(evening);
    }

    public void Tell()
    {
        Console.WriteLine("\nFirst tries");
        foreach (var (stage, evening, team, odds, _) in FirstTries)
            Console.WriteLine($"{stage,-24} evening {evening,2}  "
                + $"{string.Join(' ', team.Members.Select(static statue => $"{statue.statueId[..4]}@{statue.level}")),-32} {odds}");
        Console.WriteLine("\nWhat was new");
        foreach (var evening in firsts.GroupBy(static first => first.Value, static first => first.Key))
            Console.WriteLine($"{evening.Key,2}: {string.Join(", ", evening)}");
        int full = Evenings.Count(evening => firsts.ContainsValue(evening.Day));
        Console.WriteLine($"\nSomething new on {full} of {Evenings.Count} evenings");
    }
    /// <summary>How each stage's first try went for those who came there, the easiest first.</summary>
    public static void TellFirstTries(IReadOnlyList<Diary> players)
    {
        Console.WriteLine($"\nFirst tries of {players.Count} players: won on average (least to most), who came there, and when");
        var stages = players.SelectMany(static diary => diary.FirstTries).GroupBy(static one => one.Stage);
        foreach (var tries in stages.OrderByDescending(static tries => tries.Average(static one => one.Odds.Won)))
        {
            var won = tries.Select(static one => one.Odds.Won).ToList();
            double turns = tries.Average(static one => one.Odds.Turns), evening = tries.Average(static one => one.Day);
            double level = tries.Average(static one => one.Team.Members.Average(static statue => statue.level));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{tries.Key,-15} {won.Average(),3:0}% ({won.Min(),3:0} to "
                + $"{won.Max(),3:0}) in {turns,2:0} turns, {won.Count,2} players at level {level,2:0}, evening {evening,2:0}"));
        }
    }
}
