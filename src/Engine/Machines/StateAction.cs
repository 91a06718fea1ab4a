using System.ComponentModel;

namespace Qov.Engine;

/// <summary>
/// What a state of a <see cref="StateMachine"/> does: a few authored fields and the hooks that it needs. Each time its template is
/// installed it is as it was written, but for its <c>readonly</c> fields.
/// </summary>
public abstract partial class StateAction
{
    StateMachine? machine;

    /// <summary>One that is off is passed over.</summary>
    [Authored] public bool Enabled { get; set; } = true;

    public StateMachine Machine => machine ?? throw new InvalidOperationException($"{GetType().Name} belongs to no machine");

    /// <summary>The object that the machine sits on.</summary>
    public SceneObject Object => Machine.Object;

    /// <summary>It gets no more updates in this state. When all actions are finished, the state's <c>then</c> follows.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>Its state was entered and not left yet.</summary>
    internal bool IsEntered { get; private set; }

    internal bool IsBusy => Enabled && IsEntered && !IsFinished;

    public void Finish() => IsFinished = true;

    /// <summary>The template was installed; no state has been entered yet.</summary>
    protected internal virtual void OnSetup() { }

    protected internal virtual void OnEnter() { }
    protected internal virtual void OnUpdate() { }

    /// <summary>After all updates of the frame.</summary>
    protected internal virtual void OnLateUpdate() { }

    /// <summary>Runs if <see cref="OnEnter"/> has run.</summary>
    protected internal virtual void OnExit() { }

    internal void Setup(StateMachine owner)
    {
        machine = owner;
        OnSetup();
    }

    internal void Enter()
    {
        IsEntered = true;
        IsFinished = false;
        OnEnter();
    }

    internal void Exit()
    {
        IsEntered = false;
        OnExit();
    }

    /// <summary>Takes over all that isn't <c>readonly</c> from another one of this class. Written by the generator.</summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    public virtual void Renew(StateAction from)
    {
        machine = null;
        Enabled = from.Enabled;
        IsFinished = false;
        IsEntered = false;
    }
}

/// <summary>Which classes of actions there are. The generator adds those of every assembly when it is first used.</summary>
public static class ActionTypes
{
    static readonly Dictionary<string, Func<StateAction>> byName = [];
    static readonly Dictionary<Type, Func<StateAction>> byType = [];

    public static IEnumerable<Type> All => byType.Keys;

    public static void Add(Type type, Func<StateAction> create) => byName[type.FullName!] = byType[type] = create;

    /// <summary>A new action of the class of this full name, or null.</summary>
    public static StateAction? Create(string name) => byName.GetValueOrDefault(name)?.Invoke();

    internal static StateAction Create(Type type) =>
        byType.TryGetValue(type, out var create) ? create()
            : throw new InvalidOperationException(
                $"{type} is not registered: it needs a constructor without parameters, and its project the generator");
}
