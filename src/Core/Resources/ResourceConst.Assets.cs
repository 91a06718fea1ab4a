/*
 * Gives the paths and names by which assets are asked for, and works out those that depend on an
 * id, a rarity or the language. The Get methods only put text together; none looks whether such an
 * asset exists. FindStatuePictureArchives goes from a picture's name to the archive for it and
 * keeps its answers in a dictionary that all calls share. That is a plain Dictionary to which
 * look-ups write, so calls must not overlap on several threads.
 */
namespace Qov;

// Paths of assets, as the archives hold them but for upper and lower case.
public static partial class ResourceConst
{
    /// <summary>
    /// As with each const here, the compiler copies the text into the assemblies that use it; after
    /// a change they must all be built again, or they go on asking for the old path.
    /// </summary>
    public const string VersionAssetFilePath = "Assets/Resources/Version/Android/versionfile.asset";
    /// <summary>
    /// A folder, to be completed by whoever uses it. Folders like this end in a slash because the
    /// next part is joined on directly.
    /// </summary>
    public const string StatueSpSkillPath = "Assets/Resources/Common/SpecialSkillData/";
    public const string GashaMainBannerPath = "Assets/Resources/Common/Graphics/GUI/GashaImage/GashaBanner/";
    public const string TreeResourcePath = "Assets/Resources/Common/Graphics/GUI/Tree/";
    public const string TipsResourcePath = "Assets/Resources/Common/Graphics/GUI/Tips/";
    public const string ImageEffectFogTextureKiri = "Assets/Resources/Common/Graphics/ImageEffect/ImageEffectData/m_tashvel_kiri_c.bmp";
    public const string ImageEffectFogTextureNoise = "Assets/Resources/Common/Graphics/ImageEffect/ImageEffectData/m_tashvel_noise_c.bmp";
    public const string BannersAssetPath = "Assets/Resources/Common/Graphics/GUI/Banners/";
    public const string ScriptImageAssetPath = "Assets/Resources/Common/Graphics/GUI/ScriptImage/";
    public const string CommonShaderPath = "Assets/Resources/Common/Shader/";
    public const string MindImageAssetPath = "Assets/Resources/Common/Graphics/GUI/MindImage/";
    /// <summary>
    /// Made of constants alone, so the value is fixed when compiling and the order of the
    /// declarations doesn't matter.
    /// </summary>
    public const string ImageEffectFogPath = CommonShaderPath + "StylizedFog.shader";
    public const string ActionSetDirectoryPath = "Assets/Resources/Common/ActionSets/statue/";
    public const string AnimationDirectoryPath = "Assets/Resources/Common/Graphics/Animations/";
    /// <summary>
    /// GetStatueBattleFrameEventAssetFilePath adds "statue/battle/" right after this, so the slash
    /// at the end has to stay.
    /// </summary>
    public const string FrameEventDirectoryPath = "Assets/Resources/Common/FrameEvents/_export/";
    public const string MapGimmickActionSetDirectoryPath = "Assets/Resources/Common/ActionSets/gmc/";
    public const string CharacterModelResourcePath = "Assets/Resources/Common/Graphics/Character/";
    /// <summary>
    /// GetPedestalAssetPathName adds the part's number without leading zeros, then the rarity: part
    /// 2 with Rare_SR gives "Assets/Resources/Common/Prefabs/Daiza/2_daiza_SR.prefab".
    /// </summary>
    public const string PedestalPrefabPath = "Assets/Resources/Common/Prefabs/Daiza/";
    /// <summary>
    /// Not a folder but the beginning of a file name: it stops after "map_", and the rest of the
    /// name with its ending has to follow without a slash.
    /// </summary>
    public const string VorlanChapterMapPath = "Assets/Resources/Common/Graphics/GUI/VorlanChapterMap/vorlan_chapter_map_";
    public const string VorlanDungeonImgPath = "Assets/Resources/Common/Graphics/GUI/VorlanDungeon/vorlan_dungeon_";
    public const string ScriptAssetPath = "Assets/Resources/Common/Script/";
    public const string FrameEventResidentAssetPath = "Assets/Resources/Common/FrameEvents/_export/timeline/timeline.asset";
    public const string FrameEventUnionAssetPath = "Assets/Resources/Common/FrameEvents/_export/Union/union_common.asset";
    public const string FrameEventStatueGashaAssetPath =
        "Assets/Resources/Common/FrameEvents/_export/StatueGasha/frameevents_statue_gasha_00/statue_gasha_frameevents_common.asset";
    public const string FrameEventMindGashaAssetPath =
        "Assets/Resources/Common/FrameEvents/_export/MindGasha/frameevents_mind_gasha_00/mind_gasha_frameevents_common.asset";
    public const string FrameEventAwakeAssetPath = "Assets/Resources/Common/FrameEvents/_export/awake/awake_common.asset";
    public const string FrameEventEvolutionAssetPath = "Assets/Resources/Common/FrameEvents/_export/evolution/evolution_common.asset";
    public const string AreaPosDataAssetDir = "Assets/AppData/Scenes/AreaPosData/";
    /// <summary>
    /// This path and the other "Prefabs/" ones have neither the "Assets/Resources/" root nor a file
    /// ending, so they can't stand in for the full paths above.
    /// </summary>
    public const string CharacterBasePrefabPath = "Prefabs/CharacterObject";
    public const string DTCharacterBasePrefabPath = "Prefabs/DTCharacterObject";
    public const string MapGimmickBasePrefabPath = "Prefabs/MapGimmickObject";
    public const string AttackReceiveObjectPrefabPath = "Prefabs/Collision/AtkReceiveCollider";
    public const string ClanTouchObjectPrefabPath = "Prefabs/Collision/ClanTouchCollider";
    public const string ExtendCharacterColliderObjectPrefabPath = "Prefabs/Collision/ExtendCharacterCollider";
    public const string BulletObjectPrefabPath = "Prefabs/BulletObject/BulletObject";
    public const string BulletWallColObjectPrefabPath = "Prefabs/Collision/BulletWallCollider";
    public const string DTBulletObjectPrefabPath = "Prefabs/BulletObject/DTBulletObject";
    public const string TouchEffectPath = "Prefabs/Effect/";
    /// <summary>
    /// A bare name without folder or ending, as are the other effect names beside it.
    /// </summary>
    public const string TouchDownEffectName = "scr078";
    public const string TouchTraceEffectName = "scr077";
    public const string TouchButtonEffectName = "scr079";
    public const string dropItemEffectName = "ann050";

