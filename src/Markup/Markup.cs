/*
 * Reads XML text into a tree of Markup elements that keep file, line and column, so that later
 * steps can say where a problem stands. Read makes one pass with an XmlReader and a stack of open
 * elements, adding each new element to the one on top. Only elements and attributes are kept;
 * other text is told as a problem. A broken file gives null, never half a tree.
 */
using System.Xml;

namespace Qov.Content;

/// <summary>An attribute as it was written.</summary>
public readonly record struct MarkupValue(string Name, string Text, Place Place);

/// <summary>An element as it was written.</summary>
public sealed class Markup(string tag, Place place)
{
    public string Tag => tag;
    public Place Place => place;
    public List<MarkupValue> Attributes { get; } = [];
    public List<Markup> Children { get; } = [];

    /// <summary>
    /// Names are compared exactly, with regard to case. Null means that the attribute is missing,
    /// while an empty one gives a value with empty text.
    /// </summary>
    public MarkupValue? this[string name]
    {
        get
        {
            foreach (var attribute in Attributes)
                if (attribute.Name == name)
                    return attribute;
            return null;
        }
    }

    public string? Text(string name) => this[name]?.Text;

    /// <summary>Reads an XML file; null, with a problem told, if it is broken.</summary>
    public static Markup? Read(string file, string text, Problems problems)
    {
        using var reader = XmlReader.Create(new StringReader(text),
            new XmlReaderSettings
            {
                IgnoreComments = true, IgnoreWhitespace = true, IgnoreProcessingInstructions = true,
                DtdProcessing = DtdProcessing.Prohibit
            });
        var lines = (IXmlLineInfo)reader;
        var open = new Stack<Markup>();
        Markup? root = null;
        try
        {
            while (reader.Read())
            {
                switch (reader.NodeType)
                {
                    case XmlNodeType.Element:
                        var item = new Markup(reader.Name, Here());
                        // Has to be asked before the reader moves to the attributes, where it
                        // would answer false. An empty element has no end tag, so pushing it would
                        // leave it open and make its followers its children.
                        bool isEmpty = reader.IsEmptyElement;
                        while (reader.MoveToNextAttribute())
                            if (!reader.Name.StartsWith("xmlns") && !reader.Name.StartsWith("xsi:"))
                                item.Attributes.Add(new MarkupValue(reader.Name, reader.Value, Here()));
                        if (open.TryPeek(out var parent))
                            parent.Children.Add(item);
                        // The first element is the root; later ones leave it as it is.
                        root ??= item;
                        if (!isEmpty)
                            open.Push(item);
                        break;
                    case XmlNodeType.EndElement:
                        open.Pop();
                        break;
                    case XmlNodeType.Text or XmlNodeType.CDATA:
                        problems.Add(Here(), "xml", $"'{reader.Value.Trim()}' stands outside the attributes");
                        break;
                }
            }
        }
        catch (XmlException error)
        {
            // The message of an XmlException commonly ends in its line and position. That tail is
            // cut off, as the Place already carries both.
            string what = error.Message;
            int tail = what.IndexOf(" Line ", StringComparison.Ordinal);
            problems.Add(new Place(file, error.LineNumber, error.LinePosition), "xml", tail < 0 ? what : what[..tail]);
            return null;
        }
        return root;

        Place Here() => new(file, lines.LineNumber, lines.LinePosition);
    }
}
