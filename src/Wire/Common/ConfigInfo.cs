namespace Qov;

/// <summary>The server's numbers for the whole game.</summary>
public partial class ConfigInfo : Record
{
    /// <summary>Gold for each material, by its rarity.</summary>
    public int statueGrowthRare1Gold, statueGrowthRare2Gold, statueGrowthRare3Gold, statueGrowthRare4Gold;

    /// <summary>Gold for an awakening, by the statue's rarity.</summary>
    public int statueGrowthBoostRare3Gold, statueGrowthBoostRare4Gold, statueGrowthBoostRare5Gold, statueGrowthBoostRare6Gold;

    public int statueGrowthBoostGoldLimit;
    public int mindGrowthRare1Gold, mindGrowthRare2Gold, mindGrowthRare3Gold, mindGrowthRare4Gold;
    public int playerLimitMaxMind;

    /// <summary>Seconds for each point of stamina, battle and raid.</summary>
    public int apOneRecoveryTime, bpOneRecoveryTime, rpOneRecoveryTime;

    public int bpMaxFatiguDown;
    public int assistStatusAddPercent, assistStatusConvergenceCount, assistStatusConvergencePercent, assistStatusConvergenceLimitCount;
    public int pvpTeamCharaChangeIntervalTime, characteristicLevelUpperLimit;
    public int evolutionPossibleFlagRare3, evolutionPossibleFlagRare4, evolutionPossibleFlagRare5, evolutionPossibleFlagRare6;
    public int gameStartStamina0Rank;
}
