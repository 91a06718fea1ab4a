namespace Qov.Server;

/// <summary>A player as the server keeps him. What statues and minds are like stands in the world's tables.</summary>
public partial class Player : Record
{
    /// <summary>The text that he was read from; empty if he is new.</summary>
    public string Stored { get; set; } = "";

    /// <summary>The secret that the client logs in with, the number that others know, and the device.</summary>
    public string uuid = "", id = "", device = "";

    public string name = "", comment = "", birthday = "";
    public DateTime lastLogin;

    /// <summary>Older notices don't concern him.</summary>
    public DateTime newsRead;

    /// <summary>When he last looked at which page of them.</summary>
    public List<ReadPage> pagesRead = [];

    public int rank = 1, exp;

    public long money;
    public int paidStones, freeStones;
    public Points stamina = new(), battlePoints = new(), raidPoints = new();
    public int mindMax = 100;

    public int lastUid;
    public List<OwnedStatue> statues = [];
    public List<OwnedMind> minds = [];
    public List<Held> items = [];
    public Aside aside = new();

    /// <summary>Those for the action battle first, then those for that of turns.</summary>
    public List<Team> teams = [];

    public List<Team> pvpTeams = [];

    /// <summary>How many slots for minds are open, in all statues alike.</summary>
    public int mindSlots = 4;
    public List<BoolType> tutorial = [];

    public List<Tie> follows = [], followers = [], blocked = [];

    /// <summary>The clan that he belongs to, and the one that he wants to join; 0 for none.</summary>
    public int clanId, askedClan;

    public List<Gift> gifts = [];
    public List<BonusProgress> bonuses = [];
    public List<Purchase> purchases = [];

    public List<StageRecord> stages = [];

    /// <summary>The stage that he has begun and not ended.</summary>
    public RunningQuest? running;

    /// <summary>Chapters and stages that he has opened with items.</summary>
    public List<string> unlocked = [];

    /// <summary>How often the player bought each of the goods, took part in things, and so on, by name.</summary>
    public List<Counter> counters = [];

    /// <summary>The same since the first login of the day and of the month.</summary>
    public List<Counter> today = [], thisMonth = [];

    public Transfer? transfer;

    /// <summary>None until he has been to the arena.</summary>
    public ArenaRecord? arena;

    /// <summary>The season that he was in before.</summary>
    public ArenaRecord? otherSeason;

    /// <summary>His way up a tower, and the spirit that it takes.</summary>
    public ClimbRecord? climb;
    public Points spirit = new();

    /// <summary>An uninvited guest, as long as he stays.</summary>
    public RaidRecord? raid;
}

public partial class OwnedStatue : Record
{
    public int uid;
    public string statueId = "";
    public int level = 1, exp, convergence, newFlg, protectedFlg;

    /// <summary>What is open of its growth tree, and whose locks are.</summary>
    public List<string> squares = [], freedSquares = [];
}

public partial class OwnedMind : Record
{
    public int uid;
    public string mindId = "";
    public int level = 1, exp, newFlg, protectedFlg;

    /// <summary>0 while the player has it with him.</summary>
    public int storage;
}

public partial class Held : Record { public int itemId, count; }

public partial class ReadPage : Record
{
    public ForceNotifyType page;
    public DateTime at;
}

public partial class Counter : Record
{
    public string name = "";
    public int count;
}

public partial class Team : Record
{
    public int teamNum;
    public BattleType stageType;
    public int mainFlg;

    /// <summary>Leader, left and right; 0 for nobody.</summary>
    public List<int> statues = [];

    /// <summary>What they carry, and who assists them.</summary>
    public List<Carried> minds = [], assists = [];

    /// <summary>A team of the arena that the player has never changed himself: it is his main team.</summary>
    public bool followsMain;
}

/// <summary>Something in a slot of a team's member: the place 0 is the leader's, slots count from 1.</summary>
public partial class Carried : Record { public int place, seq, uid; }

/// <summary>How far the player is with a stage.</summary>
public partial class StageRecord : Record
{
    public string stageId = "";
    public int plays, clears;

    /// <summary>Those that he has ever done, and whether all of them were rewarded.</summary>
    public List<int> missions = [];

    public int isMastered;

    /// <summary>Where scores count: the highest, and what it was made of.</summary>
    public EventRankingResultInfo? best;
}

public partial class RunningQuest : Record
{
    public string stageId = "", supportId = "";
    public int teamNum, seed, continues;
    public List<PlannedDrop> drops = [];

    /// <summary>In a tower: what the player has drawn.</summary>
    public DealtCard? card;
}

/// <summary>What an enemy will leave behind, as a number in the stage's list of drops.</summary>
public partial class PlannedDrop : Record { public int areaNum, seq, drop; }

/// <summary>What binds the player to another one.</summary>
public partial class Tie : Record
{
    public string id = "";
    public DateTime since;

    /// <summary>The player hasn't seen it on his list yet.</summary>
    public int isNew;
}

public partial class Gift : Record
{
    public int uid;
    public ServerDataType dataType;
    [Plain] public string dataId = "";
    public int count;
    [Plain] public string comment = "";
    public DateTime got, received;

    /// <summary>How many days it waits; 0 for ever.</summary>
    public int days;

    public bool IsReceived => received != default;
    public DateTime Due => days == 0 ? DateTime.MaxValue : got.AddDays(days);
}

public partial class BonusProgress : Record
{
    public int loginBonusId, day;
    public DateTime last;
}

public partial class Purchase : Record
{
    public string orderId = "", productId = "";
    public DateTime date;
    public int price;
}

/// <summary>The offer to take the account over with a password.</summary>
public partial class Transfer : Record
{
    public string passwordHash = "";
    public DateTime until;
    public int failures;

    /// <summary>The device that used it.</summary>
    public string takenBy = "";
}

/// <summary>Points that recover: all that is stored is when they are full again, and what lies above the maximum.</summary>
public partial class Points : Record
{
    public DateTime fullAtUtc, countedAtUtc;
    public int over;

    public int Now(int max, int secondsEach, DateTime now)
    {
        if (now < countedAtUtc) // the machine's clock was ahead: nobody loses by that
        {
            fullAtUtc = now + (fullAtUtc > countedAtUtc ? fullAtUtc - countedAtUtc : default);
            countedAtUtc = now;
        }
        if (fullAtUtc > now.AddSeconds(max * secondsEach))
            fullAtUtc = now;
        return over > 0 ? max + over : Math.Max(0, max - Missing(secondsEach, now));
    }

    int Missing(int secondsEach, DateTime now) => (int)Math.Ceiling(Math.Max(0, (fullAtUtc - now).TotalSeconds) / secondsEach);

    public void Spend(int count, int secondsEach, DateTime now)
    {
        int fromOver = Math.Min(over, count);
        over -= fromOver;
        countedAtUtc = now;
        fullAtUtc = (fullAtUtc > now ? fullAtUtc : now).AddSeconds((count - fromOver) * secondsEach);
    }

    public void Add(int count, int secondsEach, DateTime now)
    {
        int missing = Missing(secondsEach, now);
        countedAtUtc = now;
        over += Math.Max(0, count - missing);
        fullAtUtc = count >= missing ? now : fullAtUtc.AddSeconds(-count * secondsEach);
    }
}
