using Qov;

namespace GwSystem.GwMotora;

/// <summary>A condition with one question, which sends its event while the answer is yes.</summary>
/// <param name="happening">The event, unless the text names another.</param>
public abstract partial class Condition(string happening) : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = happening;

    protected abstract bool Holds { get; }

    public override void CheckEventFire()
    {
        if (Holds)
            FireEvent(eventName);
    }
}
