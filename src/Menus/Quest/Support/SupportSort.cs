namespace Qov;

/// <summary>Who is offered first: those who follow and are followed, at last those with whom the player has broken.</summary>
public static class SupportSort
{
    public static void Sort(List<SupportUserResponse.SupportUserInfoFrame> supporters)
    {
        // In place: the cache keeps this very list.
        var sorted = supporters.OrderBy(static frame => IsBlocked(frame.supportUserInfo))
            .ThenByDescending(static frame => frame.supportUserInfo?.followStatus).ToList();
        supporters.Clear();
        supporters.AddRange(sorted);
    }

    static bool IsBlocked(SupportUserInfo? user) => user?.followStatus is FollowStatus.Blocking or FollowStatus.Blocked;
}
