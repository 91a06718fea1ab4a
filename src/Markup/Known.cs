namespace Qov.Content;

/// <summary>
/// All names that scenes may use, and those that content/missing.txt allows for now: names that the game asks for already and whose
/// content is still to come, as "kind name". That list may only shrink.
/// </summary>
public sealed class Known
{
    readonly Dictionary<string, HashSet<string>> names = [];
    readonly Dictionary<(string Kind, string Name), Place> missing = [];
    readonly List<(string Kind, string Name, Place Place)> wanted = [];
    readonly HashSet<string> unread = [];

    public void Add(string kind, string name)
    {
        if (!names.TryGetValue(kind, out var known))
            names.Add(kind, known = []);
        known.Add(name);
    }

    /// <summary>A slip kept these from being read: it has been told, and whoever names them has made none.</summary>
    public void Excuse(params ReadOnlySpan<string> kinds) => unread.UnionWith(kinds.ToArray());

    /// <summary>Something is named that may be read only later.</summary>
    public void Want(string kind, string name, Place place) => wanted.Add((kind, name, place));

    /// <summary>Tells whatever was named and isn't there.</summary>
    public void CheckWanted(Problems problems)
    {
        foreach (var (kind, name, place) in wanted)
            if (!Has(kind, name))
                problems.Add(place, "name", $"there is no {kind} '{name}'{Problems.Suggest(name, Names(kind))}");
    }

    /// <summary>What may be missing for now, as the client's log names it.</summary>
    public IEnumerable<string> Missing => missing.Keys.Select(static entry => $"{entry.Kind} {entry.Name}");

    public IEnumerable<string> Names(string kind) => names.GetValueOrDefault(kind) ?? [];

    public void ReadMissing(string file, string text, Problems problems)
    {
        int line = 0;
        foreach (string written in text.Split('\n'))
        {
            line++;
            string entry = written.Split('#')[0].Trim();
            if (entry.Length == 0)
                continue;
            int blank = entry.IndexOf(' ');
            if (blank < 0)
                problems.Add(new Place(file, line), "missing", "write what kind of thing is missing, and its name");
            else
                missing[(entry[..blank], entry[(blank + 1)..].Trim())] = new Place(file, line);
        }
    }

    /// <summary>Tells those that are there by now.</summary>
    public void CheckMissing(Problems problems)
    {
        foreach (var ((kind, name), place) in missing)
            if (names.GetValueOrDefault(kind)?.Contains(name) == true)
                problems.Add(place, "missing", $"the {kind} {name} is there: take it off this list");
    }

    public bool Has(string kind, string name) =>
        unread.Contains(kind) || names.GetValueOrDefault(kind)?.Contains(name) == true || missing.ContainsKey((kind, name));

    public void Require(string kind, string name, Place place, string rule, Problems problems)
    {
        if (name.Length > 0 && !Has(kind, name))
            problems.Add(place, rule, $"there is no {kind} '{name}'{Problems.Suggest(name, names.GetValueOrDefault(kind) ?? [])}");
    }
}
