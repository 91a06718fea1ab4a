namespace Qov;

/// <summary>What a mind is worth when it is sold. The player is paid just what he was shown.</summary>
public static class MindPrice
{
    const float PerLevel = 0.1f;

    /// <summary>A tenth more for each level, in single precision: at level 11 a mind of 100 pays 209.</summary>
    public static int Of(int level, int sellVm) => (int)MathF.Floor((level * PerLevel + 1f) * sellVm);
}
