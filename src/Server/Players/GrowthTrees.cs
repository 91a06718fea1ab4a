using System.Globalization;

namespace Qov.Server;

/// <summary>What becomes of a kind of statue.</summary>
public sealed class Form
{
    [Names("statue")] public string statueId = "";

    /// <summary>The parts of its tree.</summary>
    [Names("tree")] public List<string> tree = [];

    /// <summary>Into whom it evolves; empty for nobody.</summary>
    [Names("statue")] public string becomes = "";

    /// <summary>What that takes.</summary>
    public int level, awakenings, gold;

    public List<Price> items = [];

    public IEnumerable<Price> Price => [new(PurseItem.Gold, gold), .. items];
}

/// <summary>A square of a growth tree.</summary>
public sealed class Square
{
    [Names("tree")] public string treeId = "";
    [Names("square")] public string squareId = "", beforeSquareId = "";
    public int posX, posY, iconLevel;

    /// <summary>What it does, and how much of it.</summary>
    public TreeEffect effect;

    public int param;

    /// <summary>For the square, and before that for its lock if it has one.</summary>
    public List<Price> price = [], lockPrice = [];
}

/// <summary>Numbers as clients know them; skills count as in a statue's list.</summary>
public enum TreeEffect
{
    Start, Attack, Defence, Hp, Skill1, Special1, Skill2 = 8, Special2, MindCapacity, LeaderAbility, Stones, AssistSkill, Evolution,
}

/// <summary>So many of an item; in a cell "2101:4".</summary>
public sealed record Price(int ItemId, int Count)
{
    public static Price Parse(string cell) => cell.Split(':') is [var item, var count]
        ? new(Csv.Value<int>(item), Csv.Value<int>(count))
        : throw new FormatException($"'{cell}' is no price");
}
