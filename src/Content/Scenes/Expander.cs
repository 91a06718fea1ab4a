/*
 * Turns a scene's markup into a tree of Node objects. Expand sends the scene's children through
 * Element, which makes one copy per repetition and passes it to Slot, or by way of Single to
 * Instance for a template and to Object for a component class or plain node. Instance opens a new
 * Origin and Scope and calls Element again on the template's root; Slot uses that Origin to put
 * the instance's children in place. A slip is added to problems and the walk goes on without the
 * object that failed.
 */
using System.Globalization;

namespace Qov.Content;

/// <summary>Writes out templates and repetitions: makes the tree of objects that a scene's text stands for.</summary>
public sealed class Expander(TemplateSet templates, ClassSet classes, Problems problems)
{
    /// <summary>
    /// The limit is on instances open inside each other: the 41st is reported and not built, which
    /// ends the recursion of a template that holds itself.
    /// </summary>
    const int DeepestTemplate = 40;

    /// <summary>What every object can be given, whatever its components are.</summary>
    public static readonly HashSet<string> Settings =
        ["name", "as", "at", "size", "row", "column", "grid", "align", "pad", "hidden", "alpha", "clip", "area", "animator", "sample",
            "pos", "rot", "scale", "absent", "layer"];

    /// <summary>Those that speak of an object's children, and so go to where a template's slot is.</summary>
    static readonly HashSet<string> forChildren = ["row", "column", "grid", "align", "pad"];

    /// <summary>
    /// Tags that need no component class: Object gives such a node no part for its tag, though
    /// "Add." children can still bring some.
    /// </summary>
    static readonly HashSet<string> plain = ["Group", "Anchor"];

    /// <summary>
    /// Instances open at this moment. Instance raises it on entry and must lower it on each way
    /// out, or templates that merely stand side by side would add up to the limit.
    /// </summary>
    int templateDepth;

    /// <summary>All roots of a scene, numbered in tree order.</summary>
    public List<Node> Expand(Markup scene)
    {
        var top = new Node("Scene", scene.Place, new Origin(), null);
        var scope = new Scope(top.NameOrigin);
        foreach (var child in scene.Children)
            if (child.Tag != "Template")
                Element(child, scope, top, [], []);
        // Numbering waits until the tree is complete, because a name path can still add a node
        // under an object made earlier.
        int number = 0;
        Number(top, ref number);
        return top.Children;
    }

    /// <summary>
    /// Sets First before the children and Last after them, so a node's subtree is exactly the range
    /// First to Last. A node numbered 1 with two leaves gets 1 to 3, and the leaves 2 to 2 and 3 to
    /// 3.
    /// </summary>
    static void Number(Node node, ref int number)
    {
        node.First = number++;
        foreach (var child in node.Children)
            Number(child, ref number);
        node.Last = number - 1;
    }

    /// <param name="over">Attributes that win over the element's own: those of the instance whose root it is.</param>
    /// <param name="under">Attributes that it takes unless it has its own: those of the slot that it came to.</param>
    /// <returns>The objects that it became.</returns>
    List<Node> Element(Markup element, Scope scope, Node parent, IReadOnlyList<Value> over, IReadOnlyList<Value> under)
    {
        var made = new List<Node>();
        // Each scope that comes out of the repetition makes one copy; if none does, the element
        // leaves nothing in the tree.
        foreach (var inner in Repetition.Of(element, scope, problems))
            if (element.Tag == "Slot")
                made.AddRange(Slot(element, inner, parent, under));
            else if (Single(element, inner, parent, over, under) is { } node)
                made.Add(node);
        return made;
    }

    /// <summary>
    /// Gathers the attributes by rank: over, then the element's own, then under, and a name that is
    /// already there isn't added again. With size="9 9" in over and size="5 5" on the element, the
    /// node gets 9 9 and the other is not even filled in.
    /// </summary>
    Node? Single(Markup element, Scope scope, Node parent, IReadOnlyList<Value> over, IReadOnlyList<Value> under)
    {
        var attributes = new List<Value>(over);
        foreach (var attribute in element.Attributes)
            if (attribute.Name is not ("each" or "if" or "slot") && !Has(attribute.Name))
                attributes.Add(scope.Fill(attribute, problems));
        foreach (var value in under)
            if (!Has(value.Name))
                attributes.Add(value);

        // Inside a template its own name means the class: so the kit can dress up a plain widget.
        return templates.Find(element.Tag) is { } template && (element != template.Root || element.Tag != template.Name)
            ? Instance(element, scope, parent, attributes, template)
            : Object(element, scope, parent, attributes);

        bool Has(string name) => attributes.Exists(value => value.Name == name);
    }

