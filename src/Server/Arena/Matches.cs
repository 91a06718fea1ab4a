/*
 * Runs an arena battle on the server. SendOut puts a team out and draws its opponents, Begin takes
 * the price and notes the battle in arena.match, and End turns the result into points and rewards.
 * Close finishes the battle for both End and BreakOff and books damage, streak and gauges. What
 * has to last between requests lives in the ArenaRecord from call.Arena(), which first takes in a
 * new season or day.
 */
using System.Globalization;
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>A battle against another player's team, from the choice to its points.</summary>
public static class Matches
{
    /// <summary>Until the battle is lost for the one who came. By hand, two teams that are alike need two to four minutes.</summary>
    const int turnLimit = 100, secondsLimit = 240;

    /// <summary>
    /// A loss brings the flat consolation. A win adds up to hpBonus for the average life left, and
    /// standingBonus for each member still standing.
    /// </summary>
    const int consolation = 10, hpBonus = 30, standingBonus = 10;
    /// <summary>
    /// Measured against a gauge of 10000: four wins or ten losses fill the fever gauge, seven
    /// battles the rally gauge.
    /// </summary>
    const int feverMinutes = 10, feverMoreMinutes = 1, wonFever = 2500, lostFever = 1000, matchRally = 1500;
    /// <summary>
    /// Taken from a strength of 10000. A win costs at most 1500, a loss always 4500, so a fresh
    /// team is out of breath after three losses: 5500, 1000, 0.
    /// </summary>
    const int wonDamage = 1500, lostDamage = 4500;

    /// <summary>Clients know what abilities add to a team's score: never more than one in so many.</summary>
    const int abilitiesAdd = 4;

    /// <summary>What each win in a row adds to attack and defence, in ten-thousandths, and how many of them count.</summary>
    const int streakRate = 200, streakMost = 10;

    /// <summary>Points for the grade of the beaten team, from E to SSS+.</summary>
    public static readonly int[] GradePoints = [0, 10, 20, 30, 45, 60, 80, 100, 120, 140, 160];

    /// <summary>
    /// Paired with GradePoints by position, so both need the same length and order; Zip would
    /// silently drop what is left over.
    /// </summary>
    static readonly string[] grades = ["E", "D", "C", "B", "A", "S", "S+", "SS", "SS+", "SSS", "SSS+"];

    /// <summary>So many wins in a row add so many ten-thousandths.</summary>
    static readonly (int Wins, int Rate)[] streaks = [(1, 0), (2, 1000), (3, 2000), (5, 3500), (10, 5000)];

    public static List<TeamPowerBasePoint> Grades =>
        [.. grades.Zip(GradePoints, static (grade, points) => new TeamPowerBasePoint { Rank = grade, addPoint = points })];

    public static List<winningStreakPointRate> Streaks =>
        [.. streaks.Select(static step => new winningStreakPointRate { winningStreakNum = step.Wins, pointRate = step.Rate })];

    extension(Call call)
    {
        /// <summary>Sends a team out; it meets the same opponents until it has fought one, unless the player pays for others.</summary>
        public Status SendOut(PvpOpponentInfoRequest request)
        {
            // Arena() comes before the checks because it may reset outTeam and let beaten teams
            // stand again.
            var (player, arena) = (call.Player, call.Arena());
            if (!call.IsArenaOpen)
                return Status.E_EVENT_NOT_OPEN;
            if (player.pvpTeams.Find(team => team.teamNum == request.teamNo) is not { } team || team.statues[0] == 0)
                return Status.E_PVP_TEAM_LEADER_EMPTY;
            if (arena.TeamOf(team.teamNum).hp == 0)
                return Status.E_PVP_TEAM_INTERVAL;
            bool isOut = arena.outTeam == team.teamNum;
            // The team is already out and no others are asked for: its opponents stay, and nothing
            // is paid.
            if (isOut && request.reChoiceFlg == 0)
                return Status.E_OK;
            // Payment is the last check, so a request refused for another reason costs no stone.
            if (request.reChoiceFlg == 1 && !player.Pay(PayType.Free, PurseItem.Stones, 1))
                return Status.E_PVP_HP_RECOVER_MATERIAL_LACK;
            arena.outTeam = team.teamNum;
            arena.opponents = call.Draw(arena, team);
            return Status.E_OK;
        }

