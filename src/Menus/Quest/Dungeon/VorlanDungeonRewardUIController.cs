/*
 * Lists the floor rewards of the selected tower and marks those already earned. Load gets the
 * thumbnails and the tower's picture, fills the head of the screen, then asks the server for the
 * rewards and has the scroll list draw each row through the banner component. With no tower
 * selected nothing is loaded, and if the reply fails the head is shown without a list.
 */
using System.Collections;

namespace Qov;

/// <summary>What each floor of a tower is worth, and which ones the player has behind him.</summary>
public partial class VorlanDungeonRewardUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent dungeonImgButton;
    [Authored] BaseTextBox nameText, clearFloorText, maxFloorText;
    [Authored] BaseScrollRectController scrollListRect;

    readonly Thumbnails thumbnails = new();
    readonly DungeonPictures pictures = new();

    protected override void OnFirstFrame()
    {
        this.On(dungeonImgButton, VorlanDungeonTopSelectController.Help);
        if (VorlanDungeonManager.Instance.selectedDungeonInfo is { } dungeon)
            this.Open(Load(dungeon));
    }

    protected override void OnDestroyed()
    {
        thumbnails.Release();
        pictures.Release();
    }

    IEnumerator Load(DungeonInfo dungeon)
    {
        yield return thumbnails.Prepare(30);
        yield return pictures.Load([dungeon]);
        // The floor in floorNum itself is not counted as done: 5 gives 4 cleared floors, while 0
        // and 1 both give 0.
        int cleared = Math.Max(0, dungeon.floorNum - 1);
        nameText.SetTextLabel(dungeon.name);
        dungeonImgButton.SetSprite(DungeonPictures.Of(dungeon));
        clearFloorText.SetIntegerText(cleared);
        maxFloorText.SetIntegerText(dungeon.floorMax);

        var reply = Api.Ask(new DungeonRewardCheckRequest { dungeonId = dungeon.dungeonId });
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        var rewards = reply.Param.rewardItemList;
        // With 4 floors cleared, the reward of floor 4 counts as earned and that of floor 5 does
        // not.
        scrollListRect.loadThumnail = (row, index) =>
            row.Get<VorlanDungeonRewardBunnerController>()?.UpdateUI(rewards[index], cleared >= rewards[index].floorNum);
        scrollListRect.Init(rewards.Count);
        // Scrolls to the first reward still ahead, in the order of the reply. FindIndex gives -1
        // when all are earned, and the list is then left where it is.
        if (rewards.FindIndex(reward => reward.floorNum > cleared) is var next and >= 0)
            scrollListRect.FocusThumbnail(next);
    }
}

public partial class VorlanDungeonRewardBunnerController : Component
{
    [Authored] BaseTextBox itemName, itemComment, clearFloorText;
    [Authored] List<ItemIconController> itemIcon;
    [Authored] SceneObject clearIcon;

    public void UpdateUI(DungeonRewardInfo rewardItemInfo, bool isEarned)
    {
        RewardIcon.ShowAll(itemIcon, rewardItemInfo.rewardItemSet);
        itemName.SetTextLabel(rewardItemInfo.reward_title);
        itemComment.SetTextLabel(rewardItemInfo.reward_text);
        clearFloorText.SetText(TextManager.Instance.GetStringFormat("Tower_Floor", rewardItemInfo.floorNum));
        clearIcon.Active = isEarned;
    }
}
