using Qov;
using static GwSystem.GwUtil.MathUtil;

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

/// <summary>Asks whether a number is this one, or more, or less.</summary>
public abstract partial class Comparison(string happening) : Condition(happening)
{
    [Authored] public CompareType compareType = CompareType.Equal;

    /// <summary>Nothing where there is none: then it doesn't hold.</summary>
    protected abstract float? Value { get; }

    protected abstract float Wanted { get; }

    protected override bool Holds => Value is { } value && Compare(compareType, value, Wanted);
}
