/*
 * Fires its event when the check finds AdditionalBulletLaunch set in the owner's ExpertStage; a
 * missing owner or stage counts as not set.
 */
using GwSystem.GwMotora;

namespace Qov;

/// <summary>It has learned enough to throw another one.</summary>
public sealed partial class FsmEventAdditionalBulletLaunch : FsmEventFireAction<CharacterObject>
{
    [Authored(Event = true)] public string eventName = "AdditionalBullet";

    protected override void OnEnter()
    {
        base.OnEnter();
        Finish();
    }

    public override void CheckEventFire()
    {
        if (Owner?.ExpertStage?.AdditionalBulletLaunch == true)
            FireEvent(eventName);
    }
}
