/*
 * Builds a MachineText from markup: State elements become states, their children actions or Go
 * transitions. The constructor indexes the action classes by name, and Read then makes the states
 * in written order. For each attribute that says where an event leads, Lead invents an event name,
 * stores it as the action's value and adds the matching transition to the state, so the two always
 * agree. Targets in another action set are written with SetMark, and once all states are read,
 * Read adds a state for each that makes the change.
 */
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Reads state machines. An element in a state is an action class, its attributes are its fields. Where the event of a condition leads
/// stands beside it:
/// <c>go="Blow2"</c> is a state, <c>set="DIE 2"</c> another action set and its entry. With two events they are told apart by the ends of
/// their names:
/// <c>eventNameOK</c> has <c>goOK</c> and <c>setOK</c>.
/// </summary>
sealed class MachineReader
{
    readonly Problems problems;
    readonly FieldReader fields;
    /// <summary>
    /// Classes of the same short name in different namespaces share an entry. Action accepts a tag
    /// only if its list holds exactly one.
    /// </summary>
    readonly Dictionary<string, List<Type>> actions = [];

    public MachineReader(Problems problems)
    {
        this.problems = problems;
        fields = new FieldReader(problems);
        GameClasses.Load();
        foreach (var type in ActionTypes.All)
            if (actions.TryGetValue(type.Name, out var types))
                types.Add(type);
            else
                actions[type.Name] = [type];
    }

    /// <param name="source">With everything written out.</param>
    public MachineText Read(Markup source)
    {
        var machine = new MachineText(source.Text("name") ?? "", source.Place);
        if (machine.Name == "")
            problems.Add(source.Place, "machine", "a Machine needs a name");
        // A child that is no named State, or repeats a name, is told and left out; of two states
        // with one name the first stays.
        foreach (var child in source.Children)
            if (child.Tag != "State" || child.Text("name") is not { Length: > 0 } name)
                problems.Add(child.Place, "machine", "a Machine holds <State name=\"...\">");
            else if (machine.State(name) is { } other)
                problems.Add(child.Place, "machine", $"{machine.Name} has two states {name}; the other: {other.Place}");
            else
                machine.States.Add(State(machine, name, child));
        // What leads to another set became a state of its own, behind all others.
        foreach (var state in machine.States.ToArray())
            foreach (var (_, to, place) in state.Go)
                if (to.StartsWith(SetMark) && machine.State(to) is null)
                    machine.States.Add(ChangeOfSet(to, place));
        return machine;
    }

    /// <summary>
    /// Begins both the target of a transition and the name of the state made for it, such as "set
    /// DIE 2". Two transitions to the same target therefore share one state.
    /// </summary>
    const string SetMark = "set ";

    StateText State(MachineText machine, string name, Markup source)
    {
        var state = new StateText(name, source.Place) { Then = source.Text("then"), Loops = source.Text("loop") == "yes" };
        // Entries are parted by spaces and get the prefix, so "1 2" gives two events. Events in
        // "on" are parted by commas and taken as written, so they may hold spaces.
        foreach (var written in source.Attributes)
            if (written.Name is "entry")
                state.On.AddRange(written.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                    .Select(static entry => GameConst.ActionSetEntryEventNamePrefix + entry));
            else if (written.Name is "on")
                state.On.AddRange(written.Text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
            else if (written.Name is not ("name" or "then" or "loop"))
                problems.Add(written.Place, "field",
                    $"a State has no '{written.Name}'{Problems.Suggest(written.Name, ["name", "entry", "on", "then", "loop"])}");
        foreach (var child in source.Children)
            if (child.Tag == "Go")
                state.Go.Add((child.Text("on") ?? "", child.Text("to") ?? "", child.Place));
            else if (Action(state, child) is { } action)
                state.Actions.Add(action);
        return state;
    }

    ActionText? Action(StateText state, Markup source)
    {
        // The pattern wants a list of exactly one type, so an unknown tag and an ambiguous one
        // both end here.
        if (actions.GetValueOrDefault(source.Tag) is not [var type])
        {
            problems.Add(source.Place, "machine", $"there is no action {source.Tag}{Problems.Suggest(source.Tag, actions.Keys)}");
            return null;
        }
        var authored = AuthoredClass.Of(type);
        var events = authored.Members.Where(static member => member.Mark.Event).ToList();
        // Pairs each event member with the attribute names that may lead it. They are passed to
        // the field reader as others, or it would tell them as unknown fields.
        var leads = events.SelectMany(member => Twins(member, events.Count == 1).Select(twin => (member, twin))).ToList();
        var values = fields.Read(authored, source, leads.Select(static lead => lead.twin));
        // Runs after the plain fields, so a lead replaces an event name that was written directly.
        foreach (var (member, twin) in leads)
            if (source[twin] is { } written)
                values[member] = Lead(state, member, written, isSet: twin.StartsWith("set", StringComparison.Ordinal));
        return new ActionText(type, source, values);
    }

    /// <summary>The attributes that say where an event leads.</summary>
    static IEnumerable<string> Twins(AuthoredMember member, bool isOnly)
    {
        // What is left of the name tells events apart: "eventNameOK" gives "OK", and so goOK and
        // setOK. The plural has to go first, or its "s" would remain. A bare "eventName" leaves
        // nothing and gives go and set.
        string end = member.Name.Replace("eventNames", "").Replace("eventName", "").Replace("EventName", "").Replace("Event", "")
            .Replace("store", "");
        end = end == "" ? "" : char.ToUpperInvariant(end[0]) + end[1..];
        // The only event of an action may use the short go and set even if its name leaves an
        // ending.
        return isOnly && end != "" ? ["go", "set", "go" + end, "set" + end] : ["go" + end, "set" + end];
    }

    /// <summary>Gives the event a name of its own in this state, and says where it leads.</summary>
    object Lead(StateText state, AuthoredMember member, MarkupValue written, bool isSet)
    {
        // Several states are parted by spaces, several sets by commas, since a set and its entry
        // already have a space between them: "DIE 2, RUN" is two targets. ToList makes the
        // transitions at once and not when the value is first read.
        if (member.Item is not null)
            return written.Text.Split(isSet ? ',' : ' ', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
                .Select(object? (target) => Add(target)).ToList();
        return Add(written.Text.Trim());

        string Add(string target)
        {
            // The count grows with each transition, so the name is new within the state: the third
            // one of Blow1 is "Blow1.3". Go elements read earlier count as well.
            string name = $"{state.Name}.{state.Go.Count + 1}";
            state.Go.Add((name, isSet ? SetMark + target : target, written.Place));
            return name;
        }
    }

    StateText ChangeOfSet(string name, Place place)
    {
        // "set DIE 2" gives the set DIE and the entry 2; further words are ignored. Without a
        // second word the entry field is left out of the values.
        string[] words = name[SetMark.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Made as if it had been written, so the field reader parses it like any other action and
        // problems point to the attribute that led here.
        var source = new Markup(nameof(DoChangeActionSet), place);
        source.Attributes.Add(new MarkupValue(nameof(DoChangeActionSet.actionSetId), words.FirstOrDefault() ?? "", place));
        if (words.Length > 1)
            source.Attributes.Add(new MarkupValue(nameof(DoChangeActionSet.actionSetEntryId), words[1], place));
        var state = new StateText(name, place);
        state.Actions.Add(new ActionText(typeof(DoChangeActionSet), source,
            fields.Read(AuthoredClass.Of(typeof(DoChangeActionSet)), source)));
        return state;
    }
}
