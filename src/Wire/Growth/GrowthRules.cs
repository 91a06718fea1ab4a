namespace Qov;

/// <summary>Who grows: what materials are worth to it, and what they cost.</summary>
public readonly record struct Grower(bool IsStatue, int Rare, int Level, int Convergence, StatueType Type)
{
    public static Grower Of(StatueInfo statue) => new(true, statue.rare, statue.level, statue.convergence, statue.statueType);
    public static Grower Of(MindInfo mind) => new(false, mind.rare, mind.level, 0, StatueType.None);
}

/// <summary>What the server takes for its work, besides the prices of its configuration.</summary>
/// <param name="Ratio">On everything.</param>
/// <param name="Addition">To each price, before that.</param>
public readonly record struct GrowthTax(decimal Ratio, int Addition)
{
    /// <summary>What stands for 1 in a ratio that is sent.</summary>
    public const int Whole = 100000;

    public const int LeastPrice = 1;

    public static GrowthTax Of(int ratioInteger, int addition) => new((decimal)ratioInteger / Whole, addition);

    public int On(int price) => Math.Max(LeastPrice, (int)decimal.Floor((price + Addition) * Ratio));
}

/// <summary>The experience and the gold of growth. Client and server count by the same rules, so what is shown is what happens.</summary>
public static class GrowthRules
{
    const int AwakenedPercent = 3;

    /// <summary>What HP, attack or defence of its level become by being awakened so often.</summary>
    public static long Awakened(long value, int convergence) => value + value * convergence * AwakenedPercent / 100;

    /// <summary>Whether a material gives more than usual to this one.</summary>
    public static bool IsBonus(BonusCondition condition, Grower to) => condition switch
    {
        BonusCondition.Statue => to.IsStatue,
        BonusCondition.Mind => !to.IsStatue,
        BonusCondition.Rarity3 => to.Rare == 3,
        BonusCondition.Rarity4 => to.Rare == 4,
        BonusCondition.Rarity5 => to.Rare == 5,
        BonusCondition.Brave => to.Type == StatueType.Brave,
        BonusCondition.Intelli => to.Type == StatueType.Intelli,
        BonusCondition.Tenacity => to.Type == StatueType.Tenacity,
        BonusCondition.Unity => to.Type == StatueType.Unity,
        BonusCondition.Maverick => to.Type == StatueType.Maverick,
        BonusCondition.Dual => to.Type is StatueType.Unity or StatueType.Maverick,
        _ => false,
    };

    static int WithBonus(int exp, BonusCondition condition, int rate, Grower to) => IsBonus(condition, to) ? (int)(rate / 100f * exp) : exp;

    /// <summary>Only minds that are made to grow on have a bonus.</summary>
    public static int Exp(BaseMindInfo material, Grower to) =>
        material.mindType == MindType.Boost
            ? WithBonus(material.materialExp, material.bonusCondition, material.bonusRate, to) : material.materialExp;

    public static int Exp(ExpItemInfo item, int count, Grower to) => WithBonus(item.exp * count, item.bonusCondition, item.bonusRate, to);

    /// <summary>It wakes more of the statue, instead of teaching it.</summary>
    public static bool Awakens(BaseMindInfo material, Grower to) => to.IsStatue && material.stack == to.Rare;

    public static int Gold(BaseMindInfo material, Grower to, ConfigInfo prices, GrowthTax tax)
    {
        bool awakens = Awakens(material, to);
        int each = (to.IsStatue, awakens) switch
        {
            (false, _) => Price(material.rare, 1, prices.mindGrowthRare1Gold, prices.mindGrowthRare2Gold, prices.mindGrowthRare3Gold,
                prices.mindGrowthRare4Gold),
            (_, false) => Price(material.rare, 1, prices.statueGrowthRare1Gold, prices.statueGrowthRare2Gold, prices.statueGrowthRare3Gold,
                prices.statueGrowthRare4Gold),
            _ => Price(to.Rare, 3, prices.statueGrowthBoostRare3Gold, prices.statueGrowthBoostRare4Gold, prices.statueGrowthBoostRare5Gold,
                prices.statueGrowthBoostRare6Gold),
        };
        int gold = tax.On(each * (awakens ? to.Convergence + 1 : to.Level));
        return awakens ? Math.Min(prices.statueGrowthBoostGoldLimit, gold) : gold;
    }

    /// <summary>For one of them.</summary>
    public static int Gold(ExpItemInfo item, Grower to, ConfigInfo prices, GrowthTax tax)
    {
        int gold = tax.On(item.useGold);
        if (item.stack < 1)
            return gold;
        return Math.Min(prices.statueGrowthBoostGoldLimit, to.IsStatue ? gold * (to.Convergence + 1) : gold);
    }

    /// <summary>The price of a rarity; those beyond the list count as the nearest in it.</summary>
    static int Price(int rare, int first, params ReadOnlySpan<int> prices) => prices[Math.Clamp(rare - first, 0, prices.Length - 1)];

    /// <summary>What a mind gives grows with it, from its first level to its last.</summary>
    public static int AbilityLevel(BaseMindInfo mind, int level) =>
        1 + (MostAbilityLevel - 1) * (level - 1) / Math.Max(1, mind.maxLevel - 1);

    const int MostAbilityLevel = 10;

    /// <summary>How well it went: a big step, or the last one there is, is something to see.</summary>
    public static BuildRank Rank(int levelBefore, int levelAfter, int maxLevel)
    {
        if (levelAfter > levelBefore && levelAfter == maxLevel || levelAfter - levelBefore >= 10)
            return BuildRank.Great;
        return levelAfter - levelBefore >= 3 ? BuildRank.Good : BuildRank.Success;
    }
}
