namespace Qov;

/// <summary>Is seen, or isn't.</summary>
public sealed partial class DoSetCharacterVisibility : InstantAction
{
    public enum Visibility { INVISIBLE, VISIBLE }

    [Authored] public Visibility visibility = Visibility.INVISIBLE;

    protected override void OnEnter()
    {
        Fighter?.SetVisibility(visibility == Visibility.VISIBLE);
        base.OnEnter();
    }
}

/// <summary>The other one of its pair appears or goes without an effect, this once.</summary>
public sealed partial class DoSkipWexelVisibilityChangeEffectOnce : InstantAction;

/// <summary>No aura until its next set.</summary>
public sealed partial class DoWexelAuraDispOff : InstantAction;
