namespace Qov;

/// <summary>Remembers a skill that was pressed while this state runs, so that it begins as soon as the set lets it.</summary>
public partial class DoCheckTransitSkillActionSet : FsmEventFireAction<CharacterObject>
{
    /// <summary>It may begin now.</summary>
    [Authored] public bool transitExecute;

    bool fired;

    protected virtual bool IsCancelAction => true;
    protected virtual bool IsNormalSkillEnable => true;
    protected virtual bool IsReversal => false;

    /// <summary>A paired figure speaks for its main character, as long as that is there.</summary>
    QovCharacterActionController? Controller => (BattleUtility.GetStatueMainCharacter(Owner) ?? Owner)?.ActionController;

    public override bool CheckInActionPause => Owner is { IsInHitStop: true };

    protected override void OnEnter()
    {
        fired = false;
        base.OnEnter();
    }

    public override void CheckEventFire()
    {
        if (fired || Owner is not { } character || Controller is not { } controller)
            return;
        var reserved = controller.PrecedeInputReserveSkill;
        if (BattleManager.Instance.mode is not (BattleManager.Mode.Battle or BattleManager.Mode.SpecialSkill))
        {
            reserved.Clear();
            return;
        }
        if (character is { Pad: { } pad, Status: { } status }
            && (IsNormalSkillEnable ? FsmEventDoSkill.SlotOf(pad) : FsmEventDoSkill.SpecialSlotOf(pad)) is { } slot
            && status.CanUseSkill(slot) && !status.IsDead())
            reserved.Set(status.GetSkillId(slot), IsCancelAction, IsReversal,
                status.GetSkillId(SkillSlotType.Attack) == controller.CurrentActionSetSkillId ? character.AttackContinueCount + 1 : 0);
        if (!transitExecute || Owner is { IsInHitStop: true } || !controller.RequestChangeActionSetPrecedeInputSkill())
            return;
        fired = true;
        Finish();
    }
}

/// <summary>Answers a hit with a special skill.</summary>
public sealed partial class DoCheckTransitSkillActionSetReversal : DoCheckTransitSkillActionSet
{
    protected override bool IsCancelAction => false;
    protected override bool IsNormalSkillEnable => false;
    protected override bool IsReversal => true;

    public override void CheckEventFire()
    {
        if (Owner?.IsMainCharacter == true)
            base.CheckEventFire();
    }
}
