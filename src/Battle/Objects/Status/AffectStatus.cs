namespace Qov;

public enum BuffGroup { none, status_group, effect_group, echo_group, after_group, absol_group }

/// <summary>A state that came from outside and brings effects for a time.</summary>
public sealed class BuffParam
{
    public HashString buffId { get; init; }
    public HashString nextBuff { get; init; }
    public BuffGroup buffGroup { get; init; }
    public int buffUniqueId { get; init; }
    public int frameEventIdIn { get; init; }
    public int frameEventIdLoop { get; init; }
    public int frameEventIdOut { get; init; }

    public bool HasEffectFrameEvent => frameEventIdIn != 0 || frameEventIdLoop != 0;
}

/// <summary>One effect that works on a character now.</summary>
public sealed record AffectParam(int buffUniqueId, int level)
{
    public int GetParamValue(int index, bool limit) => 0;
}

/// <summary>What effects add to values, by kind: something fixed, and thousandths of the value itself.</summary>
public sealed class AffectConfigInfo<TType> where TType : struct, Enum
{
    public int CalcConfigValue(TType type, int baseValue) => 0;
}

/// <summary>The abilities and buffs of a character of the action battle.</summary>
public class AffectStatus
{
    public AffectConfigInfo<CharacterStatusConfigType> CharacterStatusConfig { get; } = new();
    public AffectConfigInfo<DamageCalcConfigType> DamageCalcConfig { get; } = new();

    public bool HasBaseAffect(BaseAffectType type, bool ignoreConditions = false) => false;

    /// <summary>Makes a list: never ask in every frame.</summary>
    public List<AffectParam> GetAffectParams(BaseAffectType type, bool ignoreConditions = false) => [];

    public bool ReduceBaseAffectUsableCount(BaseAffectType type, bool reduceAllFounds, int reduceCount, bool ignoreConditions) => false;

    /// <param name="usableCount">-1: no limit.</param>
    public bool SetBuff(HashString buffId, int level, int usableCount, ObjectHandle dealer, SkillSlotType slot) => false;

    public bool HasBuff(HashString buffId) => false;
    public bool HasBuff(int uniqueId) => false;
    public BuffParam? GetBuffParam(int uniqueId) => null;
    public void RemoveGroupBuffs(BuffGroup group) { }
    public void RemoveAllBuffs() { }
}
