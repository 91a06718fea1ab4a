namespace Qov.Server;

/// <summary>The uninvited guest whom a player has found.</summary>
public partial class RaidRecord : Record
{
    public long uid;
    public string raidId = "", chapterId = "";
    public int level;
    public long hp, maxHp;
    public DateTime until;

    /// <summary>Battles against him so far; the first one costs nothing.</summary>
    public int fights;

    /// <summary>Since when others help, and how many of them.</summary>
    public DateTime helped;
    public int helpers;

    /// <summary>The player fights him now.</summary>
    public bool isFought;
}

/// <summary>Somebody who may come uninvited.</summary>
public sealed class Raid : AreaInfo
{
    [Plain] public string raidId = "";
    [Names("statue")] public string statueId = "";

    /// <summary>How hard he hits, and how much he bears, in percent of a player's statue of his level.</summary>
    public int strength, life;

    public int minutes;
    public List<Reward> drops = [], defeat = [];
}
