namespace Qov.dtbattle;

/// <summary>What happened to a target.</summary>
[Flags]
public enum DTDamageAttribute
{
    None = 0, Miss = 1, Critical = 2, AffinityLose = 4, AffinityWin = 8, Recover = 16, Buff = 32, Calmivor = 64, Counter = 128,
    CounterRevenge = 256, UnitChange = 512, Resurrection = 1024, World = 2048, EraceBuff = 4096, RegistBuff = 8192, Gorvemnile = 16384,
    GorvemnileMiss = 32768, GorvemnileInvalidAtk = 65536,
}

/// <summary>AffectTarget: its HP change, even if by nothing.</summary>
[Flags]
public enum DTDamageStatus { None = 0, Dead = 1, AffectTarget = 2, Affect = 4 }

/// <summary>A counter that waits for the end of the action: a buff, and for how long.</summary>
public readonly record struct BuffReserve(ObjectHandle sourceHandle, int[]? parameters);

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

    public BuffReserve buffReserve;

    public readonly bool Has(DTDamageAttribute attribute) => (damageAttribute & attribute) != 0;
}

/// <summary>A change of HP at the end of a turn.</summary>
public readonly record struct SlipDamageResultInfo(DTDamageAttribute damageAttribute, ObjectHandle targetHandle, long hpDamageTotal,
    HashString buffId);
