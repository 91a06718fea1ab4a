namespace Qov;

/// <summary>
/// What a state of an action set does with its character. Both battles share these classes: the one fills in what happens to a
/// <see cref="CharacterObject"/>, the other what happens to a <see cref="dtbattle.CharacterProxy"/>.
/// </summary>
public abstract partial class GameAction : StateAction
{
    /// <summary>The owner in the action battle.</summary>
    protected CharacterObject? Character { get; private set; }

    /// <summary>The owner in the turn battle.</summary>
    protected dtbattle.CharacterProxy? Proxy { get; private set; }

    /// <summary>The character itself, or the one that it fights beside.</summary>
    protected CharacterObject? MainCharacter => BattleUtility.GetStatueMainCharacter(Character);

    /// <summary>The other one of its pair.</summary>
    protected GwSystem.GwObject.BaseObject? Pair => Proxy is null ? Character?.PairCharacter
        : dtbattle.CharacterProxyManager.Instance.GetObject(Proxy.CurrentActionSetPairHandle, dtbattle.ObjectType.Character);

    protected AnimatorController? Animator => Object.Get<AnimatorController>();

    /// <summary>The clip has come to its end; in the turn battle also if there is none.</summary>
    protected bool IsClipOver => Character is null ? Animator is not { Status: AnimationStatus.Playing }
        : Animator is { Status: AnimationStatus.Finished };

    /// <summary>A blow has just landed, its own or another's: nothing goes on, but what is pressed in this moment counts.</summary>
    protected bool IsInHitStop => Character?.ActionController is { InHitStop: true };

    /// <summary>Of the clip, 0 without one.</summary>
    protected float PlayedSec => Animator?.Current?.playedSec ?? 0;

    protected override void OnSetup()
    {
        Character = Object.Get<CharacterObject>();
        Proxy = Character is null && Object.Get<dtbattle.CharacterObject>() is { } model
            ? dtbattle.CharacterProxyManager.Instance.GetCharacterProxy(model.Handle) : null;
        if (Character is not null)
            Setup(Character);
        else if (Proxy is not null)
            Setup(Proxy);
    }

    protected override void OnEnter()
    {
        if (Character is not null)
            Enter(Character);
        else if (Proxy is not null)
            Enter(Proxy);
    }

    protected override void OnExit()
    {
        if (Character is not null)
            Exit(Character);
        else if (Proxy is not null)
            Exit(Proxy);
    }

    protected virtual void Setup(CharacterObject character) { }
    protected virtual void Enter(CharacterObject character) { }
    protected virtual void Exit(CharacterObject character) { }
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
