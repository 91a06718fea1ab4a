using System.Numerics;

namespace Qov;

// Those whom it fights beside: the other one of its pair, and whom its skills have called.

/// <summary>How far the other one is.</summary>
public sealed partial class FsmEventPairCharacterDistance() : Comparison("PairDistance")
{
    [Authored] public float distance = 0;

    protected override float? Value => Character?.PairCharacter is { } pair ? Vector3.Distance(pair.Position, Character.Position) : null;
    protected override float Wanted => distance;
}

/// <summary>The other one has said this since the set began.</summary>
public sealed partial class FsmEventPairCharacterMessage() : Condition("")
{
    [Authored] public PairCharacterMessage message;

    protected override bool Holds => Character?.ActionController?.IsPairCharacterMessage(message)
        ?? Proxy?.CheckCoopActionEvent(PairMessages.ForTurnBattle(message)) ?? false;
}

/// <summary>Somebody whom a skill called has said this, or who called it.</summary>
public sealed partial class FsmEventSkillCharacterMessage() : Condition("")
{
    [Authored] public SkillCharacterMessage message;

    protected override bool Holds => Character?.ActionController?.IsSkillCharacterMessage(message)
        ?? Proxy?.IsSkillCharacterActionEvent(PairMessages.ForTurnBattle(message)) ?? false;
}

/// <summary>Whether the other one is seen.</summary>
public sealed partial class FsmEventPairCharacterVisibility : FsmEventFireAction
{
    [Authored(Event = true)] public string eventNameVisible = "", eventNameInvisible = "";

    public override void CheckEventFire() => FireEvent(Pair is VisibleObject { Visible: true } ? eventNameVisible : eventNameInvisible);
}

/// <summary>Whether somebody obeys it.</summary>
public sealed partial class FsmEventSlaveCharacterExist : FsmEventFireAction
{
    [Authored(Event = true)] public string eventNameYes = "SlaveExist", eventNameNo = "";

    public override void CheckEventFire()
    {
        if (Character is { SlaveCharacterHandle: { Valid: true } slave })
            FireEvent(GameObjectManager.Instance.GetObject<CharacterObject>(slave) is null ? eventNameNo : eventNameYes);
        else if (Proxy is not null)
            FireEvent(Proxy.ChildHandle.Count == 0 ? eventNameNo : eventNameYes);
    }
}

/// <summary>The rest of its team has fallen.</summary>
public sealed partial class FsmEventIsSolitary() : Condition("Solitary")
{
    protected override bool Holds => Character is { IsSolitary: true };
}
