namespace Qov;

/// <summary>The first thing of a reward, with its number.</summary>
public static class RewardIcon
{
    /// <summary>False when there is nothing in it.</summary>
    public static bool Show(ItemIconController icon, ItemSetInfo? reward, int index = 0)
    {
        if (RewardLines.Of(reward).ElementAtOrDefault(index) is not { } line)
            return false;
        icon.SetThumnail(line.dataType, line.dataId, line.count);
        return true;
    }

    /// <summary>As many as there are places for; the others hide.</summary>
    public static void ShowAll(IReadOnlyList<ItemIconController> icons, ItemSetInfo? reward) => ShowAll(icons, RewardLines.Of(reward));

    public static void ShowAll(IReadOnlyList<ItemIconController> icons, IEnumerable<RewardItemSet> rewards)
    {
        RewardItemSet[] shown = [.. rewards.Take(icons.Count)];
        for (int i = 0; i < icons.Count; i++)
        {
            icons[i].Object.Active = i < shown.Length;
            if (i < shown.Length)
                icons[i].SetThumnail(shown[i].dataType, shown[i].dataId, shown[i].count);
        }
    }
}
