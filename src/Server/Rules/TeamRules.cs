namespace Qov.Server;

/// <summary>Teams. What a client changes in them is answered with them as they are.</summary>
public static class TeamRules
{
    internal static MindSeqInfo Slots() => new()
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
}
