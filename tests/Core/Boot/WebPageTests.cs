/*
 * Reads one page with the usual habits of hand-written HTML and compares the blocks it becomes:
 * their kind, text, depth, pictures and links.
 */
namespace Qov.Tests.Boot;

public class WebPageTests
{
    /// <summary>What a player sees of a page that somebody wrote for a browser.</summary>
    [Fact]
    public void PagesBecomeBlocks()
    {
        var page = WebPageReader.Read("""
            <html><head><title>News</title><style>p { color: red }</style></head><body>
              <script>alert("no")</script>
              <h1>Tonight</h1>
              Loose   words<br>in two lines
              <p>Open <b>all</b> night, see <a href="/help/index.html">help</a> or this. &lt;3</p>
              <ul><li>One<ul><li>Deeper</li></ul></li><li>Two</li></ul>
              <ol><li>First</li><li>Second</li></ol>
              <img src="lamp.png" alt="A lamp"><hr>
              <form><input value="no"></form>
            </body></html>
            """, new Uri("http://museum.example/information/news.html"));

        // Title, style, script and form leave no block. Runs of spaces shrink to one, and br
        // becomes a line break, shown here as a bar.
        Assert.Equal(
        [
            "Title Tonight", "Text Loose words|in two lines", "Text Open all night, see help or this. <3",
            "Item • One", "Item • Deeper", "Item • Two", "Item 1. First", "Item 2. Second", "Image A lamp", "Rule ",
        ], page.Blocks.Select(static block => $"{block.Kind} {Plain(block.Text)}"));
        // The bullet picks the items of the ul and leaves out the numbered ones; Deeper lies one
        // list further in.
        Assert.Equal([1, 2, 1], page.Blocks.Where(static block => block.Text.Contains('•')).Select(static block => block.Depth));
        // A plain file name is taken from the page's own folder, while the link's leading slash
        // starts at the host.
        Assert.Equal("http://museum.example/information/lamp.png", page.Blocks.Single(static block => block.Kind == WebBlockKind.Image)
            .Source);
        Assert.Equal(["http://museum.example/help/index.html"], page.Blocks[2].Links.Select(static link => link.Address));
    }

    /// <summary>
    /// Drops the tags that remain in a block's text. The &lt;3 survives, as no closing bracket
    /// follows it.
    /// </summary>
    static string Plain(string text) => System.Text.RegularExpressions.Regex.Replace(text, "<[^<>]*>", "").Replace('\n', '|');
}
