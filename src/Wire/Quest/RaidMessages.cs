/*
 * Carries a raid from its start through the report of its result, with side requests for rescue,
 * boss lists, history and rewards. Start and end both answer with the user, the raid stage and the
 * boss, so a caller can renew its view of them after either call. Apart from one method that
 * gathers the drops, the types only hold data.
 */
namespace Qov;

/// <summary>Start a raid battle.</summary>
public partial class RaidStartRequest() : RequestParam<RaidStartResponse>("/raid/raid_start")
{
    public string stageId = "";
    /// <summary>
    /// A long, as are the ids in raidStageUidList when rewards are fetched; keeping one in an int
    /// would cut off large values.
    /// </summary>
    public long raidStageUid;
    public int teamNo;
    public RaidBattleSallyMode sallyStatus;
    public PayType payType;
}

public partial class RaidStartResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    /// <summary>
    /// Enable is 0, so a field that was never filled reads as a permitted start; the other values
    /// tell that the boss is defeated or its time is up.
    /// </summary>
    public RaidStartState enableRaidStart;
    public List<AreaInfo> areaList = [];
    public ChapterInfo? chapterInfo;
    public TeamInfo? teamInfo;
    public int seed;
    public RaidStageInfo? raidStageInfo;
    public RaidBossInfo? raidBossInfo;
    public List<DtAbilityInfo> sallyAbilityList = [];
}

/// <summary>Report the raid battle's result and damage.</summary>
public partial class RaidEndRequest() : RequestParam<RaidEndResponse>("/raid/raid_end")
{
    public BoolType result;
    public List<DefeatEnemyInfo> defeatedEnemyList = [];
    public List<DTSendDropResultInfo> dtDropList = [];
    /// <summary>
    /// A long, unlike most numbers here, so a total above 2,147,483,647 still fits.
    /// </summary>
    public long totalDamage;
}

public partial class RaidEndResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    /// <summary>
    /// Says more than the reported result: it tells the player's own defeat of the boss from
    /// another's, and from a withdrawal or a timeout, with Withdraw as the unset value.
    /// </summary>
    public RaidResultType clearResult;
    public List<RaidDropInfo> raidDropList = [];
    public RaidEventResult? raidEventResult;
    public RaidStageInfo? raidStageInfo;
    public RaidBossInfo? raidBossInfo;
    public List<ItemInfo> rpRecoveryItemList = [];

    /// <summary>
    /// Builds a new list with one entry per row, in row order. A row without a drop stays as null,
    /// so callers must check each entry; the enemy's type is lost.
    /// </summary>
    public List<ItemSetInfo?> GetAllDropList() => raidDropList.ConvertAll(drop => drop.dropList);

    public partial class RaidDropInfo : Record
    {
        public EnemyType enemy;
        public ItemSetInfo? dropList;
    }
}

/// <summary>Ask other players for help against the raid boss.</summary>
public partial class RaidOfferRescueRequest() : RequestParam<RaidOfferRescueResponse>("/raid/raid_offer_rescue")
{
    public RaidOfferType offerType;
}

public partial class RaidOfferRescueResponse : ResponseParamBase { public RaidRescueType result; }

/// <summary>Raid bosses of an event (no sender).</summary>
public partial class RaidListRequest() : RequestParam<RaidListResponse>("/raid/raid_list") { public string eventCampaignId = ""; }

public partial class RaidListResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public List<TeamInfo> teamInfoList = [];
    public List<RaidBoss> raidBossList = [];
    public long eventPoint;
    public List<ItemInfo> rpRecoveryItemList = [];
    public string eventBgm = "";
}

/// <summary>Past raids (no sender).</summary>
public partial class RaidHistoryListRequest() : RequestParam<RaidHistoryListResponse>("/raid/raid_history_list")
{
    public string nowDate = "";
}

public partial class RaidHistoryListResponse : ResponseParamBase
{
    public List<RaidHistory> raidHistoryList = [];
    public string nowDate = "";
}

/// <summary>Rewards of finished raids (no sender).</summary>
public partial class GetRaidRewardRequest() : RequestParam<GetRaidRewardResponse>("/raid/get_raid_reward")
{
    public List<long> raidStageUidList = [];
}

public partial class GetRaidRewardResponse : ResponseParamBase { public RaidRewardInfo? raidRewardInfo; }

public enum RaidOfferType { All, FollowFollower }
/// <summary>
/// Numbered from 0 in the order written, as are the other enums here, so a member inserted before
/// the end shifts the numbers after it.
/// </summary>
public enum RaidResultType { Withdraw, MyDefeat, OtherDefeat, Timeout }
public enum RaidStartState { Enable, Defeated, Timeout }
public enum RaidRescueType { Success, FailedForDefeated, FailedForEscape }
public enum EnemyType { Normal, Boss }
