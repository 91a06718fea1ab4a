namespace Qov.dtbattle;

/// <summary>What tunes the turn-based battle: one entry for battles against the game, one against players.</summary>
public sealed partial class DtBattleDamageParam : Record
{
    public sealed partial class Param : Record
    {
        // Damage. The base factor stands with the rank's value and the attack over a hundred million.
        public float missDamageRate, criticalDamageRate, criticalDamageUpperLimit, criticalDamageLowerLimit, limitRateMin, limitRateMax;
        public int addDamageMin, addDamageMax, baseDamageCorr, baseHealCorr;
        public float ofRatioCurve, offenseCoff, defenseCoff, ofClampMin, ofClampMax, minimumGuaranteedMag;

        /// <summary>Chance makes a hit stronger or weaker: in ten-thousandths.</summary>
        public int damageGitterMin, damageGitterMax;

        public int damageCap, minHitRate, maximumHitRate, chainMaxNum, chainRate, chainMaxLimitRate;

        // Healing
        public float limitedHealRateMax, limitedHealRateMin;
        public int limitedHealAddMax, limitedHealAddMin, healFluctuationsMax, healFluctuationsMin;

        public int multiDealDamageMin, multiDealDamageMax;

        /// <summary>1 when there is a reversal mode.</summary>
        public int reversalEnable;
        public int reversalStartGauge, reversalAddGaugeDamage, reversalAddGaugeDead, reversalAddSkillStock, reversalMaxTurn,
            reversalAddSpeedUpRate, reversalAddSkillCoolTimeRate;

        // How characters walk: distances in hundredths
        public int moveRangeNon, moveRangeVeryNear, moveRangeNear, moveRangeFar, moveRollNon, moveEscapeRenge;
        public float moveEscapeSec;
        public int moveSkillRangeNon, moveSkillRangeVeryNear, moveSkillRangeNear, moveSkillRangeFar;

        /// <summary>What a chain of that length adds, in percent.</summary>
        public float chain1Rate, chain2Rate, chain3Rate, chain4Rate, chain5Rate;

        /// <summary>How far from 100 percent an affinity must be to be told to the player.</summary>
        public int statueAffinityThreshold;

        // What assist statues give
        public int limitRarity3AssistStatueAmplification, limitRarity4AssistStatueAmplification, limitRarity5AssistStatueAmplification,
            limitRarity6AssistStatueAmplification;
        public int limitAddBonusRarity3AssistStatueAmplification, limitAddBonusRarity4AssistStatueAmplification,
            limitAddBonusRarity5AssistStatueAmplification, limitAddBonusRarity6AssistStatueAmplification;
        public int baseAssistBonusRate, sameTypeAssistBonusRate, differentTypeAssistBonusRate;
    }

    static DtBattleDamageParam? table;

    public List<Param> param = [];

    [MasterTable("dtbattle_damage_param")]
    public static void Use(DtBattleDamageParam loaded) => table = loaded;

    public static Param? GetParametor(BattleMode mode) =>
        mode == BattleMode.PVP && table?.param.Count > 1 ? table.param[1] : table?.param.FirstOrDefault();
}

/// <summary>The strength of each damage rank.</summary>
public sealed partial class DtBattleDamageRankTable : Record
{
    public sealed partial class Rank : Record { public int value; }

    static List<int>? ranks;

    public List<Rank> table = [];

    [MasterTable("dtbattle_damage_rank_table")]
    public static void Use(DtBattleDamageRankTable loaded) => ranks = loaded.table.ConvertAll(static rank => rank.value);

    public static List<int>? GetDamageRankRate() => ranks;
}
