using GwSystem.GwMotora;

namespace Qov.dtbattle;

/// <summary>It falls in a scene of its own.</summary>
public sealed partial class FsmEventIsSpecialRetire : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "SpecialRetire";

    public override void CheckEventFire()
    {
        if (Fighter is { IsSpecialRetire: true })
            FireEvent(eventName);
    }
}

/// <summary>Whether it is the main figure or the one that fights beside it.</summary>
public sealed partial class FsmEventMainOrSub : FsmEventFireAction
{
    public enum CheckType { Main, Sub }

    [Authored] public CheckType checkType = CheckType.Main;
    [Authored(Event = true)] public string eventName = "MainOrSub";

    public override void CheckEventFire()
    {
        if (Fighter is { IsBesideAnother: true } == (checkType == CheckType.Sub))
            FireEvent(eventName);
    }
}

/// <summary>It will stand up again.</summary>
public sealed partial class FsmEventReviveReserved : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "Revive";

    public override void CheckEventFire()
    {
        if (Fighter is { WillRise: true })
            FireEvent(eventName);
    }
}

/// <summary>The state has lasted for so long; time in which its character stands still doesn't count.</summary>
public sealed partial class FsmEventStateSec : FsmEventFireAction
{
    [Authored] public float stateSec;
    [Authored(Event = true)] public string eventName = "StateSec";

    float currentStateSec;

    protected override void OnEnter()
    {
        currentStateSec = 0;
        base.OnEnter();
    }

    protected override void OnLateUpdate() => currentStateSec += Fighter is { StandsStill: true } ? 0 : Clock.Delta;

    public override void CheckEventFire()
    {
        if (currentStateSec >= stateSec)
            FireEvent(eventName);
    }
}
