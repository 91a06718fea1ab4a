/*
 * Walks every node of the scene and fills the Values of its parts, member by member. Value is the
 * hub: what the text gives goes to Written, the rest to Found, and both branch into lists,
 * records, references and plain values. Items and Fill lead from there back to Value, so lists and
 * records can nest. A Frame travels along and tells where names are looked for and what messages
 * call the member. Trouble goes to the shared Problems, and the walk goes on with the next member.
 */
using Qov.Engine;

namespace Qov.Content;

/// <summary>Gives the authored members of all components their values: what the text says, and what their names find.</summary>
public sealed class Wiring(List<Node> roots, Problems problems)
{
    readonly NameSearch search = new(roots);

    public void Run()
    {
        foreach (var root in roots)
            Run(root);
    }

    void Run(Node node)
    {
        foreach (var part in node.Parts)
            Wire(part);
        foreach (var child in node.Children)
            Run(child);
    }

    void Wire(Part part)
    {
        // The setting stands on the node but counts for its first part alone, so a field of the
        // same name in a second part isn't excused by it.
        var absent = part.Node.Settings.TryGetValue("absent", out var names) && part == part.Node.Parts[0]
            ? names.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries) : [];
        foreach (string name in absent)
            if (part.Class.Member(name) is null)
                problems.Add(names.Place, "absent",
                    $"{part.Class.Name} has no field '{name}'{Problems.Suggest(name, part.Class.Members.Select(member => member.Name))}");
        foreach (var member in part.Class.Members)
        {
            // Being called absent only silences the report of a missing value. The search still
            // runs, so that a value that turns up after all is reported below; it stays in Values
            // nonetheless.
            bool mayBeAbsent = absent.Contains(member.Name, StringComparer.OrdinalIgnoreCase);
            var frame = new Frame(part.Node, part, member.Name, part.Place);
            part.Given.TryGetValue(member, out var given);
            object? value = Value(member, frame, given, part.Entries.GetValueOrDefault(member), isNeeded: !mayBeAbsent);
            if (value is not null)
                part.Values[member] = value;
            if (mayBeAbsent && value is not null)
                problems.Add(names.Place, "absent",
                    $"{part.Class.Name}.{member.Name} is called absent, but there is one: {Describe(value)}");
        }
    }

    /// <summary>From where a member is looked for, and how to speak of it.</summary>
    /// <param name="IsLoose">It is in a record without an object of its own: nothing there is found by its name alone.</param>
    readonly record struct Frame(Node Start, Part Owner, string Path, Place Place, bool IsLoose = false)
    {
        /// <summary>
        /// Path grows on the way down, by an index for a list item and a name for a record's field,
        /// as in "Door.slots[1].icon".
        /// </summary>
        public string Title => $"{Owner.Class.Name}.{Path}";
    }

    object? Value(AuthoredMember member, Frame frame, Value given, List<Entry>? entries, bool isNeeded)
    {
        // Both the caller and the member must call it needed: the caller can lift a need but can't
        // create one.
        isNeeded &= member.IsNeeded;
        object? value = given.Name is not null ? Written(member, frame, given) : Found(member, frame, entries, isNeeded);
        // Reference and Record report their own lack, and a written value is left to Written and
        // what it calls. Without these exceptions one lack would be told twice.
        if (value is null && isNeeded && given.Name is null && !AuthoredMember.IsReference(member.Type)
            && !AuthoredClass.IsRecord(member.Type))
            Missing(member, frame);
        return value;
    }

    /// <summary>What the scene has for a member that the text doesn't mention.</summary>
    object? Found(AuthoredMember member, Frame frame, List<Entry>? entries, bool isNeeded)
    {
        if (member.Item is { } item)
            return List(item, frame, member.Name, entries);
        if (AuthoredClass.IsRecord(member.Type))
            return Record(member, frame, entries, isNeeded);
        if (AuthoredMember.IsReference(member.Type))
            return Reference(member, frame, isNeeded);
        // The last resort is a state name: a string member takes the name itself, another type
        // takes its Animator hash as a long.
        if (member.StateName is not { } state)
            return null;
        return member.Type == typeof(string) ? state : (long)Animator.Hash(state);
    }

    void Missing(AuthoredMember member, Frame frame)
    {
        string type = member.Item is { } item ? $"list of {item.Name}" : member.Type.Name, title = $"{frame.Title} ({type})";
        // A wired member gets its value by name, so a similar name in the scene may help; for
        // others there is nothing to suggest.
        if (member.IsWired)
            problems.Add(frame.Place, "wire", $"{title} finds nothing{Problems.Suggest(member.Name, search.Names)}");
        else
            problems.Add(frame.Place, "field", $"{title} has no value");
    }

    // What the text says

    object? Written(AuthoredMember member, Frame frame, Value given)
    {
        if (member.Item is { } item)
        {
            // Plain items are the words between spaces: "3 5 8" gives three. A word that can't be
            // read remains as null, so the others keep their index.
            if (!AuthoredMember.IsReference(item) && !AuthoredClass.IsRecord(item))
                return given.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => Plain(item, given with { Text = word }))
                    .ToList();
            // Here the text is one name for the whole list, not a row of names.
            return Only(search.FindLists(frame.Start, given.Text, Start(item), given.Origin), frame, given.Place, given.Text) is { } list
                ? Items(item, frame, list, null) : NotFound(frame, given);
        }
        // Splits at the first colon: "kit:door:left" gives "kit" and "door:left". A text that
        // begins with a colon has nothing before it and is looked up as a common name below. The
        // result is only a note of where to look; nothing is searched for here.
        if (AuthoredMember.IsReference(member.Type) && given.Text.IndexOf(':') is > 0 and var colon)
            return new Elsewhere(given.Text[..colon], given.Text[(colon + 1)..], member.Type, given.Place);
        if (AuthoredMember.IsReference(member.Type))
            return Only(Explicit(frame, given, member.Type), frame, given.Place, given.Text) ?? NotFound(frame, given);
        // The text names the object at which the record begins, and the fields are then looked for
        // from there.
        if (AuthoredClass.IsRecord(member.Type))
            return Only(Explicit(frame, given, typeof(SceneObject)), frame, given.Place, given.Text) is Node node
                ? Fill(AuthoredClass.Of(member.Type), frame with { Start = node }, null) : NotFound(frame, given);
        return Plain(member.Type, given);
    }

    object? NotFound(Frame frame, Value given)
    {
        problems.Add(given.Place, "wire", $"{frame.Title}: there is no such '{given.Text}'{Problems.Suggest(given.Text, search.Names)}");
        return null;
    }

    /// <summary>A name that was written out may stand anywhere in the scene, but what is below the component comes first.</summary>
    List<object> Explicit(Frame frame, Value given, Type type)
    {
        // Climbs from Start through its parents and stops at the first that yields a match, so a
        // near name hides an equal one farther up. All matches of that step are returned, which
        // lets Only notice a name that fits twice.
        for (var from = frame.Start; from is not null; from = from.Parent)
            if (search.Find(from, given.Text, type, given.Origin) is { Count: > 0 } found)
                return found;
        return [];
    }

    object? Plain(Type type, Value given)
    {
        if (!ValueReader.IsPlain(type))
            return SceneAssets.ShortName(type, given.Text); // a picture, sound or the like
        object? value = ValueReader.Read(type, given.Text, out string problem);
        if (value is null)
            problems.Add(given.Place, "value", $"{given.Name}: {problem}");
        return value;
    }

    // What names find

    object? Reference(AuthoredMember member, Frame frame, bool isNeeded)
    {
        // A loose record still carries the Start of what surrounds it. A search from there could
        // pick up objects that belong to something else.
        var found = frame.IsLoose ? [] : search.Find(frame.Start, member.Name, member.Type);
        // A second try, for a name that merely repeats its type: it takes such a component from
        // Start, but not the owner, which would then refer to itself.
        if (found.Count == 0 && !frame.IsLoose && NameSearch.RepeatsType(member.Name, member.Type)
            && NameSearch.Carried(frame.Start, member.Type) is { } own && own != frame.Owner)
            found = [own];
        if (found.Count == 0 && isNeeded)
            Missing(member, frame);
        return Only(found, frame, frame.Place, member.Name);
    }

    /// <summary>
    /// Reports a name that fits more than once but goes on with the first match. An empty list
    /// gives null without a message, because only the caller knows whether that is a problem.
    /// </summary>
    T? Only<T>(List<T> found, Frame frame, Place place, string name) where T : class
    {
        if (found.Count > 1)
            problems.Add(place, "wire",
                $"{frame.Title} finds {found.Count} times '{name}': {string.Join(", ", found.Take(3).Select(item => Where(item)))}");
        if (found.Count == 0)
            return null;
        frame.Owner.Finds.TryAdd(frame.Path, Describe(found[0]));
        return found[0];
    }

    object? List(Type item, Frame frame, string name, List<Entry>? entries)
    {
        List<object>? found = null;
        // Plain items, and records without references, have nothing to find in the scene; only
        // entries can bring them.
        if (!frame.IsLoose && (AuthoredMember.IsReference(item) || AuthoredClass.IsRecord(item) && AuthoredClass.Of(item).HasReferences))
            found = Only(search.FindLists(frame.Start, name, Start(item)), frame, frame.Place, name);
        // Null, not an empty list, when neither side has anything: Value reports a needed list by
        // that null.
        return found is null && entries is null ? null : Items(item, frame, found ?? [], entries);
    }

    /// <summary>A record begins at an object.</summary>
    static Type Start(Type item) => AuthoredClass.IsRecord(item) ? typeof(SceneObject) : item;

    /// <summary>
    /// Pairs found objects with written entries by index, and the longer side sets the count. With
    /// 2 objects and 3 entries a list of records gets 3, the last one loose. For other items the
    /// first value of an entry wins over the object at its index, and an index with neither adds
    /// nothing.
    /// </summary>
    List<object?> Items(Type item, Frame frame, List<object> found, List<Entry>? entries)
    {
        var items = new List<object?>();
        for (int i = 0; i < Math.Max(found.Count, entries?.Count ?? 0); i++)
        {
            var entry = i < entries?.Count ? entries[i] : null;
            var inner = frame with { Path = $"{frame.Path}[{i}]", Place = entry?.Place ?? frame.Place };
            if (AuthoredClass.IsRecord(item))
                items.Add(Fill(AuthoredClass.Of(item), i < found.Count
                    ? inner with { Start = (Node)found[i] } : inner with { IsLoose = true }, entry));
            else if (entry?.Values is [var value, ..])
                items.Add(AuthoredMember.IsReference(item) ? Only(Explicit(inner, value, item), inner, value.Place, value.Text)
                    ?? NotFound(inner, value) : Plain(item, value));
            else if (i < found.Count)
                items.Add(found[i]);
        }
        return items;
    }

    RecordValue? Record(AuthoredMember member, Frame frame, List<Entry>? entries, bool isNeeded)
    {
        var type = AuthoredClass.Of(member.Type);
        var node = type.HasReferences && !frame.IsLoose ? Only(search.Find(frame.Start, member.Name, typeof(SceneObject)), frame,
            frame.Place, member.Name) as Node : null;
        // Either an object or an entry is enough to bring a record into being.
        if (node is null && entries is null)
        {
            if (isNeeded)
                Missing(member, frame);
            return null;
        }
        // Without an object of its own the record becomes loose, so its references must be written
        // out. A list of entries that isn't null must hold at least one.
        return Fill(type, frame with { Start = node ?? frame.Start, IsLoose = node is null }, entries?[0]);
    }

    RecordValue Fill(AuthoredClass type, Frame frame, Entry? entry)
    {
        var record = new RecordValue(type);
        foreach (var (name, place) in entry?.Names ?? [])
            if (type.Member(name) is null)
                problems.Add(place, "field",
                    $"{frame.Title} has no field '{name}'{Problems.Suggest(name, type.Members.Select(member => member.Name))}");
        foreach (var member in type.Members)
        {
            var inner = frame with { Path = $"{frame.Path}.{member.Name}" };
            // The default has a null Name, which Value takes as "not mentioned".
            var given = entry?.Values.Find(value => type.Member(value.Name) == member) ?? default;
            var entries = entry?.Inner.Where(item => type.Member(item.name) == member).Select(item => item.entry).ToList();
            // These three names mean the object at which the record begins, so they take Start
            // without a search. A loose record has no such object and goes the usual way.
            object? value = given.Name is null && member.Type == typeof(SceneObject)
                && member.Name is "rootObject" or "panelObject" or "parentObject" && !frame.IsLoose
                ? frame.Start
                : Value(member, inner, given, entries is { Count: > 0 } ? entries : null, isNeeded: true);
            if (value is not null)
                record.Values[member] = value;
        }
        return record;
    }

    // For messages

    static string Describe(object? value) => value switch
    {
        null => "nothing",
        List<object?> list => $"{list.Count}: {string.Join(", ", list.Take(4).Select(Describe))}{(list.Count > 4 ? ", ..." : "")}",
        RecordValue record => $"a {record.Class.Name}",
        _ => value.ToString()!,
    };

    static string Where(object item) => item switch
    {
        Node node => $"{node} at {node.Place}",
        Part part => $"{part.Node} at {part.Node.Place}",
        _ => Describe(item),
    };
}
