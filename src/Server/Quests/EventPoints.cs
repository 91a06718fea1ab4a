namespace Qov.Server;

/// <summary>What so many of an event's points bring, once each month.</summary>
public sealed class EventStep
{
    [Names("event")] public string eventCampaignId = "";
    public int points;

    /// <summary>Of the points that a whole clan has collected; each of its members gets it.</summary>
    public bool isClan;

    public List<Reward> gives = [];
}

/// <summary>Events that count points begin anew each month, and their points with them.</summary>
public static class EventPoints
{
    const int scorePerPoint = 50;

    extension(Call call)
    {
        public int PointsOf(Event running) => PointsOf(call.Player, running);

        /// <summary>A stage is worth as many points as it teaches the player, and a few for his score.</summary>
        public EventResultInfo Collect(Stage stage, int score)
        {
            int category = call.World.Chapter(stage.chapterId).category;
            var running = call.World.Events.FirstOrDefault(running =>
                (int)running.category == category && running.eventCollectType == (int)EventCollectType.Point);
            if (running is null)
                return new();
            int points = stage.gainRankExp + score / scorePerPoint, before = call.PointsOf(running), after = before + points;
            call.Player.Count(NameOf(running), points);
            call.PostClanGifts(running, call.ClanPointsOf(running));
            var reached = call.StepsOf(running, isClan: false).Where(step => step.points > before && step.points <= after).ToList();
            foreach (var reward in reached.SelectMany(static step => step.gives))
                call.Player.Give(reward);
            return new()
            {
                eventType = QuestEventType.UserEventPoint,
                userEventPointAll = after,
                getUserEventPoint = points,
                eventRewardList = reached.ConvertAll(step => new EventRewardList
                {
                    itemSetInfo = call.ItemSet(step.gives), necessaryEventPoint = step.points,
                }),
            };
        }

        public EventPointListResponse Steps(Event running)
        {
            int points = call.PointsOf(running), clan = call.ClanPointsOf(running);
            call.PostClanGifts(running, clan);
            return new()
            {
                userEventPoint = points,
                clanEventPoint = clan,
                userPointRewardList = call.Steps(running, points, isClan: false),
                clanPointRewardList = call.OwnClan is null ? [] : call.Steps(running, clan, isClan: true),
            };
        }

        List<EventPointInfo> Steps(Event running, int points, bool isClan) => [.. call.StepsOf(running, isClan)
            .Select(step => new EventPointInfo
            {
                necessaryEventPoint = step.points,
                itemSetInfo = call.ItemSet(step.gives),
                getFlg = step.points <= points ? 1 : 0,
            })];

        IEnumerable<EventStep> StepsOf(Event running, bool isClan) =>
            call.World.EventSteps.Where(step => step.eventCampaignId == running.eventCampaignId && step.isClan == isClan);

        int ClanPointsOf(Event running) => call.OwnClan is { } clan ? call.PointsOf(clan, running) : 0;

        /// <summary>What its members have together.</summary>
        public int PointsOf(Clan clan, Event running) => clan.members.Sum(member => call.PointsOf(member.id, running));

        /// <summary>The event for which clans collect points now.</summary>
        Event? ClanEvent =>
            call.World.Events.FirstOrDefault(running => running.IsRunning(call.Now) && call.StepsOf(running, isClan: true).Any());

        /// <summary>How far the player's clan has come in it.</summary>
        public ClanEventData ClanEventData => call.ClanEvent is { } running
            ? new() { eventCampaignName = running.eventName, clanEventPoint = call.ClanPointsOf(running) } : new();

        /// <summary>What each member has brought, the most first; null if no clan collects anything now.</summary>
        public List<EventMemberPointInfo>? MemberPointsOf(Clan clan) => call.ClanEvent is not { } running ? null :
        [
            .. clan.members
                .Select(member => new EventMemberPointInfo { userId = member.id, userEventPoint = call.PointsOf(member.id, running) })
                .OrderByDescending(static member => member.userEventPoint),
        ];

        /// <summary>Those whom the program plays go out every night, the more experienced the further.</summary>
        public int PointsOf(string id, Event running)
        {
            if (id == call.Player.id)
                return call.PointsOf(running);
            if (call.World.Others.FirstOrDefault(other => other.id == id) is { } played)
                return played.userRank * call.Now.Day;
            bool IsThisMonth(DateTime day) => (day.Year, day.Month) == (call.Now.Year, call.Now.Month);
            return call.Store.FindById(id) is { } member && IsThisMonth(member.lastLogin) ? PointsOf(member, running) : 0;
        }

        /// <summary>The clan goes on while the player sleeps: what it has reached since then waits in his gift box.</summary>
        void PostClanGifts(Event running, int points)
        {
            string name = $"clan {NameOf(running)}";
            int before = call.Player.CountThisMonth(name);
            if (points <= before)
                return;
            var reached = call.StepsOf(running, isClan: true).Where(step => step.points > before && step.points <= points);
            foreach (var reward in reached.SelectMany(static step => step.gives).ToList())
                call.Post(reward, "Your clan has earned this.");
            call.Player.Count(name, points - before);
        }
    }

    static int PointsOf(Player player, Event running) => player.CountThisMonth(NameOf(running));

    static string NameOf(Event running) => $"event {running.eventCampaignId}";
}
