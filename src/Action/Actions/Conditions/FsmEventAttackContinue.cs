namespace Qov;

/// <summary>Strikes on if somebody has pressed for it during the blow, in the turn battle always; else tells its end.</summary>
public sealed partial class FsmEventAttackContinue : FsmEventFireAction<CharacterObject>
{
    [Authored(Event = true)] public string eventNameOK = "AttackContinue", eventNameNG = "AttackEnd";
    [Authored] public bool waitForAnimationEnd = true;

    /// <summary>So long after its begin a blow has swung through, and who has pressed needn't wait until the weapon is back.</summary>
    [Authored] public float linkSec = float.PositiveInfinity;

    bool attackContinue;

    /// <summary>Whoever has pressed for a skill as well doesn't want to wait for another blow.</summary>
    bool WantsSkill => Owner?.ActionController is { PrecedeInputReserveSkill.IsReserved: true };

    public override bool CheckInActionPause => Owner is { IsInHitStop: true };

    protected override void OnEnter()
    {
        attackContinue = false;
        base.OnEnter();
    }

    public override void CheckEventFire()
    {
        attackContinue |= Owner is null || Owner.Pad is { } pad && (pad.PushAttack || pad.HoldAttack);
        if (Owner is { IsInHitStop: true })
            return;
        bool isLinked = attackContinue && PlayedSec >= linkSec && !WantsSkill;
        if ((waitForAnimationEnd || Owner is null) && !isLinked && !IsClipOver)
            return;
        if (attackContinue)
            Owner?.OnAttackContinue();
        FireEvent(attackContinue ? eventNameOK : eventNameNG);
    }
}
