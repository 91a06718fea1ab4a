namespace Qov.Engine;

/// <summary>
/// Runs a <see cref="MachineTemplate"/>: one state at a time, each a list of actions. Events are handled before
/// <see cref="SendEvent"/> returns; one that an action sends is handled when its hook has returned.
/// </summary>
[Order(30)]
public partial class StateMachine : Component
{
    const int MostChanges = 100;

    readonly Dictionary<string, IVariable> variables = [];
    MachineTemplate? template;
    StateAction[][]? actions;
    int active = -1, wanted = -1, changes;
    long changesFrame;
    bool isInHook, isLeaving;

    /// <summary>For the log and the bench, where an object has several.</summary>
    [Authored] public string Label { get; set; } = "";

    /// <summary>Off: it stands where it is, but hears events.</summary>
    [Authored] public bool Runs { get; set; } = true;

    public MachineTemplate? Template => template;

    /// <summary>Null while it waits for its first event.</summary>
    public string? ActiveState => active < 0 ? null : template!.States[active].Name;

    /// <summary>Seconds since the state was entered.</summary>
    public float StateSeconds { get; private set; }

    public ReadOnlySpan<StateAction> ActiveActions => active < 0 ? [] : actions![active];

    /// <summary>
    /// Ends what runs and begins anew. An action may do that to its own machine; the exits of its state run inside this call, so it
    /// must be the last thing that its hook does.
    /// </summary>
    public void Install(MachineTemplate? next)
    {
        if (isLeaving)
            throw new InvalidOperationException($"{template} is being left: it can't be replaced in that moment");
        Leave();
        if (actions is not null && !isInHook) // else whoever runs the hook gives them back
            template!.TakeBack(actions);
        template = next;
        actions = next?.Lend();
        active = -1;
        wanted = -1;
        isInHook = false;
        foreach (var (_, variable) in variables)
            variable.Clear();
        if (next is null || actions is not { } mine)
            return;
        foreach (var state in mine)
            foreach (var action in state)
                if (!Run(action, static (action, machine) => action.Setup(machine)))
                    return; // it has brought another template
        if (wanted >= 0 || next.States is [{ On: [] }, ..])
            Change(wanted >= 0 ? wanted : 0);
    }

    /// <summary>The same template from its beginning.</summary>
    public void Reset() => Install(template);

    /// <returns>False if nothing answers to it.</returns>
    public bool SendEvent(string name)
    {
        if (template is null || isLeaving || template.After(name, active) is var target && target < 0)
            return false;
        if (!isInHook)
            Change(target);
        else if (wanted < 0) // the first counts
            wanted = target;
        return true;
    }

    /// <summary>A variable of this machine; it is there from its first use on, and empty in each new template.</summary>
    public ref T Variable<T>(string name)
    {
        if (!variables.TryGetValue(name, out var variable) || variable is not Box<T>)
            variables[name] = variable = Box<T>.Free.TryPop(out var free) ? free : new Box<T>();
        return ref ((Box<T>)variable).Value;
    }

    /// <summary>It will have so many variables.</summary>
    public void MakeRoom(int count) => variables.EnsureCapacity(count);

    /// <summary>So many variables of this type wait for machines that need them.</summary>
    public static void PrepareVariables<T>(int count)
    {
        Box<T>.Free.EnsureCapacity(count * 2);
        while (Box<T>.Free.Count < count)
            Box<T>.Free.Push(new Box<T>());
    }

    protected internal override void OnFrame()
    {
        if (!Runs || active < 0)
            return;
        StateSeconds += Clock.Delta;
        if (Each(static (action, _) => action.OnUpdate()) && Next() is var next && next >= 0)
            Change(next);
    }

    protected internal override void OnFrameEnd()
    {
        if (Runs && active >= 0 && Each(static (action, _) => action.OnLateUpdate()) && wanted >= 0)
            Change(wanted);
    }

    protected internal override void OnDestroyed()
    {
        Install(null);
        foreach (var (_, variable) in variables)
            variable.GiveBack();
        variables.Clear();
    }

    /// <summary>Runs a hook of all actions that still have something to do. False if the template has changed.</summary>
    bool Each(Action<StateAction, StateMachine> hook)
    {
        foreach (var action in actions![active])
            if (wanted >= 0)
                break;
            else if (action.IsBusy && !Run(action, hook))
                return false;
        return true;
    }

    /// <summary>Where the last hooks lead: an event's state, or the one that follows when all is done.</summary>
    int Next()
    {
        if (wanted >= 0)
            return wanted;
        int then = template!.Then(active);
        if (then < 0)
            return -1;
        foreach (var action in actions![active])
            if (action.IsBusy)
                return -1;
        return then;
    }

    void Change(int target)
    {
        while (target >= 0)
        {
            if (changesFrame != Clock.Frame)
            {
                changesFrame = Clock.Frame;
                changes = 0;
            }
            if (++changes > MostChanges)
            {
                if (changes == MostChanges + 1)
                    Log.Error($"{this}: {template} goes round and round, now from {ActiveState} to {template!.States[target].Name}");
                wanted = -1;
                return;
            }
            Leave();
            active = target;
            wanted = -1;
            StateSeconds = 0;
            foreach (var action in actions![active])
            {
                if (action.Enabled && !Run(action, static (action, _) => action.Enter()))
                    return;
                if (wanted >= 0)
                    break;
            }
            target = Next();
        }
    }

    /// <summary>Runs the exits of those that were entered. Nothing that they send is heard.</summary>
    void Leave()
    {
        if (active < 0)
            return;
        isLeaving = true;
        foreach (var action in actions![active])
            if (action.IsEntered)
                Guard(action, static (action, _) => action.Exit());
        isLeaving = false;
        active = -1;
    }

    /// <summary>False if the hook has brought another template: then nothing of the old one goes on.</summary>
    bool Run(StateAction action, Action<StateAction, StateMachine> hook)
    {
        var (from, lent) = (template!, actions!);
        isInHook = true;
        Guard(action, hook);
        if (actions == lent)
        {
            isInHook = false;
            return true;
        }
        from.TakeBack(lent);
        return false;
    }

    void Guard(StateAction action, Action<StateAction, StateMachine> hook)
    {
        try
        {
            hook(action, this);
        }
        catch (Exception error)
        {
            Log.Error($"{this}: {template}/{action.GetType().Name}", error);
        }
    }

    public override string ToString() => Label == "" ? Path : $"{Path} {Label}";

    interface IVariable
    {
        void Clear();
        void GiveBack();
    }

    sealed class Box<T> : IVariable
    {
        /// <summary>Of machines that have gone.</summary>
        public static readonly Stack<Box<T>> Free = [];

        public T Value = default!;

        public void Clear() => Value = default!;
        public void GiveBack() => Free.Push(this);
    }
}
