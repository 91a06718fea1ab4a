/*
 * Checks a finished MachineText and reports to Problems without changing the machine. Run first
 * looks at each state by itself, then follows events from the entries to find states that are
 * never reached or entries that never end, and last compares variables and events across the whole
 * machine. Sent lists what a state may send and MachineText.After says where an event leads; the
 * searches rest on these two, so a new way to send or to lead has to be added there.
 */
using System.Reflection;
using GwSystem.GwMotora;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Looks in a state machine for what would stop a battle without a word.</summary>
sealed class MachineCheck(Problems problems)
{
    /// <param name="end">What each entry has to come to, for the message if it doesn't; null for machines that may simply last.</param>
    /// <param name="heard">Events that the game sends to such machines, beside those that begin a set.</param>
    public void Run(MachineText machine, string? end, params string[] heard)
    {
        foreach (var state in machine.States)
            Check(machine, state);
        if (machine.States.Count == 0)
            return;
        // States with events in On are the entries. If there are none, the first state is taken as
        // the only one, which is why an empty machine has to return before this.
        var reached = new HashSet<StateText>();
        foreach (var entry in machine.States.Where(state => state.On.Count > 0).DefaultIfEmpty(machine.States[0]))
        {
            var from = Reach(machine, entry);
            reached.UnionWith(from);
            // One state within reach that loops or ends is enough. This does not show that every
            // path from the entry comes to it.
            if (end is not null && !from.Any(static state => state.Loops || state.Actions.Exists(Ends)))
                problems.Add(entry.Place, "machine", $"from {entry.Name} {machine.Name} never ends: {end} is reached");
        }
        // A state out of reach still passes if some state sends its name, because After takes an
        // event for a state name when nothing else matches.
        foreach (var state in machine.States)
            if (!reached.Contains(state) && !machine.States.Exists(other => Sent(other).Contains(state.Name)))
                problems.Add(state.Place, "machine", $"nothing leads to the state {state.Name} of {machine.Name}");
        CheckVariables(machine);
        CheckHeard(machine, heard);
    }

    /// <summary>Whatever an event leads to has to be sent by somebody.</summary>
    void CheckHeard(MachineText machine, string[] heard)
    {
        // Then counts as sent too, since Sent yields it. Events with the entry prefix are passed
        // over below, as they begin a set from outside the machine.
        var sent = machine.States.SelectMany(Sent).Concat(heard).ToHashSet();
        foreach (var state in machine.States)
            foreach (var (happening, place) in
                state.On.Select(on => (on, state.Place)).Concat(state.Go.Select(static go => (go.Event, go.Place))))
                if (!sent.Contains(happening) && !happening.StartsWith(GameConst.ActionSetEntryEventNamePrefix, StringComparison.Ordinal))
                    problems.Add(place, "machine", $"nothing sends \"{happening}\"{Problems.Suggest(happening, sent)}");
    }

    /// <summary>A variable that is read has to be set, and as the same kind of value.</summary>
    void CheckVariables(MachineText machine)
    {
        var actions = machine.States.SelectMany(static state => state.Actions).ToList();
        // Several actions may carry a mark for the same variable. Only the first is kept, as
        // ToDictionary throws on a repeated name.
        var set = actions.SelectMany(static action => action.Type.GetCustomAttributes<SetsAttribute>(true))
            .DistinctBy(static mark => mark.Name).ToDictionary(static mark => mark.Name, static mark => mark.Type);
        // A use is text such as "$hp" in a member of generic type; a lone "$" is none. The type
        // argument of the member is the kind of value the variable has to hold.
        var used = actions
            .SelectMany(static action => action.Values, static (action, value) => (action, member: value.Key, name: value.Value as string))
            .Where(static use => use.name is ['$', _, ..] && use.member.Type.IsGenericType).ToList();
        // Setters are gathered from all states before any use is judged, so the order of states
        // does not matter. TryAdd keeps the type that came first, and the name is stored without
        // its "$".
        foreach (var (_, member, name) in used)
            if (member.Mark.Sets)
                set.TryAdd(name![1..], member.Type.GetGenericArguments()[0]);
        // Setters are gone through here as well, so one that disagrees with the type noted first
        // is told like a reader.
        foreach (var (action, member, name) in used)
        {
            var place = action.Source[member.Name]?.Place ?? action.Source.Place;
            var type = member.Type.GetGenericArguments()[0];
            if (!set.TryGetValue(name![1..], out var there))
                problems.Add(place, "machine", $"nothing sets the variable {name}{Problems.Suggest(name[1..], set.Keys)}");
            else if (there != type)
                problems.Add(place, "machine", $"{name} is a {there.Name}, and {member.Name} wants a {type.Name}");
        }
    }

