namespace Qov;

/// <summary>How numbers run up on a result.</summary>
public static class ResultCount
{
    /// <summary>A gauge that is filled once for each rank or level on the way.</summary>
    /// <param name="share">Of the whole way, from 0 to 1.</param>
    public static (int rank, float progress) Progress(int fromRank, float from, int toRank, float to, float share)
    {
        if (share >= 1)
            return (toRank, to);
        float at = fromRank + from + (toRank + to - fromRank - from) * share;
        return ((int)at, at - (int)at);
    }
}
