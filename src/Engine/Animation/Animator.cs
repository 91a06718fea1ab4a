using System.Diagnostics.CodeAnalysis;

namespace Qov.Engine;

/// <summary>
/// Moves an object through named states. A trigger set in one frame reads as the current state in the next. Showing the object
/// begins anew: the first state, nothing triggered. Switching the component off keeps the pose.
/// </summary>
public sealed partial class Animator : Component
{
    /// <summary>Stands before a state's name in its full path.</summary>
    public const string LayerName = "Base Layer.";

    static readonly List<Animator?> running = [];

    readonly List<int> triggers = new(2);
    readonly Dictionary<int, int> numbers = [];
    AnimatorTemplate? template;
    AnimatorMachine? machine;
    AnimatorChannel[]? channels;
    AnimatorStep? step;
    double elapsed;
    int eventsDone;
    bool isMoving;

    /// <summary>Plays a sound of this name for an event; set by what knows the sounds.</summary>
    public static Action<SceneObject, string>? PlaySound { get; set; }

    [Authored]
    public AnimatorTemplate? Template
    {
        get => template;
        set
        {
            if (template == value)
                return;
            RestAll();
            template = value;
            machine = value is null ? null : value.Machine ??= new AnimatorMachine(value);
            channels = null;
            step = null;
            if (IsActive)
                Restart();
        }
    }

    [Authored] public float Speed { get; set; } = 1;

    // What plays

    /// <summary>False while it is hidden: then nothing plays, and no state can be read.</summary>
    [MemberNotNullWhen(true, nameof(step))]
    public bool IsInitialized => IsActive && step is not null;

    /// <summary>The current state; empty while nothing plays.</summary>
    public string StateName => IsInitialized ? step.State.Name : "";

    public int StateHash => IsInitialized ? step.Hash : 0;

    /// <summary>The hash of "Base Layer." and the name.</summary>
    public int StateFullHash => IsInitialized ? step.FullHash : 0;

    /// <summary>1 when it has played once through; grows on when it repeats or stays.</summary>
    public float NormalizedTime
    {
        get
        {
            if (!IsInitialized)
                return 0;
            return step.Time > 0 ? (float)(elapsed / step.Time) : 1;
        }
    }

    /// <summary>Seconds of one pass.</summary>
    public float StateLength => IsInitialized ? step.Time : 0;

    public bool Is(string state) => IsInitialized && step.State.Name == state;

    // What the game asks of it

    public static int Hash(string name) => NameHash.Of(name);

    /// <summary>Whether any of its states answers this trigger.</summary>
    public bool Knows(string trigger) => machine?.Knows(Hash(trigger)) == true;

    public void SetTrigger(string name)
    {
        if (!SetTrigger(Hash(name)) && template is not null)
            Log.Missing("animator trigger", $"{template}/{name}");
    }

    /// <summary>False if no state answers a trigger of this hash. One that can't be followed yet waits.</summary>
    public bool SetTrigger(int hash)
    {
        if (machine?.Knows(hash) != true)
            return false;
        if (Object.ActiveInHierarchy && !triggers.Contains(hash))
            triggers.Add(hash);
        return true;
    }

    public void ResetTrigger(string name) => triggers.Remove(Hash(name));
    public void ResetTriggers() => triggers.Clear();

    public void SetNumber(string name, int value) => numbers[Hash(name)] = value;
    public void SetBool(string name, bool value) => SetNumber(name, value ? 1 : 0);

    /// <summary>Enters a state at once, at a share of its way.</summary>
    public void Play(string state, float time = 0) => Play(Hash(state), time, state);

    public void Play(int state, float time = 0) => Play(state, time, null);

