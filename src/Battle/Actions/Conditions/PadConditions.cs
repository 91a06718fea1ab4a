/*
 * Reads the character's pad on each check and sends an authored event while the matching input is
 * there. Without a character or a pad nothing is sent.
 */
namespace Qov;

/// <summary>The player, or a mind, wants to strike.</summary>
public sealed partial class FsmEventDoAttack : FsmEventFireAction
{
    public enum InputType { Hold, Push }

    [Authored(Event = true)] public string eventName = "DoAttack";
    [Authored] public InputType inputType = InputType.Hold;

    public override void CheckEventFire()
    {
        // The skill slot must be free to use as well as the button down, so an attack that
        // CanUseSkill denies sends nothing, however long the button is held.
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
        // The flag can only be cleared here, never set: one check with the stick untouched allows
        // running again until the next entry. A stick held without a break keeps it true, and its
        // strength isn't looked at.
        ignoreRunInput &= pad.StickTouchDown;
        // The strength must be above 0.1, so a stick at exactly 0.1 doesn't start a run.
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
        if (Character is not { Pad.StepFlick: true } character)
            return;
        FireEvent(eventName);
        character.ActionController?.CreateStepDirectionFromCurrentFlickDirection();
    }
}
