namespace Qov;

/// <summary>How a value grows from the first level to the last: by the same step each time.</summary>
public static class LevelCurve
{
    public static int At(int level, int maxLevel, int first, int last) => first + (int)((long)(last - first) * (level - 1) / Math.Max(1, maxLevel - 1));
}
