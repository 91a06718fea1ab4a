/*
 * Turns the number of a statue and the purpose of loading into archive file names.
 * GetStatueAssetNameList joins the model's name with the results of the four list methods. Three
 * of those pick a row of prefixes from a table by the number of the purpose; the action sets
 * depend on the battle type instead. Names then completes each prefix with the number and the
 * extension. Nothing is looked up on disk here, so a returned name doesn't prove that the archive
 * exists.
 */
using System.Globalization;

namespace Qov;

// The archives that one statue needs, each a prefix and the number of the character in its costume.
public static partial class ResourceConst
{
    /// <summary>What a statue is loaded for.</summary>
    public enum LoadStatueResourceType { MyPage, Home, Battle, Clan, Talk, Gasha, All }

    /// <summary>
    /// Indexed by the number of LoadStatueResourceType, so row 2 is Battle and row 6 is All. A new
    /// or moved enum member needs the same change in all three tables, or a purpose gets the wrong
    /// row or an index out of range.
    /// </summary>
    static readonly string[][] StatueAnimationAssetBundleNameList =
    [
        ["animation_statue_common_"],
        ["animation_statue_common_"],
        ["animation_statue_common_", "animation_statue_battle_", "animation_statue_spskill_"],
        ["animation_statue_common_"],
        ["animation_statue_talk_"],
        [],
        ["animation_statue_common_", "animation_statue_battle_", "animation_statue_spskill_", "animation_statue_talk_"],
    ];

    /// <summary>
    /// Empty rows are valid: for Clan and Gasha, Names returns an empty array and the full list
    /// simply has no frame events.
    /// </summary>
    static readonly string[][] StatueFrameEventAssetBundleNameList =
    [
        ["frameevents_statue_ste_"],
        ["frameevents_statue_ste_"],
        ["frameevents_statue_battle_"],
        [],
        ["frameevents_statue_talk_"],
        [],
        ["frameevents_statue_ste_", "frameevents_statue_battle_", "frameevents_statue_talk_"],
    ];

    /// <summary>
    /// The last row names each prefix of the other rows once. Nothing removes duplicates later, so
    /// a prefix added above belongs there too, a single time.
    /// </summary>
    static readonly string[][] StatueEffectAssetBundleNameList =
    [
        ["effect_statue_common_", "effect_statue_ste_", "statue_accessory_"],
        ["effect_statue_common_", "effect_statue_ste_", "statue_accessory_"],
        ["effect_statue_common_", "effect_statue_battle_"],
        ["effect_statue_common_"],
        ["effect_statue_talk_"],
        [],
        ["effect_statue_common_", "effect_statue_ste_", "effect_statue_battle_", "statue_accessory_", "effect_statue_talk_"],
    ];

    /// <summary>
    /// Doesn't depend on the purpose, so it is the one archive that Gasha still gets: 1234 gives
    /// statue_1234.bytes.
    /// </summary>
    public static string GetStatueModelAssetBundleName(int personalSituationId) =>
        $"{StatueModelAssetBundlePrefixName}{personalSituationId}.bytes";

    /// <summary>
    /// For 1234 and Battle this gives the common, battle and spskill names, in the order of the
    /// row, each ending in 1234.bytes.
    /// </summary>
    public static string[] GetStatueAnimationAssetBundleNameList(int personalSituationId, LoadStatueResourceType type) =>
        Names(personalSituationId, StatueAnimationAssetBundleNameList[(int)type]);

    /// <summary>The two battle systems run their own action sets.</summary>
    public static string[] GetStatueActionSetAssetBundleNameList(int personalSituationId, LoadStatueResourceType type,
        BattleType battleType) =>
        type == LoadStatueResourceType.Gasha ? [] : battleType switch
        {
            BattleType.Battle => Names(personalSituationId, CharacterActionSetBundleLabelPrefix),
            BattleType.DTBattle => Names(personalSituationId, "dt_" + CharacterActionSetBundleLabelPrefix),
            _ => [],
        };

    public static string[] GetStatueFrameEventAssetBundleNameList(int personalSituationId, LoadStatueResourceType type) =>
        Names(personalSituationId, StatueFrameEventAssetBundleNameList[(int)type]);

    public static string[] GetStatueEffectAssetBundleNameList(int personalSituationId, LoadStatueResourceType type) =>
        Names(personalSituationId, StatueEffectAssetBundleNameList[(int)type]);

    /// <summary>Every archive that a statue needs for this.</summary>
    public static string[] GetStatueAssetNameList(int personalSituationId, LoadStatueResourceType type, BattleType battleType) =>
    [
        GetStatueModelAssetBundleName(personalSituationId),
        .. GetStatueAnimationAssetBundleNameList(personalSituationId, type),
        .. GetStatueActionSetAssetBundleNameList(personalSituationId, type, battleType),
        .. GetStatueFrameEventAssetBundleNameList(personalSituationId, type),
        .. GetStatueEffectAssetBundleNameList(personalSituationId, type),
    ];

    /// <summary>The number that a statue id begins with; -1 without one.</summary>
    public static int GetStatuePersonalSituationId(string? statueId) =>
        statueId?.Length >= 4 && int.TryParse(statueId.AsSpan(0, 4), NumberStyles.None, CultureInfo.InvariantCulture, out int id) ? id : -1;

    /// <summary>
    /// Takes a single prefix or a whole table row. The number isn't padded: 12 ends in 12.bytes,
    /// not 0012.bytes.
    /// </summary>
    static string[] Names(int personalSituationId, params string[] prefixes) =>
        [.. prefixes.Select(prefix => $"{prefix}{personalSituationId}.bytes")];
}
