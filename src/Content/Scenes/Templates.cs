namespace Qov.Content;

/// <summary>A piece of scene text with a name, used like a component class.</summary>
public sealed class Template(string name, Place place, Markup root)
{
    public string Name => name;
    public Place Place => place;

    /// <summary>The one element that it stands for.</summary>
    public Markup Root => root;

    /// <summary>Its parameters with their defaults; "?" must be given.</summary>
    public Dictionary<string, MarkupValue> Parameters { get; } = [];

    /// <summary>Attributes that a variant puts on the root of what it varies.</summary>
    public List<MarkupValue> OnRoot { get; } = [];

    /// <summary>Reads a Template element. One with <c>of</c> is another with other defaults.</summary>
    public static Template? Read(Markup source, Func<string, Template?> find, Problems problems)
    {
        string? name = source.Text("name");
        if (string.IsNullOrEmpty(name))
        {
            problems.Add(source.Place, "param", "a Template needs a name");
            return null;
        }
        var given = source.Attributes.Where(attribute => attribute.Name is not ("name" or "of"));
        if (source["of"] is { } of)
        {
            if (find(of.Text) is not { } other || source.Children.Count > 0)
            {
                problems.Add(of.Place, "element", source.Children.Count > 0
                    ? "a Template with 'of' only gives other defaults: it has no content"
                    : $"no Template '{of.Text}' stands above this one");
                return null;
            }
            var variant = new Template(name, source.Place, other.Root);
            foreach (var (key, value) in other.Parameters)
                variant.Parameters.Add(key, value);
            variant.OnRoot.AddRange(other.OnRoot);
            foreach (var attribute in given)
                if (variant.Parameters.ContainsKey(attribute.Name))
                    variant.Parameters[attribute.Name] = attribute;
                else
                {
                    variant.OnRoot.RemoveAll(old => old.Name == attribute.Name);
                    variant.OnRoot.Add(attribute);
                }
            return variant;
        }
        if (source.Children.Count != 1)
        {
            problems.Add(source.Place, "element", $"Template {name} must hold exactly one element");
            return null;
        }
        var template = new Template(name, source.Place, source.Children[0]);
        foreach (var attribute in given)
            template.Parameters[attribute.Name] = attribute;
        return template;
    }
}

/// <summary>The templates of the kit, or those of one scene on top of them.</summary>
public sealed class TemplateSet(TemplateSet? below = null)
{
    readonly Dictionary<string, Template> templates = [];

    public IEnumerable<Template> All => below is null ? templates.Values : templates.Values.Concat(below.All);

    public IEnumerable<string> Own => templates.Keys;

    public Template? Find(string name) => templates.TryGetValue(name, out var found) ? found : below?.Find(name);

    /// <summary>Adds Template elements. Their order doesn't matter.</summary>
    public void Add(IEnumerable<Markup> sources, Problems problems)
    {
        var waiting = sources.OrderBy(source => source["of"] is not null).ToList();
        while (waiting.Count > 0)
        {
            // A variant waits for the one that it varies, unless nobody is left who could bring it.
            var next = waiting.Find(source => source.Text("of") is not { } of || Find(of) is not null) ?? waiting[0];
            waiting.Remove(next);
            if (Template.Read(next, Find, problems) is { } template && !templates.TryAdd(template.Name, template))
                problems.Add(next.Place, "element",
                    $"there are two Templates {template.Name}; the other: {templates[template.Name].Place}");
        }
    }
}
