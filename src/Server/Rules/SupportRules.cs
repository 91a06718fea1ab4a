namespace Qov.Server;

/// <summary>Others whose statues help in a quest.</summary>
public static class SupportRules
{
    const int most = 20;

    /// <summary>Those that he knows come first. Whoever is blocked, on either side, stays away.</summary>
    public static SupportUserResponse support_user_s(SupportUserRequest request, Call call)
    {
        if (request.dummyFlg == BoolType.True) // a story wants everybody to have the same help
            return new() { supportUserList = [Frame(call.World.Others[0], call)] };
        return new()
        {
            supportUserList = [.. call.World.Others.Select(other => Frame(other, call))
                .Where(static frame => frame.supportUserInfo!.followStatus is not (FollowStatus.Blocking or FollowStatus.Blocked))
                .OrderByDescending(static frame => frame.supportUserInfo!.followStatus).Take(most)],
        };
    }

    static SupportUserResponse.SupportUserInfoFrame Frame(OtherPlayer other, Call call)
    {
        var statue = call.World.Statues[other.statueId];
        return new()
        {
            supportUserInfo = new()
            {
                id = other.id,
                username = other.username,
                userRank = other.userRank,
                lastLoginAt = ServerDate.Text(call.Now.Date),
                followStatus = FollowRules.StatusOf(other.id, call),
                statueInfoSupport = new() { statueId = other.statueId, level = other.level },
                leaderAbilityInfo = statue.leaderAbilityInfo,
                dtLeaderAbilityInfo = statue.dtLeaderAbilityInfo,
            },
        };
    }
}
