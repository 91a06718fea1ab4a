/*
 * Collects fixed limits, invalid values, ids and timings as constants, grouped by theme, with one
 * shared array for the roles in a team. There is no logic here, but some values depend on each
 * other and must change together, such as the team size and its role list. Constants are copied
 * into the code that uses them at compile time, so an assembly built against an old value keeps it
 * until it is rebuilt.
 */
namespace Qov;

/// <summary>Numbers and names that the whole game shares.</summary>
public static partial class GameConst
{
    // Screen, text and touch
    public const int UserIDMaxDigit = 9;
    /// <summary>
    /// The three screen sizes share a 16:9 shape, so one factor scales both sides: 1.25 from UI to
    /// screen (1280 to 1600, 720 to 900) and 2 from touch to UI. Changing one side of a pair alone
    /// would break that.
    /// </summary>
    public const int DefaultScreenWidth = 1600;
    public const int DefaultScreenHeight = 900;
    public const int DefaultUIScreenWidth = 1280;
    public const int DefaultUIScreenHeight = 720;
    public const int DefaultTouchScreenWidth = 640;
    public const int DefaultTouchScreenHeight = 360;
    public const float ScriptLoadOpenStartTimeSec = 1f;
    public const float ScriptCameraDefaultFov = 25f;
    public const float ScriptAutoMessageTimeSec = 3f;
    public const int DefaultImagePoolManagerSameLoadMaxNum = 30;
    public const int ImagePoolManagerCheckCancelTaskMaxNum = 500;
    public const float ThumbnailLongPressedTime = 0.75f;
    public const int NameEntryDefaultNumMax = 66;

    // Team, unit and growth limits
    public const int TeamMemberMaxNum = 3;
    /// <summary>
    /// Holds one role for each of the TeamMemberMaxNum places, so both change together. The
    /// readonly fixes the array but not its elements; a write to one would reach every reader.
    /// </summary>
    public static readonly TeamStatueRole[] TeamMemberRoleList = [TeamStatueRole.Leader, TeamStatueRole.Left, TeamStatueRole.Right];
    public const int AppearedPartMinNum = 1;
    /// <summary>
    /// Matches SortFilterType, which has AppearedPart1 to AppearedPart5; a sixth part would need a
    /// filter there too.
    /// </summary>
    public const int AppearedPartMaxNum = 5;
    public const int LeaderAssistStatueSeqNum = 1;
    public const int MaxMindRarity = 4;
    public const int MinMindRarity = 1;
    public const int MaxStatueRarity = 6;
    /// <summary>
    /// Statue rarities run from 3 to 6, not from 1 as for minds, so a table indexed by rarity needs
    /// an offset of 3 to start at zero.
    /// </summary>
    public const int MinStatueRarity = 3;
    public const int MaxEquipMindNum = 8;
    public const int MaxEquipAssistNum = 3;
    public const int ExpertStageAuraLevelMax = 4;
    public const int VorlanEffectAbilityLevel = 1;
    public const int TeamAutoAIId = 1, MatchAIId = 3;
    public const int SkillLevelMin = 1;
    public const int SkillLevelMax = 10;
    public const int BuffLevelMin = 1;
    public const int BuffLevelMax = 10;
    public const int AffectParamCount = 8;
    public const int AffectLevelMin = 1;
    public const int AffectLevelMax = 10;
    public const int MinimumBuildGrowthGold = 1;
    /// <summary>
    /// Divides a ratio kept as an integer: 25000 stands for 0.25, and the smallest step is 0.00001.
    /// </summary>
    public const int BuildGoldRatioIntDenominator = 100000;
    public const int MaxBuildMateriaSelectableNumForStatue = 20;
    public const int MaxBuildMateriaSelectableNumForMind = 20;
    public const int MaxBuildMaterialItemSelectableKindNum = 20;

    // Invalid ids and initial values
    public const int InvalidFrameEventId = 0;
    public const int InvalidAbnormalStatusId = 0;
    /// <summary>
    /// Unlike the two ids above it, this one is -1, so 0 does not count as invalid here; compare
    /// with the constant of the right kind, not with a common number.
    /// </summary>
    public const int InvalidBuffUniqueId = -1;
    public const int InvalidAffectId = 0;
    public const int InvalidAffectParam = -1;
    public const int InvalidStatueID = 0;
    public const int InvalidStatueUID = 0;
    public const int InvalidMindID = 0;
    public const int InvalidMindUID = 0;
    public const int InvalidMindSeq = 0;
    public const int InvalidMaxEquipLimitCount = 0;
    public const int InvalidAssistSeq = 0;
    public const int InvalidSkillId = -1;
    public const int InvalidAbilityID = 0;
    public const int InvalidExcelCameraId = -1;
    public const int InvalidCharacteristicId = 0;
    public const int InvalidSpSkillVariation = -1;
    public const string InvalidClanObjectId = "";
    public const int DtCharacterChargeCountNoConfig = -2;
    /// <summary>
    /// Differs from NoConfig at -2 so that the two states stay apart, and both are negative so that
    /// neither can be mistaken for a real count.
    /// </summary>
    public const int DtCharacterChargeCountNoSend = -3;
    public const int DTBuffDurationInitialValue = -1;
    public const int DTAffectDurationInitialValue = -1;
    public const string ActionBranchInvalidValue = "";

    // Items, currencies and gauges
    public const int ApRecoveryItemId = 1001;
    public const int MoneyItemId = 10;
    public const int RpRecoveryItemId = 1110;
    public const int ApRecoveryMoney = 1;
    public const int ApRecoveryItemNum = 1;
    public const int feverGaugeMax = 10000;
    public const int battlePointFull = 5;
    public const int battlePointFatigue = 5;

    // Sound
    public const int BattleRetireBGMCueId = 0;
    public const int BattleClearBGMCueID = 210;
    public const int DtBattleClearBGMCueID = 308;
    public const int DtBattleReversalBGMCueID = 309;
    public const int CharacterVoiceSilentCueID = 10000;
    public const string SoundCategoryNamePauseStop = "PAUSE_STOP";

    // Clan
    public const int ClanHomeNameTagMax = 25;
    public const float ClanHomeClickCheckTime = 0.1f;
    public const int clanLoginRetryMax = 3;
    public const int ClanCommentLineMax = 5;
    public const int ClanCommentColumnMax = 27;
    public const int ClanMemberCountMax = 15;

    // PvP, rankings and dungeon
    public const int WaitSecondForUpdateRanking = 60;
    public const string PVP_MAP_NAME_PREFIX = "map02_under_colos01_PVP";
    public const string PVP_MAP_AREA_NAME = "AREA_map02_under_colos01_PVP";
    public const int PVP_TIME_LIMIT_SEC = 120;
    public const float PVP_VSCUT_SHOW_MIN_TIMER = 4.5f;
    public const int PVP_HEAL_ITEMTYPE_AP = 1;
    public const int PVP_HEAL_ITEMTYPE_BP = 2;
    public const int PVP_HEAL_ITEMTYPE_ALL = 3;
    public const float PVP_TEAM_HP_MAX = 10000f;
    public const int PVP_TORMALID_MAX = 10000;
    public const int DUNGEON_SOUL_MAX = 3;
    public const int DUNGEON_MENTARITY_MAX = 300;
    /// <summary>
    /// A full DUNGEON_MENTARITY_MAX pays for ten of these, 300 / 30.
    /// </summary>
    public const int DUNGEON_CARD_REV_USED_MENTARITY = 30;
}
