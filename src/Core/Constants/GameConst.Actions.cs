/*
 * Holds the hashed names of action sets, the ranges of skill ids, and the lookups between action
 * sets, skills and event names. The tables are built once, when the class is initialized, and are
 * then only read by the methods below. Static fields are set in the order of the text, so those
 * that a table reads must stand above it. Skill ids fall into blocks: 0 for the plain attack, 1 to
 * 10 for skills, 61 to 70 for extended ones and 91 to 99 for enemies. Variations fold back onto 1
 * to 10: 23 gives (23 - 1) % 10 + 1 = 3.
 */
using static GwSystem.GwFrameWork.HashString;

namespace Qov;

public static partial class GameConst
{
    // Action-set names
    public static readonly HashString FormationDefaultActionName = Create("FIGURE");
    /// <summary>
    /// Names are hashed here once, so that comparing an action set's id needs no text at run time.
    /// </summary>
    public static readonly HashString FormationTeamActionName = Create("FIGURE_BUSTUP");
    public static readonly HashString BattleSupportActionName = Create("SUPPORT");
    public static readonly HashString BattleStartActionName = Create("APPEAL_PLAYER_INTRO");
    public static readonly HashString BattleEndActionName = Create("APPEAL_RESULT");
    public static readonly HashString BattleSpawnActionName = Create("APPEAL_SPAWN");
    public static readonly HashString BattleBossSpawnActionName = Create("APPEAL_BOSS_INTRO");
    public static readonly HashString BattleIdleActionName = Create("IDLE");
    public static readonly HashString BattleIdleCaptActionName = Create("IDLE_CAPT");
    public static readonly HashString BattleIdleParalysisActionName = Create("IDLE_PARALYSIS");
    public static readonly HashString BattleIdleOverkillActionName = Create("IDLE_OVERKILL");
    /// <summary>
    /// The two idle entries that GetIdleEntryId chooses between.
    /// </summary>
    public const int BattleIdleVisibledEntryId = 0;
    public const int BattleIdleInvisibledEntryId = 5;
    public static readonly HashString BattleRunActionName = Create("RUN");
    public static readonly HashString BattleStepActionName = Create("STEP");
    /// <summary>
    /// Also a key of ActionSetIdToSkillIdTable, where it stands for skill 0; it must stay above
    /// that table.
    /// </summary>
    public static readonly HashString BattleAttackActionName = Create("ATTACK");
    public static readonly HashString BattleDieActionName = Create("DIE");
    public static readonly HashString BattleDieDownActionName = Create("DIE_DOWN");
    /// <summary>
    /// Counts as dying in IsDieActionSetId, while DOWN and FORCE_DOWN do not.
    /// </summary>
    public static readonly HashString BattleStayDownActionName = Create("STAY_DOWN");
    public static readonly HashString BattleDamageVanishActionName = Create("DAMAGE_VANISH");
    public static readonly HashString BattleDownActionName = Create("DOWN");
    public static readonly HashString BattleForceDownActionName = Create("FORCE_DOWN");
    public static readonly HashString BattleSkillHubActionName = Create("SKILL_HUB");
    public static readonly HashString BattleAutoPositioningActionName = Create("AUTO_POSITIONING");
    public static readonly HashString SkillCutSceneActionName = Create("SKILL_CUTSCENE");
    public static readonly HashString SkillSpPoseDActionName = Create("SKILL_SPPOSE_D");
    public static readonly HashString ClanIdleActionName = Create("IDLE_CLAN");
    public static readonly HashString ClanReactionActionName = Create("REACTION_CLAN");
    public static readonly HashString MyPageActionName = Create("MYPAGE");
    /// <summary>
    /// The same text as FormationDefaultActionName; a change to one does not reach the other.
    /// </summary>
    public static readonly HashString FigureActionName = Create("FIGURE");
    public static readonly HashString TalkActionName = Create("TALK");
    public static readonly HashString BattleBindActionName = Create("DAMAGE_BIND");
    public static readonly HashString BattleParalysisActionName = Create("DAMAGE_PARALYSIS");
    public static readonly HashString BattleContinueActionName = Create("CONTINUE");
    public static readonly HashString BattleDamageBlowActionName = Create("DAMAGE_BLOW");
    public static readonly HashString BattleGetUpActionName = Create("GET_UP");
    public static readonly HashString BattleSkillCharacterDisappearActionName = Create("SKILL_CHARACTER_DISAPPEAR");
    public static readonly HashString BattleSmallDamageActionName = Create("DAMAGE_S");
    public static readonly HashString BattleBigDamageActionName = Create("DAMAGE_B");
    public static readonly HashString BattleHeavyDamageActionName = Create("DAMAGE_HVY");
    public static readonly HashString BattleAssistActionName = Create("ASSIST");
    public static readonly HashString BattleCharacteristicCounterActionName = Create("CHARACTERISTIC_COUNTER");
    public static readonly HashString BattleSkillCutInActionName = Create("APPEAL_PLAYER_SKILL");
    public static readonly HashString BattleDtAdjustPosActionName = Create("DT_ADJUST_POS");
    public static readonly HashString BattleDtMachPosActionName = Create("DT_MATCH_POS");
    public static readonly HashString BattleDtMachPosSkillActionName = Create("DT_MATCH_POS_SKILL");
    public static readonly HashString BattleAppealAvoidActionName = Create("APPEAL_AVOID");
    public static readonly HashString BattleDtFocusActionName = Create("DT_TARGET_SELECT");
    public static readonly HashString BattleDtSwitchInActionName = Create("DT_SWITCH_IN");
    public static readonly HashString BattleDtSwitchOutActionName = Create("DT_SWITCH_OUT");
    public static readonly HashString BattleDtInvalidAtkActionName = Create("GEMNILE_COUNTER");
    public static readonly HashString BattleDtTimeSkipCanselActionName = Create("GEMNILE_FAILED");
    public const int BattleDtTimeSkipCanselSkillUseEntry = 0;
    public const int BattleDtTimeSkipCanselChangeEntry = 1;

