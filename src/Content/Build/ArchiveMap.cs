using System.Text.RegularExpressions;

namespace Qov.Content;

/// <summary>
/// Says which archive a source file goes to and what it is called there: content/archives.txt, of which the first line that fits counts.
/// <code>in_memory_master_data : tables/*.csv > Assets/Resources/Common/InMemoryMasterData/{name}.asset</code>
/// A number in the file's path may decide the archive: <c>statue_{id} : figures/{id}_*</c>.
/// </summary>
public sealed class ArchiveMap
{
    const string Number = "{id}";

    /// <summary>What a line says of one kind of files, and whether there are any.</summary>
    sealed record Rule(string Archive, string Files, string Asset, Place Place)
    {
        public Regex Pattern { get; } = PatternOf(Files);
        public bool IsUsed { get; set; }
    }

    readonly List<Rule> rules = [];

    /// <summary>All archives that stand there, in that order; some may hold nothing yet.</summary>
    public List<string> Archives { get; } = [];

    public static ArchiveMap Read(string file, string text, Problems problems)
    {
        var map = new ArchiveMap();
        int line = 0;
        foreach (string written in text.Split('\n'))
        {
            line++;
            string rule = written.Split('#')[0].Trim();
            if (rule.Length == 0)
                continue;
            string[] sides = rule.Split(':', 2, StringSplitOptions.TrimEntries);
            if (sides.Length < 2 || sides[0].Length == 0 || sides[0].Contains(' '))
            {
                problems.Add(new Place(file, line), "archive", "write: archive : files > name there");
                continue;
            }
            string archive = FullName(sides[0]);
            if (!map.Archives.Contains(archive) && !archive.Contains(Number))
                map.Archives.Add(archive);
            string[] content = sides[1].Split('>', StringSplitOptions.TrimEntries);
            foreach (string files in content[0].Split(' ', StringSplitOptions.RemoveEmptyEntries))
                map.rules.Add(new(archive, files, content.Length > 1 ? content[1] : "{path}", new Place(file, line)));
        }
        return map;
    }

    /// <summary>As the client asks for it: what is downloaded has an extension.</summary>
    public static string FullName(string archive)
    {
        const string extension = ResourceConst.CpkExtensionName;
        bool isFull = archive == ResourceConst.InAppAssetBundleName || archive.EndsWith(extension, StringComparison.Ordinal);
        return isFull ? archive : archive + extension;
    }

    /// <summary>* stands for any part of a name, ** for any folders too.</summary>
    static Regex PatternOf(string files)
    {
        string pattern = Regex.Escape(files).Replace(@"\*\*", ".+").Replace(@"\*", "[^/]+").Replace(@"\{id}", "(?<id>[0-9]+)");
        return new Regex($"^{pattern}$", RegexOptions.CultureInvariant);
    }

    /// <param name="path">Seen from the content folder, with forward slashes.</param>
    public (string Archive, string Asset)? Find(string path)
    {
        foreach (var rule in rules)
            if (rule.Pattern.Match(path) is { Success: true } match)
            {
                rule.IsUsed = true;
                string id = match.Groups["id"].Value, name = Path.GetFileNameWithoutExtension(path);
                return (rule.Archive.Replace(Number, id), rule.Asset.Replace(Number, id).Replace("{path}", path).Replace("{name}", name));
            }
        return null;
    }

    /// <summary>Once all files are known: lines that none of them fits hide a slip, and an archive without anything in it.</summary>
    public void CheckUsed(Problems problems)
    {
        foreach (var rule in rules.Where(static rule => !rule.IsUsed))
            problems.Add(rule.Place, "archive", $"no file fits {rule.Files}, or an earlier line takes them all");
    }
}
