/*
 * Lists the reward bands of the ranking that RankingDataManager holds open. StartLoad uses the
 * rewards already loaded there and asks for them only if that list is empty; if it stays empty,
 * the player is sent away through Leave. The rows read the same shared list, and a banner draws
 * each band.
 */
namespace Qov;

/// <summary>What all places of the open ranking are worth; the player's own is marked.</summary>
public partial class RankingRewardListUIController : Component
{
    [Authored] BaseTextBox rankingOrderText;
    [Authored] BaseScrollRectController scrollRect;

    readonly Thumbnails thumbnails = new();

    static RankingDataManager Ranking => RankingDataManager.Instance;

    protected override void OnFirstFrame() => this.Open(StartLoad());
    protected override void OnDestroyed() => thumbnails.Release();

    System.Collections.IEnumerator StartLoad()
    {
        yield return thumbnails.Prepare(40);
        if (Ranking.rewardList.Count == 0)
            yield return Ranking.LoadRewards();
        if (Ranking.rewardList.Count == 0)
        {
            this.Do(Ranking.Leave());
            yield break;
        }
        string label = Ranking.myRankingOrder >= 1 ? "Ranking_YourPlace" : "Ranking_NoPlace";
        rankingOrderText.SetText(TextManager.Instance.GetStringFormat(label, Ranking.myRankingOrder));
        scrollRect.loadThumnail = static (row, index) =>
        {
            var band = Ranking.rewardList[index];
            row.Get<RankingRewardBannerController>()?.SetItemInfo(band, isOwn: band == Ranking.currentReward);
        };
        scrollRect.Init(Ranking.rewardList.Count);
        // The own band is the first whose rankMax reaches the player's place: with bands up to 1,
        // 3 and 10, place 5 gives index 2, and the list goes to row 1, the one before it. Without
        // a place nothing is focused.
        if (Ranking.currentReward is { } own)
            scrollRect.FocusThumbnail(Math.Max(0, Ranking.rewardList.IndexOf(own) - 1));
    }
}

public partial class RankingRewardBannerController : Component
{
    [Authored] SceneObject currentBack;
    [Authored] BaseTextBox needOrderText;
    [Authored] List<ItemIconController> rewardIcons;

    public void SetItemInfo(RankingRewardInfo band, bool isOwn)
    {
        currentBack.Active = isOwn;
        // A band of a single place has its own wording; both bounds are passed either way.
        string label = band.rankMin == band.rankMax ? "Arena_Place" : "Ranking_Places";
        needOrderText.SetText(TextManager.Instance.GetStringFormat(label, band.rankMin, band.rankMax));
        RewardIcon.ShowAll(rewardIcons, band.rewardItemSet);
    }
}
