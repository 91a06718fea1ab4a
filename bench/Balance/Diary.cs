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

/// <summary>What a player met for the first time, and when; and how hard it was for the team that came there.</summary>
sealed class Diary
{
    readonly Dictionary<string, int> firsts = [];
    int day;

    public List<Evening> Evenings { get; } = [];
    public List<(string Stage, int Day, string Team, Odds Odds)> FirstTries { get; } = [];
    public int NewToday => firsts.Count(first => first.Value == day);

    public void Begin(int evening) => day = evening;
    public void Saw(string what) => firsts.TryAdd(what, day);
    public bool Has(string what) => firsts.ContainsKey(what);

    public void Tried(string stage, string team, Odds odds) => FirstTries.Add((stage, day, team, odds));

    public void End(Evening evening)
    {
        Evenings.Add(evening);
        Console.WriteLine(evening);
    }

    public void Tell()
    {
        Console.WriteLine("\nFirst tries");
        foreach (var (stage, evening, team, odds) in FirstTries)
            Console.WriteLine($"{stage,-24} evening {evening,2}  {team,-32} {odds}");
        Console.WriteLine("\nWhat was new");
        foreach (var evening in firsts.GroupBy(static first => first.Value, static first => first.Key))
            Console.WriteLine($"{evening.Key,2}: {string.Join(", ", evening)}");
        int full = Evenings.Count(evening => firsts.ContainsValue(evening.Day));
        Console.WriteLine($"\nSomething new on {full} of {Evenings.Count} evenings");
    }
}