    /// <summary>
    /// The entry is the path of a shader asset, not an archive's file name as in the other lists
    /// whose names end this way.
    /// </summary>
    public static readonly string[] CommonShaderAssetBundleNameList = [CommonShaderPath + "ChannelMixer.shader"];

    /// <summary>
    /// MasterTables puts "/", the table's file name and ".asset" after this, so it has no slash of
    /// its own. For "rank_table" that gives the same text as RankTableAssetPath; the two ways of
    /// building a path must stay alike, or a table registered by one isn't found by the other.
    /// </summary>
    public const string InMemoryMasterDataDirectoryPath = "Assets/Resources/Common/InMemoryMasterData";

    /// <summary>
    /// Adds the slash once for all the constants below, which give only the file name.
    /// </summary>
    const string MasterData = InMemoryMasterDataDirectoryPath + "/";

    public const string BulletParameterAssetPath = MasterData + "bullet_parameter.asset";
    public const string AdditionalStatueLoadTableAssetPath = MasterData + "additional_statue_load_table.asset";
    public const string RankTableAssetPath = MasterData + "rank_table.asset";
    public const string YogoTableAssetPath = MasterData + "yogo_table.asset";
    public const string StatueSettingTableAssetPath = MasterData + "statue_setting_table.asset";
    public const string StatueSpecialSceneDataTableAssetPath = MasterData + "statue_special_scene_data_table.asset";
    public const string TeamRankTableAssetPath = MasterData + "team_rank_table.asset";
    public const string TutorialFlagTableAssetPath = MasterData + "tutorial_flag_table.asset";
    public const string LevelTableAssetPath = MasterData + "statue_level_table.asset";
    public const string MindLevelTableAssetPath = MasterData + "mind_level_table.asset";
    public const string SkillDataTableAssetPath = MasterData + "skill_data_table.asset";
    public const string AbilityDataTableAssetPath = MasterData + "ability_data_table.asset";
    public const string SignboardTableAssetPath = MasterData + "signboard_table.asset";
    public const string AssistAbilityConditionTableAssetPath = MasterData + "assist_ability_condition_table.asset";
    public const string MapGimmickPatternTableAssetPath = MasterData + "map_gimmick_pattern_table.asset";
    public const string AffectTextRuleTableAssetPath = MasterData + "affect_text_rule_table.asset";
    public const string ActionBranchDataTableAssetPath = MasterData + "action_branch_data_table.asset";
    public const string AreaPositionPatternTableAssetPath = MasterData + "area_position_pattern_table.asset";
    /// <summary>
    /// The reaction tables come in three variants, told apart only by what follows the prefix:
    /// normal, mini and mini_no_blow. The Dt tables below use the same three endings after a prefix
    /// of their own.
    /// </summary>
    public const string ReactionTableAssetPathNormal = MasterData + ReactionTableNamePrefix + "normal.asset";
    public const string ReactionTableAssetPathMini = MasterData + ReactionTableNamePrefix + "mini.asset";
    public const string ReactionTableAssetPathMiniNoBlow = MasterData + ReactionTableNamePrefix + "mini_no_blow.asset";
    public const string DtReactionTableAssetPathNormal = MasterData + DtReactionTableNamePrefix + "normal.asset";
    public const string DtReactionTableAssetPathMini = MasterData + DtReactionTableNamePrefix + "mini.asset";
    public const string DtReactionTableAssetPathMiniNoBlow = MasterData + DtReactionTableNamePrefix + "mini_no_blow.asset";
    public const string AffectTableAssetPath = MasterData + "affect_table.asset";
    public const string CharacteristicDataAssetPath = MasterData + "characteristic_data.asset";
    public const string StateAbnormalityTableAssetPath = MasterData + "state_abnormality_table.asset";
    public const string EffectReductiionParamAssetPath = MasterData + "effectReductionParam.asset";
    public const string ModelTableAssetPath = MasterData + "model_table.asset";
    public const string StatueAffinityTableAssetPath = MasterData + "statue_affinity_table.asset";
    public const string KivakiModeSettingAssetPath = MasterData + "kivakimode_setting.asset";
    public const string SkillCreateCharacterTableAssetPath = MasterData + "skill_create_character_table.asset";
    /// <summary>
    /// The spelling is part of the path that is looked up. Correcting it here alone would ask for a
    /// different asset; the same goes for the mixed case of some names nearby.
    /// </summary>
    public const string CharacteristicSkillParameterAssetPath = MasterData + "characterestic_skill_parameter.asset";
    public const string BattleDamageParameterAssetPath = MasterData + "battle_damage_param.asset";
    public const string BattleComboParameterAssetPath = MasterData + "battle_combo_param.asset";
    public const string PvPStatueStatusParameterAssetPath = MasterData + "battle_pvp_statue_status_parameter.asset";
    public const string ClanTableAssetPath = MasterData + "clan_table.asset";
    public const string ClanObjectTableAssetPath = MasterData + "clan_object_table.asset";
    public const string DtBattleDamageParamaterAssetPath = MasterData + "dtbattle_damage_param.asset";
    public const string DtBattleDamageRankTableAssetPath = MasterData + "dtbattle_damage_rank_table.asset";
    public const string DtBattleAbilityDataTableAssetPath = MasterData + "dtbattle_ability_data_table.asset";
    public const string DtBattleSkillDataTableAssetPath = MasterData + "dtbattle_skill_data_table.asset";
    public const string DtStatueAffinityTableAssetPath = MasterData + "dtbattle_statue_affinity_table.asset";
    public const string ScriptCameraSetParameterAssetPath = MasterData + "Set_el_camera_set_common.asset";
    public const string ScriptCameraNodeParameterAssetPath = MasterData + "Node_el_camera_node_common.asset";
    /// <summary>
    /// A pattern, not a path: {0} must be filled in with string.Format before use. A clip called
    /// "walk" gives "Cameras/walk.anim" in the master data folder.
    /// </summary>
    public const string CameraClipAssetPath = MasterData + "Cameras/{0}.anim";

