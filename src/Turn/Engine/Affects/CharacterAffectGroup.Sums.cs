/*
 * Adds up what the effects at work give, so that battle calculations can read finished totals.
 * CalcAffect clears the totals, passes each effect at work to Add, folds the powers and puts the
 * win streak on top. Add hands powers to AddPower and uses the sums table to find the config and
 * entry for the other types. The totals don't follow changes by themselves: after an effect is
 * added, removed or switched on or off, CalcAffect has to run before they are read.
 */
using static Qov.BaseAffectType;
using static Qov.dtbattle.DTCharacterStatusConfigType;
using static Qov.dtbattle.DTDamageCalcConfigType;

namespace Qov.dtbattle;

public sealed partial class CharacterAffectGroup
{
    /// <summary>Where an effect's first value goes. Keyed sums take their key from the second one.</summary>
    enum Sum { Status, Damage, Accuracy, Resist, Attribute, UnitType, HpAttribute, SkillClass, Final, StateAccuracy, StateDamage }

    /// <summary>
    /// For each type: which config takes the value, which entry in it, and whether it adds as a
    /// rate or as a flat amount. A type that is missing here adds nothing through this table. The
    /// name doesn't decide isRate: BASE_DT_KIVCHAGE_CON is a rate, while the other types ending in
    /// _CON are flat. For Sum.Resist the entry is not used, because the effect's second value picks
    /// the categories.
    /// </summary>
    static readonly Dictionary<BaseAffectType, (Sum sum, int entry, bool isRate)> sums = new()
    {
        [BASE_DT_CURE_CON] = (Sum.Status, (int)HpRecover, false),
        [BASE_DT_CURE_RATECON] = (Sum.Status, (int)HpRecover, true),
        [BASE_DT_KIVCHAGE_CON] = (Sum.Status, (int)KivCharge, true),
        [BASE_DT_SPEED_RATECON] = (Sum.Status, (int)SpeedPower, true),

        [BASE_CRT_DMG_RATECON] = (Sum.Damage, (int)DealCritical, true),
        [BASE_VCT_CRT_DMG_RATECON] = (Sum.Damage, (int)ReceiveCritical, true),
        [BASE_DT_DMG_CON] = (Sum.Damage, (int)DealDamage, false),
        [BASE_DT_DMG_RATECON] = (Sum.Damage, (int)DealDamage, true),
        [BASE_DT_VCT_DAM_CON] = (Sum.Damage, (int)ReceiveDamage, false),
        [BASE_DT_VCT_DAM_RATECON] = (Sum.Damage, (int)ReceiveDamage, true),
        [BASE_DT_STATUE_COM_RATECON] = (Sum.Damage, (int)DealStatueTypeWin, true),
        [BASE_DT_VCT_STATUE_COM_RATECON] = (Sum.Damage, (int)ReceiveStatueTypeLose, true),
        [BASE_DT_CRTRATE_CON] = (Sum.Damage, (int)CriticalProbability, false),
        [BASE_DT_TYPE_DOUBLING] = (Sum.Damage, (int)MultiDealDamage, true),

        [BASE_DT_HIT_CON] = (Sum.Accuracy, (int)DTAccuracyCalcConfigType.Hit, false),
        [BASE_DT_HIT_RATECON] = (Sum.Accuracy, (int)DTAccuracyCalcConfigType.Hit, true),
        [BASE_DT_EVA_CON] = (Sum.Accuracy, (int)DTAccuracyCalcConfigType.Evasion, false),
        [BASE_DT_EVA_RATECON] = (Sum.Accuracy, (int)DTAccuracyCalcConfigType.Evasion, true),
        [BASE_DT_RESIST_CON] = (Sum.Resist, 0, false),
        [BASE_DT_RESIST_RATECON] = (Sum.Resist, 0, true),

        [BASE_DT_ATRBT_DMG_CON] = (Sum.Attribute, (int)DamageSide.DealDamage, false),
        [BASE_DT_ATRBT_DMG_RATECON] = (Sum.Attribute, (int)DamageSide.DealDamage, true),
        [BASE_DT_ATRBT_VCT_DAM_CON] = (Sum.Attribute, (int)DamageSide.ReceiveDamage, false),
        [BASE_DT_ATRBT_VCT_DAM_RATECON] = (Sum.Attribute, (int)DamageSide.ReceiveDamage, true),
        [BASE_DT_STYPE_DMG_CON] = (Sum.UnitType, (int)DamageSide.DealDamage, false),
        [BASE_DT_STYPE_DMG_RATECON] = (Sum.UnitType, (int)DamageSide.DealDamage, true),
        [BASE_DT_STYPE_VCT_DAM_CON] = (Sum.UnitType, (int)DamageSide.ReceiveDamage, false),
        [BASE_DT_STYPE_VCT_DAM_RATECON] = (Sum.UnitType, (int)DamageSide.ReceiveDamage, true),
        [BASE_DT_TYPE_DMG_RATECON] = (Sum.HpAttribute, (int)DamageSide.DealDamage, true),
        [BASE_DT_SCLASS_VCT_DMG_RATECON] = (Sum.SkillClass, (int)DamageSide.ReceiveDamage, true),
        [BASE_DT_SCLASS_DMG_RATECON] = (Sum.SkillClass, (int)DamageSide.DealDamage, true),
        [BASE_DT_RAID_FNLDMG_RATECON] = (Sum.Final, (int)DamageSide.DealDamage, true),
        [BASE_DT_STATE_HIT_RATECON] = (Sum.StateAccuracy, (int)DTAccuracyCalcConfigType.Hit, true),
        [BASE_DT_STATE_DMG_RATECON] = (Sum.StateDamage, (int)DamageSide.DealDamage, true),
    };

