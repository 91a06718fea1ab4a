using System.Globalization;

namespace Qov.Server;

/// <summary>Somebody in the arena whom the program plays.</summary>
public sealed class Rival
{
    [Plain] public string id = "", username = "", comment = "";
    public int userRank;
    [Names("statue")] public List<string> statues = [];
}

/// <summary>Whom a player can fight: three at a time, from easy to hard, whose teams are as far as his own.</summary>
public static class Rivals
{
    /// <summary>Their values in percent of the player's own team, and what beating them is worth.</summary>
    static readonly (int Strength, int Points)[] places = [(77, 60), (93, 90), (105, 130)];

    extension(Call call)
    {
        /// <summary>Three whom the player hasn't just seen; the harder ones stand higher in the ranking.</summary>
        public List<ArenaOpponent> Draw(ArenaRecord arena, Team team)
        {
            var known = arena.opponents.Select(static opponent => opponent.id).ToHashSet();
            var rivals = call.World.Rivals.Where(rival => !known.Contains(rival.id)).ToList();
            int third = rivals.Count / places.Length;
            List<ArenaOpponent> drawn = [];
            int least = 0;
            foreach (var (i, place) in places.Index())
            {
                var able = rivals.Slice((places.Length - 1 - i) * third, third)
                    .ConvertAll(rival => call.Match(rival, team, place.Strength, place.Points));
                var harder = able.FindAll(opponent => ScoreOf(opponent) >= least); // his grade says it as well
                var opponent = harder.Count > 0 ? harder[call.World.Dice.Below(harder.Count)] : able.MaxBy(ScoreOf)!;
                least = ScoreOf(opponent);
                drawn.Add(opponent);
            }
            return drawn;

            int ScoreOf(ArenaOpponent opponent) => Matches.ScoreOf(call.TeamOf(opponent));
        }

        /// <summary>Some of all kinds, for any team; they are worth less, since they stay for the whole day.</summary>
        public List<ArenaOpponent> DrawRing()
        {
            const int size = 6, weakest = 60, step = 8, points = 15;
            int share = call.World.Rivals.Count / size;
            var strongest = call.Player.pvpTeams.MaxBy(call.WorthOf)!;
            return [.. Enumerable.Range(0, size).Select(i =>
            {
                var rival = call.World.Rivals[(size - 1 - i) * share + call.World.Dice.Below(share)];
                return call.Match(rival, strongest, weakest + i * step, points * (i + 1));
            })];
        }

        /// <summary>Whoever stands in his team, it is worth so many percent of the player's.</summary>
        ArenaOpponent Match(Rival rival, Team team, int percent, int points)
        {
            int level = call.LevelOf(team);
            double own = call.WorthOf(team), plain = rival.statues.Average(id => Worth(call.World.StatueAt<StatueInfo>(id, level)));
            return new()
            {
                id = rival.id,
                level = level,
                strength = own == 0 ? percent : (int)Math.Round(percent * own / plain),
                winPoints = points,
            };
        }

        /// <summary>What one of its members is worth, trees and awakenings counted.</summary>
        double WorthOf(Team team) => call.Player.statues.Where(statue => team.statues.Contains(statue.uid))
            .Select(statue => Worth(call.Statue(statue))).DefaultIfEmpty().Average();

        int LevelOf(Team team)
        {
            var members = call.Player.statues.Where(statue => team.statues.Contains(statue.uid));
            return (int)Math.Round(members.Select(static statue => statue.level).DefaultIfEmpty(1).Average());
        }

        public Rival Rival(string id) => call.World.Rivals.First(rival => rival.id == id);

        public PvpOpponentTeamInfo Show(ArenaOpponent opponent)
        {
            var rival = call.Rival(opponent.id);
            return new()
            {
                pvpTeamInfo = call.TeamOf(opponent),
                enemyName = rival.username,
                enemyRank = rival.userRank,
                enemyEventPoint = call.PointsOf(rival),
                winPoints = opponent.winPoints,
                enemyuId = int.Parse(rival.id, CultureInfo.InvariantCulture),
            };
        }

        public PvpTeamInfo TeamOf(ArenaOpponent opponent)
        {
            var statues = call.Rival(opponent.id).statues;
            StatueSetting Member(int place)
            {
                var statue = call.World.StatueAt<StatueInfo>(statues[place], opponent.level);
                statue.statueuId = place + 1;
                statue.hp = statue.hp * opponent.strength / 100;
                statue.atk = statue.atk * opponent.strength / 100;
                statue.def = statue.def * opponent.strength / 100;
                return new() { statueuId = statue.statueuId, statueInfo = statue };
            }
            return new()
            {
                teamNum = 1,
                stageType = BattleType.DTBattle,
                hp = ArenaTeam.Full,
                teamOrder = new() { leaderStatue = Member(0), memberLeftStatue = Member(1), memberRightStatue = Member(2) },
            };
        }
    }

    static double Worth(StatueInfo statue)
    {
        const int aSquareOfSkills = 3;
        return (statue.hp / 4.0 + statue.atk + statue.def) * (100 + aSquareOfSkills * Trees.PracticeOf(statue)) / 100;
    }
}
