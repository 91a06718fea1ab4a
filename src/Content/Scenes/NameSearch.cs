using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// Finds what a name means to a component: objects below it, first those that aren't inside another controller. A camelCase
/// name may be a path: "windowButtonText" is the text of the button in the window.
/// </summary>
sealed class NameSearch
{
    readonly Dictionary<string, List<(Node Node, Origin Origin)>> byName = [];

    public NameSearch(IEnumerable<Node> roots)
    {
        foreach (var root in roots)
            Add(root);
    }

    public IEnumerable<string> Names => byName.Keys;

    void Add(Node node)
    {
        if (node.Name.Length > 0)
            Add(node.Name, node, node.NameOrigin);
        foreach (var (alias, origin) in node.Aliases)
            Add(alias, node, origin);
        foreach (var child in node.Children)
            Add(child);
    }

    void Add(string name, Node node, Origin origin)
    {
        name = Key(name);
        if (!byName.TryGetValue(name, out var nodes))
            byName.Add(name, nodes = []);
        nodes.Add((node, origin));
    }

    static string Key(string name) => char.IsUpper(name[0]) ? char.ToLowerInvariant(name[0]) + name[1..] : name;

    /// <summary>All objects of this name below another one that it can see; "group/name" goes through objects, "." is itself.</summary>
    public IEnumerable<Node> Below(Node start, string name, Origin? also = null)
    {
        if (name == ".")
            return [start];
        int slash = name.IndexOf('/');
        if (slash >= 0)
            return Below(start, name[..slash], also).SelectMany(group => Below(group, name[(slash + 1)..], also));
        return name.Length > 0 && byName.TryGetValue(Key(name), out var nodes)
            ? nodes.Where(found => found.Node.IsBelow(start) && IsSeen(found.Origin, start, also)).Select(static found => found.Node) : [];
    }

    /// <summary>What a template brings is seen from inside its instance, or by who wrote the name.</summary>
    static bool IsSeen(Origin origin, Node start, Origin? also) =>
        origin.Instance is not { } instance || start == instance || start.IsBelow(instance) || origin == also;

    /// <summary>All that the name can mean by the first rule that finds anything; more than one is a mistake.</summary>
    public List<object> Find(Node start, string name, Type type, Origin? also = null)
    {
        return Walk(start, name, also, (from, rest) => Nearest(from, Below(from, rest, also).Where(node => Carried(node, type) is not null))
            .Select(node => Carried(node, type)!), (holder, rest) => RepeatsType(rest, type) ? Carried(holder, type) : null);
    }

    /// <summary>The lists that the name can mean: the children of an object, or objects "name[0]", "name[1]" and so on.</summary>
    public List<List<object>> FindLists(Node start, string name, Type item, Origin? also = null)
    {
        return Walk(start, name, also, Whole, static (_, _) => null);

        IEnumerable<List<object>> Whole(Node from, string rest)
        {
            var lists = new List<List<object>>();
            foreach (var holder in Nearest(from, Below(from, rest, also)))
                if (holder.Content.Children.Select(child => Carried(child, item)).OfType<object>().ToList() is { Count: > 0 } children)
                    lists.Add(children);
            if (lists.Count > 0)
                return lists;
            var scattered = new List<object>();
            while (Nearest(from, Below(from, $"{rest}[{scattered.Count}]", also)
                .Where(node => Carried(node, item) is not null)) is { Count: > 0 } next)
            {
                if (next.Count > 1)
                    return next.Select(node => new List<object> { Carried(node, item)! });
                scattered.Add(Carried(next[0], item)!);
            }
            if (scattered.Count > 0)
                return [scattered];
            string ending = item.Name + "List"; // "buttonAnimatorList" are the animators of what is in "buttonList"
            return rest.Length > ending.Length && rest.EndsWith(ending, StringComparison.Ordinal)
                ? Whole(from, rest[..^ending.Length] + "List") : [];
        }
    }

    /// <summary>Tries the whole name, then ever shorter beginnings of it as the name of an object that holds the rest.</summary>
    List<T> Walk<T>(Node start, string name, Origin? also, Func<Node, string, IEnumerable<T>> whole,
        Func<Node, string, T?> own) where T : class
    {
        var found = whole(start, name).ToList();
        for (int split = name.Length - 1; split > 0 && found.Count == 0; split--)
        {
            if (!IsWordStart(name, split))
                continue;
            string rest = char.ToLowerInvariant(name[split]) + name[(split + 1)..];
            var holders = Below(start, name[..split], also).ToList();
            found = In(Nearest(start, holders), rest);
            if (found.Count == 0)
                found = In(holders, rest);
        }
        return found;

        List<T> In(List<Node> holders, string rest) =>
            [.. holders.SelectMany(holder => own(holder, rest) is { } item ? [item] : Walk(holder, rest, also, whole, own)).Distinct()];
    }

    static bool IsWordStart(string name, int at) =>
        char.IsUpper(name[at]) && (!char.IsUpper(name[at - 1]) || at + 1 < name.Length && char.IsLower(name[at + 1]));

    /// <summary>Those that aren't inside another controller, or all if there are none.</summary>
    static List<Node> Nearest(Node start, IEnumerable<Node> nodes)
    {
        var all = nodes.ToList();
        var near = all.FindAll(node => !IsInsideOther(node, start));
        return near.Count > 0 ? near : all;
    }

    static bool IsInsideOther(Node node, Node start)
    {
        for (var above = node.Parent; above is not null && above != start; above = above.Parent)
            if (above.Parts.Exists(static part => part.Class.HasReferences && part.Class.Type.Assembly != typeof(Component).Assembly))
                return true;
        return false;
    }

    /// <summary>The object itself or its component, whichever the type asks for.</summary>
    public static object? Carried(Node node, Type type) => type == typeof(SceneObject) ? node : node.Part(type);

    /// <summary>"animator" for an Animator, "thumbnailController" for a ThumbnailGroupController.</summary>
    public static bool RepeatsType(string name, Type type)
    {
        if (type == typeof(SceneObject))
            return false;
        var words = Words(type.Name).Append("component").ToHashSet(StringComparer.OrdinalIgnoreCase);
        return Words(name).All(words.Contains);
    }

    static IEnumerable<string> Words(string name)
    {
        int start = 0;
        for (int i = 1; i <= name.Length; i++)
            if (i == name.Length || IsWordStart(name, i))
            {
                yield return name[start..i];
                start = i;
            }
    }
}
