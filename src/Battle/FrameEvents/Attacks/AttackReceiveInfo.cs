namespace Qov;

/// <summary>What a hit does to HP.</summary>
public readonly record struct AttackDamageInfo(int damage, SkillSlotType skillSlot)
{
    /// <summary>HP that the attacker gets.</summary>
    public int absorbHp { get; init; }
    public StatueTypeAffinity statueTypeAffinity { get; init; }
    public bool critical { get; init; }
    public bool cannotKill { get; init; }

    /// <summary>Of poison and the like, not of a blow.</summary>
    public bool slip { get; init; }
    public int offensePower { get; init; }
    public bool barrierAffectUsed { get; init; }
    public HashString skillName { get; init; }
    public bool forbidReversal { get; init; }

    public DamageAttribute Attribute =>
        (critical ? DamageAttribute.Critical : 0) | (cannotKill ? DamageAttribute.CannotKill : 0)
        | (statueTypeAffinity == StatueTypeAffinity.Win ? DamageAttribute.AffinityWin : 0)
        | (statueTypeAffinity == StatueTypeAffinity.Lose ? DamageAttribute.AffinityLose : 0)
        | (skillSlot is >= SkillSlotType.Skill1 and <= SkillSlotType.MindSkill ? DamageAttribute.Skill : 0)
        | (skillSlot is >= SkillSlotType.Special1 and <= SkillSlotType.MindSpecial ? DamageAttribute.SpSkill : 0);

    /// <summary>Among several hits the greatest is told.</summary>
    public int Priority => (statueTypeAffinity switch
    {
        StatueTypeAffinity.Win => 10,
        StatueTypeAffinity.Lose => -10,
        _ => 0,
    }) | (critical ? 1 : 0);
}

/// <summary>A hit that waits to be felt.</summary>
/// <param name="fromPair">It has struck the figure beside it.</param>
public readonly record struct AttackReceiveInfo(ObjectHandle attackDealerObjectHandle, AttackData attack, AttackDamageInfo damageInfo,
    AttackReceiver.Status receiveStatus, bool fromPair = false);
