/*
 * Gathers the fixed names, prefixes and paths from which archive, timeline and sound file names
 * are made. Most whole names stand without an extension, while the prefixes are completed by
 * methods such as Names and WipeName, which add a number. Sound paths all go through
 * GetBGMAwbFilePath if the pack was downloaded, and lie under Folders.Application if not. Paths
 * and the language archive are properties, worked out again at each read.
 */
namespace Qov;

/// <summary>Names of the game's archives and of what lies in them, and the limits of the resource engine.</summary>
public static partial class ResourceConst
{
    /// <summary>Under this name the store keeps what came with the application.</summary>
    public const string InAppAssetBundleName = "inappbundle";

    /// <summary>Of downloaded sound packs.</summary>
    public const string CpkExtensionName = ".bytes";

    public const string TitleMovieFileName = "dicr9Dk1viaeg39are";

    public const string VersionAssetBundleName = "versionfile";
    public const string ShaderAssetBundleName = "shader";
    public const string InMemoryMasterDataAssetBundleName = "in_memory_master_data";
    public const string UICommonAssetBundleName = "ui_common";
    public const string UIOtherAssetBundleName = "ui_other";
    public const string UIReplaceAssetBundleName = "ui_replace";
    public const string CommonActionSetBundleLabel = "actionset_common";
    /// <summary>
    /// Starts with the same "dt_" that GetStatueActionSetAssetBundleNameList puts before a
    /// character's action set for BattleType.DTBattle.
    /// </summary>
    public const string CommonActionSetForDTBattleBundleLabel = "dt_actionset_common";
    public const string CommonAnimationBundleLabel = "animation_common";
    public const string TimelineFrameEventBundleLabel = "frameevents_common";
    public const string AiPackAssetBundleName = "aipack";
    public const string FontsAssetBundleName = "fonts";
    public const string ImageEffectDataAssetBundleName = "image_effect";
    public const string EffectResidentAssetBundleName = "effect_res";
    public const string EffectHomeCommonAssetBundleName = "effect_home_common";
    public const string EffectGashaAssetBundleName = "effect_gsh";
    public const string EffectAwakeAssetBundleName = "effect_awk";
    public const string EffectEvolutionAssetBundleName = "effect_evo";
    public const string SceneOtherAssetBundleName = "scene_other";
    public const string FrameEventUnionAssetBundleName = "frameevents_union";
    public const string PedestalAssetBundleName = "daiza";
    public const string FrameEventStatueGashaAssetBundleName = "frameevents_statue_gasha_00";
    public const string FrameEventMindGashaAssetBundleName = "frameevents_mind_gasha_00";
    public const string MapGimmickActionSetAssetBundleName = "actionset_gmc";

    /// <summary>
    /// Asks PlatformConst at each read, so the name follows the language that is given at that
    /// moment.
    /// </summary>
    public static string LanguageTextAssetBundleName => "text." + PlatformConst.GetLanguageString();

    // Prefixes of names that end in a number
    public const string StatueModelAssetBundlePrefixName = "statue_";
    /// <summary>
    /// StatueAnimationAssetBundleNameList writes this prefix out in its Battle and All rows; a
    /// change here has to be made there as well.
    /// </summary>
    public const string StatueSpSkillAssetBundlePrefix = "animation_statue_spskill_";
    public const string StatueSpSkillCameraCtrlPrefix = "SpSkill_";
    public const string StatueSpPoseCameraCtrlPrefix = "SpPose_";
    public const string StatueSpSkillCameraCtrlSuffixExt = "_Controller.controller";
    /// <summary>
    /// Short enough to begin other names too, such as effect_res and effect_statue_common_, so a
    /// test for this prefix alone doesn't single out map gimmicks.
    /// </summary>
    public const string MapGimmickEffectAssetBundlePrefixName = "effect_";
    public const string MapGimmickFrameEventAssetBundlePrefixName = "frameevents_";
    /// <summary>
    /// Completed by Names with the number and .bytes: 1234 gives actionset_statue_1234.bytes, with
    /// "dt_" in front for the other battle system.
    /// </summary>
    public const string CharacterActionSetBundleLabelPrefix = "actionset_statue_";
    /// <summary>
    /// The same text stands in the Battle and All rows of StatueFrameEventAssetBundleNameList and
    /// must change together with it.
    /// </summary>
    public const string StatueBattleFrameEventAssetBundleLabelPrefix = "frameevents_statue_battle_";
    public const string StatueThumnailPrefix = "st_";

