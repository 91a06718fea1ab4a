namespace Qov.Server;

/// <summary>A clan as the server keeps it, with its town and all that was said there lately.</summary>
public partial class Clan : Record
{
    public int id;
    public string name = "", emblem = "", comment = "";

    /// <summary>Numbers of the choices in the form; <see cref="approval"/> 1 lets everybody in.</summary>
    public int policy = 1, activityTime = 1, approval = 1;

    /// <summary>All that was given since level 1.</summary>
    public int points;

    public List<ClanMember> members = [];
    public List<Tie> applicants = [];

    /// <summary>Those played by the program who have come to its door once.</summary>
    public List<string> visitors = [];

    public int background = FirstBackground;
    public List<PlacedObject> placed = [];

    public List<ChatLine> chat = [];
    public uint lastLine;

    public const int MostMembers = 15, FirstBackground = 9000, OpenDoors = 1;

    public ClanMember? Member(string userId) => members.Find(member => member.id == userId);

    public ClanMember Leader => members.Find(static member => member.position == 2) ?? members[0];

    public void Join(string userId, DateTime now, int position = 0)
    {
        applicants.RemoveAll(tie => tie.id == userId);
        members.Add(new() { id = userId, position = position, since = now, read = lastLine });
    }
}

public partial class ClanMember : Record
{
    public string id = "";

    /// <summary>0 like most, 1 a deputy, 2 the leader.</summary>
    public int position;

    public int given;
    public DateTime since;

    /// <summary>The last line of the chat that he has read.</summary>
    public uint read;

    /// <summary>Who led the clan when he last came to the town; nobody before his first visit.</summary>
    public string knownLeader = "";

    /// <summary>Where he stood when he left the town.</summary>
    public float x, z;
}

public partial class PlacedObject : Record { public int objectId, slot; }

public partial class ChatLine : Record
{
    public string from = "", text = "";
    public DateTime at;
    public uint number;
}

/// <summary>A clan that is there from the start; its members stand in the table of players.</summary>
public sealed class ClanSeed
{
    public int id;
    [Plain] public string name = "", comment = "";
    [Names("asset")] public string emblem = "";
    public int policy, activityTime, approval, points;
    [Names("thing for a town")] public int background;

    /// <summary>What stands in its town, from place 0 on; 0 for nothing.</summary>
    [Names("thing for a town")] public List<int> placed = [];
}

/// <summary>What a clan gets for its town when it reaches a level.</summary>
public sealed class ClanGift
{
    public int level;
    [Names("thing for a town")] public List<int> objects = [], backgrounds = [];
}

/// <summary>What a clan takes, and the points that each of it brings.</summary>
public sealed class Donation { [Names("item")] public int itemId; public int points; }
