using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>An object of a scene, after templates and repetitions were written out.</summary>
public sealed class Node(string tag, Place place, Origin origin, Node? parent)
{
    /// <summary>As it was written: a template's name rather than what it stands for.</summary>
    public string Tag { get; set; } = tag;

    public Place Place { get; set; } = place;
    public Node? Parent => parent;

    public string Name { get; set; } = "";

    /// <summary>More names, each with where it was written.</summary>
    public List<(string Name, Origin Origin)> Aliases { get; } = [];

    /// <summary>Where its name was written: inside a template only that instance's own content sees it.</summary>
    public Origin NameOrigin { get; set; } = origin;

    public List<Node> Children { get; } = [];
    public List<Part> Parts { get; } = [];

    /// <summary>Settings that every object has, such as <c>at</c> and <c>size</c>, by name.</summary>
    public Dictionary<string, Value> Settings { get; } = [];

    /// <summary>Whose children are meant when one speaks of its children: in a template's instance the slot may lie deeper.</summary>
    public Node Content { get => field ?? this; set; }

    /// <summary>
    /// Its place on the screen, among those of the others, so that it can be laid out; null for what stands in the world.
    /// </summary>
    public Area? Area { get; set; }

    public Vector3 Position { get; set; }
    public Vector3 Angles { get; set; }
    public Vector3 Scale { get; set; } = Vector3.One;
    public bool IsHidden { get; set; }
    public int Layer { get; set; }

    /// <summary>First and last number among all objects of the scene in tree order: what lies below it.</summary>
    public int First { get; set; }
    public int Last { get; set; }

    public bool IsBelow(Node other) => First > other.First && First <= other.Last;

    public Part? Part(Type type) => Parts.Find(part => type.IsAssignableFrom(part.Class.Type));

    /// <summary>All objects below that a path leads to, from child to child; its first step may be at any depth.</summary>
    public IEnumerable<Node> Search(string path)
    {
        int slash = path.IndexOf('/');
        string first = slash < 0 ? path : path[..slash];
        foreach (var child in Children)
        {
            if (child.Name == first && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
                yield return found;
            foreach (var below in child.Search(path))
                yield return below;
        }
    }

    Node? Find(string path)
    {
        int slash = path.IndexOf('/');
        var next = Children.Find(child => child.Name == (slash < 0 ? path : path[..slash]));
        return slash < 0 ? next : next?.Find(path[(slash + 1)..]);
    }

    /// <summary>For messages: how one would point at it.</summary>
    public string Title => Name.Length > 0 ? Name : Tag;

    /// <summary>Its path in the scene.</summary>
    public override string ToString() => Parent is null or { Parent: null } ? Title : $"{Parent}/{Title}";
}

/// <summary>A component of an object.</summary>
public sealed class Part(AuthoredClass authored, Node node, Place place)
{
    public AuthoredClass Class => authored;
    public Node Node => node;
    public Place Place => place;

    /// <summary>What its attributes say, by member.</summary>
    public Dictionary<AuthoredMember, Value> Given { get; } = [];

    /// <summary>The lower-case elements in it: entries of record and list members.</summary>
    public Dictionary<AuthoredMember, List<Entry>> Entries { get; } = [];

    /// <summary>The members' final values, ready to be written: plain ones, nodes, parts, records, lists.</summary>
    public Dictionary<AuthoredMember, object?> Values { get; } = [];

    /// <summary>Where each reference was found, for those who ask how a scene is wired.</summary>
    public Dictionary<string, string> Finds { get; } = [];

    public override string ToString() => $"{node}<{authored.Name}>";
}

/// <summary>An attribute after its parameters were put in.</summary>
public readonly record struct Value(string Name, string Text, Place Place, Origin Origin);

/// <summary>One entry of a record or list member.</summary>
public sealed class Entry(Place place)
{
    public Place Place => place;
    public List<Value> Values { get; } = [];
    public List<(string name, Entry entry)> Inner { get; } = [];

    /// <summary>All fields that it gives something to.</summary>
    public IEnumerable<(string Name, Place Place)> Names =>
        Values.Select(static value => (value.Name, value.Place)).Concat(Inner.Select(static item => (item.name, item.entry.Place)));
}

/// <summary>An object of another scene, or a component there.</summary>
public sealed record Elsewhere(string Scene, string Path, Type Type, Place Place);

/// <summary>A record member with its values.</summary>
public sealed class RecordValue(AuthoredClass authored)
{
    public AuthoredClass Class => authored;
    public Dictionary<AuthoredMember, object?> Values { get; } = [];

    /// <summary>What an object holds, in the form in which it is written to a file.</summary>
    public static RecordValue Of(IAuthored item)
    {
        var record = new RecordValue(AuthoredClass.Of(item.GetType()));
        foreach (var member in record.Class.Members)
            record.Values[member] = Written(member.ValueIn(item));
        return record;
    }

    static object? Written(object? value) => value switch
    {
        null or bool or float or double or string => value,
        IAuthored inner => Of(inner),
        System.Collections.IEnumerable several => several.Cast<object?>().Select(Written).ToList(),
        _ => Convert.ToInt64(value, System.Globalization.CultureInfo.InvariantCulture),
    };
}

/// <summary>Whose text something is: the scene's own, or one instance of a template.</summary>
public sealed class Origin
{
    /// <summary>The instance's object; null for the scene.</summary>
    public Node? Instance { get; set; }

    /// <summary>The elements that the instance holds, for the template's slots.</summary>
    public List<(Markup element, Scope scope)> Slotted { get; } = [];

    /// <summary>Those for which there was one.</summary>
    public HashSet<Markup> Taken { get; } = [];

    /// <summary>The object whose children they became.</summary>
    public Node? SlotParent { get; set; }
}

/// <summary>What words in braces stand for where some text was written.</summary>
public sealed class Scope(Origin origin, Scope? outer = null)
{
    readonly Dictionary<string, Value> values = [];

    public Origin Origin => origin;

    public void Set(string name, Value value) => values[name] = value;

    Value? Find(string name) => values.TryGetValue(name, out var value) ? value : outer?.Find(name);

    IEnumerable<string> Names => outer is null ? values.Keys : values.Keys.Concat(outer.Names);

    /// <summary>Puts in what words in braces stand for. Text with something that was handed in belongs to the one who did so.</summary>
    public Value Fill(MarkupValue written, Problems problems)
    {
        string text = written.Text;
        var (from, place) = (origin, written.Place);
        for (int open = text.IndexOf('{'); open >= 0; open = open < text.Length ? text.IndexOf('{', open) : -1)
        {
            int close = text.IndexOf('}', open);
            if (close < 0)
                break;
            string name = text[(open + 1)..close];
            if (Find(name) is not { } value)
            {
                problems.Add(written.Place, "param", $"nothing is called {{{name}}} here{Problems.Suggest(name, Names)}");
                open = close;
                continue;
            }
            if (value.Origin != origin)
            {
                from = value.Origin;
                place = value.Place;
            }
            text = string.Concat(text.AsSpan(0, open), value.Text, text.AsSpan(close + 1));
            open += value.Text.Length;
        }
        return new Value(written.Name, text, place, from);
    }
}
