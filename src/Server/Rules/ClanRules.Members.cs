/*
 * Handles who enters a clan and which office he has there: visitors played by the program,
 * applications, dismissals and deputies. Each request from a member first goes through Office,
 * which finds the caller's clan and checks his rank. Applications wait in clan.applicants, while a
 * stored player also carries the clan's id in askedClan, so both sides have to be changed
 * together.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

// Who may come in, and who is what.
public static partial class ClanRules
{
    const int mostDeputies = 3;

    /// <summary>A new clan is talked about: so often somebody without a clan comes to its door, and so many in all.</summary>
    static readonly TimeSpan untilNextVisitor = TimeSpan.FromMinutes(2);

    /// <summary>
    /// Counted over the clan's whole life, not at one time, because clan.visitors keeps those who
    /// have come.
    /// </summary>
    const int mostVisitors = 3;

    /// <summary>Those whom the program plays want to live in clans of players too.</summary>
    static void Knock(Clan clan, Call call)
    {
        if (IsPlayedByProgram(clan.Leader.id, call))
            return;
        // The first comes at once and another every two minutes: after five minutes 1 + 2 = 3 are
        // due, and it stays at three. The time runs from when the leader joined.
        int due = Math.Min(mostVisitors, 1 + (int)((call.Now - clan.Leader.since) / untilNextVisitor));
        foreach (var other in call.World.Others.Where(static other => other.clanId == 0).Take(due))
        {
            if (clan.visitors.Contains(other.id))
                continue;
            // Remembered whether he gets in or not, so one who was turned down doesn't knock
            // again.
            clan.visitors.Add(other.id);
            if (clan.approval == Clan.OpenDoors && clan.members.Count < Clan.MostMembers)
                clan.Join(other.id, call.Now);
            else
                clan.applicants.Add(new() { id = other.id, since = call.Now });
        }
    }

    public static CheckAddResponse check_add_request(CheckAddRequest request, Call call)
    {
        // Without the office the answer is a plain one with no error, as this only asks whether a
        // sign should be shown.
        if (Office(call, deputy, out var clan) != Status.E_OK)
            return new();
        // Comes before the count, so a visitor who is due now is seen in this same answer.
        Knock(clan, call);
        return new() { requestFlg = clan.applicants.Count > 0 };
    }

    public static AddListClanResponse add_request_list(AddListClanRequest request, Call call) =>
        Office(call, deputy, out var clan) is var no and not Status.E_OK ? new() { status = no }
            : new() { requestList = Applicants(clan, call) };

    static List<UserInfoClan> Applicants(Clan clan, Call call) => clan.applicants.ConvertAll(tie => call.Member(tie.id, null));

    public static AddApprovalClanResponse add_approval(AddApprovalClanRequest request, Call call)
    {
        if (Office(call, deputy, out var clan) is var no and not Status.E_OK)
            return new() { status = no };
        if (!clan.applicants.Exists(tie => tie.id == request.id))
            return new() { status = Status.E_CLAN_NOT_REQUEST };
        if (clan.members.Count >= Clan.MostMembers)
            return new() { status = Status.E_CLAN_MEMBER_MAX };
        // A stored player needs his own record changed too, which the Join of this class does.
        // Somebody played by the program has none, so only the clan takes him in.
        if (call.Store.FindById(request.id) is { } player)
            Join(clan, call.Watch(player), call);
        else
            clan.Join(request.id, call.Now);
        return new() { requestList = Applicants(clan, call), clanInfo = call.ClanInfo(clan) };
    }

    public static DenialApprovalClanResponse denial_approval(DenialApprovalClanRequest request, Call call)
    {
        if (Office(call, deputy, out var clan) is var no and not Status.E_OK)
            return new() { status = no };
        // Removing is the check as well: a count of 0 means that he hadn't applied.
        if (clan.applicants.RemoveAll(tie => tie.id == request.id) == 0)
            return new() { status = Status.E_CLAN_NOT_REQUEST };
        // Frees his side of the application, so he no longer counts as waiting for this clan.
        if (call.Store.FindById(request.id) is { } player)
            call.Watch(player).askedClan = 0;
        return new() { requestList = Applicants(clan, call) };
    }

    /// <summary>The leader sends away whom he likes, a deputy only those without an office.</summary>
    public static ExplusionClanResponse expulsion(ExplusionClanRequest request, Call call)
    {
        if (Office(call, deputy, out var clan) is var no and not Status.E_OK)
            return new() { status = no };
        if (clan.Member(request.id) is not { } member)
            return new() { status = Status.E_CLAN_USER_NOTO_FOUND };
        // Equal rank is enough to refuse. A deputy (1) can send away only members with 0, a leader
        // (2) also deputies, and nobody can send himself away here.
        if (member.position >= clan.Member(call.Player.id)!.position)
            return new() { status = Status.E_CLAN_NOT_AUTHORITY };
        Leave(clan, request.id, call);
        return new() { clanInfo = call.ClanInfo(clan) };
    }

    /// <summary>Makes a member a deputy, and a deputy a member.</summary>
    public static SetSubMasterResponse set_sub_leader(SetSubMasterRequest request, Call call)
    {
        if (Office(call, leader, out var clan) is var no and not Status.E_OK)
            return new() { status = no };
        if (!call.World.FunctionsOf(clan).Contains("TOWN_FUNCTION_SUBMASTER"))
            return new() { status = Status.E_CLAN_NOT_AUTHORITY };
        // The leader is answered as if he weren't found. The switch below would make a deputy of
        // him and leave the clan without a leader.
        if (clan.Member(request.id) is not { position: not leader } member)
            return new() { status = Status.E_CLAN_USER_NOTO_FOUND };
        // The limit holds only on the way up; a deputy can be set back even when all three places
        // are taken.
        if (member.position != deputy && clan.members.Count(static known => known.position == deputy) >= mostDeputies)
            return new() { status = Status.E_CLAN_SUBLEADER_NUM_MAX };
        member.position = member.position == deputy ? 0 : deputy;
        return new() { clanInfo = call.ClanInfo(clan) };
    }

    /// <summary>Nobody can ask for it: its button is always hidden.</summary>
    public static InviteClanResponse invitation(InviteClanRequest request, Call call) => new() { status = Status.E_CLAN_NOT_AFFILIATION };
}
