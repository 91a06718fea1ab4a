/*
 * Keeps both directions of a relation in one value: FollowEach stands for Following and Followed
 * together, and the blocking states count as neither. FollowStatusRules takes that value apart and
 * works out the next one.
 */
namespace Qov;

/// <summary>How another player stands to this one.</summary>
public enum FollowStatus { None, Following, Followed, FollowEach, Blocking, Blocked }

public static class FollowStatusRules
{
    /// <summary>
    /// An enum is a value, so Following changes nothing in place: the caller has to store what it
    /// returns, as FollowListUserInfo does.
    /// </summary>
    extension(FollowStatus status)
    {
        public bool IsFollowing => status is FollowStatus.Following or FollowStatus.FollowEach;
        public bool IsFollowed => status is FollowStatus.Followed or FollowStatus.FollowEach;

        /// <summary>The status once the player follows, or no longer does.</summary>
        public FollowStatus Following(bool follows) => (status, follows) switch
        {
            (FollowStatus.None or FollowStatus.Blocking or FollowStatus.Blocked, true) => FollowStatus.Following,
            (FollowStatus.Followed, true) => FollowStatus.FollowEach,
            (FollowStatus.Following, false) => FollowStatus.None,
            (FollowStatus.FollowEach, false) => FollowStatus.Followed,
            _ => status,
        };
    }
}
