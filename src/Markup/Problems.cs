namespace Qov.Content;

/// <summary>A place in a source file, written as editors turn into a link.</summary>
public readonly record struct Place(string File, int Line = 1, int Column = 1)
{
    public override string ToString() => $"{File}({Line},{Column})";
}

/// <summary>Something that would break in play, told where it was written.</summary>
public sealed record Problem(Place Place, string Rule, string Text)
{
    public override string ToString() => $"{Place}: error {Rule}: {Text}";
}

/// <summary>What a check found. The same slip at the same place, in an element that repeats, is told once.</summary>
public sealed class Problems
{
    readonly List<Problem> found = [];
    readonly HashSet<(Place, string)> told = [];

    public int Count { get { lock (found) return found.Count; } }

    /// <summary>In the order of files and lines.</summary>
    public IReadOnlyList<Problem> All
    {
        get
        {
            lock (found)
                return [.. found.OrderBy(problem => problem.Place.File, StringComparer.Ordinal).ThenBy(problem => problem.Place.Line)
                    .ThenBy(problem => problem.Place.Column)];
        }
    }

    public void Add(Place place, string rule, string text)
    {
        lock (found)
            if (told.Add((place, text))) // two checks may look at the same table
                found.Add(new Problem(place, rule, text));
    }

    public void Add(Problems others)
    {
        foreach (var problem in others.All)
            Add(problem.Place, problem.Rule, problem.Text);
    }

    /// <summary>"; did you mean 'x'?" if a known name is close to the one that was written, else nothing.</summary>
    public static string Suggest(string written, IEnumerable<string> known) => Spelling.Suggest(written, known);
}