    /// <summary>By their own names and by those of the pictures.</summary>
    static readonly Dictionary<string, string[]> statuePictureArchives = [];

    /// <summary>Each statue's pictures have archives of their own, those from head to foot another one.</summary>
    public static IReadOnlyList<string>? FindStatuePictureArchives(string assetName)
    {
        // Answers a repeated question without splitting the name again. An archive's own name is a
        // key too, from the first time that one of its pictures is looked up.
        if (statuePictureArchives.TryGetValue(assetName, out string[]? known))
            return known;
        // Null means that the name is no statue picture. The id is the piece between the first and
        // the second "_", so a name without any "_" is refused as well. Refusals aren't kept, and
        // such a name is tested anew each time.
        if (!assetName.StartsWith(StatueThumnailPrefix, StringComparison.Ordinal) || assetName.Split('_') is not [_, var id, ..])
            return null;
        // Contains is used since ".bytes" follows the ending in a picture's name. With the id
        // 0012, a whole statue leads to "ui_statue_0012", the ending and ".bytes"; any other
        // picture of it leads to "ui_statue_0012.bytes".
        string name = $"ui_statue_{id}{(assetName.Contains(WholeStatueEnding) ? WholeStatueEnding : "")}.bytes";
        // Pictures with the same archive get the same array, made for the first of them, so nobody
        // may change its entry.
        if (!statuePictureArchives.TryGetValue(name, out string[]? archives))
            statuePictureArchives.Add(name, archives = [name]);
        // Add would throw on a key that is there already; the look-up at the top has returned for
        // a known picture, so only new ones come here.
        statuePictureArchives.Add(assetName, archives);
        return archives;
    }

