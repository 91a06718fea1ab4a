namespace Qov;

/// <summary>What a state of an action set does with its fighter, whichever battle that one fights in.</summary>
public abstract partial class GameAction : StateAction
{
    /// <summary>None on a bullet, or on something that only stands about.</summary>
    protected IFighter? Fighter { get; private set; }

    Deed deed;

    protected AnimatorController? Animator => Object.Get<AnimatorController>();

    /// <summary>The clip has come to its end; for most also if there is none.</summary>
    protected bool IsClipOver => Fighter is { NeedsClip: true }
        ? Animator is { Status: AnimationStatus.Finished } : Animator is not { Status: AnimationStatus.Playing };

    /// <summary>Of the clip, 0 without one.</summary>
    protected float PlayedSec => Animator?.Current?.playedSec ?? 0;

    protected override void OnSetup()
    {
        Fighter = Object.Get<IFigure>()?.Fighter;
        deed = Fighter?.Deeds.Of(GetType()) ?? default;
    }

    protected override void OnEnter() => Act();

    protected override void OnExit()
    {
        if (Fighter is not null)
            deed.Leave?.Invoke(this, Fighter);
    }

    /// <summary>Does what its fighter's battle has registered for it in <see cref="Deeds"/>.</summary>
    protected void Act()
    {
        if (Fighter is not null)
            deed.Act?.Invoke(this, Fighter);
    }

    /// <summary>The part that is done again in each frame.</summary>
    protected void Step()
    {
        if (Fighter is not null)
            deed.Step?.Invoke(this, Fighter);
    }
}

/// <summary>One that is done as soon as its state has been entered. Its exit still runs.</summary>
public abstract partial class InstantAction : GameAction
{
    protected override void OnEnter()
    {
        base.OnEnter();
        Finish();
    }
}
