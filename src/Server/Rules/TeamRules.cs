/*
 * Answers requests about the player's teams: listing them, putting statues, minds and assists into
 * them, and opening further slots for minds. Changes to a single team go through Change, which
 * opens a TeamDesk and passes the edit to it as a callback; set_team_all walks over several teams
 * itself and checks each one after its edit. Slots works out which mind slots are open and what
 * the next one costs, for team_info as well as unlock_mind_seq. Apart from the teams, save_all_flg
 * stores two sort orders and clears the flags of newly won statues and minds.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>The player's teams: who stands in them, what they carry, and the slots for it.</summary>
public static class TeamRules
{
    public static TeamInfoResponse team_info(TeamInfoRequest request, Call call) =>
        new() { teamList = call.Teams(), mindSeqInfo = Slots(call) };

    /// <summary>
    /// Wishes are handled in the order of the request, and the first that fails ends the loop with
    /// its status, so those after it aren't looked at.
    /// </summary>
    public static SetTeamAllResponse set_team_all(SetTeamAllRequest request, Call call)
    {
        var desk = new TeamDesk(call, isPvp: false);
        foreach (var wish in request.teamList)
        {
            if (desk.Find(wish.teamNum) is not { } team)
                return new() { status = Status.E_TEAM_NOT_EXIST };
            TeamDesk.Set(team, wish.leaderStatueInfo, wish.memberLeftStatueInfo, wish.memberRightStatueInfo);
            // Only 1 makes the team the main one; any other value leaves the choice of main team
            // as it was.
            if (wish.mainFlg == 1)
                desk.MakeMain(team);
            // The check comes after the edit because it judges the team as it now stands. The
            // pattern keeps the status in "no" and matches only when it isn't E_OK.
            if (desk.Check(team) is var no and not Status.E_OK)
                return new() { status = no };
        }
        return new() { teamList = call.Teams() };
    }

    public static SetTeamResponse set_team(SetTeamRequest request, Call call) =>
        Change<SetTeamResponse>(call, request.teamNum, (desk, team) =>
    {
        desk.Arrange(team, request.leaderstatueuId, request.memberLeftStatueuId, request.memberRightStatueuId);
        if (request.mainFlg == 1)
            desk.MakeMain(team);
    });

    public static StatueChangeResponse statue_select(StatueChangeRequest request, Call call) =>
        Change<StatueChangeResponse>(call, request.teamNum, (desk, team) => desk.Select(team, request.statueSeq, request.statueuId));

    public static LeaderChangeResponse leader_change(LeaderChangeRequest request, Call call) =>
        Change<LeaderChangeResponse>(call, request.teamNum, (_, team) => TeamDesk.MakeLeader(team, request.statueSeq));

    /// <summary>
    /// A single mind is wrapped in a list of one, so that it obeys the same rules in CarryMinds as
    /// several at once.
    /// </summary>
    public static EquipMindResponse equip_mind(EquipMindRequest request, Call call) =>
        Change<EquipMindResponse>(call, request.teamNum,
            (_, team) => TeamDesk.CarryMinds(team, request.statueSeq, [new() { equipSeq = request.equipSeq, minduId = request.minduId }]));

    public static EquipMultipleMindsResponse equip_multiple_minds(EquipMultipleMindsRequest request, Call call) =>
        Change<EquipMultipleMindsResponse>(call, request.teamNum,
            (_, team) => TeamDesk.CarryMinds(team, request.statueSeq, request.mindList));

    public static EquipMultipleAssistResponse equip_multiple_assist(EquipMultipleAssistRequest request, Call call) =>
        Change<EquipMultipleAssistResponse>(call, request.teamNum,
            (_, team) => TeamDesk.CarryAssists(team, request.statueSeq, request.statueList));

    public static AutoFomationResponse auto_set_and_equip(AutoFomationRequest request, Call call) =>
        Change<AutoFomationResponse>(call, request.teamNum, (desk, team) => desk.FillBest(team, request.changePlan));

    /// <summary>
    /// The desk is made here so that the edit and the reply work on the same one. The second
    /// callback fills teamInfo from the team that the desk hands back.
    /// </summary>
    static T Change<T>(Call call, int teamNum, Action<TeamDesk, Team> change) where T : ChangedTeamResponse, new()
    {
        var desk = new TeamDesk(call, isPvp: false);
        return desk.Change<T>(teamNum, team => change(desk, team), (reply, team) => reply.teamInfo = call.Team(team));
    }

    // Slots for minds

    internal static MindSeqInfo Slots(Call call) => new()
    {
        seqInfoList = [.. Enumerable.Range(1, MindFit.Slots)
            .Select(seq => new SeqInfo { seq = seq, openFlg = seq <= call.Player.mindSlots ? 1 : 0 })],
        unlockInfo = call.World.MindSlots.FirstOrDefault(slot => slot.seq == call.Player.mindSlots + 1) is not { } next ? new() : new()
        {
            openRank = next.openRank,
            openMaterialList = next.price.ConvertAll(price => Material(call, price, price.count)),
            itemList = next.price.ConvertAll(price =>
                Material(call, price, call.Items().Find(item => $"{item.itemId}" == price.dataId)?.count ?? 0)),
        },
    };

    /// <summary>
    /// The id in a price is text, so it must be a whole number that the world's items know. The
    /// count comes from the caller: the price itself, or what the player holds.
    /// </summary>
    static MindMaterialInfo Material(Call call, Reward price, int count)
    {
        var item = call.World.Items[int.Parse(price.dataId, System.Globalization.CultureInfo.InvariantCulture)];
        return new() { itemId = item.itemId, name = item.name, icon = item.icon, bg = item.bg, flame = item.flame, count = count };
    }

    /// <summary>
    /// Opens the next slot in order; the request doesn't choose it. With 2 slots open, Slots offers
    /// the one whose seq is 3, and paying for it raises mindSlots to 3.
    /// </summary>
    public static UnlockMindResponse unlock_mind_seq(UnlockMindRequest request, Call call)
    {
        var slots = Slots(call);
        // The order matters, since Pay takes the items as it answers: validity and rank come
        // first, so a player of too low a rank pays nothing.
        if (slots.unlockInfo is not { IsValid: true } next || call.Player.rank < next.openRank
            || !next.openMaterialList.TrueForAll(price => call.Player.Pay(PayType.Item, price.itemId, price.count)))
            return new() { status = Status.E_ITEM_LACK };
        call.Player.mindSlots++;
        // Slots is worked out again, because the list from before the payment still shows the new
        // slot as closed.
        return new() { mindSeqInfo = Slots(call) };
    }

    public static SaveAllFlgResponse save_all_flg(SaveAllFlgRequest request, Call call)
    {
        call.Player.SetCount("statue sort", request.statueSortType);
        call.Player.SetCount("mind sort", request.mindSortType);
        // Uids in the request that the player doesn't own match nothing and are passed over.
        call.Player.statues.FindAll(statue => request.releaseStatueList.Contains(statue.uid)).ForEach(static statue => statue.newFlg = 0);
        call.Player.minds.FindAll(mind => request.releaseMindList.Contains(mind.uid)).ForEach(static mind => mind.newFlg = 0);
        return new();
    }
}
