using System.Runtime.InteropServices;

namespace Qov.dtbattle;

/// <summary>
/// A skill's damage among its blows: the battle has decided it at once, and the blows bring it piece by piece. Those whom the skill calls
/// each do their share of it. It serves again for the next skill.
/// </summary>
public sealed class SkillDamage
{
    /// <summary>There is room for so many from the start.</summary>
    const int Targets = 10, Blows = 12, Called = 4;

    /// <summary>What one target loses by one half of the skill.</summary>
    public sealed class Loss
    {
        readonly List<long> blows = new(Blows);
        int struck;

        public long Total { get; private set; }
        public bool IsOver => struck >= blows.Count;

        internal void Begin(long total)
        {
            Total = total;
            struck = 0;
            Split([total]);
        }

        public void Split(params ReadOnlySpan<long> damages)
        {
            blows.Clear();
            blows.AddRange(damages);
        }

        /// <param name="shares">Who does how much of it, in percent.</param>
        /// <param name="rates">The blows of each of them.</param>
        internal void Split(ReadOnlySpan<int> shares, List<List<int>> rates)
        {
            blows.Clear();
            SkillDamage.Split(Total, shares, rates, blows);
        }

        internal void Split(ReadOnlySpan<int> rates)
        {
            blows.Clear();
            SkillDamage.Split(Total, rates, blows);
        }

        /// <summary>A blow that nobody sees.</summary>
        public void Skip() => struck++;

        /// <param name="all">Everything that is left, as one blow.</param>
        /// <returns>What is lost with this blow, and by it alone.</returns>
        public (long Sum, long Damage) Strike(bool all)
        {
            long before = SumOf(struck);
            struck = all ? blows.Count : struck + 1;
            long sum = IsOver ? Total : SumOf(struck);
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

    /// <summary>The first of them are those of this skill.</summary>
    readonly List<Loss> losses = [.. Enumerable.Range(0, Targets).Select(static _ => new Loss())];

    int count;

    /// <summary>What each one whom it calls does of the damage, in percent; none if they strike its own blows.</summary>
    readonly List<int> calledShares = new(Called);

    /// <summary>Blows of those whom it calls, in the same order: percent of what each does.</summary>
    readonly List<List<int>> calledRates = [.. Enumerable.Range(0, Called).Select(static _ => new List<int>(Blows))];

    int calledCount;

    public void Clear()
    {
        count = 0;
        calledShares.Clear();
        calledCount = 0;
    }

    public Loss Add(long total)
    {
        var loss = losses.Need(count++);
        loss.Begin(total);
        return loss;
    }

    /// <summary>Somebody is called.</summary>
    /// <returns>Which of the shares is his.</returns>
    public int Call() => calledCount++;

    /// <param name="rates">Of its own blows, in percent.</param>
    public void SetRates(ReadOnlySpan<int> rates)
    {
        for (int i = 0; i < count; i++)
            losses[i].Split(rates);
    }

    /// <param name="shares">Of those whom it calls, in percent. Each of them strikes once, unless he says otherwise.</param>
    public void SetShares(ReadOnlySpan<int> shares)
    {
        calledShares.Clear();
        calledShares.AddRange(shares);
        for (int who = 0; who < shares.Length; who++)
            Fill(calledRates.Need(who), [100]);
        SplitAmongCalled();
    }

    /// <param name="who">One who was called; nothing if he has no share of his own.</param>
    public void SetRatesOf(int who, ReadOnlySpan<int> rates)
    {
        if (who >= calledShares.Count)
            return;
        Fill(calledRates[who], rates);
        SplitAmongCalled();
    }

    static void Fill(List<int> list, ReadOnlySpan<int> rates)
    {
        list.Clear();
        list.AddRange(rates);
    }

    void SplitAmongCalled()
    {
        for (int i = 0; i < count; i++)
            losses[i].Split(CollectionsMarshal.AsSpan(calledShares), calledRates);
    }

    /// <summary>Together never more than there is; what rounding leaves isn't made up.</summary>
    /// <param name="blows">Gets what each of them brings.</param>
    public static void Split(long total, ReadOnlySpan<int> rates, List<long> blows)
    {
        long left = total;
        foreach (int rate in rates)
            blows.Add(TakePart(ref left, total, rate));
    }

    /// <param name="shares">Who does how much of it.</param>
    /// <param name="rates">The blows of each of them.</param>
    public static void Split(long total, ReadOnlySpan<int> shares, List<List<int>> rates, List<long> blows)
    {
        long left = total;
        for (int who = 0; who < shares.Length; who++)
            Split(TakePart(ref left, total, shares[who]), CollectionsMarshal.AsSpan(rates[who]), blows);
    }

    static long TakePart(ref long left, long total, int rate)
    {
        long part = Math.Min(left, (long)Math.Round(total * rate * 0.01));
        left -= part;
        return part;
    }
}
