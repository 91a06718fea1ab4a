/*
 * Fires the authored event at each check that finds an AttackReceiver on the object with
 * CounterSucceed set.
 */
namespace Qov;

/// <summary>It has countered a blow.</summary>
public sealed partial class FsmEventCounterSucceed : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "CounterSucceed";

    public override void CheckEventFire()
    {
        if (Object.Get<AttackReceiver>() is { CounterSucceed: true })
            FireEvent(eventName);
    }
}
