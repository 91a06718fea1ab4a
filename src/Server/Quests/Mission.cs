namespace Qov.Server;

/// <summary>What a stage asks for, in a cell "NobodyFalls", or "WithinTurns:20" where it has a value.</summary>
public sealed record Mission(string Name, string Value)
{
    /// <summary>The server knows itself whether there was one.</summary>
    public const string NoSecondTry = "NoSecondTry";

    /// <summary>Whoever falls before the boss feeds the rush.</summary>
    public const string BossInRush = "BossInRush";

    /// <summary>The numbers by which the two battles know it; 0 in one that doesn't have it.</summary>
    static readonly Dictionary<string, (int Turns, int Hand)> numbers = new()
    {
        ["Win"] = (1, 0), ["NobodyFalls"] = (2, 7), ["AllEnemies"] = (3, 8), [NoSecondTry] = (6, 47),
        ["UseSkill"] = (4, 20), ["UseTwoSkills"] = (0, 21), ["UseSpecial"] = (5, 22), ["UseReversal"] = (14, 0),
        ["Rush"] = (0, 4), ["StepAside"] = (0, 2), ["Chain"] = (11, 0),
        ["BossInReversal"] = (7, 0), [BossInRush] = (0, 25), ["BossBySkill"] = (8, 26), ["BossBySpecial"] = (9, 27),
        ["WithinTurns"] = (10, 0), ["Within2Minutes"] = (0, 10), ["Within3Minutes"] = (0, 11),
        ["AllDamage"] = (12, 0), ["OneBlow"] = (13, 0), ["ReversalOverkill"] = (15, 0), ["StarsAtMost"] = (16, 0),
    };

    /// <summary>Those that say how many, or how much.</summary>
    static readonly HashSet<string> counted = ["Chain", "WithinTurns", "AllDamage", "OneBlow", "StarsAtMost"];

    public static Mission Parse(string cell)
    {
        string[] parts = cell.Split(':', 2);
        string name = parts[0], value = parts.ElementAtOrDefault(1) ?? "";
        if (!numbers.ContainsKey(name))
            throw new FormatException($"there is no mission '{name}'{Spelling.Suggest(name, numbers.Keys)}");
        if (counted.Contains(name) && value == "")
            throw new FormatException($"'{cell}' needs a number: write {name}:10");
        if (counted.Contains(name))
            Csv.Whole(value, cell, least: 1);
        if (!counted.Contains(name) && value != "")
            throw new FormatException($"'{cell}' takes no number: write {name}");
        return new(name, value);
    }

    /// <summary>As that battle reports it.</summary>
    public int NumberIn(BattleType battle) => battle == BattleType.DTBattle ? numbers[Name].Turns : numbers[Name].Hand;

    /// <summary>The text that says what to do.</summary>
    public string LabelIn(BattleType battle) => (battle == BattleType.DTBattle ? "MISSION_TURN_" : "MISSION_HAND_") + Name;

    public static IEnumerable<string> NamesIn(BattleType battle) =>
        numbers.Keys.Where(name => new Mission(name, "").NumberIn(battle) > 0);
}
