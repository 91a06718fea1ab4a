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
    static readonly (int Strength, int Points)[] places = [(80, 60), (98, 90), (108, 130)];

    extension(Call call)
    {
        /// <summary>Three whom the player hasn't just seen; the harder ones stand higher in the ranking.</summary>
        public List<ArenaOpponent> Draw(ArenaRecord arena, Team team)
        {
            var known = arena.opponents.Select(static opponent => opponent.id).ToHashSet();
            var rivals = call.World.Rivals.Where(rival => !known.Contains(rival.id)).ToList();
            int third = rivals.Count / places.Length, level = call.LevelOf(team), grown = call.GrownPercent([team]);
            return [.. places.Select((place, i) => new ArenaOpponent
            {
                id = rivals[(places.Length - 1 - i) * third + call.World.Dice.Below(third)].id,
                level = level,
                strength = place.Strength * grown / 100,
                winPoints = place.Points,
            })];
        }

        /// <summary>Some of all kinds, for any team; they are worth less, since they stay for the whole day.</summary>
        public List<ArenaOpponent> DrawRing()
        {
            const int size = 6, weakest = 60, step = 8, points = 15;
            int share = call.World.Rivals.Count / size;
            int level = call.Player.pvpTeams.Where(static team => team.statues[0] != 0).Select(call.LevelOf).DefaultIfEmpty(1).Max();
            int grown = call.GrownPercent(call.Player.pvpTeams);
            return [.. Enumerable.Range(0, size).Select(i => new ArenaOpponent
            {
                id = call.World.Rivals[(size - 1 - i) * share + call.World.Dice.Below(share)].id,
                level = level,
                strength = (weakest + i * step) * grown / 100,
                winPoints = points * (i + 1),
            })];
        }

        /// <summary>What trees and awakenings have made of these teams, beside statues that were only levelled.</summary>
        int GrownPercent(IEnumerable<Team> teams)
        {
            var members = call.Player.statues.Where(statue => teams.Any(team => team.statues.Contains(statue.uid))).ToList();
            long own = members.Sum(statue => Worth(call.Statue(statue)));
            long plain = members.Sum(statue => Worth(call.World.StatueAt<StatueInfo>(statue.statueId, statue.level)));
            return plain == 0 ? 100 : (int)(own * 100 / plain);

            static long Worth(StatueInfo statue)
            {
                const int aSquareOfSkills = 3;
                return (statue.hp / 4 + statue.atk + statue.def) * (100 + aSquareOfSkills * Trees.PracticeOf(statue)) / 100;
            }
        }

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
}
