namespace Qov.Server;

/// <summary>Others whose statues help in a quest.</summary>
public static class SupportRules
{
    public static SupportUserResponse support_user_s(SupportUserRequest request, Call call) => new()
    {
        supportUserList = [.. call.World.Others.Select(static other => new SupportUserResponse.SupportUserInfoFrame
        {
            supportUserInfo = new()
            {
                id = other.id,
                username = other.username,
                userRank = other.userRank,
                statueInfoSupport = new() { statueId = other.statueId, level = other.level },
                friendPoint = 10,
            },
        })],
    };
}
