namespace Qov;

/// <summary>The time that a hit holds it is over.</summary>
public sealed partial class FsmEventReactionContinueTimeEnd() : Condition<CharacterObject>("ReactionTimeEnd")
{
    protected override bool Holds => Owner?.ActionController is { ReactionContinueTime: <= 0 };
}
