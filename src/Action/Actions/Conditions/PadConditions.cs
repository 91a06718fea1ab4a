namespace Qov;

/// <summary>The player, or a mind, wants to strike.</summary>
public sealed partial class FsmEventDoAttack() : Condition<CharacterObject>("DoAttack")
{
    public enum InputType { Hold, Push }

    [Authored] public InputType inputType = InputType.Hold;

    protected override bool Holds => Owner is { Pad: { } pad, Status: { } status } && status.CanUseSkill(SkillSlotType.Attack)
        && (inputType == InputType.Push ? pad.PushAttack : pad.HoldAttack);
}

/// <summary>Wants to run.</summary>
public sealed partial class FsmEventDoRun() : Condition<CharacterObject>("DoRun")
{
    const float LeastStrength = 0.1f;

    bool ignoreRunInput;

    protected override void OnEnter()
    {
        // A stick that is held since before the character walked by itself must be let go first.
        ignoreRunInput = Owner is { Pad.StickTouchDown: true, ActionController: { } controller }
            && controller.CurrentActionId == GameConst.BattleAutoPositioningActionName;
        base.OnEnter();
    }

    protected override bool Holds
    {
        get
        {
            if (Owner?.Pad is not { } pad)
                return false;
            ignoreRunInput &= pad.StickTouchDown;
            return !ignoreRunInput && pad.StickStrength > LeastStrength;
        }
    }
}

/// <summary>Wants to step aside.</summary>
public sealed partial class FsmEventDoStep() : Condition<CharacterObject>("DoStep")
{
    /// <summary>A push that came up to so long ago, when it couldn't be followed yet, counts as well.</summary>
    [Authored] public float rememberSec = 0;

    protected override bool Holds
    {
        get
        {
            if (Owner is not { Pad.StepFlick: true })
                return rememberSec > 0 && Owner?.ActionController?.RecallStep(rememberSec) == true;
            Owner.ActionController?.CreateStepDirectionFromCurrentFlickDirection();
            return true;
        }
    }
}

/// <summary>Whether a finger holds the stick.</summary>
public sealed partial class FsmEventStickTouchDown : FsmEventFireAction<CharacterObject>
{
    [Authored(Event = true)] public string eventNameYes = "StickTouchDown", eventNameNo = "NotStickTouchDown";

    public override void CheckEventFire()
    {
        if (Owner?.Pad is { } pad)
            FireEvent(pad.StickTouchDown ? eventNameYes : eventNameNo);
    }
}

/// <summary>Whether the button of a skill is still held.</summary>
public sealed partial class FsmEventDoSkillHold : FsmEventFireAction<CharacterObject>
{
    [Authored(Event = true)] public string eventNameYes = "SkillButtonHold", eventNameNo = "NotSkillButtonHold";
    [Authored] public SkillSlotType skillButton = SkillSlotType.Attack;

    /// <summary>That of the running skill; nothing happens in a set that is none.</summary>
    [Authored] public bool checkCurrentSkillButton;

    public override void CheckEventFire()
    {
        var slot = skillButton;
        if (Owner?.Pad is { } pad && (!checkCurrentSkillButton || Owner.GetCurrentActionSkillSlot(out slot)))
            FireEvent(IsHeld(pad, slot) ? eventNameYes : eventNameNo);
    }

    static bool IsHeld(GamePlayPad pad, SkillSlotType slot) => slot switch
    {
        SkillSlotType.Attack => pad.HoldAttack,
        SkillSlotType.Skill1 => pad.HoldSkill1,
        SkillSlotType.Skill2 => pad.HoldSkill2,
        SkillSlotType.MindSkill => pad.HoldSkill3,
        SkillSlotType.Special1 => pad.HoldSp1,
        SkillSlotType.Special2 => pad.HoldSp2,
        SkillSlotType.MindSpecial => pad.HoldSp3,
        _ => false,
    };
}

/// <summary>Is in a hurry: the stick is pushed all the way.</summary>
public sealed partial class FsmEventDoHurry() : Condition<CharacterObject>("DoHurry")
{
    const float LeastStrength = 0.6f;

    protected override bool Holds => Owner is { Pad.StickStrength: > LeastStrength };
}