    public static string GetStatueThumnailAssetName(string statueId) => $"{StatueThumnailPrefix}{statueId}.bytes";

    /// <summary>
    /// The ending stands between the id and ".bytes". FindStatuePictureArchives drops it unless it
    /// contains the one for whole statues, so this picture is sought in the same archive as the
    /// thumbnail.
    /// </summary>
    public static string GetUnknownStatueAssetName(string statueId) => $"{StatueThumnailPrefix}{statueId}{UnknownStatueEnding}.bytes";

    public static string GetWholeStatueAssetName(string statueId) => $"{StatueThumnailPrefix}{statueId}{WholeStatueEnding}.bytes";

    /// <summary>
    /// D4 fills up to at least four digits and cuts nothing off: 7 becomes "0007", 12345 stays
    /// "12345".
    /// </summary>
    public static string GetItemThumnailAssetName(int itemId) => $"{ItemThumnailPrefix}{itemId:D4}.bytes";

    public static string GetCostThumnailAssetName(int itemId) => $"{CostThumnailPrefix}{itemId:D4}.bytes";

    /// <summary>
    /// Null and empty both give an empty name rather than a prefix with no number. The digits are
    /// taken from the id as they stand: "mind_0012" gives "0012", but "mind_12" only "12".
    /// </summary>
    public static string GetMindThumnailAssetName(string? mindId) =>
        string.IsNullOrEmpty(mindId) ? "" : $"{MindThumnailPrefix}{NumberOf(mindId)}.bytes";