    (int offense, int defense) winStreak;
    /// <summary>
    /// Indexed by the number of the SkillType, so those numbers must run from 0 without gaps. Place
    /// 0 stays 0, as AddCoolTurns starts at 1.
    /// </summary>
    readonly int[] coolTurns = new int[EnumUtil.GetEnumValuesCount<SkillType>()];

    public AffectConfigInfo<DTCharacterStatusConfigType> CharacterStatusConfig { get; } = new();
    /// <summary>
    /// The same object under its base type, so what is added through either is seen in both.
    /// </summary>
    public override AffectConfigInfo Powers => CharacterStatusConfig;

    /// <summary>What the equipped assists give; no summing touches it.</summary>
    public AffectConfigInfo<DTCharacterStatusConfigType> AssistStatueBonusConfig { get; } = new();

    public AffectConfigInfo<DTDamageCalcConfigType> DamageCalcConfig { get; } = new();
    public AffectConfigInfo<DTAccuracyCalcConfigType> AccuracyCalcConfig { get; } = new();

    /// <summary>
    /// This and the next three run a plain value through the totals of the last CalcAffect; they
    /// don't sum anew.
    /// </summary>
    public override int AddedSpeed(int speed) => CharacterStatusConfig.CalcConfigValue(DTCharacterStatusConfigType.SpeedPower, speed);
    public override int AddedEvasion(int evasion) => AccuracyCalcConfig.CalcConfigValue(DTAccuracyCalcConfigType.Evasion, evasion);
    public override int AddedHitrate(int hitrate) => AccuracyCalcConfig.CalcConfigValue(DTAccuracyCalcConfigType.Hit, hitrate);
    public override int AddedCriticalRate(int rate) =>
        DamageCalcConfig.CalcConfigValue(DTDamageCalcConfigType.CriticalProbability, rate);
    /// <summary>
    /// One entry for each category; an effect can fill a single one or all of them.
    /// </summary>
    public AffectConfigInfo<DTBuffResistCategory> BuffResistCategoryConfig { get; } = new();
    public AffectConfigInfo<DamageSide> FinalDamageCalcConfig { get; } = new();
    /// <summary>
    /// The keyed configs hold separate totals for each key, taken from an effect's second value, so
    /// a bonus against one type doesn't reach another.
    /// </summary>
    public KeyedConfig<DamageSide> StatueTypeDamageCalcConfig { get; } = new();
    public KeyedConfig<DamageSide> HpConfigAttrDamageCalcConfig { get; } = new();
    public KeyedConfig<DamageSide> StatueAttrDamageCalcConfig { get; } = new();
    public KeyedConfig<DamageSide> SkillClassDamageCalcConfig { get; } = new();
    public KeyedConfig<DamageSide> AffectIdDamageCalcConfig { get; } = new();
    public KeyedConfig<DTAccuracyCalcConfigType> AffectIdAccuracyCalcConfig { get; } = new();

