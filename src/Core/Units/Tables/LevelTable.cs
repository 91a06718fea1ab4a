namespace Qov;

/// <summary>A statue at one level. The default one stands for none.</summary>
/// <param name="exp">The experience at which the level begins, all levels before included.</param>
public readonly record struct LevelTable(int level, int exp, int hp, int atk, int def)
{
    public bool IsValid => level > 0;
}

/// <summary>A mind at one level.</summary>
public readonly record struct MindLevelTable(int level, int exp)
{
    public bool IsValid => level > 0;
}

/// <summary>Looks up levels by number and by experience: rows stand in the order of their levels.</summary>
static class Levels
{
    /// <summary>The row of a level; the last one for any beyond, none below 1.</summary>
    public static T Row<T>(T[]? rows, int level) where T : struct =>
        rows is not { Length: > 0 } || level < 1 ? default : rows[Math.Min(level, rows.Length) - 1];

    /// <summary>The level that somebody with this experience has, if he had the start level already.</summary>
    public static T Row<T>(T[]? rows, int exp, int startLevel, Func<T, int> begins) where T : struct
    {
        if (rows is not { Length: > 0 })
            return default;
        int next = Math.Clamp(startLevel, 1, rows.Length);
        while (next < rows.Length && begins(rows[next]) <= exp)
            next++;
        return rows[next - 1];
    }
}
