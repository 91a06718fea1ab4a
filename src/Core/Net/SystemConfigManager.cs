namespace Qov;

/// <summary>Holds the server's game-wide numbers for the run.</summary>
public class SystemConfigManager : BaseSingleton<SystemConfigManager>
{
    /// <summary>Null until the first title load.</summary>
    public ConfigInfo? SystemConfig { get; set; }

    /// <summary>Whether statues of this rarity may evolve.</summary>
    public bool IsPossibleEvolutionFlag(int rarity) => rarity switch
    {
        3 => SystemConfig?.evolutionPossibleFlagRare3 > 0,
        4 => SystemConfig?.evolutionPossibleFlagRare4 > 0,
        5 => SystemConfig?.evolutionPossibleFlagRare5 > 0,
        6 => SystemConfig?.evolutionPossibleFlagRare6 > 0,
        _ => false,
    };

    /// <summary>The price of one step of growth; rarities outside 3 to 6 count as the nearest of them.</summary>
    public int GetStatueGrowBoosGold(int rarity) => SystemConfig is not { } config ? 0 : rarity switch
    {
        <= 3 => config.statueGrowthBoostRare3Gold,
        4 => config.statueGrowthBoostRare4Gold,
        5 => config.statueGrowthBoostRare5Gold,
        _ => config.statueGrowthBoostRare6Gold,
    };
}
