namespace Qov;

/// <summary>From where an awakening is shown, and where it leads back to.</summary>
public enum AwakeBeforeScene { Build, Gasha, PresentBox, Evolution }

/// <summary>A statue of whom more is awake than before, and what came with it.</summary>
public sealed record Awakening(StatueInfo Before, StatueInfo After, IReadOnlyList<ItemInfo> Items)
{
    public Awakening(StatueInfo before, StatueInfo after) : this(before, after, []) { }
}

// Evolutions and awakenings that are still to be shown.
public partial class BuildSceneManager
{
    /// <summary>Who is to evolve next.</summary>
    public int EvolutionStatueUId { get; set; }

    public IReadOnlyList<Awakening> Awakenings { get; private set; } = [];
    public AwakeBeforeScene awakeBeforeScene { get; private set; }

    /// <summary>Finds those of whom more is awake than before. False if there are none, or if the player doesn't want to see it.</summary>
    /// <param name="items">What came with a statue, by its unique id.</param>
    public bool SetAwakening(AwakeBeforeScene from, IEnumerable<StatueInfo> before, IReadOnlyDictionary<int, StatueInfo> after,
        ILookup<int, ItemInfo>? items = null)
    {
        if (SaveDataManager.Instance.systemSettings.AwakeProductionSkip)
            return false;
        SetAwakening(from, [.. before.Where(old => after.GetValueOrDefault(old.statueuId)?.convergence > old.convergence)
            .Select(old => new Awakening(old, after[old.statueuId], Together(items?[old.statueuId] ?? [])))]);
        return Awakenings.Count > 0;

        static List<ItemInfo> Together(IEnumerable<ItemInfo> items) =>
            [.. items.GroupBy(static item => item.itemId).Select(static same => new ItemInfo
            {
                itemId = same.Key, count = same.Sum(static item => item.count),
            })];
    }

    public void SetAwakening(AwakeBeforeScene from, params IReadOnlyList<Awakening> awakenings)
    {
        awakeBeforeScene = from;
        Awakenings = awakenings;
    }
}
