using GwSystem.GwTool;

namespace Qov;

/// <summary>Somebody or something in a battle, whose clips and timelines bring effects, sounds and blows.</summary>
public interface IFrameEventOwner
{
    FrameEventRules FrameEventRules { get; }
}

/// <summary>
/// What keys do in one battle, and how time runs for them there: each battle has its own. This is for whoever fights in none.
/// </summary>
public class FrameEventRules
{
    static readonly FrameEventRules peace = new();

    readonly Dictionary<Type, Action<FrameEventPlayer, FrameEventKeyData>> handlers = [];

    public static FrameEventRules Of(BaseObject? owner) => (owner as IFrameEventOwner)?.FrameEventRules ?? peace;

    /// <summary>What a key of this kind does here, in place of what it does elsewhere.</summary>
    protected void On<T>(Action<FrameEventPlayer, T> handler) where T : FrameEventKeyData =>
        handlers[typeof(T)] = (player, key) => handler(player, (T)key);

    internal Action<FrameEventPlayer, FrameEventKeyData>? HandlerOf(FrameEventKeyData key) => handlers.GetValueOrDefault(key.GetType());

    // Time

    /// <summary>
    /// A round ends with its last keys, and none is longer than the others; a clip that another one replaces still brings what belongs to
    /// this step.
    /// </summary>
    public virtual bool LosesNoKey => true;

    public virtual bool IsTimeStopped => false;

    /// <summary>Keys say what becomes of their effects in stopped time. Otherwise only some that are listed stand still.</summary>
    public virtual bool KeysHoldEffects => true;

    /// <summary>Whoever leaves the field is silent until he is back.</summary>
    public virtual bool IsSilentOutside => false;

    // Whose clips they are

    /// <summary>He is there for the scene of a special skill only.</summary>
    public virtual bool IsActor(BaseObject owner) => false;

    /// <summary>Stopped time holds him, and his clips with him.</summary>
    public virtual bool IsHeld(BaseObject owner) => false;

    /// <summary>Stopped time doesn't hold him, and what he does is seen.</summary>
    public virtual bool GoesOnInStoppedTime(BaseObject owner) => false;

    /// <summary>What hangs on him ends.</summary>
    public virtual bool IsGone(BaseObject owner) => false;

    /// <summary>Hardly anything of him is seen.</summary>
    public virtual bool IsFaded(BaseObject owner) => false;

    /// <summary>Some effects are for one side only.</summary>
    public virtual bool Shows(BaseObject owner, FrameEventKeyEFCTData key) => true;
}
