/*
 * Keeps the ties between players in three lists on each player: follows, followers and blocked. A
 * change is written on both sides if the other is a stored player, whom Watch fetches; of those in
 * World.Others only the player's own side is kept. The requests check everything first, change the
 * lists next and answer with the changed list, built anew by Rows. StatusOf derives the relation
 * from the lists, so it isn't stored anywhere.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>Who follows and who blocks whom. Players of this server and those that the program plays are the same to it.</summary>
public static class FollowRules
{
    /// <summary>
    /// Holds for each of the three lists by itself.
    /// </summary>
    const int most = 50;

    /// <summary>
    /// The first match wins: the player's own block hides all else, then come the ties in either
    /// direction. That the other blocks him shows only where no tie is left, and only for a stored
    /// player.
    /// </summary>
    public static FollowStatus StatusOf(string id, Call call)
    {
        var player = call.Player;
        if (Has(player.blocked, id))
            return FollowStatus.Blocking;
        bool follows = Has(player.follows, id), followed = Has(player.followers, id);
        if (follows)
            return followed ? FollowStatus.FollowEach : FollowStatus.Following;
        if (followed)
            return FollowStatus.Followed;
        return call.Store.FindById(id) is { } other && Has(other.blocked, player.id) ? FollowStatus.Blocked : FollowStatus.None;
    }

    static bool Has(List<Tie> ties, string id) => ties.Exists(tie => tie.id == id);

    /// <summary>
    /// Doesn't look for duplicates; callers check the player's own list with Has beforehand.
    /// </summary>
    static void Add(List<Tie> ties, string id, Call call) => ties.Add(new() { id = id, since = call.Now, isNew = 1 });

    static void Remove(List<Tie> ties, string id) => ties.RemoveAll(tie => tie.id == id);

    /// <summary>The other player if he is one of this server's; what changes about him is kept too.</summary>
    static Player? Watch(string id, Call call) => id != call.Player.id && call.Store.FindById(id) is { } other ? call.Watch(other) : null;

    // Lists

    public static FollowListResponse follow_list(FollowListRequest request, Call call) =>
        new() { followList = Rows(call.Player.follows, call), sortType = SortOf(1, call) };

    /// <summary>Seen once, followers are no longer new.</summary>
    public static FollowerListResponse follower_list(FollowerListRequest request, Call call)
    {
        // The rows are built before the marks are cleared, so this reply still shows new followers
        // as new and the next one doesn't.
        var rows = Rows(call.Player.followers, call);
        call.Player.followers.ForEach(static tie => tie.isNew = 0);
        return new() { followerList = rows, sortType = SortOf(2, call) };
    }

    public static BlockListResponse block_list(BlockListRequest request, Call call) =>
        new() { blockList = Rows(call.Player.blocked, call), sortType = SortOf(3, call) };

    public static SearchUserResponse search(SearchUserRequest request, Call call)
    {
        // A clan id takes precedence over the player id. An unknown clan gives no ids and ends as
        // "not found", as does a search for oneself, since the own id is dropped below.
        var found = request.clanId != 0 ? call.Clan(request.clanId)?.members.Select(static member => member.id) ?? [] : [request.id];
        // These ties serve only to feed Rows and are not kept.
        var rows = Rows([.. found.Where(id => id != call.Player.id).Select(static id => new Tie { id = id })], call);
        return rows.Count > 0
            ? new() { searchList = rows, sortType = SortOf(4, call) }
            : new() { status = Status.E_FOLLOW_SEARCH_NOT_FOUND };
    }

    public static SaveSortFollowResponse save_sort(SaveSortFollowRequest request, Call call)
    {
        call.Player.SetCount(SortName(request.listType), request.sortType);
        return new();
    }

    /// <summary>
    /// The lists read their order under 1 to 4, in the order follows, followers, blocked, search.
    /// The listType saved by save_sort must use the same numbers to have any effect.
    /// </summary>
    static string SortName(int list) => $"follow sort {list}";

    static int SortOf(int list, Call call) => call.Player.CountOf(SortName(list));

    /// <summary>
    /// Ties whose player can't be found are left out of the reply but stay in the list, and still
    /// count towards its limit.
    /// </summary>
    static List<FollowListUserInfo> Rows(List<Tie> ties, Call call) => [.. ties.Select(tie => Row(tie, call)).OfType<FollowListUserInfo>()];

    /// <summary>
    /// Without a statue the row carries an empty id and zeros instead of failing.
    /// </summary>
    static FollowListUserInfo? Row(Tie tie, Call call)
    {
        var known = call.FindUser(tie.id);
        return known is null ? null : new()
        {
            id = known.id,
            username = known.username,
            userRank = known.userRank,
            comment = known.comment,
            lastLoginAt = known.lastLoginAt,
            followStatus = StatusOf(known.id, call),
            statueId = known.statueInfo?.statueId ?? "",
            statueType = known.statueInfo?.statueType ?? default,
            rare = known.statueInfo?.rare ?? 0,
            level = known.statueInfo?.level ?? 0,
            date = ServerDate.Text(tie.since),
            newFlg = tie.isNew,
        };
    }

    // Changes

    public static SetFollowResponse set_follow(SetFollowRequest request, Call call)
    {
        var player = call.Player;
        var other = Watch(request.id, call);
        // Watch gives null for a player of the program, for an unknown id and for the own one, so
        // World.Others decides which of these may be followed.
        if (other is null && !call.World.Others.Any(known => known.id == request.id))
            return new() { status = Status.E_FOLLOW_FAILED_NOT_FOUND };
        if (Has(player.blocked, request.id))
            return new() { status = Status.E_FOLLOW_FAILED_FOLLOW_BLOCK };
        if (other is not null && Has(other.blocked, player.id))
            return new() { status = Status.E_FOLLOW_FAILED_FOLLOW_BLOCKED };
        // Following someone twice is no error: nothing changes and the list is sent as it is.
        if (!Has(player.follows, request.id))
        {
            if (player.follows.Count >= most)
                return new() { status = Status.E_FOLLOW_FOLLOW_MAX };
            // For a player of the program the left side is null and the comparison false, so only
            // stored players can have too many followers. Both limits are checked before either
            // list grows; otherwise one side could be left with half a tie.
            if (other?.followers.Count >= most)
                return new() { status = Status.E_FOLLOW_FOLLOWER_MAX };
            Add(player.follows, request.id, call);
            if (other is not null)
                Add(other.followers, player.id, call);
        }
        return new() { followList = Rows(player.follows, call) };
    }

    /// <summary>
    /// Needs no check, as removing a tie that isn't there does nothing.
    /// </summary>
    public static SetFollowResponse release_follow(ReleaseFollowRequest request, Call call)
    {
        Remove(call.Player.follows, request.id);
        if (Watch(request.id, call) is { } other)
            Remove(other.followers, call.Player.id);
        return new() { followList = Rows(call.Player.follows, call) };
    }

    public static ReleaseFollowerResponse kick_follow(ReleaseFollowerRequest request, Call call)
    {
        if (!Has(call.Player.followers, request.id))
            return new() { status = Status.E_FOLLOW_NOT_FOLLOWER };
        Remove(call.Player.followers, request.id);
        // The other player's follow goes too, or he would go on following someone who doesn't list
        // him.
        if (Watch(request.id, call) is { } other)
            Remove(other.follows, call.Player.id);
        return new() { followerList = Rows(call.Player.followers, call) };
    }

    /// <summary>Cuts all other ties, on both sides.</summary>
    public static BlockUserResponse block(BlockUserRequest request, Call call)
    {
        var player = call.Player;
        var other = Watch(request.id, call);
        if (other is null && !call.World.Others.Any(known => known.id == request.id))
            return new() { status = Status.E_FOLLOW_FAILED_NOT_FOUND };
        if (Has(player.blocked, request.id))
            return new() { status = Status.E_FOLLOW_ALREADY_BLOCK };
        if (player.blocked.Count >= most)
            return new() { status = Status.E_FOLLOW_BLOCK_MAX };
        // Both directions are cut on both sides. The other's own blocked list is left alone, so a
        // block of his outlasts this one.
        Remove(player.follows, request.id);
        Remove(player.followers, request.id);
        if (other is not null)
        {
            Remove(other.follows, player.id);
            Remove(other.followers, player.id);
        }
        Add(player.blocked, request.id, call);
        return new() { blockList = Rows(player.blocked, call) };
    }

    /// <summary>
    /// Only lifts the block; the ties that it cut don't come back.
    /// </summary>
    public static UnblockUserResponse unblock(UnblockUserRequest request, Call call)
    {
        if (!Has(call.Player.blocked, request.id))
            return new() { status = Status.E_FOLLOW_NOT_BLOCK };
        Remove(call.Player.blocked, request.id);
        return new() { blockList = Rows(call.Player.blocked, call) };
    }
}
