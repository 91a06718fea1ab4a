using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>Teams. What a client changes in them is answered with them as they are.</summary>
public static class TeamRules
{
    static MindSeqInfo Slots() => new()
    {
        seqInfoList = [.. Enumerable.Range(1, 8).Select(static seq => new SeqInfo { seq = seq, openFlg = seq <= 4 ? 1 : 0 })],
        unlockInfo = new(),
    };

    static TeamInfo Of(Call call, int teamNum) => call.Team(call.Player.teams.Find(team => team.teamNum == teamNum) ?? call.Player.teams[0]);

    public static TeamInfoResponse team_info(TeamInfoRequest request, Call call) => new() { teamList = call.Teams(), mindSeqInfo = Slots() };
    public static SetTeamResponse set_team(SetTeamRequest request, Call call) => new() { teamInfo = Of(call, request.teamNum) };
    public static SetTeamAllResponse set_team_all(SetTeamAllRequest request, Call call) => new() { teamList = call.Teams() };
    public static StatueChangeResponse statue_select(StatueChangeRequest request, Call call) => new() { teamInfo = Of(call, request.teamNum) };
    public static LeaderChangeResponse leader_change(LeaderChangeRequest request, Call call) => new() { teamInfo = Of(call, request.teamNum) };
    public static EquipMindResponse equip_mind(EquipMindRequest request, Call call) => new() { teamInfo = Of(call, request.teamNum) };
    public static EquipMultipleMindsResponse equip_multiple_minds(EquipMultipleMindsRequest request, Call call) => new() { teamInfo = Of(call, request.teamNum) };
    public static EquipMultipleAssistResponse equip_multiple_assist(EquipMultipleAssistRequest request, Call call) => new() { teamInfo = Of(call, request.teamNum) };
    public static AutoFomationResponse auto_set_and_equip(AutoFomationRequest request, Call call) => new() { teamInfo = Of(call, request.teamNum) };
    public static UnlockMindResponse unlock_mind_seq(UnlockMindRequest request, Call call) => new() { mindSeqInfo = Slots() };

    public static SaveAllFlgResponse save_all_flg(SaveAllFlgRequest request, Call call)
    {
        call.Player.statues.FindAll(statue => request.releaseStatueList.Contains(statue.uid)).ForEach(static statue => statue.newFlg = 0);
        call.Player.minds.FindAll(mind => request.releaseMindList.Contains(mind.uid)).ForEach(static mind => mind.newFlg = 0);
        return new();
    }

    // Teams against players are the same ones, until they can be formed apart.

    static PvpTeamInfo PvpOf(Call call, int teamNum) => call.PvpTeam(call.Player.teams.Find(team => team.teamNum == teamNum) ?? call.Player.teams[0]);
    static List<PvpTeamInfo> PvpTeams(Call call) => call.Player.teams.ConvertAll(call.PvpTeam);

    public static PvpTeamInfoPvpResponse team_info_pvp(PvpTeamInfoPvpRequest request, Call call) => new() { pvpTeamList = PvpTeams(call), mindSeqInfo = Slots() };
    public static PvpSetTeamAllResponse set_team_all_pvp(PvpSetTeamAllRequest request, Call call) => new() { pvpTeamList = PvpTeams(call) };
    public static PvpStatueChangeResponse statue_select_pvp(PvpStatueChangeRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpLeaderChangeResponse leader_change_pvp(PvpLeaderChangeRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpEquipMindResponse equip_mind_pvp(PvpEquipMindRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpEquipMultipleMindsResponse equip_multiple_minds_pvp(PvpEquipMultipleMindsRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpEquipMultipleAssistResponse equip_multiple_assist_pvp(PvpEquipMultipleAssistRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpAutoFomationResponse auto_set_and_equip_pvp(PvpAutoFomationRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
    public static PvpSetTeamResponse set_team_pvp(PvpSetTeamRequest request, Call call) => new() { pvpTeamInfo = PvpOf(call, request.teamNum) };
}
