/*
 * Groups archive names by what they hold, so that a caller can take a whole group as one array.
 * The resident list is joined from six names without an ending and copies of the item, statue and
 * mind entries, in that order. Static fields are set from top to bottom, so those three lists must
 * stay above it in this file.
 */
namespace Qov;

// Archives that come together, as file names.
public static partial class ResourceConst
{
    public static readonly string[] statueThumnailBundleNameList = ["ui_statue_00.bytes", "ui_statue_01.bytes"];
    public static readonly string[] mindThumnailBundleNameList = ["ui_mind_00.bytes", "ui_mind_01.bytes"];
    public static readonly string[] battleCutinAssetBundleNameList =
        ["ui_cutin_00.bytes", "ui_cutin_01.bytes", "ui_cutin_02.bytes", "ui_cutin_03.bytes", "ui_cutin_04.bytes"];
    /// <summary>
    /// Spread into the resident list when the class is initialised; were this still null then, the
    /// spread would throw and the whole class would be unusable. An entry added here becomes
    /// resident too.
    /// </summary>
    public static readonly string[] itemThumnailAssetBundleNameList = ["ui_item_00.bytes"];
    public static readonly string[] unitImageAssetBundleNameList = ["ui_unit_00.bytes"];
    public static readonly string[] mindFrameAssetBundleNameList = ["mind_frame_00.bytes"];
    public static readonly string[] mypageBGAssetBundleNameList = ["ui_mypage_bg_00.bytes"];
    public static readonly string[] scriptCutinAssetBundleNameList = ["ui_script_cutin_00.bytes"];
    public static readonly string[] clanInstanceObjectBundleNameList = ["clan_instance_object_00.bytes"];
    public static readonly string[] clanEmblemAssetBundleNameList = ["ui_clan_em_00.bytes"];
    public static readonly string[] kivakiAssetBundleNameLsit = ["ui_kivaki_00.bytes"];
    public static readonly string[] pofudarinAssetBundleNameList = ["ui_pofuda_00.bytes"];
    public static readonly string[] costAssetBundleNameList = ["ui_cost_00.bytes"];
    public static readonly string[] effectTalkAssetBundleNameList = ["ef_tak_00.bytes"];

    /// <summary>What nearly every screen needs; bound with it.</summary>
    public static readonly string[] residentAssetBundleList =
    [
        "shader", "fonts", "ui_common", "ui_other", "ui_replace", "scene_other",
        .. itemThumnailAssetBundleNameList, .. statueThumnailBundleNameList, .. mindThumnailBundleNameList,
    ];
}
