/*
 * Shows a season's point rewards as a scrolling list and marks the next one to reach. Load runs
 * once, on the first frame: it prepares the pictures, asks the server for the steps and the
 * player's points, then gives the list a row filler and a count. A banner draws the step of each
 * row. If the request fails, the list is not filled.
 */
using System.Collections;

namespace Qov;

/// <summary>What the season's points bring on the way: each step, and which of them the player has taken.</summary>
public partial class PvPPointRewardController : Component
{
    [Authored] BaseTextBox pointText;
    [Authored] BaseScrollRectController scrollRectRewardTable;

    readonly Thumbnails thumbnails = new();

    protected override void OnFirstFrame() => this.Open(Load());
    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(40);
        var reply = Api.Ask(new EventPointListRequest
        {
            eventCampaignId = VSBattleManager.Instance.pvpEventCampaignInfo?.eventCampaignId ?? "",
        });
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        var steps = reply.Param.userPointRewardList;
        pointText.SetIntegerText(reply.Param.userEventPoint);
        // The first step above the player's points, or -1 once all are reached; this relies on
        // steps in rising order. With steps at 100, 200 and 300, a player with 200 points gets
        // index 2.
        int next = steps.FindIndex(step => step.necessaryEventPoint > reply.Param.userEventPoint);
        scrollRectRewardTable.loadThumnail = (row, index) =>
            row.Get<PvPPointRewardBannerController>()?.UpdateUI(steps[index], isNext: index == next);
        scrollRectRewardTable.Init(steps.Count);
        // Goes to the row two before the next step, or to the last row when no step is left.
        scrollRectRewardTable.FocusThumbnail(next < 0 ? steps.Count - 1 : Math.Max(0, next - 2));
    }
}

public partial class PvPPointRewardBannerController : Component
{
    [Authored] BaseTextBox targetPoint;
    [Authored] List<ItemIconController> rewardPrizeIcons;

    /// <summary>Of a single thing; several are known by their pictures.</summary>
    [Authored] BaseTextBox rewardPrizeName;

    [Authored] SceneObject alreadyGetDisp, nextMark;

    public void UpdateUI(EventPointInfo step, bool isNext)
    {
        targetPoint.SetIntegerText(step.necessaryEventPoint);
        alreadyGetDisp.Active = step.getFlg == 1;
        nextMark.Active = isNext;
        RewardItemSet[] gifts = [.. RewardLines.Of(step.itemSetInfo)];
        RewardIcon.ShowAll(rewardPrizeIcons, gifts);
        // Any other number of gifts clears the name, so that a row filled again keeps none from
        // before.
        if (gifts is [var gift])
            rewardPrizeName.SetTextLabel(gift.name);
        else
            rewardPrizeName.ClearText();
    }
}
