namespace Qov;

/// <summary>A reward: its picture and its name. All that is in it flies into the header when its window closes.</summary>
public partial class BattleResultRewardController : Component
{
    [Authored(Plays = "In>Open")] Animator animator;
    [Authored] BaseTextBox itemNameText;
    [Authored] ItemIconController iconController;

    List<RewardItemSet> things = [];

    /// <summary>False when there is nothing in it.</summary>
    public bool Setup(ItemSetInfo? reward) => Setup(RewardLines.Of(reward));

    public bool Setup(EventItemInfo? item) =>
        Setup(item is null ? [] : [new() { dataType = ServerDataType.Item, dataId = $"{item.itemId}", count = item.count }]);

    bool Setup(IEnumerable<RewardItemSet> reward)
    {
        things = RewardLines.Sum(reward);
        if (things is [var first, ..])
        {
            iconController.SetThumnail(first.dataType, first.dataId, first.count);
            itemNameText.SetTextLabel(first.name);
        }
        return Object.Active = things.Count > 0;
    }

    public void Appear()
    {
        animator.Play("In");
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.GET_ONE);
    }

    public void Fly() => RewardUIController.Fly(things, iconController.Object);
}

/// <summary>Rewards of a kind, in a window of their own.</summary>
public partial class BattleResultClearRewardUIController : BattleResultPanel
{
    [Authored] List<BattleResultRewardController> itemIconInfoList;

    /// <summary>Shows the set at this place; false when there is nothing in it.</summary>
    public bool Setup(ItemSetInfo? reward, int place) => itemIconInfoList[place].Setup(reward);
}
