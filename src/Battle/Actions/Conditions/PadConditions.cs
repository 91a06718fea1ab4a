namespace Qov;

/// <summary>The player, or a mind, wants to strike.</summary>
public sealed partial class FsmEventDoAttack : FsmEventFireAction
{
    public enum InputType { Hold, Push }

    [Authored(Event = true)] public string eventName = "DoAttack";
    [Authored] public InputType inputType = InputType.Hold;

    public override void CheckEventFire()
    {
        if (Character is { Pad: { } pad, Status: { } status } && status.CanUseSkill(SkillSlotType.Attack)
            && (inputType == InputType.Push ? pad.PushAttack : pad.HoldAttack))
            FireEvent(eventName);
    }
}

/// <summary>Wants to run.</summary>
public sealed partial class FsmEventDoRun : FsmEventFireAction
{
    const float LeastStrength = 0.1f;

    [Authored(Event = true)] public string eventName = "DoRun";

    bool ignoreRunInput;

    protected override void OnEnter()
    {
        // A stick that is held since before the character walked by itself must be let go first.
        ignoreRunInput = Character is { Pad.StickTouchDown: true, ActionController: { } controller }
            && controller.CurrentActionId == GameConst.BattleAutoPositioningActionName;
        base.OnEnter();
    }

    public override void CheckEventFire()
    {
        if (Character?.Pad is not { } pad)
            return;
        ignoreRunInput &= pad.StickTouchDown;
        if (!ignoreRunInput && pad.StickStrength > LeastStrength)
            FireEvent(eventName);
    }
}

/// <summary>Wants to step aside.</summary>
public sealed partial class FsmEventDoStep : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "DoStep";

    public override void CheckEventFire()
    {
        if (Character is not { Pad: { StepFlick: true } pad } character)
            return;
        FireEvent(eventName);
        character.ActionController?.StepDirection = System.Numerics.Vector2.Normalize(pad.StickFlickVelocity);
    }
}

/// <summary>Wants to use a skill: sends "DoSkill01" to "DoSkill10" by its number, or "DoSkill61" to "DoSkill70".</summary>
public sealed partial class FsmEventDoSkill : FsmEventFireAction
{
    public override bool CheckInActionPause => Character?.Status?.IsTimeStop() == true;

    public override void CheckEventFire()
    {
        if (Character is not { Pad: { } pad, Status: { } status } || SlotOf(pad) is not { } slot || !status.CanUseSkill(slot))
            return;
        int id = status.GetSkillId(slot);
        FireEvent(id is >= 1 and <= GameConst.DefaultSkillIdEnd ? $"DoSkill{id:00}" : GameConst.GetExtendSkillEventName(id));
    }

    /// <summary>The first that is pressed.</summary>
    public static SkillSlotType? SlotOf(GamePlayPad pad) =>
        pad.PushSkill1 ? SkillSlotType.Skill1
        : pad.PushSkill2 ? SkillSlotType.Skill2
        : pad.PushSkill3 ? SkillSlotType.MindSkill
        : SpecialSlotOf(pad);

    public static SkillSlotType? SpecialSlotOf(GamePlayPad pad) =>
        pad.PushSp1 ? SkillSlotType.Special1
        : pad.PushSp2 ? SkillSlotType.Special2
        : pad.PushSp3 ? SkillSlotType.MindSpecial
        : null;
}