    // Action-set events and skill ids
    public const string BattleSkillActionNamePrefix = "SKILL_";
    /// <summary>
    /// A count, not the highest id: the prepared names run from Entry_0 to Entry_98.
    /// </summary>
    public const int ActionSetEntryCountMax = 99;
    public const string ActionSetEntryEventNamePrefix = "Entry_";
    public const string ActionSetExtendSkillEventNamePrefix = "DoSkill";
    public const int OnBattleTimeBackActionSetEntryId = 10;
    public const int OnBattleCounterActionSetEntryId = 3;
    /// <summary>
    /// Skill 0 is the plain attack. It has no SKILL_ action set, so the table adds it separately
    /// under ATTACK.
    /// </summary>
    public const int DefaultSkillIdBegin = 0;
    /// <summary>
    /// The last id, included. It also serves as the count of ids from 1 on, which holds only while
    /// they start at 1.
    /// </summary>
    public const int DefaultSkillIdEnd = 10;
    /// <summary>
    /// Both ends belong to the block, hence the + 1 wherever its length is worked out: 70 - 61 + 1
    /// = 10.
    /// </summary>
    public const int ExtendSkillIdBegin = 61;
    public const int ExtendSkillIdEnd = 70;
    /// <summary>
    /// No table here covers this block, so ActionSetIdHashToSkillId does not find SKILL_91 to
    /// SKILL_99.
    /// </summary>
    public const int EnemySkillIdBegin = 91;
    public const int EnemySkillIdEnd = 99;

    /// <summary>
    /// Prepared ahead so that GetActionSetEntryEventName need not join a new string for the usual
    /// ids.
    /// </summary>
    static readonly string[] ActionSetEntryEventNameList =
        [.. Enumerable.Range(0, ActionSetEntryCountMax).Select(id => ActionSetEntryEventNamePrefix + id)];

