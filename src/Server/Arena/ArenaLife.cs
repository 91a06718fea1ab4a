namespace Qov.Server;

/// <summary>What happens in the arena while nobody asks: seasons change, teams rest, others come for them.</summary>
public static class ArenaLife
{
    public const int RestMinutes = 30, GaugeFull = 10_000;

    /// <summary>Fatigue makes a team dearer to send out, but never too dear.</summary>
    public const int MostFatigue = 2;

    /// <summary>After so many battles all teams are fresh again.</summary>
    public const int RoundBattles = 4;

    /// <summary>Whoever has been away for long finds no more attacks than these.</summary>
    const int mostAttacks = 3;

    const int firstAttackMinutes = 4;

    extension(Call call)
    {
        public bool IsArenaOpen => Season.At(call.Now).IsOpen(call.Now);

        /// <summary>The player's record of the running season, as it is now.</summary>
        public ArenaRecord Arena()
        {
            var (player, season) = (call.Player, Season.At(call.Now));
            if (player.arena is not { } arena || arena.season != season.Id)
            {
                var (old, kept) = (player.arena, player.otherSeason);
                if (old is { points: > 0, isAwarded: false } && Season.Of(old.season).Begins < season.Begins)
                {
                    call.Award(old);
                    old.isAwarded = true;
                }
                player.otherSeason = old; // the clock may have jumped, and come back
                arena = player.arena = kept?.season == season.Id ? kept : new()
                {
                    season = season.Id,
                    rested = call.Utc,
                    nextAttack = call.Now.AddMinutes(firstAttackMinutes),
                };
            }
            if (arena.today != call.Now.Date)
            {
                arena.today = call.Now.Date;
                arena.todaysPoints = 0;
                arena.ring = null;
            }
            if (player.pvpTeams.Exists(team => team.teamNum == arena.outTeam && team.statues[0] == 0))
                arena.outTeam = 0; // nobody is left of it
            if (season.IsOpen(call.Now))
                call.Attack(arena);
            call.Rest(arena); // who was beaten hours ago stands again
            return arena;
        }

        /// <summary>Full battle points are a night's sleep: every team is less tired.</summary>
        void Rest(ArenaRecord arena)
        {
            var full = call.Player.battlePoints.fullAtUtc;
            if (arena.rested > call.Utc)
                arena.rested = call.Utc; // the clock was ahead
            if (full > arena.rested && full <= call.Utc)
            {
                arena.rested = full;
                arena.teams.ForEach(team => team.fatigue = Math.Max(0, team.fatigue - call.World.Config.bpMaxFatiguDown));
            }
            foreach (var team in arena.teams.Where(team => team.hp == 0
                && (team.restsUntil <= call.Now || team.restsUntil > call.Now.AddMinutes(RestMinutes))))
                team.hp = ArenaTeam.Full;
        }

        /// <summary>Now and then one of the others comes for a team that is at home.</summary>
        void Attack(ArenaRecord arena)
        {
            var dice = call.World.Dice;
            for (int times = 0; arena.nextAttack <= call.Now; times++)
            {
                if (times == mostAttacks)
                {
                    arena.nextAttack = call.Now.AddMinutes(firstAttackMinutes);
                    return;
                }
                var when = arena.nextAttack;
                arena.nextAttack = when.AddMinutes(dice.Between(15, 45));
                var targets = call.Player.pvpTeams.Select(team => (Team: team, State: arena.TeamOf(team.teamNum)))
                    .Where(target => target.Team.statues[0] != 0 && target.State.hp > 0 && target.Team.teamNum != arena.outTeam).ToList();
                if (targets.Count == 0)
                    continue;
                var (_, state) = targets[dice.Below(targets.Count)];
                int damage = dice.Below(100) < 40 ? 0 : dice.Between(8, 28) * 100;
                state.Hurt(damage, when);
                arena.rallyGauge = Math.Min(GaugeFull, arena.rallyGauge + 1000);
                string name = call.World.Rivals[dice.Below(call.World.Rivals.Count)].username;
                arena.attacks.Add(new() { teamNum = state.teamNum, name = name, damage = damage });
            }
        }
    }

    extension(ArenaRecord arena)
    {
        public ArenaTeam TeamOf(int teamNum)
        {
            if (arena.teams.Find(known => known.teamNum == teamNum) is not { } team)
                arena.teams.Add(team = new() { teamNum = teamNum });
            return team;
        }

        /// <summary>What is new for the player; he is told once.</summary>
        public List<PvpHomeInfoResponse.DefenseInfo> TellAttacks()
        {
            var told = arena.attacks.ConvertAll(static attack => new PvpHomeInfoResponse.DefenseInfo
            {
                type = attack.isOwnBattle ? 1 : 0,
                enemyName = attack.name,
                damage = attack.damage,
                teamNo = attack.teamNum,
            });
            arena.attacks.Clear();
            return told;
        }
    }
}