        public PvpBattleStartResponse Begin(PvpBattleStartRequest request)
        {
            var (player, arena) = (call.Player, call.Arena());
            if (!call.IsArenaOpen)
                return new() { status = Status.E_EVENT_NOT_OPEN };
            string id = request.enemyuId.ToString(CultureInfo.InvariantCulture);
            // A team fights from its own list only if it is the one that is out and the opponent
            // is on that list. Any other choice is looked up in the open ring, and without a ring
            // nobody is found.
            bool isOut = arena.outTeam == request.teamNum && arena.opponents.Exists(known => known.id == id);
            if ((isOut ? arena.opponents : arena.ring)?.Find(known => known.id == id) is not { } opponent)
                return new() { status = Status.E_PVP_TEAM_ENEMY_EMPTY };
            if (player.pvpTeams.Find(team => team.teamNum == request.teamNum) is not { } own || own.statues[0] == 0)
                return new() { status = Status.E_PVP_TEAM_LEADER_EMPTY };
            var state = arena.TeamOf(request.teamNum);
            if (state.hp == 0)
                return new() { status = Status.E_PVP_TEAM_INTERVAL };
            // Each battle makes the next one dearer: fatigue 0, 1 and 2 cost 1, 2 and 3 points,
            // and 3 is the most because fatigue stops at 2.
            int seconds = call.World.Config.bpOneRecoveryTime, price = state.fatigue + 1;
            if (player.battlePoints.Now(Shapes.BattlePointMax, seconds, call.Utc) < price)
                return new() { status = Status.E_BATTLE_POINT_LACK };
            // Spent only now that every check has passed; the price was worked out before fatigue
            // rises.
            player.battlePoints.Spend(price, seconds, call.Utc);
            state.fatigue = Math.Min(ArenaLife.MostFatigue, state.fatigue + 1);
            var enemy = call.TeamOf(opponent);
            // The opponent's points and score are kept from the start, so that End counts with
            // them. isInRing later decides whether the team comes home.
            arena.match = new()
            {
                teamNum = request.teamNum,
                opponent = id,
                winPoints = opponent.winPoints,
                power = ScoreOf(enemy),
                isInRing = !isOut,
            };
            var rival = call.Rival(id);
            // Seven wins in a row give 1400; from ten on it stays at 2000.
            int rate = Math.Min(arena.streak, streakMost) * streakRate;
            return new()
            {
                userInfo = call.UserInfo(),
                pvpTeamInfo = call.PvpTeam(own),
                pvpEnemyTeamInfo = enemy,
                pvpEnemyInfo = new()
                {
                    enemyName = rival.username,
                    enemyRank = rival.userRank,
                    rank = call.PlaceOf(call.PointsOf(rival)),
                    enemyEventPoint = call.PointsOf(rival),
                    enemyComment = rival.comment,
                },
                winningStreak = arena.streak,
                battleModeInfo = new() { battleType = PvpBattleType.Pvp, battleTurnlimit = turnLimit, battleTimelimit = secondsLimit },
                userRank = call.PlaceOf(arena.points),
                winningStreakAtkRate = rate,
                winningStreakDefRate = rate,
                seed = call.World.Dice.Seed(),
                dayNight = AreaMapTimeType.Night,
            };
        }

        public PvpBattleEndResponse End(PvpBattleEndRequest request)
        {
            var arena = call.Arena();
            if (arena.match is not { } match)
                return new() { status = Status.E_TIME_OUT }; // its season is over
            bool isWon = request.result == ResultType.Success;
            var reply = new PvpBattleEndResponse { enemyuId = int.Parse(match.opponent, CultureInfo.InvariantCulture) };
            // Kept to find which reward steps this battle crosses.
            int before = arena.points;
            if (isWon)
                call.Win(arena, match, request, reply);
            else
                reply.getRankingPoint = consolation;
            arena.points += reply.getRankingPoint;
            arena.todaysPoints += reply.getRankingPoint;
            // Has to follow Win, which still needs the streak without this battle. Without any
            // members DefaultIfEmpty yields 0, where Average alone would throw.
            call.Close(arena, isWon, Lives(request).DefaultIfEmpty().Average());

            // Steps above the old total and up to the new one are given, so none is given twice:
            // from 90 to 210 points, steps at 100 and 200 count, one at 90 doesn't.
            foreach (var step in call.World.ArenaPoints.Where(step => step.points > before && step.points <= arena.points))
            {
                step.gives.ForEach(call.Player.Give);
                reply.eventRewardList.Add(new()
                {
                    itemSetInfo = call.ItemSet(step.gives),
                    necessaryEventPoint = step.points,
                    rewardTitleReplace = $"For {step.points} points",
                });
            }
            // Read after Close, so the streak, gauge and totals include this battle.
            reply.winningStreak = arena.streak;
            reply.feverGauge = arena.feverGauge;
            reply.totalWin = arena.wins;
            reply.totalLose = arena.losses;
            reply.pvpTeamInfo = call.PvpTeam(call.Player.pvpTeams.Find(team => team.teamNum == match.teamNum)!);
            reply.userInfo = call.UserInfo();
            return reply;
        }

