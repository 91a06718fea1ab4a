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
    readonly HashSet<Problem> found = [];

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
            found.Add(new Problem(place, rule, text));
    }

    public void Add(Problems others)
    {
        foreach (var problem in others.All)
            Add(problem.Place, problem.Rule, problem.Text);
    }

    /// <summary>"; did you mean 'x'?" if a known name is close to the one that was written, else nothing.</summary>
    public static string Suggest(string written, IEnumerable<string> known)
    {
        string? best = null;
        int least = Math.Max(2, written.Length / 4) + 1;
        foreach (string name in known)
            if (Distance(written, name, least) is int distance && distance < least)
                (best, least) = (name, distance);
        return best is null ? "" : $"; did you mean '{best}'?";
    }

    static int Distance(string a, string b, int most)
    {
        if (Math.Abs(a.Length - b.Length) >= most)
            return most;
        var (row, last) = (new int[b.Length + 1], new int[b.Length + 1]);
        for (int j = 0; j <= b.Length; j++)
            last[j] = j;
        for (int i = 1; i <= a.Length; i++)
        {
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
                row[j] = Math.Min(Math.Min(row[j - 1], last[j]) + 1,
                    last[j - 1] + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1));
            (row, last) = (last, row);
        }
        return last[b.Length];
    }
}
