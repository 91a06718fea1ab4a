using System.Numerics;

namespace Qov;

// Those whom it fights beside: the other one of its pair, and whom its skills have called.

/// <summary>How far the other one is.</summary>
public sealed partial class FsmEventPairCharacterDistance() : Comparison<CharacterObject>("PairDistance")
{
    [Authored] public float distance = 0;

    protected override float? Value => Owner?.PairCharacter is { } pair ? Vector3.Distance(pair.Position, Owner.Position) : null;
    protected override float Wanted => distance;
}

/// <summary>The rest of its team has fallen.</summary>
public sealed partial class FsmEventIsSolitary() : Condition<CharacterObject>("Solitary")
{
    protected override bool Holds => Owner is { IsSolitary: true };
}
