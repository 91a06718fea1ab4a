namespace Qov.Server;

/// <summary>A statue's values at its first and at its last level.</summary>
public sealed class Growth
{
    [Names("statue")] public string statueId = "";
    public int maxLevel, hp, hpMax, atk, atkMax, def, defMax;

    public int At(int level, int first, int last) => LevelCurve.At(level, maxLevel, first, last);

    /// <summary>As it is at its first level.</summary>
    public void Begin(BaseStatueInfo statue)
    {
        statue.maxLevel = maxLevel;
        statue.hp = hp;
        statue.atk = atk;
        statue.def = def;
    }
}

/// <summary>The experience that minds of a rarity need.</summary>
public sealed class MindGrowth { public int rare, maxLevel, firstExp, moreExp; }

public sealed class MindSlot
{
    public int seq, openRank;
    public List<Reward> price = [];
}
