/*
 * Pairs the operations on follows, followers and blocks with their replies. Requests that concern
 * one other player derive from FollowRequestParamBase, which adds the id to the path and reply
 * type that RequestParam takes; those for the player's own lists derive from RequestParam
 * directly. Replies that bring rows derive from FollowResponseParamBase and hold them in a field
 * named after the list, so a reader has to pick the field that fits the request. Starting and
 * ending a follow share SetFollowResponse, whereas the reply to a stored sort order has no fields
 * of its own.
 */
namespace Qov;

/// <summary>Players the player follows.</summary>
public partial class FollowListRequest() : RequestParam<FollowListResponse>("/follow/follow_list");

public partial class FollowListResponse : FollowResponseParamBase { public List<FollowListUserInfo> followList = []; }

/// <summary>The player's followers.</summary>
public partial class FollowerListRequest() : RequestParam<FollowerListResponse>("/follow/follower_list");

public partial class FollowerListResponse : FollowResponseParamBase { public List<FollowListUserInfo> followerList = []; }

/// <summary>Blocked players.</summary>
public partial class BlockListRequest() : RequestParam<BlockListResponse>("/follow/block_list");

public partial class BlockListResponse : FollowResponseParamBase { public List<FollowListUserInfo> blockList = []; }

/// <summary>Find a player by user id.</summary>
public partial class SearchUserRequest() : FollowRequestParamBase<SearchUserResponse>("/follow/search") { public int clanId; }

public partial class SearchUserResponse : FollowResponseParamBase { public List<FollowListUserInfo> searchList = []; }

/// <summary>Follow a player.</summary>
public partial class SetFollowRequest() : FollowRequestParamBase<SetFollowResponse>("/follow/set_follow");

public partial class SetFollowResponse : FollowResponseParamBase { public List<FollowListUserInfo> followList = []; }

/// <summary>Stop following a player.</summary>
public partial class ReleaseFollowRequest() : FollowRequestParamBase<SetFollowResponse>("/follow/release_follow");

/// <summary>Remove a follower.</summary>
public partial class ReleaseFollowerRequest() : FollowRequestParamBase<ReleaseFollowerResponse>("/follow/kick_follow");

public partial class ReleaseFollowerResponse : FollowResponseParamBase { public List<FollowListUserInfo> followerList = []; }

/// <summary>Block a player.</summary>
public partial class BlockUserRequest() : FollowRequestParamBase<BlockUserResponse>("/follow/block");

public partial class BlockUserResponse : FollowResponseParamBase { public List<FollowListUserInfo> blockList = []; }

/// <summary>Unblock a player.</summary>
public partial class UnblockUserRequest() : FollowRequestParamBase<UnblockUserResponse>("/follow/unblock");

public partial class UnblockUserResponse : FollowResponseParamBase { public List<FollowListUserInfo> blockList = []; }

/// <summary>Store the sort order of a list.</summary>
public partial class SaveSortFollowRequest() : RequestParam<SaveSortFollowResponse>("/follow/save_sort") { public int listType, sortType; }

public partial class SaveSortFollowResponse : ResponseParamBase;

/// <summary>A request about another player, named by user id.</summary>
public abstract class FollowRequestParamBase<TReply>(string apiName) : RequestParam<TReply>(apiName) where TReply : ResponseParamBase, new()
{
    /// <summary>
    /// The other player's user id, not the sender's. It starts empty and has to be set before the
    /// request is packed.
    /// </summary>
    public string id = "";
}

/// <summary>
/// Carries the sort order along with the rows, so a list can be shown in order without another
/// request. SaveSortFollowRequest sends a sortType too, with a listType beside it to tell which
/// list is meant.
/// </summary>
public abstract class FollowResponseParamBase : ResponseParamBase { public int sortType; }
