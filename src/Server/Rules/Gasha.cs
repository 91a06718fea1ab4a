namespace Qov.Server;

public sealed class Gasha : GashaListResponse.GashaInfo
{
    /// <summary>The last one of a many-draw is at least this rare.</summary>
    public int leastRare;

    /// <summary>A player's first draw brings a statue that he doesn't have.</summary>
    public bool firstIsNew;

    /// <summary>What comes with a statue that the player has already, of whom more is awake then.</summary>
    public List<Price> twinBrings = [];
}

public sealed class GashaPrize
{
    [Names("gasha")] public int gashaId;
    public Reward gives = new();

    /// <summary>How often it comes among the others. In a box: how many there are.</summary>
    public int weight;

    /// <summary>The gacha's screen shows it.</summary>
    public bool isFeatured;

    /// <summary>The stage whose first win brings the statue: it lies here for whoever has won that, or has the statue already.</summary>
    [Names("stage")] public string after = "";
}
