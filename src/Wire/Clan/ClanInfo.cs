namespace Qov;

public partial class ClanInfo : Record
{
    public int clanId;
    public string clanName = "";
    public int clanMemberNum, clanMemberMax, clanLevel, clanLevelMax;

    /// <summary>All points given since level 1.</summary>
    public int clanPoint;

    public int policy, activityTime, approval;
    public string emblem = "", comment = "", clanLeaderName = "";
    public List<ClanMemberList> clanMemberList = [];
    public ClanEventData? eventInfo;

    /// <summary>The functions that the clan's level has unlocked, by name.</summary>
    public List<string> clanFunctionList = [];

    public int backgroundId;

    /// <summary>Another player chose it and it becomes a file's name: nothing but an emblem's name may.</summary>
    public static bool IsEmblem(string name) => name.Length == 13 && name.StartsWith("ce_", StringComparison.Ordinal)
        && name.EndsWith(".bytes", StringComparison.Ordinal) && name.AsSpan(3, 4).IndexOfAnyExceptInRange('0', '9') < 0;
}

public partial class ClanMemberList : Record
{
    public UserInfoClan? clanUserInfo;
    public string date = "";
}

/// <summary>A player as clans see him.</summary>
public partial class UserInfoClan : Record
{
    public string id = "", username = "";
    public int userRank, clanId;
    public string clanName = "", clanLevel = "";
    public int position, clanDonationAmount;
    public string comment = "", lastLoginAt = "";
    public StatueInfo? statueInfo;
}

public partial class ClanEventData : Record
{
    /// <summary>Empty when no event runs.</summary>
    public string eventCampaignName = "";

    public long clanEventPoint;
}

public partial class DonationItemInfo : Record
{
    public ItemInfo? itemInfo;
    public int donationPoint;
}

public partial class DonationItem : Record { public int itemId, itemNum; }

/// <summary>A thing for the clan's town, as a reward.</summary>
public partial class ClanObjectInfo : Record
{
    public string clanObjectId = "", clanObjectModel = "", clanObjectAbility = "", clanObjectTitle = "", clanObjectText = "";
}

/// <summary>A thing that stands in the clan's town.</summary>
public partial class ObjInfo : Record
{
    public string username = "";
    public int objType, objId, objuId;
    public string name = "";
    public int size, setPoint;
    public string comment = "";
}