    /// <summary>After its thumbnail's name: the dark shape of a statue that the player hasn't met; the statue from head to foot.</summary>
    public const string UnknownStatueEnding = "_unknown", WholeStatueEnding = "_whole";

    public const string MindThumnailPrefix = "mt_";
    public const string MindImagePrefix = "mim_";
    public const string BattleCutinImagePrefix = "ct_";
    public const string ItemThumnailPrefix = "it_";
    public const string CostThumnailPrefix = "cit_";
    public const string MyPageBGPrefix = "bg_";
    public const string BattleKivakiPrefabPrefix = "kivaki_";
    public const string EffectTimeLinePrefix = "tl_";
    /// <summary>
    /// Timelines adds a number as text, so "00" gives tl_res_00, while WipeName works it out: wipe
    /// type 1 closes with 131 + 2 = tl_res_133 and opens with tl_res_134. Some effect tables write
    /// tl_res_ out in full, so a change here doesn't reach them.
    /// </summary>
    public const string ResidentEffectTimeLinePrefix = EffectTimeLinePrefix + "res_";
    public const string VorlanChapterAssetBundleNamePrefix = "vorlan_chapter_map_";
    public const string VorlanDungeonAssetBundleNamePrefix = "vorlan_dungeon_";
    public const string AreaPosDataAssetPrefix = "Pos_";
    public const string ReactionTableNamePrefix = "reaction_table_";
    public const string DtReactionTableNamePrefix = "dtbattle_reaction_table_";
    public const string YogoTitleYomiPrefix = "YOGO_TITLE_YOMI_";
    public const string YogoTitleYomiEmptyString = "―――";

    /// <summary>Statues on pedestals that stay in memory, and how many the gacha leaves there.</summary>
    public const int DefaultMaxCachePedestalStatueNum = 10, GasyaMaxCachePedestalStatueNum = 5;

    public const int HaveClanEmblemMaxNum = 11;

    /// <summary>Of one part of the download screen: files, and megabytes.</summary>
    public const int resourceDownloadPartMaxFileNumber = 100, resourceDownloadPartMaxFileSize = 30;

    /// <summary>What the small download consists of.</summary>
    public static readonly string[] SmallDownloadFileList = ["ui_", "scene_", "main_", "text.jp", ".shader"];

    /// <summary>Where downloads are kept; players can empty it.</summary>
    public static string AssetBundleSaveDirectoryPath => Folders.Downloads;

    /// <summary>
    /// Built on Folders.Application, unlike the downloaded packs, which GetBGMAwbFilePath looks for
    /// in Folders.Downloads.
    /// </summary>
    public static string SoundInAppPath => Path.Combine(Folders.Application, "sound_inapp");

    public static string SoundInAppAuthFilePath => Path.Combine(Folders.Application, "hmgmz1jqYcv3lu28v");

    public static string SoundAuthFilePath => Path.Combine(Folders.Application, "cnk52Rr5j167gy16u");

    public static string SoundCommonPath => GetBGMAwbFilePath("common");

    /// <summary>
    /// Expects the name without its extension, which is added here: "common" gives common.bytes in
    /// the download folder.
    /// </summary>
    public static string GetBGMAwbFilePath(string cpkFileName) => Path.Combine(Folders.Downloads, cpkFileName + CpkExtensionName);

    /// <summary>
    /// Statue sounds share folder and ending with the music. Given the result of
    /// GetStatueSoundCPKName for 12, this ends in 0012.bytes.
    /// </summary>
    public static string GetStatueSoundCpkPath(string cpkName) => GetBGMAwbFilePath(cpkName);

    /// <summary>
    /// Padded to at least four digits, unlike the statue's archive names: 12 gives 0012 here but
    /// statue_12.bytes there.
    /// </summary>
    public static string GetStatueSoundCPKName(int personalSituationId) => $"{personalSituationId:D4}";

    /// <summary>
    /// A part may stand anywhere in the name and case doesn't matter, so UI_Common matches through
    /// "ui_", and so does a name with "ui_" in its middle. Keep new entries distinctive, as a short
    /// one draws in more files.
    /// </summary>
    public static bool IsSmallDownloadFileList(string filename) =>
        Array.Exists(SmallDownloadFileList, part => filename.Contains(part, StringComparison.OrdinalIgnoreCase));
}
