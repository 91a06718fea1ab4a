namespace Qov.dtbattle;

/// <summary>
/// A skill's damage among its blows: the battle has decided it at once, and the blows bring it piece by piece. Those whom the skill calls
/// each do their share of it.
/// </summary>
public sealed class SkillDamage
{
    /// <summary>What one target loses by one half of the skill.</summary>
    public sealed class Loss(long total)
    {
        IReadOnlyList<long> blows = [total];
        int struck;

        public long Total => total;
        public bool IsOver => struck >= blows.Count;

        public void Split(IReadOnlyList<long> damages) => blows = damages;

        /// <summary>A blow that nobody sees.</summary>
        public void Skip() => struck++;

        /// <param name="all">Everything that is left, as one blow.</param>
        /// <returns>What is lost with this blow, and by it alone.</returns>
        public (long Sum, long Damage) Strike(bool all)
        {
            long before = SumOf(struck);
            struck = all ? blows.Count : struck + 1;
            long sum = IsOver ? total : SumOf(struck);
            return (sum, sum - before);
        }

        long SumOf(int count)
        {
            long sum = 0;
            for (int i = 0; i < count; i++)
                sum += blows[i];
            return sum;
        }
    }

    readonly List<Loss> losses = [];

    /// <summary>What each one whom it calls does of the damage, in percent; none if they strike its own blows.</summary>
    int[] calledShares = [];

    /// <summary>Blows of those whom it calls, in the same order: percent of what each does.</summary>
    int[][] calledRates = [];

    int calledCount;

    public void Clear()
    {
        losses.Clear();
        calledShares = [];
        calledCount = 0;
    }

    public Loss Add(long total)
    {
        var loss = new Loss(total);
        losses.Add(loss);
        return loss;
    }

    /// <summary>Somebody is called.</summary>
    /// <returns>Which of the shares is his.</returns>
    public int Call() => calledCount++;

    /// <param name="rates">Of its own blows, in percent.</param>
    public void SetRates(int[] rates) => Split(total => Split(total, rates));

    /// <param name="shares">Of those whom it calls, in percent. Each of them strikes once, unless he says otherwise.</param>
    public void SetShares(int[] shares)
    {
        calledShares = shares;
        calledRates = [.. shares.Select(static _ => (int[])[100])];
        SplitAmongCalled();
    }

    /// <param name="who">One who was called; nothing if he has no share of his own.</param>
    public void SetRatesOf(int who, int[] rates)
    {
        if (who >= calledShares.Length)
            return;
        calledRates[who] = rates;
        SplitAmongCalled();
    }

    void SplitAmongCalled() => Split(total => Split(total, calledShares, calledRates));

    void Split(Func<long, long[]> split)
    {
        foreach (var loss in losses)
            loss.Split(split(loss.Total));
    }

    /// <summary>Together never more than there is; what rounding leaves isn't made up.</summary>
    public static long[] Split(long total, int[] rates)
    {
        long left = total;
        var hits = new long[rates.Length];
        for (int i = 0; i < rates.Length; i++)
            left -= hits[i] = Math.Min(left, (long)Math.Round(total * rates[i] * 0.01));
        return hits;
    }

    /// <param name="shares">Who does how much of it.</param>
    /// <param name="rates">The blows of each of them.</param>
    public static long[] Split(long total, int[] shares, int[][] rates) =>
        [.. Split(total, shares).SelectMany((share, who) => Split(share, rates[who]))];
}
