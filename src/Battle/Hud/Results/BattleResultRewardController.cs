namespace Qov;

/// <summary>A reward: its picture and its name.</summary>
public partial class BattleResultRewardController : Component
{
    [Authored] BaseTextBox itemNameText;
    [Authored] ItemIconController iconController;

    /// <summary>False when there is nothing in it.</summary>
    public bool Setup(ItemSetInfo? reward)
    {
        string? name = null;
        if (reward is { itemList: [var item, ..] })
        {
            iconController.SetItem(item.itemId, item.count);
            name = item.name;
        }
        else if (reward is { statueList: [var statue, ..] })
        {
            iconController.SetStatue(statue.statueId, reward.statueList.Count);
            name = statue.name;
        }
        else if (reward is { mindList: [var mind, ..] })
        {
            iconController.SetMind(mind.mindId, reward.mindList.Count);
            name = mind.name;
        }
        itemNameText.SetTextLabel(name);
        return Object.Active = name is not null;
    }

    public bool Setup(EventItemInfo? item)
    {
        itemNameText.SetText("");
        if (item is not null)
            iconController.SetItem(item.itemId, item.count);
        return Object.Active = item is not null;
    }
}

/// <summary>Rewards of a kind, in a window of their own.</summary>
public partial class BattleResultClearRewardUIController : BattleResultPanel
{
    [Authored] List<BattleResultRewardController> itemIconInfoList;

    /// <summary>Shows the set at this place; false when there is nothing in it.</summary>
    public bool Setup(ItemSetInfo? reward, int place) => itemIconInfoList[place].Setup(reward);
}
