using System.Globalization;

namespace Qov.Server;

/// <summary>A tower. Its texts are named after it.</summary>
public sealed class Tower : DungeonInfo
{
    public Tower Named()
    {
        name = $"{dungeonId}_NAME";
        summary = $"{dungeonId}_DETAIL";
        return this;
    }
}

/// <summary>One way through a floor: a stage, and the spirit that it takes.</summary>
public sealed class Floor
{
    [Names("tower")] public string dungeonId = "";
    [Names("stage")] public string stageId = "";
    public int floor, spirit;
}

/// <summary>What a cleared floor is worth.</summary>
public sealed class FloorPrize
{
    [Names("tower")] public string dungeonId = "";
    public int floor;
    public List<Reward> gives = [];
}

/// <summary>A card, and what it does to the team that draws it, either way up. Its texts are named after it.</summary>
public sealed class Card
{
    public int number;
    [Names("ability")] public string upright = "", reversed = "";

    public string Id => string.Create(CultureInfo.InvariantCulture, $"TAROT_{number:000}");

    public TarotInfo Lying(TarotPosition position) => new()
    {
        tarotId = Id,
        name = $"{Id}_NAME",
        description = position == TarotPosition.Normal ? $"{Id}_UPRIGHT" : $"{Id}_REVERSED",
        abilityInfo = new() { abilityId = position == TarotPosition.Normal ? upright : reversed, abilityLevel = 1 },
        position = position,
        imgNo = number,
    };
}
