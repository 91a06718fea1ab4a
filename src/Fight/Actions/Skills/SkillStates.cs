namespace Qov;

/// <summary>Pays for the running skill, later than at its begin.</summary>
public partial class DoPaySkillCost : InstantAction
{
    [Authored] public bool sendLog = true;

    protected virtual bool GetPayCostSkillSlot(CharacterObject character, out SkillSlotType slot) =>
        character.GetCurrentActionSkillSlot(out slot);

    protected override void Enter(CharacterObject character)
    {
        if (GetPayCostSkillSlot(character, out var slot))
            character.PaySkillCost(slot, sendLog);
    }
}

/// <summary>Pays for a skill, whatever runs.</summary>
public sealed partial class DoPaySkillCostDirectSlot : DoPaySkillCost
{
    [Authored] public SkillSlotType skillSlot = SkillSlotType.Attack;

    protected override bool GetPayCostSkillSlot(CharacterObject character, out SkillSlotType slot)
    {
        slot = skillSlot;
        return true;
    }
}

/// <summary>The next time this skill takes its next variation, after the last one the first again.</summary>
public sealed partial class DoNextSkillBrunchId : InstantAction
{
    [Authored] public int maxBrunchId = 0;

    protected override void Enter(CharacterObject character)
    {
        if (!character.GetCurrentActionSkillSlot(out var slot) || character.Status is not { } status
            || status.GetCurrentSkillBrunchId(slot) is not (>= 0 and var id))
            return;
        status.SetSkillBrunchId(slot, id + 1 < maxBrunchId ? id + 1 : 0);
    }
}

/// <summary>Which of its special skill's scenes is shown.</summary>
public sealed partial class DoChangeSpSkillVariation : InstantAction
{
    [Authored] public int spSkillVariation;

    protected override void Enter(CharacterObject character) => character.SpSkillVariation = spSkillVariation;
}

/// <summary>How far it has gathered its strength.</summary>
public sealed partial class DoChangeChargeLevel : InstantAction
{
    [Authored] public int chargeLevel = 0;
    [Authored] public bool max;

    protected override void Enter(CharacterObject character) => MainCharacter?.SetChargeLevel(chargeLevel, max);
}

/// <summary>Learns what hits it, as long as the state lasts.</summary>
public sealed partial class DoActivateExpertSkillMemory : InstantAction
{
    protected override void Enter(CharacterObject character) => character.ExpertStage?.SetSkillMemoryActive(true);
    protected override void Exit(CharacterObject character) => character.ExpertStage?.SetSkillMemoryActive(false);
}

/// <summary>Holds on to whom its blows have found.</summary>
public sealed partial class DoLockAttackHitTargetObject : InstantAction
{
    protected override void Enter(CharacterObject character) => MainCharacter?.LockAttackHitTargetObject();
}

/// <summary>Turns against whom it countered.</summary>
public sealed partial class DoLockCounterSkillTargetObject : InstantAction
{
    protected override void Enter(CharacterObject character) => character.LockCounterSkillTargetObject();
}
