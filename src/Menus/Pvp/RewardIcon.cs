namespace Qov;

/// <summary>The first thing of a reward, with its number.</summary>
public static class RewardIcon
{
    /// <summary>False when there is nothing in it.</summary>
    public static bool Show(ItemIconController icon, ItemSetInfo? reward, int index = 0)
    {
        switch (Things(reward).ElementAtOrDefault(index))
        {
            case StatueInfo statue: icon.SetStatue(statue.statueId, 1); break;
            case MindInfo mind: icon.SetMind(mind.mindId, 1); break;
            case ItemInfo item: icon.SetItem(item.itemId, item.count); break;
            default: return false;
        }
        return true;
    }

    /// <summary>As many as there are places for; the others hide.</summary>
    public static void ShowAll(IReadOnlyList<ItemIconController> icons, ItemSetInfo? reward)
    {
        for (int i = 0; i < icons.Count; i++)
            icons[i].Object.Active = Show(icons[i], reward, i);
    }

    static IEnumerable<Record> Things(ItemSetInfo? reward) =>
        reward is null ? [] : [.. reward.statueList, .. reward.mindList, .. reward.itemList];
}
