namespace Qov;

/// <summary>From where an awakening is shown, and where it leads back to.</summary>
public enum AwakeBeforeScene { Build, Gasha, PresentBox, Evolution }

// Evolutions and awakenings that are still to be shown.
public partial class BuildSceneManager
{
    /// <summary>Who is to evolve next.</summary>
    public int EvolutionStatueUId { get; set; }

    /// <summary>Those of whom more is awake, as they are now, as they were, and what came with it.</summary>
    public List<StatueInfo> awakeStatueInfoList { get; } = [];

    public List<StatueInfo> awakeStatueInfoOriginalList { get; } = [];
    public List<List<ItemInfo>> awakeItemList { get; } = [];
    public AwakeBeforeScene awakeBeforeScene { get; private set; }

    /// <summary>Finds those of whom more is awake than before. False if there are none, or if the player doesn't want to see it.</summary>
    public bool SetAwakening(AwakeBeforeScene from, IEnumerable<StatueInfo> before, IReadOnlyDictionary<int, StatueInfo> after)
    {
        if (SaveDataManager.Instance.systemSettings.AwakeProductionSkip)
            return false;
        var awakened = before.Select(old => (Before: old, After: after.GetValueOrDefault(old.statueuId)!))
            .Where(static pair => pair.After?.convergence > pair.Before.convergence).ToList();
        SetAwakening(from, awakened);
        return awakened.Count > 0;
    }

    public void SetAwakening(AwakeBeforeScene from, IEnumerable<(StatueInfo Before, StatueInfo After)> statues)
    {
        awakeBeforeScene = from;
        awakeStatueInfoList.Clear();
        awakeStatueInfoOriginalList.Clear();
        awakeItemList.Clear();
        foreach (var (before, after) in statues)
        {
            awakeStatueInfoOriginalList.Add(before);
            awakeStatueInfoList.Add(after);
            awakeItemList.Add([]);
        }
    }
}
