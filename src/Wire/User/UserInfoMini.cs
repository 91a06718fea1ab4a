namespace Qov;

/// <summary>Another player's profile, or the player's own as the login returns it.</summary>
public partial class UserInfoMini : Record
{
    /// <summary>Empty in an empty record.</summary>
    public string id = "";

    public string username = "";
    public int userRank, clanId;
    public string clanName = "";
    public int position;
    public string comment = "", lastLoginAt = "";
    public int followNum, followerNum;
    public FollowStatus followStatus;

    /// <summary>The leader statue with its minds.</summary>
    public StatueInfo? statueInfo;
    public List<EquipMindInfo> equipMindList = [];

    public string supportSkillId = "", leaderAblityId = "", availableAt = "";

    /// <summary>What using this player as support gives.</summary>
    public int friendPoint;

    public bool Valid => !string.IsNullOrEmpty(id);
    public bool IsFollowing => followStatus.IsFollowing;
    public bool IsFollowd => followStatus.IsFollowed;
}

/// <summary>A candidate for the support in a battle.</summary>
public partial class SupportUserInfo : Record
{
    public string id = "", username = "";
    public int userRank;
    public string lastLoginAt = "";
    public FollowStatus followStatus;
    public SupportStatueInfo? statueInfoSupport;
    public int friendPoint;
    public AbilityInfo? leaderAbilityInfo;
    public DtAbilityInfo? dtLeaderAbilityInfo;
    public string supportSkillName = "";

    public bool IsFollowing => followStatus.IsFollowing;
    public bool IsFollowd => followStatus.IsFollowed;
}
