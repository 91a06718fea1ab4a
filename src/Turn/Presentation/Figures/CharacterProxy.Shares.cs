using GwSystem.GwTool;

namespace Qov.dtbattle;

// How the damage of its skill is spread over its blows, and over those whom the skill calls.
public sealed partial class CharacterProxy
{
    /// <summary>What each one whom it calls does of the damage, in percent; none if they strike its own blows.</summary>
    int[] calledShares = [];

    /// <summary>Blows of those whom it calls, in the same order: percent of what each does.</summary>
    int[][] calledRates = [];

    /// <summary>How many its skill has called; and which of those of its caller it is itself.</summary>
    int calledCount, callNumber;

    /// <summary>Splits the damage of the running skill into hits, each so many percent.</summary>
    /// <param name="rates">None for those of the clip that plays.</param>
    /// <param name="isCreateCharacterSkill">They are for those whom it calls, one for each.</param>
    public void SetSkillDamageDivideRate(int[] rates, bool isCreateCharacterSkill)
    {
        if (rates.Length == 0)
            rates = RatesOfClip();
        if (rates.Length == 0)
            return;
        if (isCreateCharacterSkill)
            BeginShares(rates);
        else if (SubAttribute != CharacterSubAttribute.CreateSkill)
            ShowSplit(total => SplitDamage(total, rates));
        else if (Manager.GetCharacterProxy(ParrentHandle) is { } caller && callNumber < caller.calledShares.Length)
        {
            caller.calledRates[callNumber] = rates;
            caller.ShowShares();
        }
    }

    void ClearShares()
    {
        calledShares = [];
        calledCount = 0;
    }

    void BeginShares(int[] shares)
    {
        calledShares = shares;
        calledRates = [.. shares.Select(static _ => (int[])[100])];
        ShowShares();
    }

    void ShowShares() => ShowSplit(total => SplitDamage(total, calledShares, calledRates));

    void ShowSplit(Func<long, long[]> split)
    {
        foreach (var result in CurrentSkillResult ?? [])
            if (!result.Has(NoBlow))
                Numbers?.SetHitRate(result.targetHandle, result.category, split(result.hpDamageTotal));
    }

    int[] RatesOfClip()
    {
        string clip = GetCharacterObject()?.Get<AnimatorController>()?.Current?.clipName ?? "";
        var keys = FrameEventManager.Instance.SearchGetFrameEventData(HashString.Hash(clip))?.Keys ?? [];
        int[] shares = [.. keys.OfType<FrameEventKeyATKHData>().Where(static key => key is { dtHitType: DtHitType.Damage, damage: > 0 })
            .OrderBy(static key => key.beginSec).Select(static key => key.damage)];
        int whole = shares.Sum();
        return Array.ConvertAll(shares, share => (int)Math.Ceiling(share * 100.0 / whole));
    }

    /// <summary>Together never more than there is; what rounding leaves isn't made up.</summary>
    public static long[] SplitDamage(long total, int[] rates)
    {
        long left = total;
        var hits = new long[rates.Length];
        for (int i = 0; i < rates.Length; i++)
            left -= hits[i] = Math.Min(left, (long)Math.Round(total * rates[i] * 0.01));
        return hits;
    }

    /// <param name="shares">Who does how much of it.</param>
    /// <param name="rates">The blows of each of them.</param>
    public static long[] SplitDamage(long total, int[] shares, int[][] rates) =>
        [.. SplitDamage(total, shares).SelectMany((share, who) => SplitDamage(share, rates[who]))];
}
