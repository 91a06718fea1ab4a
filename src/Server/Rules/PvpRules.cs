/*
 * Answers for the arena: its home page, the opponents, the battles, the fever and the recovery of
 * teams. What lasts between calls is in the ArenaRecord that call.Arena() returns. home writes to
 * it as well as reading it, because news it has told is marked there and not told again. Drawing,
 * sending out and fighting are done by methods on the call, whose statuses are passed on.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>The arena: battles against other players' teams.</summary>
public static partial class PvpRules
{
    /// <summary>Seconds between two questions whether there is news.</summary>
    const int pollingTimes = 30;

    /// <summary>A team's recovery by a stone, and that of all teams at once.</summary>
    const int byStone = 1, byRally = 0;

    public static PvpHomeInfoResponse home(PvpHomeInfoRequest request, Call call)
    {
        var (arena, season) = (call.Arena(), Season.At(call.Now));
        bool isBrokenOff = call.BreakOff(arena);
        // Done before the teams are read for the reply below.
        FollowMain(call);
        bool tells = request.pollingFlg != PvpHomeInfoRequest.Quiet;
        // A full gauge is news just once. A quiet request leaves the flag alone, so the news waits
        // for the next one that tells.
        bool isNews = tells && arena.rallyGauge == ArenaLife.GaugeFull && !arena.isRallyTold;
        arena.isRallyTold |= isNews;
        // Read before the remainder is taken: a round equal to RoundBattles is sent in full and
        // stored as 0, so the next call starts from 0.
        int round = arena.round;
        if (tells)
            arena.round %= ArenaLife.RoundBattles; // a full round is told once
        // A quiet request gets an empty damageInfo, and TellAttacks isn't called for it.
        return new()
        {
            endDate = ServerDate.Text(season.Ends),
            finishDate = ServerDate.Text(season.Closes),
            damageInfo = tells ? arena.TellAttacks() : [],
            pvpTeamList = call.PvpTeams(),
            pvpUserInfo = Standing(arena, call, isNews),
            todaysPoint = (uint)arena.todaysPoints,
            recoveryTimes = round,
            pollingTimes = pollingTimes,
            forceDefeatFlg = isBrokenOff,
            battleType = PvpBattleType.Pvp,
            eventCampaignList = call.World.Campaigns.FindAll(static campaign => campaign.eventCampaignId == Season.Campaign),
        };
    }

    static PvpUserInfo Standing(ArenaRecord arena, Call call, bool isRallyNew)
    {
        // Null when no further step is left; then -1 is sent for the points, with an empty set of
        // items.
        var next = call.NextStep(arena.points);
        return new()
        {
            rankingPoint = arena.points,
            rank = call.PlaceOf(arena.points),
            feverEndDate = ServerDate.Text(arena.feverEnd),
            feverGauge = arena.feverGauge,
            feverAddFlag = arena.isFeverExtended && arena.feverEnd > call.Now ? 1 : 0,
            winningStreak = arena.streak,
            nextEventPoint = next?.points ?? -1,
            nextEventItem = call.ItemSet(next?.gives ?? []),
            tormalidPoint = arena.rallyGauge,
            tormalidNotifyFlg = isRallyNew,
        };
    }

    /// <summary>
    /// Gives only the number of attacks; telling them is left to home.
    /// </summary>
    public static PvpHomeAcqusitionCheckResponse home_acqusition_check(PvpHomeAcqusitionCheckRequest request, Call call) =>
        new() { result = call.Arena().attacks.Count };

    public static Pvp2GetConfigResponse get_pvp_config(Pvp2GetConfigRequest request, Call call) =>
        new() { teamPowerBasePointList = Matches.Grades, winningStreakPointRateList = Matches.Streaks };

    /// <summary>Whom a team meets that is sent out; without a team, who waits in the open ring.</summary>
    public static PvpOpponentInfoResponse enemy_player_list(PvpOpponentInfoRequest request, Call call)
    {
        if (request.teamNo == 0 && call.IsArenaOpen)
        {
            // Drawn only while none is stored, then kept in the record, so asking again shows the
            // same ring.
            var waiting = call.Arena().ring ??= call.DrawRing();
            return new() { pvpTeamList = waiting.ConvertAll(call.Show), userInfo = call.UserInfo() };
        }
        // Team 0 comes here too when the arena is closed. The opponents below are read only after
        // SendOut has agreed.
        if (call.SendOut(request) is var no and not Status.E_OK)
            return new() { status = no };
        return new() { pvpTeamList = call.Arena().opponents.ConvertAll(call.Show), userInfo = call.UserInfo() };
    }

    public static PvpBattleStartResponse pvp_start(PvpBattleStartRequest request, Call call) => call.Begin(request);
    public static PvpBattleEndResponse pvp_end(PvpBattleEndRequest request, Call call) => call.End(request);
    public static PvpFeverModeStartResponse fever_mode(PvpFeverModeStartRequest request, Call call) => call.BeginFever();

    public static Pvp2RecoveryHpResponse recover_hp_pvp(Pvp2RecoveryHpRequest request, Call call)
    {
        var arena = call.Arena();
        // Tested before both kinds of recovery, so nothing is spent while the arena is closed.
        if (!call.IsArenaOpen)
            return new() { status = Status.E_EVENT_NOT_OPEN };
        if (request.typeId == byRally)
        {
            if (arena.rallyGauge < ArenaLife.GaugeFull)
                return new() { status = Status.E_PVP_HP_RECOVER_MATERIAL_LACK };
            arena.rallyGauge = 0;
            // Cleared along with the gauge; otherwise home would stay silent when it is full
            // again.
            arena.isRallyTold = false;
            // Every team is filled up, also those with some hp left; teamNum plays no part.
            arena.teams.ForEach(static team => team.hp = ArenaTeam.Full);
        }
        else
        {
            var team = arena.TeamOf(request.teamNum);
            // Comes before the payment, so no stone goes to a team that still has hp.
            if (team.hp > 0)
                return new() { status = Status.E_PVP_TEAM_INTERVAL_ALREADY_FINISHED };
            // Pay stands last in the condition: an unknown kind is refused before it is reached.
            // Too few stones end in the same status.
            if (request.typeId != byStone || !call.Player.Pay(PayType.Free, PurseItem.Stones, 1))
                return new() { status = Status.E_PVP_HP_RECOVER_MATERIAL_LACK };
            team.hp = ArenaTeam.Full;
        }
        return new() { userInfo = call.UserInfo(), itemList = call.Items() };
    }
}
