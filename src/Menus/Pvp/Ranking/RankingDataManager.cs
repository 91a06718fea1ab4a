using System.Collections;

namespace Qov;

/// <summary>Which ranking is open, carried from the screen that opens it to those that show it.</summary>
public class RankingDataManager : HostedSingleton<RankingDataManager>
{
    public string campaignId { get; private set; } = "";
    public RankingEventType setEventType { get; private set; } = RankingEventType.Normal;

    /// <summary>Whoever has points begins among those around him.</summary>
    public int setRankingPoint { get; private set; }

    public RankingInfo? currentRankingInfo { get; set; }

    /// <summary>What the player's place is worth.</summary>
    public RankingRewardInfo? currentReward { get; set; }

    public bool IsPvp => setEventType is RankingEventType.Pvp or RankingEventType.PvpAuto;

    protected override string GetObjectName() => "RankingDataManager";

    public void SetEventType(RankingEventType type) => setEventType = type;

    public void SetRankingParam(string eventId, RankingEventType type, int points) =>
        (campaignId, setEventType, setRankingPoint) = (eventId, type, points);

    /// <summary>Finds the event's ranking: the one that stands highest.</summary>
    public IEnumerator SetRankingInfo()
    {
        var reply = Api.Ask(new RankingListRequest());
        yield return reply;
        var rankings = reply.Succeeded ? reply.Param.eventList.FindLast(item => item.eventCampaignId == campaignId)?.rankingList : null;
        if (rankings is { Count: > 0 })
            currentRankingInfo = rankings.MaxBy(static ranking => ranking.order);
    }
}