    /// <summary>By how much the skills of each type rest less.</summary>
    public ReadOnlySpan<int> SkillTypeCoolTurnConfig => coolTurns;

    public override void CalcAffect()
    {
        // Add only ever adds, so a config left out here would grow with every call. A new config
        // needs its Clear in this list.
        CharacterStatusConfig.Clear();
        DamageCalcConfig.Clear();
        AccuracyCalcConfig.Clear();
        BuffResistCategoryConfig.Clear();
        FinalDamageCalcConfig.Clear();
        StatueTypeDamageCalcConfig.Clear();
        HpConfigAttrDamageCalcConfig.Clear();
        StatueAttrDamageCalcConfig.Clear();
        SkillClassDamageCalcConfig.Clear();
        AffectIdDamageCalcConfig.Clear();
        AffectIdAccuracyCalcConfig.Clear();
        Array.Clear(coolTurns);

        // An effect that stands in its list several times is added each time: three places with a
        // value of 50 give 150.
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
                if (affect.IsPrvs)
                    Add(affect);
        FoldPowers();
        // Kept outside the configs, as Clear would wipe it, and added after the folding. The unit
        // is thousandths: 100 means 10% more.
        CharacterStatusConfig[OffensePower].permillage += winStreak.offense;
        CharacterStatusConfig[DefensePower].permillage += winStreak.defense;
    }

    void Add(CharacterAffect affect)
    {
        if (affect.BaseAffect == BASE_DT_CLTURN_CON)
            AddCoolTurns(affect);
        // The second value has two roles: a cap for powers, a key for keyed sums.
        int value = affect.GetGeneralValue(0), key = affect.GetGeneralValue(1);
        // AddPower comes first; when it takes the effect, the table is not asked, so nothing is
        // counted twice.
        if (AddPower(affect.BaseAffect, value, cap: key) || !sums.TryGetValue(affect.BaseAffect, out var place))
            return;
        if (place.sum == Sum.Resist)
        {
            // A key of -1 means all categories and 3 only the third. Category 0 is left out, so a
            // key of 0 adds nothing.
            for (int category = 1; category < BuffResistCategoryConfig.infos.Length; category++)
                if (key == -1 || key == category)
                    BuffResistCategoryConfig.Add(category, value, place.isRate);
            return;
        }
        // Picks the config to add to; null drops the value. Attribute, unit type and HP attribute
        // need a key that is a member of their enum and not 0, while the skill class and the two
        // state sums take any key. The cast in the last arm gives the differently typed configs a
        // common type.
        if (place.sum switch
        {
            Sum.Status => CharacterStatusConfig,
            Sum.Damage => DamageCalcConfig,
            Sum.Accuracy => AccuracyCalcConfig,
            Sum.Final => FinalDamageCalcConfig,
            Sum.Attribute => EnumUtil.IsMember<StatueAttributeType>(key) && key != 0 ? StatueAttrDamageCalcConfig.Need(key) : null,
            Sum.UnitType => EnumUtil.IsMember<StatueType>(key) && key != 0 ? StatueTypeDamageCalcConfig.Need(key) : null,
            Sum.HpAttribute => EnumUtil.IsMember<DTSkillHpConfigAttrType>(key) && key != 0 ? HpConfigAttrDamageCalcConfig.Need(key) : null,
            Sum.SkillClass => SkillClassDamageCalcConfig.Need(key),
            Sum.StateDamage => AffectIdDamageCalcConfig.Need(key),
            Sum.StateAccuracy => AffectIdAccuracyCalcConfig.Need(key),
            _ => (AffectConfigInfo?)null,
        } is { } config)
            config.Add(place.entry, value, place.isRate);
    }

    /// <summary>For the two types of skills that it names; for all when it names none.</summary>
    void AddCoolTurns(CharacterAffect affect)
    {
        var (value, one, two) = (affect.GetGeneralValue(0), affect.GetGeneralValue(1), affect.GetGeneralValue(2));
        // A value of 2 for types 1 and 3 adds 2 to each of them. When both name the same type it
        // gets 4, and when one of them is 0 only the other type gains.
        for (int type = 1; type < coolTurns.Length; type++)
            if (one == 0 && two == 0)
                coolTurns[type] += value;
            else
                coolTurns[type] += (type == one ? value : 0) + (type == two ? value : 0);
    }
}
