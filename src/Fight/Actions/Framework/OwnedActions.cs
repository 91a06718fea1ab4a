/*
 * Binds actions and conditions to one type of fighter by casting the Fighter that GameAction finds
 * at setup. With no fighter, or one of another type, the cast gives null and the Setup, Enter and
 * Exit hooks are skipped. Conditions keep the entering and firing of their base classes.
 */
using GwSystem.GwMotora;

namespace Qov;

// Actions of one battle alone. In the other one they do nothing.

public abstract partial class GameAction<TFighter> : GameAction where TFighter : class, IFighter
{
    protected TFighter? Owner => Fighter as TFighter;

    protected override void OnSetup()
    {
        // Has to come first, since it finds the Fighter that Owner casts.
        base.OnSetup();
        if (Owner is { } owner)
            Setup(owner);
    }

    /// <summary>
    /// Leaves out the base's Act, so entering runs Enter instead of a registered deed.
    /// </summary>
    protected override void OnEnter()
    {
        if (Owner is { } owner)
            Enter(owner);
    }

    protected override void OnExit()
    {
        if (Owner is { } owner)
            Exit(owner);
    }

    protected virtual void Setup(TFighter owner) { }
    protected virtual void Enter(TFighter owner) { }
    protected virtual void Exit(TFighter owner) { }
}

/// <summary>One that is done as soon as its state has been entered. Its exit still runs.</summary>
public abstract partial class InstantAction<TFighter> : GameAction<TFighter> where TFighter : class, IFighter
{
    protected override void OnEnter()
    {
        base.OnEnter();
        // Also reached without an owner, so the action still finishes.
        Finish();
    }
}

public abstract partial class FsmEventFireAction<TFighter> : FsmEventFireAction where TFighter : class, IFighter
{
    protected TFighter? Owner => Fighter as TFighter;

    protected override void OnSetup()
    {
        base.OnSetup();
        if (Owner is { } owner)
            Setup(owner);
    }

    protected virtual void Setup(TFighter owner) { }
}

public abstract partial class Condition<TFighter>(string happening) : Condition(happening) where TFighter : class, IFighter
{
    /// <summary>
    /// May be null while Holds is asked, as the check runs for other fighters too.
    /// </summary>
    protected TFighter? Owner => Fighter as TFighter;
}

public abstract partial class Comparison<TFighter>(string happening) : Comparison(happening) where TFighter : class, IFighter
{
    protected TFighter? Owner => Fighter as TFighter;
}
