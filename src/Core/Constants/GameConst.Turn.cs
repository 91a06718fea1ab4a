/*
 * Holds the settings of the turn-based battle, with a test for buffs that last and the mapping
 * from a skill's place to its button. In that mapping place 2 has no button and gives None, as
 * does any place outside 0 to 4, so callers must expect None.
 */
using static GwSystem.GwFrameWork.HashString;

namespace Qov;

public static partial class GameConst
{
    // Turn-based battle
    public const int DT_BATTLE_TEAM_MAX_NUM = 3;
    public const string DT_BATTLE_ASSET_VERSION_IGNORE = "DT_BATTLE_ASSET_VERSION_IGNORE";
    public const string DT_BATTLE_AI_CONDITION_SETTING_FILE = "ai_condition_settings";
    public const string DT_BATTLE_AI_ACTION_CONDITION_SETTING_FILE = "ai_action_condition_settings";
    public const int DTActionGaugeOrderUIMaxShowNum = 7;
    public const string DT_BATTLE_AUTO_PLAY_AIID = "playerauto";
    public const string DT_BATTLE_AUTO_PLAYER_ARENA_AIID = "ArenaPlayer";
    /// <summary>
    /// A squared length, so compare it with a squared distance: 2.25 stands for 1.5.
    /// </summary>
    public const float DTBattleResetDefaultSqrLength = 2.25f;
    public static readonly HashString DTOverkillBuffID = Create("DT_BUFF_SYS_OVERKILL");
    public static readonly HashString DTOverkillAffectID = Create("DTAF_SYS_OVERKILL");
    /// <summary>
    /// The one buff that IsPerpetualDTBuff recognizes; the overkill buff above is not counted as
    /// perpetual.
    /// </summary>
    public static readonly HashString DTFinishLockBuffID = Create("DT_BUFF_SYS_TUTORIAL_FINISHLOCK");
    /// <summary>
    /// The affect has its own id beside that of the buff, and IsPerpetualDTBuff compares only the
    /// buff's.
    /// </summary>
    public static readonly HashString DTFinishLockAffectID = Create("DTAF_SYS_TUTORIAL_FINISHLOCK");
    public const float DTBattleTouchTargetMaxDistance = 20f;
    public const float DTBAttleSkillIconLongPressedTime = 0.75f;
    public const float DTBattleTeamIconLongPressedTIme = 0.75f;
    public const float DTBattleOrderUIIconSpeedFactor = 6f;
    public const string DTBattleChangeCharacterPlayerSide = "Pos_00";
    public const string DTBattleChangeCharacterEnemySide = "Pos_01";

    /// <summary>A buff that no turn ends.</summary>
    public static bool IsPerpetualDTBuff(HashString buffId) => buffId == DTFinishLockBuffID;

    /// <summary>The button under which the skill at this place of a statue's list stands.</summary>
    public static DTBattleButtonType GetAttachedButtonFromSkillInfoListIdx(int index) => index switch
    {
        0 => DTBattleButtonType.Attack,
        1 => DTBattleButtonType.Skill1,
        3 => DTBattleButtonType.SpSkill1,
        4 => DTBattleButtonType.SpSkill2,
        _ => DTBattleButtonType.None,
    };
}
