/*
 * Connects the list of minds with the choice kept in BuildSceneManager, and shows price against
 * gold. Open sets the list up and must come first; a click then updates the manager and calls
 * changed, whose owner is expected to call Refresh. As the choice is in the manager, the workshop
 * and the whole-screen list can both show it.
 */
namespace Qov;

/// <summary>The minds that can be used up, and the price of all that is laid out.</summary>
[Authored]
public partial class MaterialPart
{
    static readonly Color plain = Color.Parse("#FFF6DC"), tooMuch = Color.Parse("#FF8A7A");

    public MindSelectUI mindSelect;
    public BaseTextBox coinUseText, coinHaveText;

    static BuildSceneManager Manager => BuildSceneManager.Instance;

    /// <summary>What is chosen already stays so.</summary>
    public void Open(Action changed)
    {
        var setting = BuildSceneManager.DataBase.materialMindSortSetting;
        mindSelect.isCycleSelect = false;
        mindSelect.isSwitchSelectOnOff = mindSelect.isExcessSelectDisable = true;
        mindSelect.maxSelectableNum = BuildSceneManager.MaxMaterials;
        mindSelect.Initialize(BuildSceneManager.DataBase.mindList, SortUIController.SortSceneType.MindDefault, setting.sortOrderType,
            setting.sortType, setting.filterSet, ImagePoolType.MindThumnail, marks =>
        {
            if (mindSelect.GetCommonInfo(marks.commonIndex) is { } mind)
                Manager.MarkMaterial(mind, marks);
        });
        mindSelect.onClickThumnail = (_, index, _, _) =>
        {
            if (mindSelect.GetCommonInfo(index) is { } mind)
                Manager.UpdateMaterialMind(mind);
            // Called after the manager has the new choice, since the owner reads experience and
            // price from there.
            changed();
        };
        // Open reads its order and filter from this same setting, so the next list starts as this
        // one was left.
        mindSelect.onChangedAnySort = () => setting.Remember(mindSelect);
        // The manager keeps uids but the list marks by index, so they are looked up once the list
        // has been filled.
        mindSelect.SetSelectThumbnail(Manager.mindSelectedUIDList.ConvertAll(mindSelect.FindThumbnailIndexFromCommonUid));
    }

    public void Refresh()
    {
        long gold = Manager.CalcTotalNeedCoin();
        coinUseText.SetLongText(gold);
        coinHaveText.SetLongText(BuildSceneManager.Gold);
        // A price equal to the gold at hand is still affordable and stays plain.
        UIUtil.SetTextColor(coinUseText, gold > BuildSceneManager.Gold ? tooMuch : plain);
        mindSelect.UpdateThumbnailAppendMap();
        mindSelect.RePaint(false);
    }
}
