using static Qov.SortType;

namespace Qov;

/// <summary>In which order lists show statues and minds: the least first. Equals stand in the order in which the player got them.</summary>
public static class UnitOrder
{
    /// <param name="list">Sorted in place.</param>
    /// <param name="type">By what.</param>
    /// <param name="uid">Tells equals apart.</param>
    /// <param name="given">What a mind gives to the statue that it is for: its attack, defence or HP.</param>
    public static void Sort(List<MindInfo> list, SortType type, Func<MindInfo, int> uid, Func<MindInfo, long>? given = null)
    {
        if (type is Attack or Defense or Hp && given is not null)
            Sort(list, mind => given(mind), uid);
        else if (type == StockCount)
        {
            var held = list.CountBy(static mind => mind.mindId).ToDictionary();
            Sort(list, mind => (held[mind.mindId], mind.mindId), uid);
        }
        else
            Sort(list, MindKey(type), uid);
    }

    public static Func<BaseStatueInfo, IComparable> Key(SortType type) => type switch
    {
        Name => static statue => new Spelling(TextManager.Instance.GetString(statue.name)),
        Level => static statue => statue.level,
        Rarelity => static statue => statue.rare,
        Attack => static statue => statue.atk,
        Defense => static statue => statue.def,
        Hp => static statue => statue.hp,
        Cost => static statue => statue.mindCapacity,
        SortType.Convergence => static statue => (statue as StatueInfo)?.convergence ?? 0,
        SortType.StatueType => static statue => (int)statue.statueType,
        AppearedPart => static statue => statue.appearedPart,
        Kiv => static statue => statue.kivGauge,
        TotalPower => static statue => statue.hp / 3 + statue.atk + statue.def,
        _ => static _ => 0,
    };

    public static Func<BaseMindInfo, IComparable> MindKey(SortType type) => type switch
    {
        Name => static mind => new Spelling(TextManager.Instance.GetString(mind.name)),
        Level => static mind => mind.level,
        Rarelity => static mind => mind.rare,
        Cost => static mind => mind.cost,
        SortType.MindType => static mind => (int)mind.mindType,
        _ => static _ => 0,
    };

    /// <summary>Works each key out once.</summary>
    public static void Sort<T>(List<T> list, Func<T, IComparable> key, Func<T, int> uid)
    {
        T[] sorted = [.. list.OrderBy(key).ThenBy(uid)];
        list.Clear();
        list.AddRange(sorted);
    }

    /// <summary>As a reader would look it up.</summary>
    sealed record Spelling(string Text) : IComparable
    {
        public int CompareTo(object? other) => string.Compare(Text, (other as Spelling)?.Text, StringComparison.CurrentCultureIgnoreCase);
    }
}
