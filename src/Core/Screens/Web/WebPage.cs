namespace Qov;

public enum WebBlockKind { Text, Title, Heading, Subheading, Item, Image, Rule }

/// <summary>A stretch of a block's text that leads elsewhere.</summary>
public readonly record struct WebLink(int Start, int End, string Address);

/// <summary>One piece of a page, as wide as the page.</summary>
/// <param name="Text">With colour tags; an image's own description.</param>
/// <param name="Depth">How far a list's item stands in.</param>
public sealed record WebBlock(WebBlockKind Kind, string Text, IReadOnlyList<WebLink> Links, int Depth = 0, string Source = "",
    string Id = "")
{
    /// <summary>The link at a character, if any.</summary>
    public string? AddressAt(int index)
    {
        foreach (var link in Links)
            if (index >= link.Start && index < link.End)
                return link.Address;
        return null;
    }
}

/// <summary>
/// What the game shows of a web page: headings, paragraphs, lists, links and pictures, one below the other. Scripts, styles
/// and forms are left out.
/// </summary>
public sealed record WebPage(IReadOnlyList<WebBlock> Blocks);
