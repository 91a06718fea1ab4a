namespace Qov.Engine;

/// <summary>A state: what it does, in this order, and what leads to it and away.</summary>
public sealed record MachineState(string Name, params StateAction[] Actions)
{
    /// <summary>Events that lead here from any state, beside the one of its own name. A first state that has some waits for them.</summary>
    public string[] On { get; init; } = [];

    /// <summary>Where events lead from here; these come before <see cref="On"/>.</summary>
    public MachineGo[] Go { get; init; } = [];

    /// <summary>The state that follows when all actions are finished.</summary>
    public string? Then { get; init; }
}

/// <summary>Where an event leads from one state.</summary>
public readonly record struct MachineGo(string Event, string To);

/// <summary>
/// A state machine as it was written, for any number of <see cref="StateMachine"/>s. It lends them the actions that they run and
/// takes them back, so that changing machines costs no memory.
/// </summary>
public sealed class MachineTemplate
{
    readonly Dictionary<string, int> answers = [];
    readonly Dictionary<string, int>[] ways;
    readonly int[] next;
    readonly Stack<StateAction[][]> spare = [];
    int made;

    public MachineTemplate(string name, params MachineState[] states)
    {
        Name = name;
        States = states;
        var numbers = new Dictionary<string, int>();
        for (int i = 0; i < states.Length; i++)
            numbers.TryAdd(states[i].Name, i);
        for (int i = 0; i < states.Length; i++)
            foreach (string happening in states[i].On)
                answers.TryAdd(happening, i);
        foreach (var (state, number) in numbers)
            answers.TryAdd(state, number);
        ways = [.. states.Select(state => state.Go.DistinctBy(static go => go.Event)
            .ToDictionary(static go => go.Event, go => Number(go.To)))];
        next = [.. states.Select(state => state.Then is null ? -1 : Number(state.Then))];

        int Number(string state)
        {
            if (numbers.TryGetValue(state, out int number))
                return number;
            Log.Missing("state", $"{name}/{state}");
            return -1;
        }
    }

    public string Name { get; }
    public MachineState[] States { get; }

    /// <summary>Where an event leads, -1 if nowhere.</summary>
    internal int After(string happening, int state)
    {
        if (state >= 0 && ways[state].TryGetValue(happening, out int way))
            return way;
        return answers.GetValueOrDefault(happening, -1);
    }

    /// <summary>What follows a finished state, -1 if nothing.</summary>
    internal int Then(int state) => next[state];

    /// <summary>The actions of all states, as they were written.</summary>
    internal StateAction[][] Lend()
    {
        return spare.TryPop(out var actions) ? actions : Make();
    }

    /// <summary>From now on so many can run at the same time, and nothing has to be made for them.</summary>
    public void Prepare(int machines)
    {
        while (made < machines)
            spare.Push(Make());
    }

    StateAction[][] Make()
    {
        made++;
        spare.EnsureCapacity(made); // to take them back takes no memory
        var actions = Array.ConvertAll(States,
            static state => Array.ConvertAll(state.Actions, static action => ActionTypes.Create(action.GetType())));
        Renew(actions);
        return actions;
    }

    /// <summary>They forget whom they served: else he would stay for as long as they do.</summary>
    internal void TakeBack(StateAction[][] actions)
    {
        Renew(actions);
        spare.Push(actions);
    }

    void Renew(StateAction[][] actions)
    {
        for (int state = 0; state < actions.Length; state++)
            for (int i = 0; i < actions[state].Length; i++)
                actions[state][i].Renew(States[state].Actions[i]);
    }

    public override string ToString() => Name;
}
