namespace Qov;

/// <summary>How a value grows from the first level to the last, and what each level takes.</summary>
public static class LevelCurve
{
    /// <summary>By the same step each time.</summary>
    public static int At(int level, int maxLevel, int first, int last) =>
        first + (int)((long)(last - first) * (level - 1) / Math.Max(1, maxLevel - 1));

    /// <summary>The experience with which a level begins: each takes a fixed amount more than the one before it.</summary>
    public static int Begins(int level, int first, int more) => (level - 1) * first + (level - 1) * (level - 2) / 2 * more;
}