        void Win(ArenaRecord arena, ArenaMatch match, PvpBattleEndRequest request, PvpBattleEndResponse reply)
        {
            // The streak doesn't hold this win yet, hence the + 1. After three wins this is the
            // fourth, and the last step reached is that for 3, with a rate of 2000.
            int rate = streaks.LastOrDefault(step => step.Wins <= arena.streak + 1).Rate;
            // The client's score is held between the noted power and a quarter more: with 8000
            // noted, 12000 counts as 10000.
            int power = Math.Clamp(request.enemyTeamPower, match.power, match.power + match.power / abilitiesAdd);
            // At a rate of 5000, 45 points for the grade and 55 for the opponent make 1.5 * 100 =
            // 150.
            int points = (int)((rate / 10_000f + 1) * (GradePoints[GradeOf(power, call.World)] + match.winPoints));
            var lives = Lives(request);
            reply.totalHpBonusPoint = (int)(lives.DefaultIfEmpty().Average() * hpBonus);
            reply.restStatueBonusPoint = lives.Count(static life => life > 0) * standingBonus;
            reply.getRankingPoint = points + reply.totalHpBonusPoint + reply.restStatueBonusPoint;
            if (arena.feverEnd <= call.Now)
                return;
            // The share of the fever is the sum before doubling: 150 points are reported as 150
            // from fever and 300 in all.
            reply.getFeverRankingPoint = reply.getRankingPoint;
            reply.getRankingPoint *= 2;
            reply.feverRate = 20_000;
            arena.feverEnd = arena.feverEnd.AddMinutes(feverMoreMinutes);
            arena.isFeverExtended = true;
        }

        /// <summary>The team comes home, and tells what it has cost.</summary>
        /// <param name="strength">What is left of it, from 0 to 1.</param>
        void Close(ArenaRecord arena, bool isWon, double strength)
        {
            var match = arena.match!;
            // A win costs by what was lost: half the strength left means 750. For a loss the
            // strength isn't looked at.
            int damage = isWon ? (int)((1 - strength) * wonDamage) : lostDamage;
            arena.TeamOf(match.teamNum).Hurt(damage, call.Now);
            if (damage > 0)
                arena.attacks.Add(new()
                {
                    teamNum = match.teamNum,
                    name = call.Rival(match.opponent).username,
                    damage = damage,
                    isOwnBattle = true,
                });
            if (isWon)
            {
                arena.wins++;
                arena.streak++;
            }
            else
            {
                arena.losses++;
                arena.streak = 0;
            }
            arena.feverGauge = Math.Min(ArenaLife.GaugeFull, arena.feverGauge + (isWon ? wonFever : lostFever));
            arena.rallyGauge = Math.Min(ArenaLife.GaugeFull, arena.rallyGauge + matchRally);
            if (++arena.round == ArenaLife.RoundBattles)
                arena.teams.ForEach(static team => team.fatigue = 0);
            arena.match = null;
            // A team from its own list comes home, so the next SendOut draws new opponents. In the
            // ring it stays out, and only a beaten opponent leaves the ring.
            if (!match.isInRing)
                arena.outTeam = 0;
            else if (isWon)
                arena.ring?.RemoveAll(opponent => opponent.id == match.opponent);
        }

        /// <summary>A player who is back in the arena while his battle runs has broken it off.</summary>
        public bool BreakOff(ArenaRecord arena)
        {
            // Counts as a loss with its damage and the end of the streak, but without the
            // consolation, which only End gives. The result tells whether there was a battle to
            // break off.
            if (arena.match is null)
                return false;
            call.Close(arena, isWon: false, strength: 0);
            return true;
        }

        public PvpFeverModeStartResponse BeginFever()
        {
            var arena = call.Arena();
            if (!call.IsArenaOpen)
                return new() { status = Status.E_EVENT_NOT_OPEN };
            if (arena.feverGauge < ArenaLife.GaugeFull)
                return new() { status = Status.E_PVP_FEVER_GAUGE_LACK };
            // The gauge is emptied as fever begins; from here on Win compares feverEnd with the
            // clock.
            arena.feverGauge = 0;
            arena.isFeverExtended = false;
            arena.feverEnd = call.Now.AddMinutes(feverMinutes);
            return new() { userInfo = call.UserInfo(), feverEndDate = ServerDate.Text(arena.feverEnd), feverRate = 20_000 };
        }
    }

    /// <summary>
    /// Adds up the values of all members and lets TeamScore rate the sums; empty places are skipped
    /// by OfType.
    /// </summary>
    public static int ScoreOf(TeamInfo team)
    {
        var members = Enumerable.Range(0, TeamDesk.Members).Select(team.GetStatueInfo).OfType<StatueInfo>().ToList();
        return TeamScore.Of(members.Sum(static statue => statue.hp), members.Sum(static statue => statue.atk),
            members.Sum(static statue => statue.def), members.Sum(static statue => statue.kivGauge),
            members.Sum(static statue => statue.mindCapacity));
    }

    /// <summary>
    /// The number of passing scores reached, less one, is the index into GradePoints: three reached
    /// give index 2 and 20 points. A score below all of them still gets index 0.
    /// </summary>
    static int GradeOf(int score, World world) => Math.Max(0, world.TeamGrades.Count(grade => grade.passingScore <= score) - 1);

    /// <summary>What is left of each member, from 0 to 1.</summary>
    static List<double> Lives(PvpBattleEndRequest request) =>
        [.. request.myTeamInfoList.Take(TeamDesk.Members).Select(static member => Math.Clamp(member.hp / 100_000.0, 0, 1))];
}
