/*
 * Shows what a tower brought, both when it is cleared and when the player retires. UpdateUI hides
 * the list and starts the entrance, after which the gains are shown in a reward window and the
 * list of floors appears. The return button plays the exit and then leads back to the choice of
 * towers.
 */
using System.Collections;

namespace Qov;

/// <summary>The way is over: what its floors were worth.</summary>
public partial class VorlanDungeonTopClearController : Component
{
    const string ANIME_LABEL_IN = "In", ANIME_LABEL_OUT = "Out";

    [Authored(Plays = "In>Open Out>End")] Animator clearAnimator;
    [Authored] SceneObject rootItemWindow, emptyText;
    [Authored] BaseScrollRectController scrollListRect;
    [Authored] BaseImgButtonCallbackEvent retButton;

    public void UpdateUI()
    {
        var items = VorlanDungeonManager.Instance.rewardItemList;
        // Both stay hidden until the entrance and the reward window are done, so the player can't
        // leave halfway through.
        rootItemWindow.Active = retButton.Object.Active = false;
        emptyText.Active = items.Count == 0;
        // Floors are numbered by position, row 0 being floor 1, so rewardItemList has to hold one
        // entry per floor, from the lowest up.
        scrollListRect.loadThumnail = (row, index) =>
            row.Get<VorlanDungeonTopClearItemBannerController>()?.UpdateUI(items[index], index + 1);
        this.On(retButton, StartAnimeOut);
        this.Do(StartAnimeIn());
    }

    IEnumerator StartAnimeIn()
    {
        clearAnimator.SetTrigger(ANIME_LABEL_IN);
        yield return UIUtil.WaitAnimation(clearAnimator, ANIME_LABEL_IN);
        // If the floors brought nothing, both the window and the refresh of the user info are
        // skipped.
        if (VorlanDungeonManager.Instance.rewardItemList.SelectMany(RewardLines.Of).ToList() is { Count: > 0 } rewards)
        {
            Api.Ask(new UserInfoRequest()); // the tower's own reply doesn't tell what the player has now
            yield return RewardUIController.Show(rewards, "Gifts_Got");
        }
        rootItemWindow.Active = retButton.Object.Active = true;
        scrollListRect.Init(VorlanDungeonManager.Instance.rewardItemList.Count);
    }

    IEnumerator StartAnimeOut()
    {
        clearAnimator.SetTrigger(ANIME_LABEL_OUT);
        yield return UIUtil.WaitAnimation(clearAnimator, ANIME_LABEL_OUT);
        VorlanDungeonManager.Instance.Show(VorlanDungeonManager.TopUIType.DungeonSelect);
    }
}

public partial class VorlanDungeonTopClearItemBannerController : Component
{
    [Authored] BaseTextBox floorText;
    [Authored] List<ItemIconController> itemIcon;

    public void UpdateUI(ItemSetInfo item, int floor)
    {
        floorText.SetText(TextManager.Instance.GetStringFormat("Tower_Floor", floor));
        RewardIcon.ShowAll(itemIcon, item);
    }
}
