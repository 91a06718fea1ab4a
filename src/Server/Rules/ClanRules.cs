/*
 * Answers the clan requests for finding, founding, joining, changing and leaving, and holds the
 * helpers that the rest of the class uses. Membership is kept twice, in the clan's members and in
 * the player's clanId, and an application likewise in applicants and askedClan. Join, Leave and
 * Withdraw keep the two sides in step, so changes should go through them. Office guards what needs
 * a rank, and AnswerApplication lets waiting players into clans led by the program.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>"/clan/": finding clans, founding one, coming and going.</summary>
public static partial class ClanRules
{
    /// <summary>
    /// Ranks are compared by size, so a higher number must mean more rights. An ordinary member has
    /// 0.
    /// </summary>
    const int leader = 2, deputy = 1;
    const int mostNameLetters = 12, mostCommentLetters = 5 * 28, mostFound = 30;

    /// <summary>How long a leader whom the program plays thinks about an application.</summary>
    static readonly TimeSpan thinking = TimeSpan.FromSeconds(40);

    public static GetClanInfoResponse info(GetClanInfoRequest request, Call call)
    {
        if (call.Clan(request.clanId) is not { } clan)
            return new() { status = Status.E_CLAN_NOT_EXIST };
        // Only a look at one's own clan brings visitors to its door; looking at others changes
        // nothing.
        if (clan.id == call.Player.clanId)
            Knock(clan, call);
        return new() { clanInfo = call.ClanInfo(clan) };
    }

    /// <summary>One with room, another one each time.</summary>
    public static GetRecommendClanResponse recommend(GetRecommendClanRequest request, Call call)
    {
        var open = call.Store.AllClans(call.World).Where(static clan => clan.members.Count < Clan.MostMembers).ToList();
        if (open.Count == 0)
            return new() { status = Status.E_CLAN_NOT_EXIST };
        // The player's own counter walks through the open clans: with three of them, counts 0, 1,
        // 2, 3 give the first, second, third and first again.
        int turn = call.Player.CountOf("clans recommended");
        call.Player.Count("clans recommended");
        return new() { clanInfo = call.ClanInfo(open[turn % open.Count]) };
    }

    public static SearchClanResponse search(AnyClanSearch request, Call call)
    {
        var found = call.Store.AllClans(call.World).Where(clan => IsWanted(clan, request));
        return new() { clanList = [.. found.Take(mostFound).Select(call.ClanInfo)] };
    }

    /// <summary>An id or a name is asked for alone; without them the wishes count.</summary>
    static bool IsWanted(Clan clan, AnyClanSearch request)
    {
        // The order matters: with an id, the name and the wishes aren't looked at, and with a name
        // the wishes aren't.
        if (request.clanId != 0)
            return clan.id == request.clanId;
        if (request.clanName != "")
            return clan.name.Contains(request.clanName.Trim(), StringComparison.OrdinalIgnoreCase);
        return Fits(request.policy, clan.policy) && Fits(request.activityTime, clan.activityTime) && Fits(request.approval, clan.approval);
    }

    /// <summary>
    /// A wish of 0 means that anything will do.
    /// </summary>
    static bool Fits(int wish, int choice) => wish == 0 || wish == choice;

    public static CreateClanResponse create(CreateClanRequest request, Call call)
    {
        var player = call.Player;
        if (player.clanId != 0)
            return new() { status = Status.E_CLAN_AFFILIATION };
        if (Check(request.clanName, request.comment, request.emblem) is var no and not Status.E_OK)
            return new() { status = no };
        // One above the highest number in use, so there must be at least one clan already. When
        // the clan with the highest number is removed, its number is given out again.
        var clan = new Clan
        {
            id = call.Store.AllClans(call.World).Max(static clan => clan.id) + 1,
            name = request.clanName.Trim(), comment = request.comment, emblem = request.emblem,
            policy = request.policy, activityTime = request.activityTime, approval = request.approval,
        };
        // Before he becomes a leader, his waiting application goes; else another clan could still
        // let him in.
        Withdraw(call);
        clan.Join(player.id, call.Now, leader);
        player.clanId = clan.id;
        call.Add(clan);
        return new() { clanId = clan.id };
    }

    /// <summary>
    /// Gives back the first thing that is wrong. Line breaks are taken out of the comment before it
    /// is checked, so they don't count towards its 140 letters. The emblem is looked at only when
    /// both texts are good.
    /// </summary>
    static Status Check(string name, string comment, string emblem)
    {
        var no = UserRules.CheckText(name, 1, mostNameLetters);
        if (no == Status.E_OK)
            no = UserRules.CheckText(comment.Replace("\n", ""), 0, mostCommentLetters);
        return no == Status.E_OK && !ClanInfo.IsEmblem(emblem) ? Status.E_CHAR_TYPE : no;
    }

    public static ChangeClanInfoResponse change_info(ChangeClanInfoRequest request, Call call)
    {
        if (Office(call, deputy, out var clan) is var no and not Status.E_OK)
            return new() { status = no };
        // Everything is checked before the first field is written, so a refused change leaves the
        // clan as it was.
        if (Check(request.clanName, request.comment, request.emblem) is var wrong and not Status.E_OK)
            return new() { status = wrong };
        clan.name = request.clanName.Trim();
        clan.comment = request.comment;
        clan.emblem = request.emblem;
        clan.policy = request.policy;
        clan.activityTime = request.activityTime;
        clan.approval = request.approval;
        return new() { clanInfo = call.ClanInfo(clan) };
    }

    /// <summary>Some clans take everybody, others look at him first.</summary>
    public static AddClanResponse add(AddClanRequest request, Call call)
    {
        var player = call.Player;
        if (player.clanId != 0)
            return new() { status = Status.E_CLAN_AFFILIATION };
        if (call.Clan(request.clanId) is not { } clan)
            return new() { status = Status.E_CLAN_NOT_EXIST };
        if (clan.members.Count >= Clan.MostMembers)
            return new() { status = Status.E_CLAN_MEMBER_MAX };
        // Only a leader with a stored player has a list of blocked people; one played by the
        // program turns nobody away here.
        if (call.Store.FindById(clan.Leader.id) is { } head && head.blocked.Exists(tie => tie.id == player.id))
            return new() { status = Status.E_CLAN_BLOCKED_BY_LEADER };
        // A player waits at one door at most. Coming after the checks, it leaves the old
        // application alone when the new one is refused.
        Withdraw(call);
        if (clan.approval == Clan.OpenDoors)
        {
            Join(clan, player, call);
            // The client learns from 2 that he is in already, and from 1 below that he has to
            // wait.
            return new() { addStatus = 2 };
        }
        clan.applicants.Add(new() { id = player.id, since = call.Now });
        player.askedClan = clan.id;
        return new() { addStatus = 1 };
    }

    public static CancelAddClanResponse cancel_approval(CancelAddClanRequest request, Call call)
    {
        Withdraw(call);
        return new();
    }

    /// <summary>
    /// Can be called at any time: without an application it does nothing, and a clan that is gone
    /// by now is passed over.
    /// </summary>
    static void Withdraw(Call call)
    {
        if (call.Player.askedClan != 0)
            call.Clan(call.Player.askedClan)?.applicants.RemoveAll(tie => tie.id == call.Player.id);
        call.Player.askedClan = 0;
    }

    /// <summary>
    /// Changes the clan and the player together. It checks neither room nor rank, so the callers do
    /// that first.
    /// </summary>
    static void Join(Clan clan, Player player, Call call)
    {
        clan.Join(player.id, call.Now);
        player.clanId = clan.id;
        player.askedClan = 0;
    }

    /// <summary>The last one puts the lights out; a leader leaves his place to a deputy, or to who has been there longest.</summary>
    public static LeaveClanResponse secession(LeaveClanRequest request, Call call)
    {
        if (call.OwnClan is not { } clan)
            return new() { status = Status.E_CLAN_NOT_AFFILIATION };
        Leave(clan, call.Player.id, call);
        return new();
    }

    /// <summary>
    /// Serves both leaving and being sent away, so userId needn't be the caller. His own record is
    /// changed directly, another stored player's through Watch, and for somebody played by the
    /// program only the clan's list changes.
    /// </summary>
    static void Leave(Clan clan, string userId, Call call)
    {
        clan.members.RemoveAll(member => member.id == userId);
        if (call.Player.id == userId)
            call.Player.clanId = 0;
        else if (call.Store.FindById(userId) is { } player)
            call.Watch(player).clanId = 0;
        if (clan.members.Count == 0)
        {
            // Those still waiting have to be freed before the clan goes, or their askedClan would
            // point to whichever clan gets the number next.
            foreach (var tie in clan.applicants)
                if (call.Store.FindById(tie.id) is { } applicant)
                    call.Watch(applicant).askedClan = 0; // the next clan gets the same number
            call.Remove(clan);
        }
        else if (!clan.members.Exists(static member => member.position == leader))
            clan.members.OrderByDescending(static member => member.position).First().position = leader;
    }

    /// <summary>Leaders whom the program plays let everybody in, after a while.</summary>
    public static void AnswerApplication(Call call)
    {
        var player = call.Player;
        if (player.askedClan == 0 || call.Clan(player.askedClan) is not { } clan || !IsPlayedByProgram(clan.Leader.id, call))
            return;
        // In a full clan the application stays and is looked at again at the next call; he gets in
        // once there is room and 40 seconds have passed.
        if (clan.members.Count < Clan.MostMembers && clan.applicants.Exists(tie => tie.id == player.id && call.Now - tie.since >= thinking))
            Join(clan, player, call);
    }

    static bool IsPlayedByProgram(string userId, Call call) => call.World.Others.Any(other => other.id == userId);

    /// <summary>The player's clan, if he has such an office there.</summary>
    static Status Office(Call call, int least, out Clan clan)
    {
        // Without a clan this is null in spite of its type, so callers may use it only after E_OK.
        clan = call.OwnClan!;
        if (clan is null)
            return Status.E_CLAN_NOT_AFFILIATION;
        // The rank is a lower limit: asking for a deputy lets the leader through too.
        return clan.Member(call.Player.id)!.position >= least ? Status.E_OK : Status.E_CLAN_NOT_AUTHORITY;
    }

    public static GetConnectServerInfoResponse sync_server_info(GetConnectServerInfoRequest request, Call call) => call.OwnClan is null
        ? new() { status = Status.E_CLAN_NOT_AFFILIATION }
        : new() { ipAddress = "127.0.0.1", port = call.World.Channel.Port, crypt_key = call.World.Channel.Key };
}

/// <summary>Three searches share the path. They differ in what they name.</summary>
public partial class AnyClanSearch() : RequestParam<SearchClanResponse>("/clan/search")
{
    /// <summary>
    /// A field that isn't named in a search keeps 0 or the empty text, and IsWanted reads that as
    /// not asked for.
    /// </summary>
    public int clanId;
    public string clanName = "";
    public int policy, activityTime, approval;
}
