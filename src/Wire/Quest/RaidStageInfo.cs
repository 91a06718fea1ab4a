/*
 * Holds the state of a raid: the stage to fight on, the boss with its hp and time limit, and the
 * records that tie these to points, helpers and rewards. RaidStageInfo is a StageInfo with a cost
 * in raid points, so code that takes a stage accepts it and gets the raid's own title through the
 * override. RaidInfo and RaidBoss both hold a nullable stage and a nullable boss, so check each
 * before reading it.
 */
namespace Qov;

public partial class RaidStageInfo : StageInfo
{
    public long raidStageUid;
    public string stageName = "";

    /// <summary>The raid points that a normal and a full sortie cost.</summary>
    public int useRp, useFullRp;

    public int stageRare, category;

    public bool IsValid => raidStageUid != 0;
    public override string GetStageNameTextLabel() => stageName;
    /// <summary>
    /// Unknown, or a number outside the enum, gives 0 instead of throwing, so a 0 doesn't prove
    /// that the sortie is free. With useRp 1 and useFullRp 3, FullSally gives 3 and Unknown gives
    /// 0.
    /// </summary>
    public int GetUseRp(RaidBattleSallyMode mode) => mode switch
    {
        RaidBattleSallyMode.FullSally => useFullRp,
        RaidBattleSallyMode.NormalSally => useRp,
        _ => 0,
    };
}

public partial class RaidBossInfo : Record
{
    public string statueId = "";

    /// <summary>Missing when no boss is known.</summary>
    public string? name;

    public int statueType, maxHp, hp, level;

    /// <summary>How many seconds the boss stays, counted from the reply.</summary>
    public int appearanceTime;

    public int damagePointRate;
    public RescueStatus? rescueStatus;
    public RaidBossStatusType raidBossStatus;

    /// <summary>The same as a moment on this machine's clock.</summary>
    public DateTime appearanceEndTime { get; set; }

    public partial class RescueStatus : Record
    {
        public RaidReliefStatusType status;
        public RaidDiscoveryUserType discoveryUser;
        public string userName = "";
        public BoolType isFollower, isAll;
        public int follwerCount, allCount;
    }
}

public partial class RaidInfo : Record
{
    public RaidBossInfo? raidBossInfo;
    public RaidStageInfo? raidStageInfo;
    public int totalRescueCount;
}

public partial class RaidBoss : Record
{
    public RaidStageInfo? raidStageInfo;
    public RaidBossInfo? raidBossInfo;
    public int subjugateEventPoint;
    public List<ItemSetInfo> subjugateRewardList = [];
}

public partial class RaidHistory : Record
{
    public string winDate = "";
    public RaidBossInfo? raidBossInfo;
    public ItemSetInfo? subjugateRewardList;
    /// <summary>
    /// The bare name finds the RescueStatus nested in this class, with a user's total damage, not
    /// the one nested in RaidBossInfo.
    /// </summary>
    public List<RescueStatus> rescueList = [];

    public partial class RescueStatus : Record
    {
        public string userId = "", name = "";
        public RaidDiscoveryUserType relationType;
        public int totalDamage;
    }
}

public partial class RaidRewardInfo : Record
{
    public long eventPointAll;
    public int getEventPoint;
    public List<EventRewardList> eventRewardList = [];
}

public partial class RaidEventResult : Record
{
    public long userEventPointAll, getUserEventPoint, damage;
    public List<EventRewardList> eventRewardList = [];
    public int subjugateEventPoint;
    public ItemSetInfo? subjugateRewardList;
}

public enum RaidBattleSallyMode { Unknown, NormalSally, FullSally }
/// <summary>
/// Appearing is 0, which an unfilled field reads as, while Unknown is -1 and has to be set. In
/// RaidBattleSallyMode, Unknown itself is the default 0.
/// </summary>
public enum RaidBossStatusType { Unknown = -1, Appearing, NotPaid, Received }
public enum RaidReliefStatusType { BeforeRelief, AfterRelief }
public enum RaidDiscoveryUserType { My, Town, MutualFollowers, TimWhileFollow, OneFollower, Field }
