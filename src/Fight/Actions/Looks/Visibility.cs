namespace Qov;

/// <summary>Is seen, or isn't.</summary>
public sealed partial class DoSetCharacterVisibility : InstantAction
{
    public enum Visibility { INVISIBLE, VISIBLE }

    [Authored] public Visibility visibility = Visibility.INVISIBLE;

    protected override void Enter(CharacterObject character) => character.SetVisibility(visibility == Visibility.VISIBLE);
}

/// <summary>The other one of its pair appears or goes without an effect, this once.</summary>
public sealed partial class DoSkipWexelVisibilityChangeEffectOnce : InstantAction
{
    protected override void Enter(CharacterObject character) =>
        (character.IsMainCharacter ? character.PairCharacter : character)?.TimelineController?.SkipWexelVisibilityChangeEffectOnce();
}

/// <summary>No aura until its next set.</summary>
public sealed partial class DoWexelAuraDispOff : InstantAction
{
    protected override void Enter(CharacterObject character) => character.TimelineController?.StopWexelAuraInCurrentActionSet();
}

/// <summary>No marks of what works on it until its next set.</summary>
public sealed partial class DoStatusEffectDispOff : InstantAction
{
    protected override void Enter(CharacterObject character) =>
        character.TimelineController?.SetStatusEffectInvisibleInCurrentActionSet();
}

/// <summary>Doesn't show what it has learned.</summary>
public sealed partial class DoExpertStageAuraOff : InstantAction
{
    protected override void Enter(CharacterObject character) => character.ExpertStage?.SetAuraDispOff();
}
