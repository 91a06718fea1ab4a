namespace Qov;

// What only some statues have: null on everybody else.

/// <summary>Learns the skills that hit it.</summary>
public class ExpertStageStatus
{
    public int Stage => 0;
    public bool ExpertCounterEnable => false;
    public int AttackAreaExtendLevel => 0;
    public bool AdditionalBulletLaunch => false;

    public bool IsMemorizedSkill(HashString name) => false;
    public void SetSkillMemoryActive(bool on) { }
    public void SetAuraDispOff() { }

    /// <summary>It is hit, and answers with this set.</summary>
    public void OnAttackReceived(HashString actionSetId, in AttackDamageInfo damage) { }
    public bool CanMemorizeSkill(HashString skillName, bool slip, SkillSlotType skillSlot) => false;
    public bool CanNotMemorizeSkill(HashString skillName, SkillSlotType skillSlot) => true;
}

/// <summary>Fills a gauge with its blows.</summary>
public class FamiliarGaugeStatus
{
    public int CurrentGauge => 0;
    public bool HighMode => false;
}

/// <summary>Frightens its target.</summary>
public class FearStageStatus
{
    public int FearStage => 0;

    /// <summary>It can frighten no more than this.</summary>
    public bool IsFull => false;
    public int FearPointPatternIndex => 0;

    public void SetFearPoint(int points) { }
}

/// <summary>Draws bullets towards itself.</summary>
public class MagneticForceStatus
{
    public int Level => 0;

    public void Clear() { }
}

/// <summary>Leads a character from target to target.</summary>
public class RandomTargetWarp
{
    public bool TargetGetTryCountLimitReached => true;

    public void Setup(int count, float range, bool searchFromPair) { }

    public bool TryGetNextRandomTargetWarpPosition(out QovObject? target)
    {
        target = null;
        return false;
    }
}
