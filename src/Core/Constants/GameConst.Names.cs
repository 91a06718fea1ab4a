/*
 * Keeps the texts by which code finds scene objects, tutorial and hint labels, unlock flags and
 * stored settings, and builds a few labels from values. The constants must match the names used in
 * scenes, texts and the store letter for letter. GetShortNameLabel swaps the part after the last
 * underscore for 01, so STATUE_NAME_12_03 becomes STATUE_NAME_12_01; a name without the prefix
 * comes back unchanged.
 */
namespace Qov;

public static partial class GameConst
{
    // Names of scene objects and labels that code looks up
    public const string MapPointMapIntroduceObjectName = "mapCameraTarget";
    public const string MapPointPlayerStartParentObjectName = "PlayerStart";
    public const string MapPointEnemyStartParentObjectName = "EnemyStart";
    public const string MapPointResultParentObjectName = "PlayerResult";
    public const string CharacterRootName = "CharacterRoot";
    public const string BattleEnemyRootName = "BattleEnemyRoot";
    public const string TalkCharacterRootName = "TalkCharacterRoot";
    public const string ActionObjectRootName = "ActionObjectRoot";
    public const string ClanObjectRootName = "ClanObjectRoot";
    public const string MapGimmickRootName = "MapGimmickRoot";
    /// <summary>
    /// Its closing underscore guarantees that GetShortNameLabel finds one to cut at, even when
    /// nothing else in the name has any.
    /// </summary>
    public const string StatueNamePrefix = "STATUE_NAME_";
    public const string AttackHitObjectName = "attackHit";
    public const string ClanTouchObjectName = "clanTouch";
    public const string ExtendCharacterColliderObjectName = "extendCharacterCollider";
    public const string BulletWallCollisionObjectName = "bulletWallCollision";
    public const string autoTargetConditionLabel = "autotarget";
    public const string CastShadowOffMeshObjectName = "stand";
    /// <summary>
    /// The same object name as for casting shadows, kept apart so that either can change alone.
    /// </summary>
    public const string ReceiveShadowOffMeshObjectName = "stand";

    // Tutorial, hint and unlock-flag text labels
    public static readonly string[] MainTutorialFlagLabelList = ["TUTORIAL_00", "TUTORIAL_04"];
    /// <summary>
    /// Listed one by one because the numbers are no unbroken range: 07 is followed by 11.
    /// </summary>
    public static readonly string[] MainHomeTutorialFlagLabeList = ["TUTORIAL_05", "TUTORIAL_06", "TUTORIAL_07", "TUTORIAL_11"];
    public const string HintFormationLabel = "HINT_00";
    public const string HintStatueBuildLabel = "HINT_01";
    public const string HintTreeLabel = "HINT_02";
    public const string HintShopLabel = "HINT_03";
    public const string HintFollowLabel = "HINT_04";
    public const string HintMyTownLabel = "HINT_05";
    public const string HintVorlanDailyLabel = "HINT_06";
    public const string HintVorlanEventLabel = "HINT_07";
    public const string HintClanLabel = "HINT_08";
    public const string HintPvpHomeLabel = "HINT_10";
    public const string HintMindSelectLabel = "HINT_11";
    public const string HintAssistSelectLabel = "HINT_12";
    /// <summary>
    /// Numbers do not follow the order of this list, and 09 is absent, so a label cannot be worked
    /// out from its place.
    /// </summary>
    public const string HintVorlanDungeonLabel = "HINT_14";
    public const string HintEvolutionLabel = "HINT_13";
    public const string HintOldFormationLabel = "HINT_15";
    public const string HintOldMindSelectLabel = "HINT_16";
    public const string HintdMindBuildLabel = "HINT_17";
    public const string OPEN_FLAG_VORLAN_DAILY = "OPEN_00";
    public const string OPEN_FLAG_VORLAN_EVENT = "OPEN_01";
    /// <summary>
    /// The _ANIM flags are labels of their own: OPEN_02 is separate from OPEN_00, its partner
    /// without the suffix.
    /// </summary>
    public const string OPEN_FLAG_VORLAN_DAILY_ANIM = "OPEN_02";
    public const string OPEN_FLAG_VORLAN_EVENT_ANIM = "OPEN_03";
    public const string OPEN_FLAG_MISSION_DAILY_ANIM = "OPEN_04";

    /// <summary>
    /// Built from the member's number without padding, 3 giving SORT_3, so renumbering SortType
    /// points to other texts.
    /// </summary>
    public static string GetSortTypeTextLabel(SortType type) => $"SORT_{(int)type}";

    /// <summary>The name of its first form, for small plates: "Tarquess", where he is "Tarquess at High Water" by now.</summary>
    public static string GetShortNameLabel(string statueName) =>
        statueName.StartsWith(StatueNamePrefix, StringComparison.Ordinal) ? $"{statueName[..statueName.LastIndexOf('_')]}_01" : statueName;

    /// <summary>
    /// Tied to the numbers of SortFilterType in the same way.
    /// </summary>
    public static string GetFilterTypeTextLabel(SortFilterType type) => $"FILTER_{(int)type}";

    // Keys of flags in the settings store
    public const string RenewalMoviePlayedFlag = "renewal_movie";
    /// <summary>
    /// Changing the text of such a key leaves a value stored under the old one unread.
    /// </summary>
    public const string FivePartMoviePlayedFlag = "five_part_movie";
    public const string NonObfuscatedClearFlag = "non_obfuscated_clear";
    public const string SaveKey_DefaultServerName = "default_server_name";
}
