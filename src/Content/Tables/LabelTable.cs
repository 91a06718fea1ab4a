/*
 * Turns a file of labelled texts into a list in file order, and reports what it can't use to
 * Problems, with file and line, without stopping. Read joins continuation lines to the text above
 * them first. Only then does it hand each finished text to SlipInTags, whose answer is null or the
 * words for one report.
 */
using System.Text.RegularExpressions;

namespace Qov.Content;

/// <summary>
/// Texts by their labels: <c>Title_Start = Tap to begin</c>. Lines that begin with a blank go on with the text in a new line; # begins
/// a remark.
/// </summary>
public static partial class LabelTable
{
    public static List<(string Label, string Text, int Line)> Read(string file, string source, Problems problems)
    {
        var texts = new List<(string Label, string Text, int Line)>();
        var lines = new Dictionary<string, int>();
        int number = 0;
        foreach (string line in source.Split('\n'))
        {
            number++;
            string written = line.TrimEnd();
            // Only a # in the first column begins a remark; an indented one is text. A blank line
            // doesn't end a text, so indented lines after it still join.
            if (written.Length == 0 || written[0] == '#')
                continue;
            if (char.IsWhiteSpace(written[0]) && texts.Count > 0)
            {
                texts[^1] = texts[^1] with { Text = $"{texts[^1].Text}\n{written.Trim()}" };
                continue;
            }
            // The first = divides, so "A = b = c" gives label A and text "b = c".
            int equals = written.IndexOf('=');
            string label = equals < 0 ? "" : written[..equals].Trim();
            if (label.Length == 0 || label.Contains(' '))
                problems.Add(new Place(file, number), "text", "write: Label = text");
            else if (!lines.TryAdd(label, number))
                problems.Add(new Place(file, number), "text", $"{label} stands in line {lines[label]} already");
            else
                texts.Add((label, written[(equals + 1)..].Trim(), number));
        }
        foreach (var (_, text, line) in texts)
            if (SlipInTags(text) is { } slip)
                problems.Add(new Place(file, line), "text", slip);
        return texts;
    }

    /// <summary>What isn't a tag would be read by the player.</summary>
    static string? SlipInTags(string text)
    {
        string[] tags = [.. Tag().Matches(text).Select(static tag => tag.Value)];
        if (Array.Find(tags, static tag => tag != "</color>" && !tag.StartsWith("<color=#", StringComparison.Ordinal)) is { } other)
            return $"'{other}' is no tag: there are <color=#FFB43A> and </color>";
        // Only opening and closing tags are left here, so equal numbers mean closing * 2 == all:
        // one pair gives 1 * 2 == 2, no tags 0 == 0.
        return tags.Count(static tag => tag == "</color>") * 2 == tags.Length ? null : "each <color=#...> needs its </color>";
    }

    [GeneratedRegex("</?[A-Za-z][^<>]*>")]
    private static partial Regex Tag();
}
