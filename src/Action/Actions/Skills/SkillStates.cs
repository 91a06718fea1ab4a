namespace Qov;

/// <summary>Pays for the running skill, later than at its begin.</summary>
public partial class DoPaySkillCost : InstantAction<CharacterObject>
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
public sealed partial class DoNextSkillBrunchId : InstantAction<CharacterObject>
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

/// <summary>How far it has gathered its strength.</summary>
public sealed partial class DoChangeChargeLevel : InstantAction<CharacterObject>
{
    [Authored] public int chargeLevel = 0;
    [Authored] public bool max;

    protected override void Enter(CharacterObject character) =>
        BattleUtility.GetStatueMainCharacter(character)?.SetChargeLevel(chargeLevel, max);
}

/// <summary>Learns what hits it, as long as the state lasts.</summary>
public sealed partial class DoActivateExpertSkillMemory : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => character.ExpertStage?.SetSkillMemoryActive(true);
    protected override void Exit(CharacterObject character) => character.ExpertStage?.SetSkillMemoryActive(false);
}

/// <summary>Holds on to whom its blows have found.</summary>
public sealed partial class DoLockAttackHitTargetObject : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) =>
        BattleUtility.GetStatueMainCharacter(character)?.LockAttackHitTargetObject();
}

/// <summary>Turns against whom it countered.</summary>
public sealed partial class DoLockCounterSkillTargetObject : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => character.LockCounterSkillTargetObject();
}
