/*
 * Carries the messages around playing a stage: list categories, chapters and stages, unlock one,
 * then start, continue, end, resume or abandon a session. A request passes its path to
 * RequestParam and names its reply type there, so the two belong together. Start and resumption
 * replies share StageSessionResponse, which lets one piece of code set up a battle from either.
 * The end request reports drops, defeated enemies and missions, and its reply brings the rewards
 * and the changed player data.
 */
namespace Qov;

/// <summary>Quest categories with their campaigns.</summary>
public partial class VorlanSelectRequest() : RequestParam<VorlanSelectResponse>("/vorlan/get_vorlan_select");

public partial class VorlanSelectResponse : ResponseParamBase
{
    public List<QuestInfo> questList = [];
    public List<EventCampaignInfo> eventCampaignList = [];
    public BoolType dungeonLockFlg;
}

/// <summary>Chapters of a category (a VorlanCategoryType value).</summary>
public partial class VorlanListRequest() : RequestParam<VorlanListResponse>("/vorlan/vorlan_list") { public int category; }

public partial class VorlanListResponse : ResponseParamBase
{
    public List<ChapterInfo> chapterList = [];
    public EventInfo? eventInfo;
    /// <summary>
    /// Starts as null, like eventInfo, so test both before use; chapterList starts as an empty list
    /// and can be walked at once.
    /// </summary>
    public RaidInfo? raidInfo;
}

/// <summary>Stages of a chapter.</summary>
public partial class StageListRequest() : RequestParam<StageListResponse>("/vorlan/stage_list")
{
    public string chapterId = "";
    public BattleType stageType;
}

public partial class StageListResponse : ResponseParamBase { public List<StageInfo> stageList = []; }

/// <summary>Unlock a stage.</summary>
public partial class VorlanUnlockRequest() : RequestParam<VorlanUnlockResponse>("/vorlan/unlock")
{
    public string chapterId = "", stageId = "";
}

public partial class VorlanUnlockResponse : ResponseParamBase;

/// <summary>What a stage session consists of, started or taken up again.</summary>
public abstract class StageSessionResponse : ResponseParamBase
{
    /// <summary>
    /// Code that works through this base class can't reach seed, dungeonId or floorNum: the start
    /// and resumption replies declare those separately, and a field added to one doesn't appear in
    /// the other.
    /// </summary>
    public UserInfo? userInfo;
    public List<AreaInfo> areaList = [];
    public MiniGame1Info? minigameInfo;
    public UserInfoMini? supportUserInfo;
    public ChapterInfo? chapterInfo;
    public TeamInfo? teamInfo;
    public StageInfo? stageInfo;
    public int continueCount;
}

/// <summary>Start a stage session with a team and a support player.</summary>
public partial class VorlanStartRequest() : RequestParam<VorlanStartResponse>("/vorlan/vorlan_start")
{
    public string stageId = "";
    public int teamNo;
    public string supportId = "";
    /// <summary>
    /// These have the names and types of the three fields in StageInfo, so a stage's values can be
    /// assigned directly. That shares the objects, so a later change to one shows in both.
    /// </summary>
    public CoefficientData? staminaCoefficientList, expCoefficientList, goldCoefficientList;
    public BoolType campaignSkipFlg;
    public TarotInfoRequest? tarotInfo;
    public DungeonStartFlg dungeonStartFlg;
    public string dungeonId = "";
    public int floorNum;
    public BattleType stageType;
    public string presetTeamId = "";
}

public partial class VorlanStartResponse : StageSessionResponse
{
    public TarotInfo? tarotInfo;
    public string dungeonId = "";
    public int floorNum, seed;
}

/// <summary>Continue the running stage after a defeat.</summary>
public partial class VorlanContinueRequest() : RequestParam<VorlanContinueResponse>("/vorlan/vorlan_continue");

public partial class VorlanContinueResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public int continueCount;
}

