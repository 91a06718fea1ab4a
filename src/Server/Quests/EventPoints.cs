namespace Qov.Server;

/// <summary>What so many of an event's points bring, once each month.</summary>
public sealed class EventStep
{
    public string eventCampaignId = "";
    public int points;
    public List<Reward> gives = [];
}

/// <summary>Events that count points begin anew each month, and their points with them.</summary>
public static class EventPoints
{
    extension(Call call)
    {
        public int PointsOf(Event running) => call.Player.thisMonth.Find(counter => counter.name == NameOf(running))?.count ?? 0;

        /// <summary>A stage is worth as many points as it teaches the player.</summary>
        public EventResultInfo Collect(Stage stage)
        {
            int category = call.World.Chapter(stage.chapterId).category;
            var running = call.World.Events.FirstOrDefault(running =>
                (int)running.category == category && running.eventCollectType == (int)EventCollectType.Point);
            if (running is null)
                return new();
            int before = call.PointsOf(running), after = before + stage.gainRankExp;
            call.Player.Count(NameOf(running), stage.gainRankExp);
            var reached = call.World.EventSteps.Where(step =>
                step.eventCampaignId == running.eventCampaignId && step.points > before && step.points <= after).ToList();
            foreach (var reward in reached.SelectMany(static step => step.gives))
                call.Player.Give(reward);
            return new()
            {
                eventType = QuestEventType.UserEventPoint,
                userEventPointAll = after,
                getUserEventPoint = stage.gainRankExp,
                eventRewardList = reached.ConvertAll(step => new EventRewardList
                {
                    itemSetInfo = call.ItemSet(step.gives), necessaryEventPoint = step.points,
                }),
            };
        }

        public EventPointListResponse Steps(Event running)
        {
            int points = call.PointsOf(running);
            return new()
            {
                userEventPoint = points,
                userPointRewardList = [.. call.World.EventSteps.Where(step => step.eventCampaignId == running.eventCampaignId)
                    .Select(step => new EventPointInfo
                    {
                        necessaryEventPoint = step.points,
                        itemSetInfo = call.ItemSet(step.gives),
                        getFlg = step.points <= points ? 1 : 0,
                    })],
            };
        }
    }

    static string NameOf(Event running) => $"event {running.eventCampaignId}";
}
