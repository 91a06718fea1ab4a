using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;

namespace Qov.Content;

/// <summary>
/// What a text leaves open, as <c>{starParam}</c>: the game's code fills it in, or another text stands there. Else the player would read it
/// as it is written.
/// </summary>
static partial class Blanks
{
    static readonly Lazy<HashSet<string>> filled = new(static () =>
        [.. GameClasses.Assemblies.SelectMany(Literals).SelectMany(static text => Blank.Matches(text))
            .Select(static found => found.Value)]);

    /// <param name="isLabel">There is a text of this name.</param>
    public static string? Slip(string text, Func<string, bool> isLabel)
    {
        string? open = Blank.Matches(text).Select(static found => found.Value).FirstOrDefault(blank =>
            !filled.Value.Contains(blank) && !isLabel(blank[1..^1]) && !Numbered.IsMatch(blank));
        return open is null ? null : $"nothing fills in '{open}'{Problems.Suggest(open, filled.Value)}";
    }

    /// <summary>All texts in the code.</summary>
    static List<string> Literals(Assembly assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        var reader = file.GetMetadataReader();
        var texts = new List<string>();
        for (var next = reader.GetNextHandle(default(UserStringHandle)); !next.IsNil; next = reader.GetNextHandle(next))
            texts.Add(reader.GetUserString(next));
        return texts;
    }

    [GeneratedRegex(@"\{[A-Za-z]\w*\}")]
    private static partial Regex Blank { get; }

    /// <summary>Values of effects, in one of their forms: their names are put together.</summary>
    [GeneratedRegex(@"Param\d\}$")]
    private static partial Regex Numbered { get; }
}
