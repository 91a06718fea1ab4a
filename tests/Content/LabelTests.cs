/*
 * Searches the source for quoted names that look like labels and reports those without a text. A
 * name counts as a label if it shares its beginning with a known one or contains _TEXT_; other
 * strings with an underscore are left alone.
 */
using System.Text.RegularExpressions;

namespace Qov.Tests.Content;

public partial class LabelTests
{
    /// <summary>
    /// Takes a whole plain string of word characters with an underscore inside, such as "MENU_OK".
    /// One that ends in an underscore is passed over, being no full name, and so are strings with $
    /// or @ in front.
    /// </summary>
    [GeneratedRegex(@"(?<![$@\w])""([A-Za-z]\w*_\w*[A-Za-z0-9])""")]
    private static partial Regex findName { get; }

    /// <summary>A label that only code names, and that nobody wrote a text for, is what the player would read.</summary>
    [Fact]
    public void LabelsThatCodeNamesHaveATextOfTheirOwn()
    {
        string root = AppContext.BaseDirectory;
        // Climbs from the test's output folder to the one that holds content/texts; if there is
        // none, the climb ends in an exception at the top of the drive.
        while (!Directory.Exists(Path.Combine(root, "content", "texts")))
            root = Path.GetDirectoryName(root)!;
        // The label is what stands before the first equals sign, without the spaces around it.
        var texts = Directory.EnumerateFiles(Path.Combine(root, "content", "texts"), "*.txt", SearchOption.AllDirectories)
            .SelectMany(File.ReadLines).Select(static line => line.Split('=')[0].Trim()).ToHashSet();
        var families = texts.Select(FamilyOf).ToHashSet();

        // Looks into the subfolders of each layer, not at files directly in it, and leaves out
        // what the build puts into obj and bin.
        var missing = ((string[])["Core", "Fight", "Action", "Turn", "Menus"])
            .SelectMany(layer => Directory.EnumerateDirectories(Path.Combine(root, "src", layer)).Where(static room => Path.GetFileName(room) is not ("obj" or "bin")))
            .SelectMany(static room => Directory.EnumerateFiles(room, "*.cs", SearchOption.AllDirectories))
            .SelectMany(static file => findName.Matches(File.ReadAllText(file)).Select(static match => match.Groups[1].Value))
            .Where(name => !texts.Contains(name) && (families.Contains(FamilyOf(name)) || name.Contains("_TEXT_"))).Distinct();
        Assert.Empty(missing);

        // Cuts at the last underscore: MENU_OK_1 belongs to MENU_OK. Without an underscore
        // LastIndexOf gives -1, which Max turns into an empty family rather than an exception.
        static string FamilyOf(string label) => label[..Math.Max(0, label.LastIndexOf('_'))];
    }
}
