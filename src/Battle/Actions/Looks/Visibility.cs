namespace Qov;

/// <summary>Is seen, or isn't.</summary>
public sealed partial class DoSetCharacterVisibility : InstantAction
{
    public enum Visibility { INVISIBLE, VISIBLE }

    [Authored] public Visibility visibility = Visibility.INVISIBLE;

    protected override void Enter(CharacterObject character) => character.SetVisibility(visibility == Visibility.VISIBLE);
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.SetVisibility(visibility == Visibility.VISIBLE);
}

/// <summary>The other one of its pair appears or goes without an effect, this once.</summary>
public sealed partial class DoSkipWexelVisibilityChangeEffectOnce : InstantAction
{
    protected override void Enter(CharacterObject character) =>
        (character.IsMainCharacter ? character.PairCharacter : character)?.TimelineController?.SkipWexelVisibilityChangeEffectOnce();

    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        (proxy.Attribute == dtbattle.CharacterAttribute.Default
            ? dtbattle.CharacterProxyManager.Instance.GetCharacterProxy(proxy.CurrentActionSetPairHandle) : proxy)?
            .SkipWexelVisibilityChangeEffectOnce();
}

/// <summary>No aura until its next set.</summary>
public sealed partial class DoWexelAuraDispOff : InstantAction
{
    protected override void Enter(CharacterObject character) => character.TimelineController?.StopWexelAuraInCurrentActionSet();
    protected override void Enter(dtbattle.CharacterProxy proxy) => proxy.StopWexelAuraInCurrentActionSet();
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
