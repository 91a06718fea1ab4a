namespace Qov.dtbattle;

/// <summary>AffectTarget: its HP change, even if by nothing.</summary>
[Flags]
public enum DTDamageStatus { None = 0, Dead = 1, AffectTarget = 2, Affect = 4 }

/// <summary>A counter that waits for the end of the action: a buff, and for how long.</summary>
public readonly record struct BuffReserve(ObjectHandle sourceHandle, int buff, int turns);

/// <summary>What one half of a skill did to one target.</summary>
public record struct SkillResultInfo
{
    public DTDamageAttribute damageAttribute;
    public DTDamageStatus damageStatus;
    public ObjectHandle sourceHandle, targetHandle;

    /// <summary>Damage above 0, healing below.</summary>
    public long hpDamageTotal;

    /// <summary>The same before the chain, barriers and what makes damage nothing.</summary>
    public long hpDamageTotalWithoutChain;

    public SkillType skillType;
    public SkillParameter? skillParam;

    /// <summary>0 for the main, 1 for the second half.</summary>
    public int category;

    public BuffReserve? buffReserve;

    public readonly bool Has(DTDamageAttribute attribute) => (damageAttribute & attribute) != 0;
}

/// <summary>A change of HP at the end of a turn.</summary>
public readonly record struct SlipDamageResultInfo(DTDamageAttribute damageAttribute, ObjectHandle targetHandle, long hpDamageTotal,
    HashString buffId);
