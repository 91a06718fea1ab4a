/*
 * Ranks players and clans by their points for an event, worked out afresh at each call, with
 * nothing stored. EventRankings tells which lists there are, and RankingOf builds the one whose
 * key is asked for, through PlayerPlaces or ClanPlaces. Both leave out whoever has no points and
 * sort the rest, the most first. RankingOf then looks for the player's own row in the full list,
 * before EventRules.Page picks the rows for the reply.
 */
namespace Qov.Server;

/// <summary>Who has collected the most for an event: players, or clans for those who are in one.</summary>
public static class EventRanking
{
    /// <summary>
    /// These keys are offered in EventRankings, compared in RankingOf and built into the ranking's
    /// name, so a change shows in all three.
    /// </summary>
    const string clans = "clans", players = "players";

    extension(Call call)
    {
        // A player without a clan is offered the players' list only.
        public IEnumerable<RankingEventInfo> EventRankings() => call.World.Events
            .Where(running => running.eventRankingFlg == 1 && running.IsRunning(call.Now))
            .Select(running => new RankingEventInfo
            {
                eventCampaignId = running.eventCampaignId,
                rankingList = call.OwnClan is null ? [Ranking(players, RankingType.Personal, 1)]
                    : [Ranking(players, RankingType.Personal, 1), Ranking(clans, RankingType.Clan, 2)],
            });

        public RankingDetailResponse RankingOf(Event running, RankingDetailRequest request)
        {
            // Any key other than that of the clans leads to the players' list, and the reply
            // repeats the key as it came.
            bool isClan = request.rankingKey == clans;
            var reply = new RankingDetailResponse
            {
                eventCampaignName = running.eventName,
                endDate = ShopRules.EventOf((int)running.category, call).endDate,
                userEventPoint = call.PointsOf(running),
                type = isClan ? RankingType.Clan : RankingType.Personal,
                eventType = RankingEventType.Normal,
                rankingKey = request.rankingKey,
                rankingName = NameOf(request.rankingKey),
            };
            if (isClan)
            {
                var rows = call.ClanPlaces(running);
                // The index is -1 when the player has no clan or his clan has no points yet; rank
                // and points are then 0.
                int own = rows.FindIndex(row => row.clanId == call.Player.clanId);
                (reply.clanRank, reply.clanEventPoint) = own < 0 ? (0, 0) : (rows[own].rank, rows[own].clanEventPoint);
                reply.clanRankList = EventRules.Page(rows, own, request);
            }
            else
            {
                var rows = call.PlayerPlaces(running);
                // A player without points has no row, so his rank is 0. His points are already in
                // the reply from above.
                int own = rows.FindIndex(row => row.userId == call.Player.id);
                reply.personalRank = own < 0 ? 0 : rows[own].rank;
                reply.personalRankList = EventRules.Page(rows, own, request);
            }
            return reply;
        }

        List<PersonalRankingInfo> PlayerPlaces(Event running)
        {
            // The player is added to those whom the program plays, as PointsOf knows both by id.
            // The list is made before any rank is given, so points are worked out once for each id
            // and not again at every comparison.
            var rows = call.World.Others.Select(static other => other.id).Append(call.Player.id)
                .Select(id => (Id: id, Points: call.PointsOf(id, running)))
                .Where(static row => row.Points > 0).OrderByDescending(static row => row.Points).ToList();
            // The rank is one more than the number of rows with strictly more points, so equals
            // share a place: 90, 70, 70 and 40 points give ranks 1, 2, 2 and 4.
            return rows.ConvertAll(row =>
            {
                // Somebody who can't be found keeps his row, with an empty person behind it, so
                // that the ranks still match the rows.
                var person = call.FindUser(row.Id) ?? new();
                return new PersonalRankingInfo
                {
                    rank = 1 + rows.Count(other => other.Points > row.Points),
                    userId = row.Id,
                    username = person.username,
                    userRank = person.userRank,
                    statueId = person.statueInfo?.statueId ?? "",
                    lastLoginAt = person.lastLoginAt,
                    userEventPoint = row.Points,
                };
            });
        }

        List<ClanRankingInfo> ClanPlaces(Event running)
        {
            // A clan's points are the sum over its members, and a member who hasn't logged in this
            // month brings 0. A clan whose sum is 0 isn't listed.
            var rows = call.Store.AllClans(call.World).Select(clan => (Clan: clan, Points: call.PointsOf(clan, running)))
                .Where(static row => row.Points > 0).OrderByDescending(static row => row.Points).ToList();
            return rows.ConvertAll(row => new ClanRankingInfo
            {
                rank = 1 + rows.Count(other => other.Points > row.Points),
                clanId = row.Clan.id,
                clanName = row.Clan.name,
                emblem = row.Clan.emblem,
                memberNum = row.Clan.members.Count,
                clanEventPoint = row.Points,
            });
        }
    }

    /// <summary>
    /// For the clans' key this gives Event_Ranking_clans; list and detail both use it, so their
    /// names agree.
    /// </summary>
    static string NameOf(string key) => $"Event_Ranking_{key}";

    static RankingInfo Ranking(string key, RankingType type, int order) => new()
    {
        type = type, eventType = RankingEventType.Normal, rankingKey = key, rankingName = NameOf(key), order = order,
    };
}
