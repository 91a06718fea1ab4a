/*
 * Follows a machine's states without running it and reports what it finds. Run first checks each
 * state by itself, then walks from each entry with Reach, which asks Sent for the events that a
 * state may raise and machine.After for where they lead. Conditions aren't evaluated, so the walk
 * shows what could happen, not what will.
 */
using System.Reflection;
using GwSystem.GwMotora;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Looks in a state machine for what would stop a battle without a word.</summary>
sealed class MachineCheck(Problems problems)
{
    /// <param name="mustEnd">Each entry has to come to an end; otherwise its states may simply last.</param>
    public void Run(MachineText machine, bool mustEnd)
    {
        foreach (var state in machine.States)
            Check(machine, state);
        // The first state serves as entry below, so there has to be one.
        if (machine.States.Count == 0)
            return;
        var reached = new HashSet<StateText>();
        // States with On are the entries; where none has it, the machine begins in its first
        // state.
        foreach (var entry in machine.States.Where(state => state.On.Count > 0).DefaultIfEmpty(machine.States[0]))
        {
            var from = Reach(machine, entry);
            reached.UnionWith(from);
            // One ending state within reach is enough; whether each branch gets there isn't asked.
            // A loop counts as an ending.
            if (mustEnd && !from.Any(static state => state.Loops || state.Actions.Exists(Ends)))
                problems.Add(entry.Place, "machine",
                    $"from {entry.Name} the set {machine.Name} never ends: no other set, no {nameof(DoRetireCharacter)}, no loop=\"yes\" is reached");
        }
        // A state outside the walk is still accepted if its name is among the events that some
        // state sends.
        foreach (var state in machine.States)
            if (!reached.Contains(state) && !machine.States.Exists(other => Sent(other).Contains(state.Name)))
                problems.Add(state.Place, "machine", $"nothing leads to the state {state.Name} of {machine.Name}");
    }

    void Check(MachineText machine, StateText state)
    {
        bool hasConditions = state.Actions.Exists(static action => action.Is(typeof(FsmEventFireAction)));
        if (state.Then is { } then && machine.State(then) is null)
            Unknown(then, state.Place);
        if (state.Then is not null && hasConditions)
            problems.Add(state.Place, "machine", $"{state.Name} has conditions, so it is never finished and 'then' never comes");
        foreach (var (_, to, place) in state.Go)
            if (machine.State(to) is null)
                Unknown(to, place);
        // Only single events are tested here, and an empty one is allowed.
        foreach (var action in state.Actions)
            foreach (var member in AuthoredClass.Of(action.Type).Members.Where(static member => member.Mark.Event))
                if (action.ValueOf(member) is string { Length: > 0 } happening && machine.After(state, happening) is null)
                    problems.Add(action.Source.Place, "machine",
                        $"{action.Source.Tag} sends \"{happening}\", which leads nowhere: write go=\"State\" or set=\"SET\"");
        // Any one of these is a way out or a reason to stay: Then, a loop, conditions, a Go, or an
        // action that ends the set.
        if (state.Then is null && !state.Loops && !hasConditions && state.Go.Count == 0 && !state.Actions.Exists(Ends))
            problems.Add(state.Place, "machine", $"{state.Name} leads nowhere: nothing ends it");

        void Unknown(string name, Place place) =>
            problems.Add(place, "machine",
                $"{machine.Name} has no state '{name}'{Problems.Suggest(name, machine.States.Select(static other => other.Name))}");
    }

    /// <summary>All states that one can come to.</summary>
    static HashSet<StateText> Reach(MachineText machine, StateText from)
    {
        // Adding to the set also tells whether a state is new. Each state is queued once, so
        // circles in the machine come to an end; the start itself belongs to the result.
        var found = new HashSet<StateText> { from };
        var open = new Queue<StateText>(found);
        while (open.TryDequeue(out var state))
            foreach (string happening in Sent(state).Concat(state.Go.Select(static go => go.Event)))
                if (machine.After(state, happening) is { } next && found.Add(next))
                    open.Enqueue(next);
        return found;
    }

    /// <summary>The events that a state's actions may send.</summary>
    static IEnumerable<string> Sent(StateText state)
    {
        // The name of the next state is passed on like an event.
        if (state.Then is not null)
            yield return state.Then;
        foreach (var action in state.Actions)
        {
            foreach (var member in AuthoredClass.Of(action.Type).Members.Where(static member => member.Mark.Event))
                if (action.ValueOf(member) is string happening)
                    yield return happening;
                else if (action.ValueOf(member) is IEnumerable<object?> several)
                    foreach (object? one in several)
                        yield return (string)one!;
            // SkillCondition's skill events are added by number, the last id included: 7 gives
            // "DoSkill07", unless it is the id of an extended skill, which has its own name.
            if (action.Is(typeof(SkillCondition)))
                for (int id = 1; id <= GameConst.ExtendSkillIdEnd; id++)
                    yield return GameConst.IsExtendSkillId(id) ? GameConst.GetExtendSkillEventName(id) : $"DoSkill{id:00}";
        }
    }

    /// <summary>
    /// Base classes are searched for the mark as well.
    /// </summary>
    static bool Ends(ActionText action) => action.Type.GetCustomAttribute<EndsActionSetAttribute>(true) is not null;
}