    /// <summary>
    /// Puts children of the instance where the slot stands. A missing slot name counts as "" on
    /// both sides, so the unnamed slot takes the children that ask for none.
    /// </summary>
    List<Node> Slot(Markup slot, Scope scope, Node parent, IReadOnlyList<Value> under)
    {
        string name = slot.Text("name") ?? "";
        // Instance reads this afterwards, to send settings such as row or pad to the object that
        // holds the unnamed slot.
        if (name.Length == 0)
            scope.Origin.SlotParent = parent;
        // Values handed down from an outer slot stand first, and Single keeps the first of each
        // name, so they win over this slot's own.
        var put = new List<Value>(under);
        foreach (var attribute in slot.Attributes)
            if (attribute.Name is not ("name" or "if" or "each" or "slot"))
                put.Add(scope.Fill(attribute, problems));
        var made = new List<Node>();
        // Each child brings the scope it was written in, so its attributes are filled from there
        // and not from this template's parameters.
        foreach (var (element, from) in scope.Origin.Slotted)
        {
            if ((element.Text("slot") ?? "") != name)
                continue;
            // Marked even if Element makes nothing of it: a child whose repetition comes out empty
            // did find its slot and must not be reported by Instance.
            scope.Origin.Taken.Add(element);
            made.AddRange(Element(element, from, parent, [], put));
        }
        foreach (var node in made)
            foreach (var child in slot.Children)
                AddPart(child, scope, node);
        return made;
    }

    /// <summary>
    /// Gives the node made from the template's root, or null if the nesting is too deep or the root
    /// made nothing. Attributes and children belong to the caller's scope, the template's own
    /// markup to the new one.
    /// </summary>
    Node? Instance(Markup element, Scope scope, Node parent, List<Value> attributes, Template template)
    {
        if (++templateDepth > DeepestTemplate)
        {
            problems.Add(element.Place, "element", $"Template {template.Name} holds itself");
            templateDepth--;
            return null;
        }
        var origin = new Origin();
        var inner = new Scope(origin);
        foreach (var (name, standard) in template.Parameters)
        {
            // A standard of "?" marks a parameter that must be given. If it is missing, that is
            // reported and "" takes its place, so the expansion can go on and find further slips.
            int given = attributes.FindIndex(value => value.Name == name);
            if (given < 0 && standard.Text == "?")
                problems.Add(element.Place, "param", $"{template.Name} needs {name}=\"...\"");
            string text = standard.Text == "?" ? "" : standard.Text;
            inner.Set(name, given < 0 ? new Value(name, text, standard.Place, origin) : attributes[given]);
        }
        // Parameters have gone into the inner scope and settings for children wait for the content
        // node below; only the rest override the root's own attributes. OnRoot then fills the
        // names that the instance left open.
        var over = attributes.Where(value => !template.Parameters.ContainsKey(value.Name) && !forChildren.Contains(value.Name)).ToList();
        foreach (var value in template.OnRoot)
            if (!over.Exists(own => own.Name == value.Name))
                over.Add(inner.Fill(value, problems));

        // Slotted must be full before the root is expanded, since Slot reads it during that walk.
        foreach (var child in element.Children)
            if (!IsEntry(child))
                origin.Slotted.Add((child, scope));
        // If the root repeats, its first copy stands for the instance.
        var node = Element(template.Root, inner, parent, over, []).FirstOrDefault();
        templateDepth--;
        if (node is null)
            return null;
        // From here on NameSearch hides this origin's names from objects outside the instance; an
        // origin without an Instance is seen everywhere.
        origin.Instance = node;
        // Messages now speak of the place of use. If a template's root is itself an instance, this
        // runs for the inner one first, so the outermost tag and place remain.
        node.Tag = element.Tag;
        node.Place = element.Place;
        if (origin.SlotParent is { } content)
            node.Content = content.Content;
        foreach (var (child, _) in origin.Slotted)
            if (!origin.Taken.Contains(child))
                problems.Add(child.Place, "slot", child.Text("slot") is { } slot
                    ? $"{template.Name} has no slot '{slot}'" : $"{template.Name} takes no children");
        // The content node is already built, so these replace the same settings written inside the
        // template.
        foreach (var value in attributes)
            if (forChildren.Contains(value.Name) && !template.Parameters.ContainsKey(value.Name))
                node.Content.Settings[value.Name] = value;
        // Entries come last, because AddPart looks for their members in the parts that the root
        // has by now.
        foreach (var child in element.Children)
            if (IsEntry(child))
                AddPart(child, scope, node);
        return node;
    }

