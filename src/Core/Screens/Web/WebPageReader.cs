/*
 * Walks the parsed document depth first and gathers text in one buffer until End turns it into a
 * block. Walk adds text and hands elements to Take, which chooses by tag; Block, List and Tinted
 * go back into Walk for what lies inside. The fields carry the state of this one walk, so Read
 * makes a new reader for each page. It calls End once more at the close, or the last text would be
 * lost.
 */
using System.Globalization;
using System.Text;
using AngleSharp.Dom;
using AngleSharp.Html.Parser;

namespace Qov;

/// <summary>Turns the text of a page into blocks.</summary>
public sealed class WebPageReader
{
    const string LinkColor = "#F6E3A8", StrongColor = "#FFFFFF";

    static readonly HashSet<string> left = ["SCRIPT", "STYLE", "HEAD", "NOSCRIPT", "TEMPLATE", "FORM", "IFRAME", "SVG", "VIDEO", "AUDIO",
        "OBJECT"];

    readonly List<WebBlock> blocks = [];
    readonly StringBuilder text = new();
    readonly List<WebLink> links = [];
    readonly Uri page;
    WebBlockKind kind;
    /// <summary>
    /// The depth counts the lists that are open. The number is the next one of an ordered list, and
    /// 0 in a bulleted list or outside of lists.
    /// </summary>
    int depth, number;
    /// <summary>
    /// Both wait for something to come: the id for the next text or image block, the marker for the
    /// next visible character.
    /// </summary>
    string id = "", marker = "";
    /// <summary>
    /// A blank is held back until a word follows it. Whether there are words is noted apart from
    /// the buffer, which may hold only colour tags or line ends.
    /// </summary>
    bool blank, hasWords;

    WebPageReader(Uri page) => this.page = page;

    /// <param name="address">Where the page comes from; its links are told from there.</param>
    public static WebPage Read(string html, Uri address)
    {
        var document = new HtmlParser().ParseDocument(html);
        // A base address may itself be relative, so it is resolved against the page's own; if that
        // fails, the page's address serves.
        var reader = new WebPageReader(document.QuerySelector("base[href]")?.GetAttribute("href") is { } start
            && Uri.TryCreate(address, start, out var other) ? other : address);
        if (document.Body is { } body)
            reader.Walk(body);
        reader.End();
        return new WebPage(reader.blocks);
    }

    void Walk(INode parent)
    {
        foreach (var node in parent.ChildNodes)
        {
            // Elements of SVG keep their small letters in TagName, so the name is raised before
            // the lookup.
            if (node is IText words)
                Add(words.Data);
            else if (node is IElement element && !left.Contains(element.TagName.ToUpperInvariant()))
                Take(element);
        }
    }

    void Take(IElement element)
    {
        if (element.Id is { Length: > 0 } name)
        {
            // Words before this element would otherwise take its id with them, and a jump to it
            // would land too early.
            if (hasWords)
                End();
            id = name;
        }
        switch (element.TagName)
        {
            case "BR":
                text.Append('\n');
                blank = false;
                break;
            case "HR":
                End();
                blocks.Add(new WebBlock(WebBlockKind.Rule, "", []));
                break;
            case "IMG":
                if (Address(element.GetAttribute("src")) is { } source)
                {
                    End();
                    blocks.Add(new WebBlock(WebBlockKind.Image, element.GetAttribute("alt") ?? "", [], Source: source, Id: TakeId()));
                }
                break;
            // An anchor without a usable address falls through to the default, and its words
            // become plain text.
            case "A" when Address(element.GetAttribute("href")) is { } address:
                Tinted(LinkColor, element, address);
                break;
            case "B" or "STRONG" or "EM":
                Tinted(StrongColor, element);
                break;
            case "H1":
                Block(element, WebBlockKind.Title);
                break;
            case "H2":
                Block(element, WebBlockKind.Heading);
                break;
            case "H3" or "H4" or "H5" or "H6" or "DT" or "TH":
                Block(element, WebBlockKind.Subheading);
                break;
            case "UL" or "OL":
                List(element);
                break;
            case "LI":
                // In an ordered list at 3 this writes "3. " and leaves 4 for the next item.
                marker = number > 0 ? string.Create(CultureInfo.InvariantCulture, $"{number++}. ") : "• ";
                Block(element, WebBlockKind.Item);
                break;
            // These keep the kind around them: a P inside an LI is still an item, a DIV inside an
            // H1 still a title.
            case "P" or "DIV" or "SECTION" or "ARTICLE" or "MAIN" or "HEADER" or "FOOTER" or "NAV" or "TABLE" or "TR" or "TD"
                or "DL" or "DD" or "BLOCKQUOTE" or "FIGURE" or "FIGCAPTION" or "PRE":
                Block(element, kind);
                break;
            default:
                Walk(element);
                break;
        }
    }

