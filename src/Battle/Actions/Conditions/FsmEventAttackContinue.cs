namespace Qov;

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
