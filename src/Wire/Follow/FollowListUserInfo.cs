/*
 * Describes another player in a list, with followStatus as the one place where the relation is
 * kept. The properties following and followed are two views of it, and setting one keeps the other
 * direction.
 */
namespace Qov;

/// <summary>A row of the follow, follower, block and search lists.</summary>
public partial class FollowListUserInfo : Record
{
    public string id = "", username = "";
    public int userRank;
    public string comment = "", lastLoginAt = "";
    public FollowStatus followStatus;
    public string statueId = "";
    public StatueType statueType;
    public int rare, level;
    public string date = "";
    public int newFlg;

    /// <summary>
    /// The setters below leave these three flags alone, so whoever changes a status sets them as
    /// well.
    /// </summary>
    public bool followingStatusModified { get; set; }
    public bool followedStatusModified { get; set; }
    public bool blockingStatusModified { get; set; }

    public bool following
    {
        get => followStatus.IsFollowing;
        set => followStatus = followStatus.Following(value);
    }

    /// <summary>
    /// The mirror of following: true turns Following into FollowEach, and false turns FollowEach
    /// back into Following. True on a blocked row gives Followed; false leaves it as it is.
    /// </summary>
    public bool followed
    {
        get => followStatus.IsFollowed;
        set => followStatus = (followStatus, value) switch
        {
            (FollowStatus.None or FollowStatus.Blocking or FollowStatus.Blocked, true) => FollowStatus.Followed,
            (FollowStatus.Following, true) => FollowStatus.FollowEach,
            (FollowStatus.Followed, false) => FollowStatus.None,
            (FollowStatus.FollowEach, false) => FollowStatus.Following,
            var (same, _) => same,
        };
    }
}
