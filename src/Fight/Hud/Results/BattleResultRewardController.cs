namespace Qov;

/// <summary>A reward: its picture and its name. All that is in it flies into the header when its window closes.</summary>
public partial class BattleResultRewardController : Component
{
    [Authored(Plays = "In>Open")] Animator animator;
    [Authored] BaseTextBox itemNameText;
    [Authored] ItemIconController iconController;

    List<RewardItemSet> things = [];

    /// <summary>Each thing has a place of its own; what is left over lies in the last one. False when there is nothing.</summary>
    /// <param name="title">In place of the first one's name.</param>
    public static bool Setup(List<BattleResultRewardController> places, ItemSetInfo? reward, string title = "")
    {
        var things = RewardLines.Sum(RewardLines.Of(reward));
        for (int i = 0; i < places.Count; i++)
            places[i].Setup(i < places.Count - 1 ? things.Skip(i).Take(1) : things.Skip(i));
        if (things.Count > 0 && title.Length > 0)
            places[0].itemNameText.SetText(title);
        return things.Count > 0;
    }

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

    /// <summary>False when there is nothing in it.</summary>
    /// <param name="titleLabel">Of what it is for, or <paramref name="title"/> itself; else its name is shown.</param>
    public bool Setup(ItemSetInfo? reward, string titleLabel = "", string title = "") => BattleResultRewardController.Setup(
        itemIconInfoList, reward, titleLabel.Length > 0 ? TextManager.Instance.GetString(titleLabel) : title);
}
