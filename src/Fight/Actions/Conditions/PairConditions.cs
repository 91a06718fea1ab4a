namespace Qov;

/// <summary>The other one has said this since the set began.</summary>
public sealed partial class FsmEventPairCharacterMessage() : Condition("")
{
    [Authored] public PairCharacterMessage message;

    protected override bool Holds => Fighter?.HasHeard(message) == true;
}

/// <summary>Somebody whom a skill called has said this, or who called it.</summary>
public sealed partial class FsmEventSkillCharacterMessage() : Condition("")
{
    [Authored] public SkillCharacterMessage message;

    protected override bool Holds => Fighter?.HasHeard(message) == true;
}

/// <summary>Whether the other one is seen.</summary>
public sealed partial class FsmEventPairCharacterVisibility : FsmEventFireAction
{
    [Authored(Event = true)] public string eventNameVisible = "", eventNameInvisible = "";

    public override void CheckEventFire() =>
        FireEvent(Fighter?.Partner?.Figure is { Visible: true } ? eventNameVisible : eventNameInvisible);
}

/// <summary>Whether somebody obeys it.</summary>
public sealed partial class FsmEventSlaveCharacterExist : FsmEventFireAction
{
    [Authored(Event = true)] public string eventNameYes = "SlaveExist", eventNameNo = "";

    public override void CheckEventFire()
    {
        if (Fighter?.IsObeyed is { } isObeyed)
            FireEvent(isObeyed ? eventNameYes : eventNameNo);
    }
}
