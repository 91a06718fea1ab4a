/*
 * Answers questions about damage from values taken at launch. Setup first clears all fields, then
 * fills them from the thrower's status and Affect; most getters only read them back. The settings
 * against types and attributes are lists, searched for the first entry that matches both keys.
 * IsDead and IsKivakiAffectEnable ask the bullet and its thrower at the time of the call.
 */
namespace Qov;

/// <summary>
/// What its thrower was worth when it was thrown: it hurts as much, whatever becomes of him. Only what the rush mode gives, it asks him
/// for.
/// </summary>
public sealed class BulletStatus(BulletObject bullet) : BaseStatus
{
    readonly AffectConfigInfo<DamageCalcConfigType> damageCalcConfig = new();
    readonly List<(int type, StatueTypeDamageCalcConfigType what, AffectFixAndRateConfigInfo sum)> againstTypes = new(2);
    readonly List<(int attribute, StatueAttributeDamageCalcConfigType what, AffectFixAndRateConfigInfo sum)> againstAttributes = new(4);
    IReadOnlyList<StatueAttributeType> attributes = [];
    StatueType type;
    HashString skillName;
    int offensePower, skillLevel, skillPowerRate, hp, hpMax;
    bool isStopped;

    /// <param name="mapGimmickAttack">The strength of a thing of the map, which has no status.</param>
    public void Setup(CharacterObject? thrower, SkillSlotType slot, int mapGimmickAttack)
    {
        // The same status serves every flight of its bullet, so all is cleared before the early
        // return. Otherwise a bullet without a thrower would keep the values of the last one.
        damageCalcConfig.Clear();
        againstTypes.Clear();
        againstAttributes.Clear();
        type = StatueType.None;
        attributes = [];
        skillName = default;
        isStopped = false;
        offensePower = mapGimmickAttack;
        skillLevel = 0;
        skillPowerRate = 0;
        hp = 0;
        hpMax = 0;
        // Without a status only the strength of the map's thing counts: 50 gives an offense power
        // of 50. With one, it is overwritten below.
        if (thrower?.Status is not { } status)
            return;
        type = status.GetStatueType();
        attributes = status.GetStatueAttributeArray();
        offensePower = status.GetOffensePower();
        hp = status.GetHp();
        hpMax = status.GetHpMax();
        // The slot may be SkillSlotType.Count here, when BulletObject.Inherit has found no skill.
        skillLevel = status.GetSkillLevel(slot);
        skillPowerRate = status.GetSkillOffensePowerRate(slot);
        skillName = HashString.Create(status.GetSkillName(slot));
        damageCalcConfig.CopyFrom(thrower.Affect.DamageCalcConfig);
        thrower.Affect.StatueTypeDamageCalcConfig.CopyTo(againstTypes);
        thrower.Affect.StatueAttributeDamageCalcConfig.CopyTo(againstAttributes);
    }

    public StatueType GetStatueType() => type;
    public IReadOnlyList<StatueAttributeType> GetStatueAttributeArray() => attributes;
    public int GetHp() => hp;
    public int GetHpMax() => hpMax;
    public int GetOffensePower() => offensePower;
    public int GetDefensePower() => 0;
    public HashString SkillName => skillName;
    /// <summary>
    /// The slot is ignored: the bullet knows only the skill it was thrown with.
    /// </summary>
    public int GetSkillLevel(SkillSlotType slot) => skillLevel;
    public int GetSkillOffensePowerRate(SkillSlotType slot) => skillPowerRate;
    public int GetDamageCalcConfigValue(DamageCalcConfigType type, int baseValue) => damageCalcConfig.CalcConfigValue(type, baseValue);

    /// <summary>
    /// Without a matching entry the result is 0, whatever baseValue is.
    /// </summary>
    public int GetDamageCalcConfigValue(StatueTypeDamageCalcConfigType type, StatueType statueType, int baseValue)
    {
        foreach (var (against, what, sum) in againstTypes)
            if (against == (int)statueType && what == type)
                return sum.CalcConfigValue(baseValue);
        return 0;
    }

    public int GetDamageCalcConfigValue(StatueAttributeDamageCalcConfigType type, StatueAttributeType attribute, int baseValue)
    {
        foreach (var (against, what, sum) in againstAttributes)
            if (against == (int)attribute && what == type)
                return sum.CalcConfigValue(baseValue);
        return 0;
    }

    public bool IsDead() => bullet.Dead;
    public bool IsTimeStop() => isStopped;
    /// <summary>
    /// BulletObject.IsHeld sets this and compares against it to notice a change.
    /// </summary>
    public void SetTimeStop(bool stopped) => isStopped = stopped;

    /// <summary>
    /// True only while the thrower can still be found and is in KivakiMode. Then either the type
    /// kept from the launch must fit, or his UniteKivakiAffectType must share a bit with any:
    /// 0b0110 and 0b0100 do.
    /// </summary>
    public bool IsKivakiAffectEnable(KivakiAffectType any)
    {
        if (bullet.Thrower is not CharacterObject { KivakiMode: true, Status: CharacterStatus status })
            return false;
        return EnumUtil.IsKivakiAffectEnable(type, any) || (status.UniteKivakiAffectType & any) != 0;
    }
}
