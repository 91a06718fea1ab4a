using Qov.Engine;

namespace Qov.Content;

/// <summary>An action of a state, with what its text says.</summary>
sealed record ActionText(Type Type, Markup Source, Dictionary<AuthoredMember, object?> Values)
{
    public bool Is(Type type) => type.IsAssignableFrom(Type);

    /// <summary>A member's value as the game will have it.</summary>
    public object? ValueOf(AuthoredMember member) =>
        Values.TryGetValue(member, out object? value) ? value : member.ValueIn(Activator.CreateInstance(Type)!);
}

sealed record StateText(string Name, Place Place)
{
    public List<ActionText> Actions { get; } = [];

    /// <summary>Events that lead here from any state.</summary>
    public List<string> On { get; } = [];

    /// <summary>Events that lead from here, each with its state and where that stands.</summary>
    public List<(string Event, string To, Place Place)> Go { get; } = [];

    public string? Then { get; init; }

    /// <summary>It is meant to last.</summary>
    public bool Loops { get; init; }
}

/// <summary>A state machine as it was written.</summary>
sealed record MachineText(string Name, Place Place)
{
    public List<StateText> States { get; } = [];

    public StateText? State(string name) => States.Find(state => state.Name == name);

    /// <summary>Where an event leads from a state; null if nowhere.</summary>
    public StateText? After(StateText from, string happening) =>
        from.Go.Find(go => go.Event == happening) is { To: { } to } ? State(to) : States.Find(state => state.On.Contains(happening))
            ?? State(happening);

    /// <summary>The form that the client's <see cref="MachineFile"/> reads.</summary>
    /// <param name="machines">Each with the name that the game knows it by.</param>
    public static byte[] Write(IReadOnlyCollection<(string Name, MachineText Machine)> machines)
    {
        var file = new MemberWriter();
        Many(machines, machine =>
        {
            Word(machine.Name);
            Many(machine.Machine.States, state =>
            {
                Word(state.Name);
                Many(state.Actions, action =>
                    file.Members(action.Type, [.. action.Values.Select(static pair => (pair.Key, pair.Value))], withShape: true));
                Many(state.On, Word);
                Many(state.Go, go =>
                {
                    Word(go.Event);
                    Word(go.To);
                });
                Word(state.Then ?? "");
            });
        });
        return file.Finish(MachineFile.Mark);

        void Word(string text) => file.Count(file.Number(text));

        void Many<T>(IReadOnlyCollection<T> items, Action<T> write)
        {
            file.Count(items.Count);
            foreach (var item in items)
                write(item);
        }
    }
}
