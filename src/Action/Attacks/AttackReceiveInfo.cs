namespace Qov;

/// <summary>What a hit does to HP.</summary>
/// <param name="damage">Below 0 it gives them.</param>
public readonly record struct AttackDamageInfo(int damage, SkillSlotType skillSlot)
{
    /// <summary>HP that the attacker gets.</summary>
    public int absorbHp { get; init; }
    public StatueTypeAffinity statueTypeAffinity { get; init; } = StatueTypeAffinity.Even;
    public bool critical { get; init; }
    public bool cannotKill { get; init; }

    /// <summary>Of poison and the like, not of a blow.</summary>
    public bool slip { get; init; }
    public int offensePower { get; init; }
    public bool barrierAffectUsed { get; init; }
    public HashString skillName { get; init; }
    public bool forbidReversal { get; init; }

    public bool Recover => damage < 0;

    /// <summary>Nobody can answer it.</summary>
    public bool ForbidReversal => slip || forbidReversal || skillSlot == SkillSlotType.Special2;

    public DamageAttribute Attribute => EnumUtil.GetDamageAttribute(critical, statueTypeAffinity, cannotKill, skillSlot);

    /// <summary>Among several hits the greatest is told: an advantage counts more than luck.</summary>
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

/// <summary>What the hits of one frame do together.</summary>
struct HitSum()
{
    int best = int.MinValue;

    public int Count, Total;
    public DamageAttribute Attribute;

    /// <summary>Who dealt the one that is told.</summary>
    public QovObject? Attacker;
    public bool CannotKill, IsAllSlip = true;

    /// <param name="spares">It leaves the last HP.</param>
    public void Add(in AttackDamageInfo hit, QovObject? dealer, bool spares)
    {
        Count++;
        Total = (int)Math.Min((long)Total + Math.Max(0, hit.damage), GameConst.HpDamageMax); // what heals is told by itself
        CannotKill |= spares;
        IsAllSlip &= hit.slip;
        if (hit.Priority <= best)
            return;
        best = hit.Priority;
        Attribute = hit.Attribute;
        Attacker = dealer;
    }
}
