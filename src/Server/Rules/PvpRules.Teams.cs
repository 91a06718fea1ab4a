namespace Qov.Server;

/// <summary>Teams against players are the same ones, until they can be formed apart.</summary>
public static partial class PvpRules
{
    static PvpTeamInfo PvpOf(Call call, int teamNum) => call.PvpTeam(call.Player.teams.Find(team => team.teamNum == teamNum) ?? call.Player.teams[0]);
    static List<PvpTeamInfo> PvpTeams(Call call) => call.Player.teams.ConvertAll(call.PvpTeam);

    public static PvpTeamInfoPvpResponse team_info_pvp(PvpTeamInfoPvpRequest request, Call call) => new() { pvpTeamList = PvpTeams(call), mindSeqInfo = TeamRules.Slots() };
    public static PvpSetTeamAllResponse set_team_all_pvp(PvpSetTeamAllRequest request, Call call) => new() { pvpTeamList = PvpTeams(call) };
    public static PvpStatueChangeResponse statue_select_pvp(PvpStatueChangeRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpLeaderChangeResponse leader_change_pvp(PvpLeaderChangeRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpEquipMindResponse equip_mind_pvp(PvpEquipMindRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpEquipMultipleMindsResponse equip_multiple_minds_pvp(PvpEquipMultipleMindsRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpEquipMultipleAssistResponse equip_multiple_assist_pvp(PvpEquipMultipleAssistRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpAutoFomationResponse auto_set_and_equip(PvpAutoFomationRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpSetTeamResponse set_team_pvp(PvpSetTeamRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
}