    /// <summary>
    /// Makes one node in a fixed order: the part for its tag, then entries and added parts, then
    /// attributes, then children. Attributes must follow the added parts, or they couldn't reach
    /// the members of those. An unknown tag gives null and drops its children too.
    /// </summary>
    Node? Object(Markup element, Scope scope, Node parent, List<Value> attributes)
    {
        Type? type = null;
        if (!plain.Contains(element.Tag) && (type = FindClass(element.Tag, element.Place)) is null)
            return null;
        var name = attributes.Find(value => value.Name == "name");
        // For "price/icon/dot" the parent moves down through the groups price and icon, and the
        // node itself is called dot. Without a name attribute the path is one empty name and no
        // group is made.
        string[] path = name.Text?.Split('/') ?? [""];
        foreach (string group in path[..^1])
            parent = Group(parent, group, name);
        // A name given on an instance keeps the origin of the text that wrote it, so NameSearch
        // finds it from there though the object comes from the template.
        var node = new Node(element.Tag, element.Place, scope.Origin, parent) { Name = path[^1], NameOrigin = name.Origin ?? scope.Origin };
        parent.Children.Add(node);
        if (type is not null)
            node.Parts.Add(new Part(AuthoredClass.Of(type), node, element.Place));

        foreach (var child in element.Children)
            if (IsEntry(child))
                AddPart(child, scope, node);
        foreach (var value in attributes)
            if (value.Name == "as")
                node.Aliases.AddRange(value.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                    .Select(alias => (alias, value.Origin ?? scope.Origin)));
            else if (Settings.Contains(value.Name))
                node.Settings[value.Name] = value;
            else
                Give(node.Parts, value, node.Title);
        foreach (var child in element.Children)
            if (!IsEntry(child))
                Element(child, scope, node, [], []);
        return node;
    }

    /// <summary>A name such as "price/icon" makes the object "price" on the way, or joins the one that is there.</summary>
    static Node Group(Node parent, string name, Value written)
    {
        // The origin must match too: an object of the same name that a template brought is not
        // joined.
        if (parent.Children.Find(child => child.Name == name && child.NameOrigin == written.Origin) is { } there)
            return there;
        var group = new Node("Group", written.Place, written.Origin, parent) { Name = name };
        parent.Children.Add(group);
        return group;
    }

    static bool IsEntry(Markup element) => char.IsLower(element.Tag[0]) || element.Tag.StartsWith("Add.");

    /// <summary>One more component, or an entry of a member.</summary>
    void AddPart(Markup element, Scope scope, Node node)
    {
        if (!element.Tag.StartsWith("Add."))
        {
            // The first part with such a member takes the entries, and further elements of the
            // same tag append to the same list in written order.
            foreach (var part in node.Parts)
                if (part.Class.Member(element.Tag) is { } member)
                {
                    if (!part.Entries.TryGetValue(member, out var entries))
                        part.Entries.Add(member, entries = []);
                    entries.AddRange(Entries(element, scope));
                    return;
                }
            problems.Add(element.Place, "field",
                $"{node.Title} has no member '{element.Tag}'{Problems.Suggest(element.Tag, MemberNames(node.Parts))}");
            return;
        }
        if (FindClass(element.Tag[4..], element.Place) is not { } type)
            return;
        var added = new Part(AuthoredClass.Of(type), node, element.Place);
        node.Parts.Add(added);
        // Only the new part is offered, so its attributes can't land on another component of the
        // node.
        foreach (var attribute in element.Attributes)
            Give([added], scope.Fill(attribute, problems), added.Class.Name);
        foreach (var child in element.Children)
            AddPart(child, scope, node);
    }

    /// <summary>
    /// Runs only as far as the caller enumerates, and so do its reports; both callers use up the
    /// whole sequence. Nested entries are filled from the repetition's inner scope.
    /// </summary>
    IEnumerable<Entry> Entries(Markup element, Scope scope)
    {
        foreach (var inner in Repetition.Of(element, scope, problems))
        {
            var entry = new Entry(element.Place);
            foreach (var attribute in element.Attributes)
                if (attribute.Name is not ("each" or "if"))
                    entry.Values.Add(inner.Fill(attribute, problems));
            foreach (var child in element.Children)
                foreach (var nested in Entries(child, inner))
                    entry.Inner.Add((child.Tag, nested));
            yield return entry;
        }
    }

    /// <summary>
    /// The first part that has the member takes the value, replacing one given before. Misspelt
    /// settings end up here as well, which is why Settings join the suggestions.
    /// </summary>
    void Give(IEnumerable<Part> parts, Value value, string title)
    {
        foreach (var part in parts)
            if (part.Class.Member(value.Name) is { } member)
            {
                part.Given[member] = value;
                return;
            }
        problems.Add(value.Place, "field",
            $"{title} has no field '{value.Name}'{Problems.Suggest(value.Name, MemberNames(parts).Concat(Settings))}");
    }

    static IEnumerable<string> MemberNames(IEnumerable<Part> parts) =>
        parts.SelectMany(part => part.Class.Members).Select(member => member.Name);

    /// <summary>
    /// Null means that the problem has been reported, so callers just leave the object or part out.
    /// Several matches count as a failure too: none is picked.
    /// </summary>
    Type? FindClass(string name, Place place)
    {
        var found = classes.Find(name);
        if (found.Count == 1)
            return found[0];
        problems.Add(place, "element", found.Count > 1
            ? $"'{name}' is {string.Join(" or ", found.Select(type => type.FullName))}: write more of its name"
            : $"there is no component class or template '{name}'"
                + Problems.Suggest(name, [.. classes.Names, .. templates.All.Select(template => template.Name), .. plain]));
        return null;
    }
}
