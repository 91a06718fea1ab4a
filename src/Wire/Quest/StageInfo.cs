/*
 * Describes a stage: what it takes to enter, its missions, enemies, limits and rewards, and how
 * the player has done on it. StageInfo holds lists of the smaller records declared after it. Its
 * query members only read starList and vorlanEffectList and work out their answer at each call, so
 * they follow later changes to those lists. RaidStageInfo derives from it and replaces the title.
 */
namespace Qov;

/// <summary>A stage in full.</summary>
public partial class StageInfo : Record
{
    [Names("stage")] public string stageId = "";
    [Names("text")] public string name = "";
    public int stageNo, stageDifficulty, type;
    [Names("text")] public string text = "";

    /// <summary>The story scripts before the battle and after a clear.</summary>
    [Names("story")] public string startTalkId = "", endTalkId = "";

    public List<StartConditionItemInfo> startConditionItemList = [];
    public List<StartConditionInfo> startConditionList = [];
    public bool startConditionFlg;
    [Names("text")] public string startConditionText = "";
    public int areaMax, useMentality;
    public VorlanOpenSetting openSetting;

    /// <summary>The stages whose clears open this one.</summary>
    public List<string> nextStageIdList = [];

    public List<StarInfo> starList = [];
    public List<RewardItemSet> steadyItemSet = [], rewardItemSet = [], reward3StarsItemSet = [];
    public List<DropItemSet> bossDropItemSet = [];
    public int useStamina, gainRankExp, mindGashaPoint, playCount;
    public BoolType clearFlg;
    public int clearCount, clearRank;
    public BoolType specialRewardFlg;
    public TipsInfo? questTips;
    public int meisyoId, limitTime, endureTime;
    public List<EnemyStatueInfo> enemyList = [];
    public CoefficientData? staminaCoefficientList, expCoefficientList, goldCoefficientList;

    /// <summary>The special effect of each area, by its index.</summary>
    public List<VorlanEffectInfo> vorlanEffectList = [];

    public int limitTurn, endureTurn;
    public List<EventPointSettingInfo> eventPointSettingList = [];
    public DayNightRistrictionsType dayNight;
    public List<DTBattleMissionClearData> clearStarList = [];

    /// <summary>How many statues the team may have; 0 for the usual number.</summary>
    public int useStatueCount;

    /// <summary>-1 when there is none.</summary>
    public int highScore;

    public BoolType cannotContinue;

    /// <summary>The team that the stage imposes.</summary>
    [Names("lent team")] public string presetTeamId = "";

    /// <summary>
    /// Falls back on the id as title. RaidStageInfo overrides this with its stageName, so call the
    /// method instead of reading a field where the stage may be a raid.
    /// </summary>
    public virtual string GetStageNameTextLabel() => stageId;
    /// <summary>
    /// Builds a new list with one entry per mission in the order of starList, repeats and None
    /// included. Changing the result leaves the stage as it was.
    /// </summary>
    public List<QuestMissionClearType> GetClearTypeList() => starList.ConvertAll(star => star.starTarget);
    /// <summary>
    /// One usable effect in any area is enough, and an empty list gives false. To learn whether a
    /// certain area has one, ask GetVorlanEffectInfo.
    /// </summary>
    public bool HasVorlanEffect => vorlanEffectList.Exists(effect => effect.IsValid);
    /// <summary>
    /// A negative index, one past the end and an entry without an id all give null, so callers
    /// needn't check the range first. With two entries of which the second has an empty id, area 0
    /// gives its effect, while areas 1 and 2 give null.
    /// </summary>
    public VorlanEffectInfo? GetVorlanEffectInfo(int area) =>
        vorlanEffectList.ElementAtOrDefault(area) is { IsValid: true } effect ? effect : null;
}

/// <summary>A mission of a stage.</summary>
public partial class StarInfo : Record
{
    public int starNum;
    public QuestMissionClearType starTarget;
    public string comment = "", param = "";
    public BoolType clearFlg;
}

