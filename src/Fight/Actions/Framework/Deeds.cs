namespace Qov;

/// <summary>What one battle does for an action that both know.</summary>
/// <param name="Act">When its moment has come.</param>
/// <param name="Step">In each frame, if it asks for that.</param>
/// <param name="Leave">When its state ends.</param>
public readonly record struct Deed(Action<GameAction, IFighter>? Act, Action<GameAction, IFighter>? Step,
    Action<GameAction, IFighter>? Leave);

/// <summary>
/// Actions that both battles know have their fields and their moment in this room. What happens then stands in each battle's own: it fills
/// such a list, and its fighters bring it along.
/// </summary>
public abstract class Deeds
{
    /// <summary>More than there are actions: one that is first asked for in a fight takes no memory.</summary>
    const int MostActions = 512;

    protected Dictionary<Type, Deed> ByAction { get; } = new(MostActions);

    /// <summary>That of its class, or of the next one above it that has some.</summary>
    public Deed Of(Type action)
    {
        if (ByAction.TryGetValue(action, out var known))
            return known;
        return ByAction[action] = action.BaseType is { } parent && parent != typeof(GameAction) ? Of(parent) : default;
    }
}

public sealed class Deeds<TFighter> : Deeds where TFighter : class, IFighter
{
    public Deeds<TFighter> Add<TAction>(Action<TAction, TFighter>? act, Action<TAction, TFighter>? step = null,
        Action<TAction, TFighter>? leave = null) where TAction : GameAction
    {
        ByAction[typeof(TAction)] = new(Any(act), Any(step), Any(leave));
        return this;
    }

    static Action<GameAction, IFighter>? Any<TAction>(Action<TAction, TFighter>? deed) where TAction : GameAction =>
        deed is null ? null : (action, fighter) => deed((TAction)action, (TFighter)fighter);
}
