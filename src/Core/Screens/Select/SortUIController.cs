/*
 * Offers the sort keys that suit a scene and turns the chosen one into an ExecSortUI event.
 * SetupSortSceneType hands the keys of GetSortSetting to Setup, while LabelOf and Answer translate
 * a single key into its text and its event. IsConstainButton reads the same table, so it agrees
 * with what is offered.
 */
using static Qov.SortType;

namespace Qov;

/// <summary>Asks by what a list is to be sorted.</summary>
public class SortUIController : ChoiceDialog<SortType>
{
    /// <summary>Whose list it is.</summary>
    public enum SortSceneType { Default, StatueDefault, StatueDictionary, MindDefault, MindSelect, MindDictionary }

    protected override string LoadExtensionReason => "SortUIController";

    /// <summary>
    /// Default and undefined values reach the last arm, so the array holds at least Obtain.
    /// </summary>
    public static SortType[] GetSortSetting(SortSceneType scene) => scene switch
    {
        SortSceneType.StatueDefault => [Obtain, Name, Rarelity, Level, Attack, Defense, Hp, Convergence],
        SortSceneType.StatueDictionary => [Name, Rarelity, Attack, Defense, Hp],
        SortSceneType.MindDefault => [Obtain, Name, Rarelity, Level, StockCount],
        SortSceneType.MindSelect => [Obtain, Name, Rarelity, Level, Attack, Defense, Hp, StockCount],
        SortSceneType.MindDictionary => [Name, Rarelity],
        _ => [Obtain],
    };

    public static bool IsConstainButton(SortSceneType scene, SortType type) => GetSortSetting(scene).Contains(type);

    public void SetupSortSceneType(SortSceneType scene) => Setup(GetSortSetting(scene));

    protected override string LabelOf(SortType answer) => GameConst.GetSortTypeTextLabel(answer);

    protected override CommonUIManager.EventParameter Answer(SortType answer) => new(UIEventType.ExecSortUI) { sortType = answer };
}
