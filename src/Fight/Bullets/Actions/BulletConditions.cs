/*
 * Fires its event at each check where the bullet has lived at least lifeTime; without a bullet
 * nothing is fired.
 */
using GwSystem.GwMotora;
using GwSystem.GwUtil;

namespace Qov;

// What bullets ask.

/// <summary>It flies for so long.</summary>
public sealed partial class FsmEventBulletLifeTime : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "LifeTime";
    [Authored] public float lifeTime;

    public override void CheckEventFire()
    {
        if (Object.Get<IBullet>() is { } bullet && bullet.LifeTime >= lifeTime)
            FireEvent(eventName);
    }
}
