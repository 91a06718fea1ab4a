using static GwSystem.GwUtil.MathUtil;

namespace Qov;

/// <summary>Says which stage of the action has come: keys of clips may belong to some stages only.</summary>
public sealed partial class DoChangeActionStage : InstantAction
{
    [Authored] public int actionStage;

    protected override void Enter(CharacterObject character) => character.SetActionStage(actionStage);
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.SetActionStage(actionStage);
}

/// <summary>Asks for the statue's rarity.</summary>
public sealed partial class FsmEventRarity : FsmEventFireAction
{
    [Authored(Event = true)] public string eventName = "Rarity";
    [Authored] public CompareType compareType = CompareType.Equal;
    [Authored] public int rarity;

    public override void CheckEventFire()
    {
        int? own = Character?.Status is { } status ? (int)status.GetRarity() : Proxy?.Rare;
        if (own is { } value && Compare(compareType, value, rarity))
            FireEvent(eventName);
    }
}
