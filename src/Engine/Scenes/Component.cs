using System.Collections;

namespace Qov.Engine;

/// <summary>The number that orders components of a class in each round of per-frame hooks; lower goes first, 0 is the root's.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int number) : Attribute
{
    public int Number { get; } = number;
}

/// <summary>Behaviour of a scene object. Override only the hooks that you need: the others cost nothing.</summary>
public abstract partial class Component : EngineObject
{
    SceneObject? owner;
    bool enabled = true;

    /// <summary>The scene object that it sits on.</summary>
    public SceneObject Object => owner ?? throw new InvalidOperationException($"{GetType().Name} has no object yet");

    /// <summary>Its own switch: a component that is off gets no per-frame hooks.</summary>
    [Authored]
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (owner is { ActiveInHierarchy: true })
                Hooks.Switch(this);
        }
    }

    /// <summary>Switched on, on a visible object, and not destroyed.</summary>
    public bool IsActive => enabled && !IsDestroyed && owner is { ActiveInHierarchy: true };

    /// <summary>Where it stands, for the log.</summary>
    public string Path => owner is null ? GetType().Name : $"{owner.Path}<{GetType().Name}>";

    internal HookState State;

    internal void Attach(SceneObject item) => owner = item;

    /// <summary>Runs inside the call that makes it, after all the components of its template were made and wired.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>Runs once, before the first per-frame hook, when the object is first active.</summary>
    protected internal virtual void OnFirstFrame() { }

    protected internal virtual void OnFrame() { }

    /// <summary>Runs after all frame hooks, routines and animators.</summary>
    protected internal virtual void OnFrameEnd() { }

    /// <summary>Runs once for every fixed step of game time.</summary>
    protected internal virtual void OnFixedStep() { }

    protected internal virtual void OnEnabled() { }
    protected internal virtual void OnDisabled() { }

    /// <summary>Runs at the end of the frame in which it was destroyed, while the object can still be looked up.</summary>
    protected internal virtual void OnDestroyed() { }

    /// <summary>The window was minimised (true) or is back (false).</summary>
    protected internal virtual void OnAppPause(bool paused) { }

    protected internal virtual void OnAppQuit() { }

    /// <summary>Starts a routine. It runs to its first wait inside this call, and ends when its object is hidden or destroyed.</summary>
    public Routine Start(IEnumerator steps) => Routines.Start(this, steps);

    /// <summary>Ends all routines that were started on this component, or those of one name.</summary>
    public void StopRoutines(string? name = null) => Routines.Stop(this, name);

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Destroys this component alone.</summary>
    public override void Destroy() => Hooks.Doom(this);

    internal void MarkDestroyed() => IsDestroyed = true;

    /// <summary>Runs the operation of this name if the class marked one for it. Written by the generator.</summary>
    public virtual bool Call(string operation, object? argument = null) => false;

    public override string ToString() => Path;
}
