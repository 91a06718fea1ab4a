/*
 * Writes an XML schema out of the kit's templates, the component classes and the names of
 * animators and sprites. The static Write opens the file and hands a fresh instance the sorted
 * names; the other Write puts down the named word types first and then a global element for each
 * tag. Element opens a tag's type and calls back for its attributes, which come from Members and
 * Settings and end in Attribute. A set of names already written is passed along so that no
 * attribute is declared twice. The enumerations must be known before any members are written.
 */
using System.Globalization;
using System.Xml;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Writes the XML schema by which editors complete and check scene text, from the component classes and the kit.</summary>
public sealed class SceneSchema
{
    const string Xs = "http://www.w3.org/2001/XMLSchema";

    /// <summary>Words that a setting takes; any text for those that are not here.</summary>
    static readonly Dictionary<string, string[]> words = new()
    {
        ["hidden"] = ["yes", "no"], ["clip"] = ["yes", "no"], ["area"] = ["full"], ["align"] = ["start", "center", "end"],
    };

    readonly XmlWriter xml;
    /// <summary>
    /// Enums that have a word type in the schema; NameOf gives no type for one that isn't here, and
    /// the attribute then takes any text.
    /// </summary>
    readonly HashSet<Type> enumerations = [];

    SceneSchema(XmlWriter xml) => this.xml = xml;

    /// <param name="own">Names of templates that single scenes have for themselves.</param>
    public static void Write(string file, TemplateSet kit, IEnumerable<string> own, IEnumerable<string> animators,
        IEnumerable<string> sprites)
    {
        using var xml = XmlWriter.Create(file, new XmlWriterSettings { Indent = true });
        new SceneSchema(xml).Write(kit, own, [.. animators.Order(StringComparer.Ordinal)], [.. sprites.Order(StringComparer.Ordinal)]);
    }

    void Write(TemplateSet kit, IEnumerable<string> own, string[] animators, string[] sprites)
    {
        xml.WriteStartElement("xs", "schema", Xs);
        Words("animators", animators);
        Words("sprites", sprites);
        Words("truth", ["yes", "no"]);
        Words("layers", [.. Placing.Layers.Keys]);
        // Tags know only the short name, so of several classes with the same name the first one
        // stands for all.
        var classes = ComponentTypes.All.GroupBy(type => type.Name).Select(same => AuthoredClass.Of(same.First()))
            .OrderBy(type => type.Name, StringComparer.Ordinal).ToList();
        foreach (var type in classes.SelectMany(type => type.Members).Select(member => member.Item ?? member.Type)
            .Where(type => type.IsEnum).Distinct())
        {
            enumerations.Add(type);
            Words(EnumName(type), Enum.GetNames(type));
        }

        Element("Scene", () => Attribute("layer", "layers"));
        Element("Kit", static () => { });
        Element("Template", AnyAttribute);
        Element("Slot", Settings);
        Element("Group", Settings);
        Element("Anchor", Settings);
        var templates = kit.All.ToDictionary(template => template.Name);
        foreach (var template in templates.Values)
            Element(template.Name, () =>
            {
                // A name may be declared only once in an element. What comes first wins: the
                // template's own parameters, then the members of its parts, then the common
                // settings.
                var written = new HashSet<string>();
                foreach (string parameter in template.Parameters.Keys)
                    if (written.Add(parameter))
                        Attribute(parameter, parameter is "icon" or "sprite" ? "sprites" : null,
                            isNeeded: template.Parameters[parameter].Text == "?");
                foreach (var part in PartsOf(template, kit, []))
                    Members(part, written);
                Settings(written);
            });
        // Global elements must have different names, so a scene's template is left out where the
        // kit or a class already gives that tag.
        foreach (string name in own.Distinct().Where(name => !templates.ContainsKey(name) && !classes.Exists(type => type.Name == name)))
            Element(name, AnyAttribute);
        foreach (var type in classes)
        {
            // A template that bears a class's name has taken the tag; the class can then still be
            // reached through its Add. element.
            if (!templates.ContainsKey(type.Name))
                Element(type.Name, () =>
                {
                    var written = new HashSet<string>();
                    Members(type, written);
                    Settings(written);
                });
            Element("Add." + type.Name, () => Members(type, []));
        }
        // Entries of lists and records are told apart by their owner, which a schema can't say: their attributes are free.
        foreach (string entry in classes.SelectMany(type => type.Members)
            .Where(member => (member.Item ?? member.Type) is var type && AuthoredClass.IsRecord(type) || member.Item is not null)
            .Select(member => member.Name).Where(name => char.IsLower(name[0])).Distinct())
            Element(entry, AnyAttribute);
        xml.WriteEndElement();
    }