/// <summary>Report the result of the stage.</summary>
public partial class VorlanEndRequest() : RequestParam<VorlanEndResponse>("/vorlan/vorlan_end")
{
    public int result;
    public string stageId = "", starClearList = "";
    public List<DropResultInfo> dropList = [];
    public List<DefeatEnemyInfo> defeatedEnemyList = [];
    /// <summary>
    /// A plain int, unlike the field of the same name in VorlanStartRequest, so a DungeonStartFlg
    /// value needs a cast: NormalBattle is 0, DungeonBattle is 1.
    /// </summary>
    public int dungeonStartFlg;
    public string dungeonId = "";
    public int floorNum;
    /// <summary>
    /// Drops of the turn-based battle go here as area and sequence numbers; dropList takes a
    /// different record type, so the two can't be merged.
    /// </summary>
    public List<DTSendDropResultInfo> dtDropList = [];
    public BattleType stageType;
    public EventRankingSendInfo? eventRankingSendInfo;
}

public partial class VorlanEndResponse : ResponseParamBase
{
    public VorlanClearRank clearRank;
    /// <summary>
    /// Mission numbers separated by commas, which GetClearMissinTypeList turns into enum values.
    /// "3,x,7" gives UseAutoMode and NobodyDied, and an empty text gives an empty list. Repeats
    /// stay, and so does a number without a name in the enum, such as 99, so callers must expect
    /// unnamed values.
    /// </summary>
    public string starClearList = "";
    public UserInfo? userInfo;
    public ItemSetInfo? rewardList, dropList, firstRewardList, starRewardList;
    public int newRecordFlg;
    public TeamInfo? teamInfo;
    public int gold, rankExp, levelExp, mindGashaPoint;
    public UserInfoMini? supportUserInfo;
    public EventResultInfo? eventResult;
    public int dungeonClearFlag, dungeonGameoverFlag;
    public long nowEventRankingPoint;
    public EventRankingResultInfo? oldEventRankingResultInfo;
    public RaidStageInfo? raidStageInfo;
    public RaidBossInfo? raidBossInfo;

    /// <summary>The cleared missions; what is no number is passed over.</summary>
    public List<QuestMissionClearType> GetClearMissinTypeList() =>
        [.. starClearList.Split(',').Where(text => int.TryParse(text, out _)).Select(text => (QuestMissionClearType)int.Parse(text))];
}

/// <summary>Resume a stage session that was interrupted.</summary>
public partial class VorlanResumptionRequest() : RequestParam<VorlanResumptionResponse>("/vorlan/vorlan_resumption");

public partial class VorlanResumptionResponse : StageSessionResponse
{
    /// <summary>
    /// TarotSelect is 0 and thus the default, so a reply that leaves this unset leads to the tarot
    /// choice, not to the battle.
    /// </summary>
    public VorlanReturnDestination returnDestination;
    /// <summary>
    /// Two lists here, where VorlanStartResponse has a single nullable tarotInfo; code that handles
    /// both replies must treat them apart.
    /// </summary>
    public List<TarotInfo> selectTarotList = [], usedTarotList = [];
    public string dungeonId = "";
    public int floorNum, seed, isRaidDelete;
}

/// <summary>Abandon an interrupted stage session.</summary>
public partial class VorlanDestructionRequest() : RequestParam<VorlanDestructionResponse>("/vorlan/destruction")
{
    public BattleType stageType;
}

public partial class VorlanDestructionResponse : ResponseParamBase;

/// <summary>Chapters open for a limited time (no sender).</summary>
public partial class CheckTimedChapterRequest() : RequestParam<CheckTimedChapterResponse>("/vorlan/check_timed_chapter");

public partial class CheckTimedChapterResponse : ResponseParamBase { public List<ChapterInfo> chapterList = []; }

public partial class DefeatEnemyInfo : Record
{
    public string statueId = "";
    public int count;
}

/// <summary>A drop of the turn-based battle.</summary>
public partial class DTSendDropResultInfo : Record { public int areaNum, seq; }

public partial class MiniGame1Info : Record;

public enum DungeonStartFlg { NormalBattle, DungeonBattle }
/// <summary>
/// Ordered from worst to best, so ranks can be compared with &lt; and &gt;. Failed is 0, which an
/// unfilled clearRank also reads as.
/// </summary>
public enum VorlanClearRank { Failed, RankC, RankB, RankA, RankS }
public enum VorlanReturnDestination { TarotSelect, Battle }
