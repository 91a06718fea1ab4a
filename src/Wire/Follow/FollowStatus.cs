namespace Qov;

/// <summary>How another player stands to this one.</summary>
public enum FollowStatus { None, Following, Followed, FollowEach, Blocking, Blocked }

public static class FollowStatusRules
{
    extension(FollowStatus status)
    {
        public bool IsFollowing => status is FollowStatus.Following or FollowStatus.FollowEach;
        public bool IsFollowed => status is FollowStatus.Followed or FollowStatus.FollowEach;
    }
}
