namespace Qov.Server;

/// <summary>Others whose statues help in a quest.</summary>
public static class SupportRules
{
    const int most = 20;

    /// <summary>What a helper says when it is over, and how often a friend says it.</summary>
    const int thanks = 32, fromFriends = 10, fromStrangers = 5;

    /// <summary>For the player who has taken him along.</summary>
    public static Reward ThanksOf(string id, Call call) =>
        new() { dataType = ServerDataType.Item, dataId = $"{thanks}", count = PointsOf(FollowRules.StatusOf(id, call)) };

    static int PointsOf(FollowStatus status) => status == FollowStatus.FollowEach ? fromFriends : fromStrangers;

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
                friendPoint = PointsOf(FollowRules.StatusOf(other.id, call)),
                statueInfoSupport = new() { statueId = other.statueId, level = other.level },
                leaderAbilityInfo = statue.leaderAbilityInfo,
                dtLeaderAbilityInfo = statue.dtLeaderAbilityInfo,
                supportSkillName = statue.skillList is [.., var strongest] ? NameOf(strongest) : "", // in turns his ability counts
            },
        };
    }

    /// <summary>A label. Skills are called the same in both battles.</summary>
    static string NameOf(SkillInfo byHand) => byHand.skillId.Replace("SKILL_", "DTSK_", StringComparison.Ordinal) + "_NAME";
}
