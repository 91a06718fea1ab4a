namespace Qov;

/// <summary>Helps whoever wrote a name that nothing has.</summary>
public static class Spelling
{
    /// <summary>"; did you mean 'x'?" if a known name is close to the one that was written, else nothing.</summary>
    public static string Suggest(string written, IEnumerable<string> known)
    {
        string? best = null;
        int least = Math.Max(2, written.Length / 4) + 1;
        foreach (string name in known)
            if (Distance(written, name, least) is int distance && distance < least)
            {
                best = name;
                least = distance;
            }
        return best is null ? "" : $"; did you mean '{best}'?";
    }

    /// <summary>The same; where nothing is close, it names all if they are few.</summary>
    public static string Choose(string written, IReadOnlyCollection<string> known)
    {
        const int few = 8;
        string close = Suggest(written, known);
        return close == "" && known.Count <= few ? $", only {string.Join(", ", known)}" : close;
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
