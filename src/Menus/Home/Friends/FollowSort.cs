/*
 * Sort copies the users into a new list ordered by one key, so callers may reverse or shorten the
 * result without changing the list they passed in.
 */
namespace Qov;

/// <summary>The orders of the friends' lists; the numbers are the server's.</summary>
public static class FollowSort
{
    public enum ListType { Undefined, ListTypeFollow, ListTypeFollower, ListTypeBlock, ListTypeSearchResult }

    /// <summary>
    /// Values 1 to 6 match the sort picker's entries 0 to 5, so a new order needs its place in
    /// both. Default sorts nothing and only copies.
    /// </summary>
    public enum SortType { Default, SortTypeNew, SortTypeRank, SortTypeLevel, SortTypeRarity, SortTypeElement, SortTypeLogin }

    /// <summary>Ascending. Equal ones keep their order.</summary>
    public static List<FollowListUserInfo> Sort(IEnumerable<FollowListUserInfo> list, SortType sortType) => [.. sortType switch
    {
        SortType.SortTypeNew => list.OrderBy(static user => TimeManager.GetDateTime(user.date)),
        SortType.SortTypeRank => list.OrderBy(static user => user.userRank),
        SortType.SortTypeLevel => list.OrderBy(static user => user.level),
        SortType.SortTypeRarity => list.OrderBy(static user => user.rare),
        SortType.SortTypeElement => list.OrderBy(static user => user.statueType),
        SortType.SortTypeLogin => list.OrderBy(static user => TimeManager.GetDateTime(user.lastLoginAt)),
        _ => list,
    }];
}