    void Check(MachineText machine, StateText state)
    {
        bool hasConditions = state.Actions.Exists(Lasts);
        if (state.Then is { } then && machine.State(then) is null)
            Unknown(then, state.Place);
        // All is true for an empty list, hence the test for conditions. One lasting action without
        // the mark is enough to give the state a way out.
        if (hasConditions && state.Actions.Where(Lasts).All(static action => PlacesWithout(action) is not null))
            problems.Add(state.Place, "machine",
                $"{state.Name} needs another way out: {PlacesWithout(state.Actions.First(Lasts))} none of its conditions ever holds");
        if (state.Then is not null && hasConditions)
            problems.Add(state.Place, "machine", $"{state.Name} has conditions, so it is never finished and 'then' never comes");
        foreach (var (_, to, place) in state.Go)
            if (machine.State(to) is null)
                Unknown(to, place);
        // ValueOf falls back on the default of the class, so an event that was never written is
        // checked too. Empty text means no event, and lists are not looked at here.
        foreach (var action in state.Actions)
            foreach (var member in AuthoredClass.Of(action.Type).Members.Where(static member => member.Mark.Event))
                if (action.ValueOf(member) is string { Length: > 0 } happening && machine.After(state, happening) is null)
                    problems.Add(action.Source.Place, "machine",
                        $"{action.Source.Tag} sends \"{happening}\", which leads nowhere: write go=\"State\" or set=\"SET\"");
        // Then, a loop, a condition, a Go or an ending action is each enough to pass; a state is
        // told only when it has none of the five.
        if (state.Then is null && !state.Loops && !hasConditions && state.Go.Count == 0 && !state.Actions.Exists(Ends))
            problems.Add(state.Place, "machine", $"{state.Name} leads nowhere: nothing ends it");

        void Unknown(string name, Place place) =>
            problems.Add(place, "machine",
                $"{machine.Name} has no state '{name}'{Problems.Suggest(name, machine.States.Select(static other => other.Name))}");
    }

    /// <summary>All states that one can come to.</summary>
    static HashSet<StateText> Reach(MachineText machine, StateText from)
    {
        // A search in widening steps. The set also remembers what was already queued, so machines
        // that run in circles come to an end.
        var found = new HashSet<StateText> { from };
        var open = new Queue<StateText>(found);
        // An event that After cannot place is passed over here; Check and CheckHeard tell such
        // things.
        while (open.TryDequeue(out var state))
            foreach (string happening in Sent(state).Concat(state.Go.Select(static go => go.Event)))
                if (machine.After(state, happening) is { } next && found.Add(next))
                    open.Enqueue(next);
        return found;
    }

    /// <summary>The events that a state's actions may send.</summary>
    static IEnumerable<string> Sent(StateText state)
    {
        // The name of the next state is yielded as an event, which After can resolve by its last
        // resort, the state name.
        if (state.Then is not null)
            yield return state.Then;
        foreach (var action in state.Actions)
        {
            foreach (string happening in action.Type.GetCustomAttribute<SendsAttribute>(true)?.Events ?? [])
                yield return happening;
            foreach (var member in AuthoredClass.Of(action.Type).Members.Where(static member => member.Mark.Event))
                if (action.ValueOf(member) is string happening)
                    yield return happening;
                else if (action.ValueOf(member) is IEnumerable<object?> several)
                    foreach (object? one in several)
                        yield return (string)one!;
        }
    }

    /// <summary>It waits for what it asks for, and is never finished.</summary>
    static bool Lasts(ActionText action) => action.Is(typeof(FsmEventFireAction))
        || action.Is(typeof(ILasting)) && Activator.CreateInstance(action.Type) is ILasting { Lasts: true };

    /// <summary>Where such a condition never holds; null if it may hold anywhere.</summary>
    static string? PlacesWithout(ActionText action) => action.Type.GetCustomAttribute<SometimesSilentAttribute>()?.Where;

    /// <summary>
    /// The mark also counts when a base class of the action carries it.
    /// </summary>
    static bool Ends(ActionText action) => action.Type.GetCustomAttribute<EndsActionSetAttribute>(true) is not null;
}