    /// <summary>
    /// Maps 61 to DoSkill61 and so on up to 70. Its keys also feed the table below, which therefore
    /// has to be initialized after it.
    /// </summary>
    static readonly Dictionary<int, string> ActionSetExtendSkillEventNameTable =
        Enumerable.Range(ExtendSkillIdBegin, ExtendSkillIdEnd - ExtendSkillIdBegin + 1)
            .ToDictionary(id => id, id => ActionSetExtendSkillEventNamePrefix + id);

    /// <summary>Skills of enemies have no action set of their own here.</summary>
    static readonly Dictionary<HashString, int> ActionSetIdToSkillIdTable =
        Enumerable.Range(1, DefaultSkillIdEnd).Concat(ActionSetExtendSkillEventNameTable.Keys)
            .ToDictionary(id => Create($"{BattleSkillActionNamePrefix}{id:D2}"), id => id)
            .Append(new(BattleAttackActionName, DefaultSkillIdBegin)).ToDictionary();

    /// <summary>For how long nothing hurts after these.</summary>
    public static readonly Dictionary<HashString, float> ActionSetAfterInvincibleSecTable =
        new() { [BattleContinueActionName] = 1.1f, [BattleGetUpActionName] = 0.8f };

    /// <summary>
    /// An id outside the prepared list still gets a name of the same form, only built on the spot:
    /// 99 gives Entry_99.
    /// </summary>
    public static string GetActionSetEntryEventName(int entryId) =>
        entryId >= 0 && entryId < ActionSetEntryEventNameList.Length
            ? ActionSetEntryEventNameList[entryId] : ActionSetEntryEventNamePrefix + entryId;

    /// <summary>The event that starts an extended skill; empty for other skills.</summary>
    public static string GetExtendSkillEventName(int skillId) => ActionSetExtendSkillEventNameTable.GetValueOrDefault(skillId, "");

    /// <summary>
    /// VariationSkillIdToSkillId asks this to leave extended ids alone; otherwise 61 would fold to
    /// 1.
    /// </summary>
    public static bool IsExtendSkillId(int skillId) => skillId is >= ExtendSkillIdBegin and <= ExtendSkillIdEnd;

    /// <summary>
    /// Looks the hash up among names with two-digit numbers: SKILL_01 gives 1, SKILL_10 gives 10,
    /// SKILL_61 gives 61 and ATTACK gives 0.
    /// </summary>
    public static bool ActionSetIdHashToSkillId(HashString actionSetId, out int skillId)
    {
        bool found = ActionSetIdToSkillIdTable.TryGetValue(actionSetId, out skillId);
        // On a miss TryGetValue leaves 0, which is the id of the plain attack, so it has to be
        // replaced for callers that read only the id.
        if (!found)
            skillId = InvalidSkillId;
        return found;
    }

    /// <summary>The skill that a variation belongs to: variations count on in tens.</summary>
    public static int VariationSkillIdToSkillId(int variationSkillId) =>
        variationSkillId < 1 || IsExtendSkillId(variationSkillId) ? variationSkillId : (variationSkillId - 1) % 10 + 1;

    /// <summary>
    /// A new idle action set has to be added here by hand; the test goes by these four names, not
    /// by the IDLE prefix, so IDLE_CLAN is not one of them.
    /// </summary>
    public static bool IsIdleActionSetId(HashString id) =>
        id == BattleIdleActionName || id == BattleIdleCaptActionName || id == BattleIdleParalysisActionName
            || id == BattleIdleOverkillActionName;

    /// <summary>
    /// Gives 0 for a visible character and 5 for one that is not.
    /// </summary>
    public static int GetIdleEntryId(bool visible) => visible ? BattleIdleVisibledEntryId : BattleIdleInvisibledEntryId;

    /// <summary>
    /// Covers the fall, the death of one already down and the lying afterwards, so it stays true
    /// after DIE itself has ended.
    /// </summary>
    public static bool IsDieActionSetId(HashString id) =>
        id == BattleDieActionName || id == BattleDieDownActionName || id == BattleStayDownActionName;
}
