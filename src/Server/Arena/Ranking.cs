namespace Qov.Server;

/// <summary>What is given for points on the way.</summary>
public sealed class PointStep
{
    public int points;
    public List<Reward> gives = [];
}

/// <summary>What is given for places at the end.</summary>
public sealed class PlaceBand
{
    public int rankMin, rankMax;
    public List<Reward> gives = [];
}

/// <summary>The season's places: the others earn their points hour by hour, the player earns his.</summary>
public static class Ranking
{
    /// <summary>What the best and the last one of the others have at the end of a season.</summary>
    const int most = 36_000, least = 240;

    extension(Call call)
    {
        public int PointsOf(Rival rival) => call.PointsOf(rival, Season.At(call.Now).Share(call.Now));

        int PointsOf(Rival rival, double share)
        {
            int place = call.World.Rivals.Index().First(known => known.Item == rival).Index;
            double skill = 1 - (double)place / call.World.Rivals.Count;
            return (int)((least + most * Math.Pow(skill, 3)) * share) / 10 * 10;
        }

        /// <summary>0 without any points.</summary>
        public int PlaceOf(int points) => call.PlaceOf(points, Season.At(call.Now).Share(call.Now));

        int PlaceOf(int points, double share) =>
            points == 0 ? 0 : 1 + call.World.Rivals.Count(rival => call.PointsOf(rival, share) > points);

        /// <summary>All who have points, the best first.</summary>
        public List<PersonalRankingInfo> Places()
        {
            var (player, arena) = (call.Player, call.Arena());
            var rows = call.World.Rivals.Select(rival => new PersonalRankingInfo
            {
                statueId = rival.statues[0],
                userId = rival.id,
                username = rival.username,
                userRank = rival.userRank,
                userEventPoint = call.PointsOf(rival),
                winCount = call.PointsOf(rival) / 130,
                loseCount = call.PointsOf(rival) / 400,
                lastLoginAt = ServerDate.Text(call.Now.AddMinutes(-(int.Parse(rival.id[^3..]) * 37 % 1500))),
            }).ToList();
            if (arena.points > 0)
                rows.Add(new()
                {
                    statueId = call.Statue(player.MainTeam.statues[0])?.statueId ?? "",
                    userId = player.id,
                    username = player.name,
                    userRank = player.rank,
                    userEventPoint = arena.points,
                    winCount = arena.wins,
                    loseCount = arena.losses,
                    lastLoginAt = ServerDate.Text(call.Now),
                });
            rows.RemoveAll(static row => row.userEventPoint == 0);
            rows.ForEach(row => row.rank = 1 + rows.Count(other => other.userEventPoint > row.userEventPoint));
            return [.. rows.OrderBy(static row => row.rank).ThenByDescending(row => row.userId == player.id)];
        }

        /// <summary>A season is over: what the player's place was worth waits in his gift box.</summary>
        public void Award(ArenaRecord arena)
        {
            int place = call.PlaceOf(arena.points, share: 1);
            foreach (var reward in call.World.ArenaPlaces.FirstOrDefault(band => place <= band.rankMax)?.gives ?? [])
                call.Post(reward, $"Arena: place {place}");
        }

        /// <summary>What is given next; null when all was.</summary>
        public PointStep? NextStep(int points) => call.World.ArenaPoints.FirstOrDefault(step => step.points > points);
    }
}