    /// <summary>
    /// Unlike the thumbnail's method this one needs an id: null throws in NumberOf, and an empty
    /// one leaves the bare prefix as the name.
    /// </summary>
    public static void GetMindImageAssetName(string mindId, out string assetBundleName, out string assetPath) =>
        GetMindImageName(MindImagePrefix + NumberOf(mindId), out assetBundleName, out assetPath);

    /// <summary>
    /// Fills the number up to four digits, which the overload for text doesn't do; 12 matches
    /// "mind_0012" there, not "mind_12".
    /// </summary>
    public static void GetMindImageAssetName(int mindId, out string assetBundleName, out string assetPath) =>
        GetMindImageName($"{MindImagePrefix}{mindId:D4}", out assetBundleName, out assetPath);

    public static string GetMyPageBGAssetName(int myPageId) => $"{MyPageBGPrefix}{myPageId:D4}.bytes";

    /// <summary>The pedestal of a rarity; empty for one that has none.</summary>
    public static string GetPedestalAssetPathName(int partNo, StatueRare rank) => rank switch
    {
        StatueRare.Rare_R => $"{PedestalPrefabPath}{partNo}_daiza_R.prefab",
        StatueRare.Rare_SR => $"{PedestalPrefabPath}{partNo}_daiza_SR.prefab",
        StatueRare.Rare_SSR => $"{PedestalPrefabPath}{partNo}_daiza_SSR.prefab",
        StatueRare.Rare_UR => $"{PedestalPrefabPath}{partNo}_daiza_UR.prefab",
        _ => "",
    };

    /// <summary>
    /// The id is both the folder and the beginning of the file name: "c01" gives
    /// "statue/battle/c01/c01_frame_event.asset" under the frame event folder.
    /// </summary>
    public static string GetStatueBattleFrameEventAssetFilePath(string characterId) =>
        $"{FrameEventDirectoryPath}statue/battle/{characterId}/{characterId}_frame_event.asset";

    /// <summary>
    /// The type comes first in the path though it is the second argument: pack "ev01" of type
    /// "main" gives "main/ev01/ev01_script.asset" under ScriptAssetPath. Both are strings, so the
    /// compiler doesn't notice if they are swapped.
    /// </summary>
    public static string GetScriptAssetPath(string scriptPackName, string scriptType) =>
        $"{ScriptAssetPath}{scriptType}/{scriptPackName}/{scriptPackName}_script.asset";

    /// <summary>The archive with a script's texts in the player's language.</summary>
    public static string GetScriptLanguagePackName(string scriptPackName) =>
        $"{scriptPackName}_script_text_{PlatformConst.GetLanguageString().ToUpperInvariant()}";

    /// <summary>
    /// The language appears twice, in lower case as a folder and in upper case in the file name,
    /// which is also the archive's name:
    /// "assets/resources/jp/script/main/ev01/ev01_script_text_JP.asset".
    /// </summary>
    public static string GetScriptLanguageAssetPath(string scriptPackName, string scriptType) =>
        $"assets/resources/{PlatformConst.GetLanguageString()}/script/{scriptType}/{scriptPackName}/{GetScriptLanguagePackName(scriptPackName)}.asset";

    /// <summary>
    /// The name is that of the enum's member, so renaming a member changes which banner is asked
    /// for. The invariant culture keeps the result the same whatever language the device is set to.
    /// </summary>
    public static string GetVorlanBannerName(VorlanCategoryType categoryType) => categoryType.ToString().ToLowerInvariant();

    /// <summary>
    /// Archive and picture share one name and differ in folder and ending, so both are made here
    /// from the same text for the two overloads.
    /// </summary>
    static void GetMindImageName(string name, out string assetBundleName, out string assetPath)
    {
        assetBundleName = name + ".bytes";
        assetPath = $"{MindImageAssetPath}{name}.png";
    }

    /// <summary>The part of an id after its last "_".</summary>
    static string NumberOf(string id) => id[(id.LastIndexOf('_') + 1)..];
}
