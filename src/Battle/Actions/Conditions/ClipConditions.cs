namespace Qov;

/// <summary>The clip has ended.</summary>
public sealed partial class FsmEventAnimationEnd : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "AnimationEnd";

    public override void CheckEventFire()
    {
        if (IsClipOver)
            FireEvent(eventName);
    }
}

/// <summary>The clip has played for so long; at 0 the event comes at once.</summary>
public sealed partial class FsmEventAnimationPlayedSec : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "AnimationSec";
    [Authored] public float playedSec = 0;

    public override void CheckEventFire()
    {
        if (PlayedSec >= playedSec)
            FireEvent(eventName);
    }
}

/// <summary>The time that a hit holds it is over.</summary>
public sealed partial class FsmEventReactionContinueTimeEnd : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "ReactionContinueTimeEnd";

    public override void CheckEventFire()
    {
        if (Character?.ActionController is not { ReactionContinueTime: > 0 })
            FireEvent(eventName);
    }
}

/// <summary>Strikes on if somebody has pressed for it during the blow, in the turn battle always; else tells its end.</summary>
public sealed partial class FsmEventAttackContinue : FsmEventFireAction
{
    [Authored(Event = true)] public string eventNameOK = "AttackContinue", eventNameNG = "AttackEnd";
    [Authored] public bool waitForAnimationEnd = true;

    /// <summary>So long after its begin a blow has swung through, and who has pressed needn't wait until the weapon is back.</summary>
    [Authored] public float linkSec = float.PositiveInfinity;

    bool attackContinue;

    protected override void OnEnter()
    {
        attackContinue = false;
        base.OnEnter();
    }

    public override void CheckEventFire()
    {
        attackContinue |= Character is null || Character.Pad is { } pad && (pad.PushAttack || pad.HoldAttack);
        bool isLinked = attackContinue && PlayedSec >= linkSec;
        if ((waitForAnimationEnd || Character is null) && !isLinked && !IsClipOver)
            return;
        if (attackContinue)
            Character?.OnAttackContinue();
        FireEvent(attackContinue ? eventNameOK : eventNameNG);
    }
}
