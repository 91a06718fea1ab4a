/*
 * Fills a choice window with the filters that suit a scene and sends the tapped one out as an
 * ExecFilterUI event. The static members need no window, so a list can check its stored filters
 * against a scene before one is opened.
 */
using static Qov.SortFilterType;

namespace Qov;

/// <summary>Asks what a list is to be narrowed down to. The first answer lifts the filter.</summary>
public class NarrowDownUIController : ChoiceDialog<SortFilterType>
{
    /// <summary>Whose list it is.</summary>
    public enum SceneType { Default, StatueDefault, MindDefault, MindSelectDefault, MindSelectPvp, StatueDictionary, MindDictionary }

    static readonly SortFilterType[] statues =
    [
        AppearedPart1, AppearedPart2, AppearedPart3, AppearedPart4, AppearedPart5,
        StatueTypeBrave, StatueTypeIntelli, StatueTypeTenacity, StatueTypeUnity, StatueTypeMaverick, StatueAssist,
    ];

    protected override string LoadExtensionReason => "NarrowDownUIController";

    public static SortFilterType[] GetSceneSetting(SceneType scene) => scene switch
    {
        SceneType.StatueDefault => [.. statues, Favorite],
        SceneType.StatueDictionary => [.. statues, StatueEncount],
        SceneType.MindDefault or SceneType.MindSelectDefault or SceneType.MindSelectPvp =>
            [MindTypeAbility, MindTypeSkill, MindTypeBoost, MindAbiTokkou, MindAbiPvp, Favorite],
        SceneType.MindDictionary => [MindTypeAbility, MindTypeSkill, MindTypeBoost, MindAbiPvp, MindEncount],
        _ => [None],
    };

    /// <summary>
    /// False for None in each scene with filters of its own, so a None handed to the list's
    /// Initialize is dropped there.
    /// </summary>
    public static bool IsConstainButton(SceneType scene, SortFilterType type) => GetSceneSetting(scene).Contains(type);

    /// <summary>
    /// Default gives None twice after Prepend, and Distinct leaves one. StatueDefault gives None
    /// and 12 filters, of which Setup keeps as many as there are toggles.
    /// </summary>
    public void SetupSceneType(SceneType scene) => Setup(GetSceneSetting(scene).Prepend(None).Distinct());

    protected override string LabelOf(SortFilterType answer) => GameConst.GetFilterTypeTextLabel(answer);

    protected override CommonUIManager.EventParameter Answer(SortFilterType answer) =>
        new(UIEventType.ExecFilterUI) { filterType = answer };
}