    /// <summary>The component classes on the root of what a template stands for.</summary>
    static IEnumerable<AuthoredClass> PartsOf(Template template, TemplateSet kit, HashSet<Template> seen)
    {
        // Guards against templates that stand for each other in a circle: the second visit gives
        // nothing.
        if (!seen.Add(template))
            return [];
        var own = template.Root.Children.Where(child => child.Tag.StartsWith("Add.", StringComparison.Ordinal))
            .Select(child => child.Tag[4..]);
        var inner = kit.Find(template.Root.Tag);
        // The root tag is followed from template to template until it means a class. A template
        // whose root has its own name finds itself, and there the tag means the class.
        var below = inner is not null && template.Root != inner.Root ? PartsOf(inner, kit, seen) : Class(template.Root.Tag);
        return below.Concat(own.SelectMany(Class));

        static IEnumerable<AuthoredClass> Class(string name) =>
            ComponentTypes.All.Where(type => type.Name == name).Take(1).Select(AuthoredClass.Of);
    }

    void Element(string name, Action attributes)
    {
        xml.WriteStartElement("element", Xs);
        xml.WriteAttributeString("name", name);
        xml.WriteStartElement("complexType", Xs);
        // The schema language wants the content before the attributes, so this stands ahead of the
        // callback. Strict means that each child needs a global element, which is why the
        // templates of single scenes, the Add. forms and the entries are declared too. Raw text
        // may use the prefix xs because the root element has bound it.
        xml.WriteRaw("<xs:sequence><xs:any processContents=\"strict\" minOccurs=\"0\" maxOccurs=\"unbounded\"/></xs:sequence>");
        attributes();
        xml.WriteEndElement();
        xml.WriteEndElement();
    }

    void AnyAttribute() => xml.WriteRaw("<xs:anyAttribute processContents=\"skip\"/>");

    void Members(AuthoredClass type, HashSet<string> written)
    {
        foreach (var member in type.Members)
            if (written.Add(member.Attribute))
                Attribute(member.Attribute, NameOf(member.Type));
    }

    /// <summary>The words that a type takes, if they are known.</summary>
    string? NameOf(Type type)
    {
        if (type == typeof(bool))
            return "truth";
        if (type == typeof(Sprite))
            return "sprites";
        if (type == typeof(AnimatorTemplate))
            return "animators";
        return enumerations.Contains(type) ? EnumName(type) : null;
    }

    void Settings() => Settings([]);

    void Settings(HashSet<string> written)
    {
        foreach (string name in Expander.Settings.Concat(["each", "if", "slot"]))
            if (written.Add(name))
                Attribute(name, name == "animator" ? "animators" : null, words.GetValueOrDefault(name));
    }

    void Attribute(string name, string? type, string[]? choice = null, bool isNeeded = false)
    {
        xml.WriteStartElement("attribute", Xs);
        xml.WriteAttributeString("name", name);
        if (isNeeded)
            xml.WriteAttributeString("use", "required");
        if (choice is not null)
            Choice(choice);
        else if (type is not null)
            xml.WriteAttributeString("type", type);
        xml.WriteEndElement();
    }

    void Words(string name, string[] choice)
    {
        xml.WriteStartElement("simpleType", Xs);
        xml.WriteAttributeString("name", name);
        Union(choice);
        xml.WriteEndElement();
    }

    void Choice(string[] choice)
    {
        xml.WriteStartElement("simpleType", Xs);
        Union(choice);
        xml.WriteEndElement();
    }

    /// <summary>One of these words, or something with a parameter in it.</summary>
    void Union(string[] choice)
    {
        xml.WriteStartElement("union", Xs);
        xml.WriteStartElement("simpleType", Xs);
        xml.WriteStartElement("restriction", Xs);
        xml.WriteAttributeString("base", "xs:string");
        foreach (string word in choice)
        {
            xml.WriteStartElement("enumeration", Xs);
            xml.WriteAttributeString("value", word);
            xml.WriteEndElement();
        }
        xml.WriteEndElement();
        xml.WriteEndElement();
        // The pattern holds for the whole value, so anything may stand around the braces: a{b}c
        // passes, as does {size}, while a lone opening brace doesn't.
        xml.WriteRaw("<xs:simpleType><xs:restriction base=\"xs:string\"><xs:pattern value=\".*\\{.*\\}.*\"/></xs:restriction></xs:simpleType>");
        xml.WriteEndElement();
    }

    /// <summary>
    /// A nested type has a plus sign in its full name, which XML names don't allow, so a dot is put
    /// there. The namespace stays, so that enums with the same short name get separate word types.
    /// </summary>
    static string EnumName(Type type) => string.Create(CultureInfo.InvariantCulture, $"{type.FullName!.Replace('+', '.')}");
}