    void Block(IElement element, WebBlockKind inside)
    {
        // The first End closes the text before the element under the outer kind, the second closes
        // its own under the inner one.
        End();
        var outside = kind;
        kind = inside;
        Walk(element);
        End();
        kind = outside;
    }

    void List(IElement element)
    {
        End();
        // The outer count is put back afterwards, so an ordered list goes on with its own numbers
        // after a list nested in it.
        int outside = number;
        number = element.TagName == "OL" ? 1 : 0;
        depth++;
        Walk(element);
        // The last text must end before the depth falls, or it would stand one step too far out.
        End();
        depth--;
        number = outside;
    }

    void Tinted(string color, IElement element, string? address = null)
    {
        // The held blank is written before the tag, so it stays outside the coloured stretch and
        // the link.
        if (blank)
            Space();
        // Link positions count the tags too. After "go ", a link "here" starts at 3 and ends at
        // 30: 15 characters of opening tag, 4 of text and 8 of closing tag.
        int start = text.Length, before = blocks.Count;
        text.Append(CultureInfo.InvariantCulture, $"<color={color}>");
        Walk(element);
        if (blocks.Count == before)
        {
            text.Append("</color>");
            if (address is not null)
                links.Add(new WebLink(start, text.Length, address));
            return;
        }
        End(); // it holds blocks: they lead there as a whole
        // The new link replaces those the blocks had. Math.Max keeps the range from being empty,
        // so a block without text still answers at character 0.
        for (int i = before; address is not null && i < blocks.Count; i++)
            blocks[i] = blocks[i] with { Links = [new WebLink(0, Math.Max(1, blocks[i].Text.Length), address)] };
    }

    /// <summary>Blanks and line ends between words count as one blank.</summary>
    void Add(string words)
    {
        foreach (char c in words)
        {
            // A non-breaking space is not in this list and is kept as a character.
            if (c is ' ' or '\n' or '\r' or '\t' or '\f')
            {
                blank = true;
                continue;
            }
            if (blank)
                Space();
            // The marker waits for the first visible character, so it stands right before the
            // first word even if the item opens with blanks or a paragraph.
            text.Append(marker).Append(c);
            marker = "";
            hasWords = true;
        }
    }

    void Space()
    {
        blank = false;
        if (text.Length > 0 && text[^1] != '\n')
            text.Append(' ');
    }

    void End()
    {
        blank = false;
        string all = text.ToString().TrimEnd('\n');
        text.Clear();
        // Without words no block is made and the id stays for the next one. The links are copied
        // because the list is cleared and used again.
        if (hasWords)
            blocks.Add(new WebBlock(kind, all, [.. links], depth, Id: TakeId()));
        links.Clear();
        hasWords = false;
    }

    string TakeId()
    {
        string taken = id;
        id = "";
        return taken;
    }

    /// <summary>
    /// Relative links are resolved against the page. Null means there is no attribute or no address
    /// can be made of it.
    /// </summary>
    string? Address(string? link) => link is not null && Uri.TryCreate(page, link, out var address) ? address.AbsoluteUri : null;
}