    void Play(int state, float time, string? name)
    {
        if (machine?.Step(state) is { } next)
        {
            Enter(next);
            elapsed = time * next.Time;
            eventsDone = next.EventsBefore(elapsed);
            Move();
        }
        else if (machine is not null)
            Log.Missing("animator state", $"{template}/{name ?? $"#{state}"}");
    }

    /// <summary>Goes on by some seconds now. With none, a waiting trigger takes effect.</summary>
    public void Advance(float seconds)
    {
        if (!IsInitialized || Follow() || seconds == 0)
            return;
        elapsed += seconds * Speed;
        if (!isMoving && !step.Loops)
            return;
        var current = step;
        Move();
        Raise();
        if (step != current || !IsInitialized || elapsed < step.Time || step.Loops)
            return;
        isMoving = false;
        if (step.Then is { } next)
            Enter(next);
    }

    // How it plays

    protected internal override void OnEnabled()
    {
        running.Add(this);
        if (step is null)
            Restart();
    }

    protected internal override void OnDisabled()
    {
        int at = running.IndexOf(this);
        if (at >= 0)
            running[at] = null;
        if (!Enabled || Object.ActiveInHierarchy)
            return; // only switched off: the pose stays
        RestAll();
        step = null;
        triggers.Clear();
        numbers.Clear();
    }

    void RestAll()
    {
        foreach (var channel in channels ?? [])
            channel.Rest();
    }

    /// <summary>Copies begin at rest, whatever this does to their originals at the moment.</summary>
    internal void RestCopies(SceneCopy copy)
    {
        foreach (var channel in channels ?? [])
            channel.RestCopy(copy);
    }

    void Restart()
    {
        if (machine is not { Steps.Length: > 0 })
            return;
        Prepare();
        Enter(machine.Steps[0]);
    }

    /// <summary>Finds what it moves. It does so itself when it first plays; in a fight that is too late.</summary>
    public void Prepare()
    {
        if (machine is not null)
            channels ??= [.. machine.Channels.Select(channel => new AnimatorChannel(FindPart(channel.Part), channel.Property))];
    }

    SceneObject FindPart(string part)
    {
        if (part.Length == 0)
            return Object;
        if ((part.Contains('/') ? Object.Find(part) : Object.FindDeep(part)) is { } found)
            return found;
        Log.Missing("animator part", $"{template}/{part}");
        return new SceneObject(part, scene: new Scene("nowhere"));
    }

    void Enter(AnimatorStep next)
    {
        step = next;
        elapsed = 0;
        eventsDone = 0;
        isMoving = true;
        for (int i = 0; i < channels!.Length; i++)
            channels[i].Begin(next.Tracks[i]);
        Move();
    }

    /// <summary>Follows a waiting trigger, or a rule on a number. True if that led to a state.</summary>
    bool Follow()
    {
        for (int i = 0; i < triggers.Count; i++)
            if (machine!.After(triggers[i], step!) is { } next)
            {
                triggers.RemoveAt(i);
                Enter(next);
                return true;
            }
        foreach (var (rule, parameter, to) in step!.Go)
            if (to != step && Holds(rule, numbers.GetValueOrDefault(parameter)))
            {
                Enter(to);
                return true;
            }
        return false;
    }

    static bool Holds(AnimatorGo rule, int value) => rule.Test switch
    {
        AnimatorTest.Equal => value == rule.Value,
        AnimatorTest.NotEqual => value != rule.Value,
        AnimatorTest.Greater => value > rule.Value,
        _ => value < rule.Value,
    };

    void Move()
    {
        double passes = step!.Time > 0 ? elapsed / step.Time : 1;
        float once = (float)Math.Min(1, passes), time = step.Loops ? (float)(passes % 1) : once;
        for (int i = 0; i < channels!.Length; i++)
            if (step.Tracks[i] is { } track)
                channels[i].Move(track, time, once);
    }

    /// <summary>Raises the events that the way has passed, in every pass anew.</summary>
    void Raise()
    {
        var current = step!;
        int count = current.Events.Length;
        while (count > 0 && IsInitialized && step == current && (current.Loops || eventsDone < count))
        {
            var e = current.Events[eventsDone % count];
            if (elapsed < current.TimeOf(e) + eventsDone / count * (double)current.Time)
                return;
            eventsDone++;
            if (e.Sound.Length > 0)
                PlaySound?.Invoke(Object, e.Sound);
            if (e.Call.Length > 0)
                Call(e.Call);
        }
    }

    void Call(string operation)
    {
        for (var item = Object; item is not null; item = item.Parent)
            if (item.Call(operation))
                return;
        Log.Missing("operation for an animator", $"{template}/{operation}");
    }

    internal static void AdvanceAll()
    {
        running.RemoveAll(static item => item is null);
        int count = running.Count;
        for (int i = 0; i < count; i++)
            if (running[i] is { } item)
                Guard(item, item.Object.Area is null ? Clock.Delta : Clock.RealDelta);
    }

    /// <summary>For the triggers that were set since: the next frame is to read their states.</summary>
    internal static void FollowAll()
    {
        for (int i = 0; i < running.Count; i++)
            if (running[i] is { triggers.Count: > 0 } item)
                Guard(item, 0);
    }

    static void Guard(Animator item, float seconds)
    {
        try
        {
            item.Advance(seconds);
        }
        catch (Exception error)
        {
            Log.Error(item.Path, error);
        }
    }

    internal static void Reset()
    {
        running.Clear();
        PlaySound = null;
    }
}
