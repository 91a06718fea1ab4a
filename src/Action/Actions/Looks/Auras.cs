namespace Qov;

/// <summary>No marks of what works on it until its next set.</summary>
public sealed partial class DoStatusEffectDispOff : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) =>
        character.TimelineController?.SetStatusEffectInvisibleInCurrentActionSet();
}

/// <summary>Doesn't show what it has learned.</summary>
public sealed partial class DoExpertStageAuraOff : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => character.ExpertStage?.SetAuraDispOff();
}
