namespace Qov;

/// <summary>What an area asks of the player, in a sentence.</summary>
public static class VorlanAreaRule
{
    /// <param name="limit">Time or turns in which it must be done; 0: as long as it takes.</param>
    /// <param name="endure">Time or turns to hold out.</param>
    /// <param name="isBossRule">Not everybody has to fall.</param>
    static readonly string[] labels = [.. Enumerable.Range(0, 7).Select(static rule => $"Areachange_cleartext_{rule:D3}")];

    public static string TextOf(int limit, int endure, bool isBossRule)
    {
        int rule = 1;
        if (limit > 0)
            rule = 3;
        else if (endure > 0)
            rule = 5;
        return labels[rule + (isBossRule ? 1 : 0)];
    }
}
