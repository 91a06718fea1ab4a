using System.Collections;

namespace Qov;

/// <summary>Which ranking is open, carried from the screen that opens it to those that show it.</summary>
public class RankingDataManager : HostedSingleton<RankingDataManager>
{
    public string campaignId { get; private set; } = "";
    public RankingEventType setEventType { get; private set; } = RankingEventType.Normal;

    /// <summary>Whoever has points begins among those around him.</summary>
    public int setRankingPoint { get; private set; }

    /// <summary>All of the event's: the players', and the clans' for whoever is in one.</summary>
    public List<RankingInfo> rankingList { get; private set; } = [];

    /// <summary>The one that is open; null if the event has none.</summary>
    public RankingInfo? currentRankingInfo { get; set; }

    /// <summary>What each place is worth, the best first.</summary>
    public List<RankingRewardInfo> rewardList { get; private set; } = [];

    /// <summary>The player's place; below 1 for none.</summary>
    public int myRankingOrder { get; set; }

    public RankingRewardInfo? currentReward => myRankingOrder < 1 ? null : rewardList.Find(band => band.rankMax >= myRankingOrder);

    public bool IsPvp => setEventType is RankingEventType.Pvp or RankingEventType.PvpAuto;

    protected override string GetObjectName() => "RankingDataManager";

    public void SetRankingParam(string eventId, RankingEventType type, int points)
    {
        campaignId = eventId;
        setEventType = type;
        setRankingPoint = points;
    }

    /// <summary>Finds the event's rankings, and opens the one that stands highest.</summary>
    public IEnumerator SetRankingInfo()
    {
        var reply = Api.Ask(new RankingListRequest());
        yield return reply;
        var running = reply.Succeeded ? reply.Param.eventList.FindLast(item => item.eventCampaignId == campaignId) : null;
        rankingList = running?.rankingList ?? [];
        currentRankingInfo = rankingList.MaxBy(static ranking => ranking.order);
    }

    /// <summary>The event is over: back to where such events begin.</summary>
    public IEnumerator Leave()
    {
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, IsPvp ? "Ranking_None_PVP" : "EQ_CAUTION_EXPIRED",
            "Client_Mes_OK");
        yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox, "the player to read");
        HistoryManager.Instance.ClearAllHistory();
        LoadingManager.Instance.JumpLoad(IsPvp ? ScneType.PvpHome : ScneType.VorlanQuestCategorySelect);
    }

    public IEnumerator LoadRewards()
    {
        var reply = Api.Ask(new RankingRewardRequest { eventCampaignId = campaignId, rankingKey = currentRankingInfo?.rankingKey ?? "" });
        yield return reply;
        rewardList = reply.Succeeded ? reply.Param.rankingRewardList : [];
    }
}