public partial class StartConditionInfo : Record
{
    public StartConditionType type;
    public int optionType;
    public string value = "";
    public int count;
}

/// <summary>An item that unlocking takes, and how many the player has.</summary>
public partial class StartConditionItemInfo : Record { public int itemId, count, possessionCount; }

/// <summary>A campaign's multiplier and addend.</summary>
public partial class CoefficientData : Record
{
    public float rate;
    public int add;
}

public partial class VorlanEffectInfo : Record
{
    [Names("air")] public string id = "";
    [Names("mind")] public string mindId = "";
    [Names("story")] public string scriptId = "";
    public AbilityInfo? abilityInfo;

    /// <summary>
    /// An entry without an id stands for an area that has no effect. Don't drop such entries from a
    /// stage's list, since the position there is the area's index and later areas would shift.
    /// </summary>
    public bool IsValid => !string.IsNullOrEmpty(id);
}

public partial class EventPointSettingInfo : Record
{
    public DTBattlePointSettingType type;
    public int min, max;
}

public partial class DTBattleMissionClearData : Record
{
    public DTBattleQuestMissionClearType clearType;
    public string value = "";
}

/// <summary>
/// Battle is 0, so a stageType that nobody sets means Battle, not Unknown.
/// </summary>
public enum BattleType { Unknown = -1, Battle, DTBattle }
public enum VorlanOpenSetting { ST_SET_NONE, ST_SET_START, ST_SET_OR, ST_SET_AND }
public enum DayNightRistrictionsType { None, Day, Night }
/// <summary>
/// Counts from 1 to 8, so the 0 of an unfilled record matches no named condition; a switch over it
/// needs a default branch.
/// </summary>
public enum StartConditionType { Item = 1, StatueID, StatueType, StatueChara, StatueAttr, StatueRare, StatuePart, UserRank }
public enum DTBattlePointSettingType { Point = 1, Turn, MaxDamage, TotalDamage }

/// <summary>The missions of the action battle.</summary>
public enum QuestMissionClearType
{
    /// <summary>
    /// The numbers come from the position alone, and VorlanEndResponse casts numbers from the
    /// server's text to this type. Inserting or moving a name would change the meaning of those
    /// behind it: Remain1Member is 5 and Combo10 is 15.
    /// </summary>
    None, UseSupport, UseStep, UseAutoMode, UseKivakiMode, Remain1Member, Remain2Member, NobodyDied, KillAllEnemy,
    Within1Minutes, Within2Minutes, Within3Minutes, Within4Minutes, Within5Minutes, NoCondition, Combo10, Combo20, Combo30,
    AbnormalStatus, NotAbnormalStatus, UseSkill, UseSkillOverTwice, UseSpSkill, UseSpSkillOverTwice, NoDamege,
    KillBossInKivaki, KillBossInSkill, KillBossInSpSkill,
    KillEnemy50Over, KillEnemy60Over, KillEnemy70Over, KillEnemy80Over, KillEnemy90Over, KillEnemy100Over,
    Tavrin2InTeam, Tavrin3InTeam, IlvaroInTeam, BrenziInTeam, MorpelInTeam, Rumesk3InTeam, Rumesk4InTeam, GrisandelInTeam,
    DafwinInTeam, ZanmireInTeam, UldwickInTeam, HarvettiInTeam, NobrezzoInTeam, NoContinue,
}

/// <summary>The missions of the turn-based battle.</summary>
public enum DTBattleQuestMissionClearType
{
    /// <summary>
    /// Starts at 1, so DT_QM_016 is 16 and an unfilled clearType of 0 has no name here.
    /// </summary>
    DT_QM_001 = 1, DT_QM_002, DT_QM_003, DT_QM_004, DT_QM_005, DT_QM_006, DT_QM_007, DT_QM_008,
    DT_QM_009, DT_QM_010, DT_QM_011, DT_QM_012, DT_QM_013, DT_QM_014, DT_QM_015, DT_QM_016,
}
