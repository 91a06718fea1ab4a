/*
 * Lets the player arrange his arena teams. Changes to a single team run through Change, which asks
 * Held, lets a TeamDesk do the work and clears followsMain. set_team_all_pvp takes several teams
 * at once and does these steps itself. FollowMain brings the teams that aren't held in line with
 * the main team, and is called before teams or minds are listed. Held reads the arena record, so a
 * battle or tiredness there blocks changes here.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

// Teams against players. They may be empty, and nothing stands in two of them.
public static partial class PvpRules
{
    public static PvpTeamInfoPvpResponse team_info_pvp(PvpTeamInfoPvpRequest request, Call call)
    {
        // Comes first, so that the teams and slots below are read after following.
        FollowMain(call);
        return new() { pvpTeamList = call.PvpTeams(), mindSeqInfo = TeamRules.Slots(call) };
    }

    /// <summary>A team that can't be changed now doesn't change by itself either.</summary>
    internal static void FollowMain(Call call)
    {
        // A held team is only passed over; a later call takes it along once Held lets it.
        foreach (var team in call.Player.pvpTeams.Where(team => Held(team.teamNum, call) == Status.E_OK))
            call.Player.FollowMain(team);
    }

    /// <summary>All are changed before any is checked: a statue may have gone from one to another.</summary>
    public static PvpSetTeamAllResponse set_team_all_pvp(PvpSetTeamAllRequest request, Call call)
    {
        // One desk serves the whole request, for the changes as well as for the checks at the end.
        var desk = new TeamDesk(call, isPvp: true);
        foreach (var wish in request.teamList)
        {
            if (desk.Find(wish.teamNum) is not { } team)
                return new() { status = Status.E_TEAM_NOT_EXIST };
            // One held team refuses the whole request, even if the wish for it changes nothing.
            if (Held(team.teamNum, call) is var held and not Status.E_OK)
                return new() { status = held };
            // Taken as text because Set writes into this same object; comparing the team with
            // itself afterwards would show no difference.
            string before = Json.ToText(team);
            TeamDesk.Set(team, wish.leaderStatueInfo, wish.memberLeftStatueInfo, wish.memberRightStatueInfo);
            // Only a team left as it was keeps following. The &= can clear the flag but never set
            // it, so a team already on its own stays so.
            team.followsMain &= Json.ToText(team) == before; // clients send them all
        }
        // Looks at all the player's arena teams, not just those in the request, since a statue may
        // now clash with a team that wasn't named. The first status other than E_OK is the answer.
        var no = call.Player.pvpTeams.Select(desk.Check).FirstOrDefault(static status => status != Status.E_OK, Status.E_OK);
        return no == Status.E_OK ? new() { pvpTeamList = call.PvpTeams() } : new() { status = no };
    }

    public static PvpSetTeamResponse set_team_pvp(PvpSetTeamRequest request, Call call) => Change<PvpSetTeamResponse>(call, request.teamNum,
        (desk, team) => desk.Arrange(team, request.leaderstatueuId, request.memberLeftStatueuId, request.memberRightStatueuId));

    public static PvpStatueChangeResponse statue_select_pvp(PvpStatueChangeRequest request, Call call) =>
        Change<PvpStatueChangeResponse>(call, request.teamNum, (desk, team) => desk.Select(team, request.statueSeq, request.statueuId));

    /// <summary>
    /// A tired team may still change its leader. One that is out or has no hp may not.
    /// </summary>
    public static PvpLeaderChangeResponse leader_change_pvp(PvpLeaderChangeRequest request, Call call) =>
        Change<PvpLeaderChangeResponse>(call, request.teamNum, (_, team) => TeamDesk.MakeLeader(team, request.statueSeq), mayBeTired: true);

    /// <summary>
    /// A single mind goes as a list of one, so it takes the same way as several.
    /// </summary>
    public static PvpEquipMindResponse equip_mind_pvp(PvpEquipMindRequest request, Call call) =>
        Change<PvpEquipMindResponse>(call, request.teamNum,
            (_, team) => TeamDesk.CarryMinds(team, request.statueSeq, [new() { equipSeq = request.equipSeq, minduId = request.minduId }]));

    public static PvpEquipMultipleMindsResponse equip_multiple_minds_pvp(PvpEquipMultipleMindsRequest request, Call call) =>
        Change<PvpEquipMultipleMindsResponse>(call, request.teamNum,
            (_, team) => TeamDesk.CarryMinds(team, request.statueSeq, request.mindList));

    public static PvpEquipMultipleAssistResponse equip_multiple_assist_pvp(PvpEquipMultipleAssistRequest request, Call call) =>
        Change<PvpEquipMultipleAssistResponse>(call, request.teamNum,
            (_, team) => TeamDesk.CarryAssists(team, request.statueSeq, request.statueList));

    public static PvpAutoFomationResponse auto_set_and_equip(PvpAutoFomationRequest request, Call call) =>
        Change<PvpAutoFomationResponse>(call, request.teamNum, (desk, team) => desk.FillBest(team, request.changePlan));

    /// <summary>
    /// The shared way for one team: the caller brings the change, and T is the reply to fill with
    /// the team or with a status.
    /// </summary>
    static T Change<T>(Call call, int teamNum, Action<TeamDesk, Team> change, bool mayBeTired = false)
        where T : ChangedPvpTeamResponse, new()
    {
        // Only the status for fatigue can be waved through by mayBeTired; the other reasons always
        // refuse.
        if (Held(teamNum, call) is var held and not Status.E_OK && !(mayBeTired && held == Status.E_PVP_TEAM_FATIGU_NOT_EMPTY))
            return new() { status = held };
        var desk = new TeamDesk(call, isPvp: true);
        return desk.Change<T>(teamNum, team =>
        {
            change(desk, team);
            // A change by hand ends the following even if the team comes out the same; unlike
            // set_team_all_pvp, nothing is compared here.
            team.followsMain = false;
        }, (reply, team) => reply.pvpTeamInfo = call.PvpTeam(team));
    }

    /// <summary>Why a team can't be changed now: it is out, out of breath, or tired.</summary>
    static Status Held(int teamNum, Call call)
    {
        var arena = call.Arena();
        if (arena.outTeam == teamNum)
            return Status.E_PVP_TEAM_CANT_CHANGE_BY_USING;
        // The order counts: a team with hp 0 and fatigue 3 is reported as out of breath, so
        // mayBeTired doesn't let it through.
        return arena.TeamOf(teamNum) switch
        {
            { hp: 0 } => Status.E_PVP_TEAM_CANT_CHANGE_BY_INTERVAL,
            { fatigue: > 0 } => Status.E_PVP_TEAM_FATIGU_NOT_EMPTY,
            _ => Status.E_OK,
        };
    }
}
