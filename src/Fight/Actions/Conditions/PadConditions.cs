namespace Qov;

/// <summary>The player has touched it, at home.</summary>
public sealed partial class FsmEventCharacterTouch() : Condition("CharacterTouch")
{
    protected override bool Holds => Fighter is { MyPageTouch: true };
}
