using System.Collections;

namespace Qov;

/// <summary>Whose growth tree is to be seen.</summary>
public partial class GrowthTreeSelectUIController : Component
{
    [Authored] StatueSelectUI statueSelectUI;
    [Authored] BaseTextBox statuePossessionCurrentText;

    /// <summary>Leads to the board, as its scene says.</summary>
    [Authored] BaseImgButtonCallbackEvent decideButton;

    [Authored] BaseImgButtonCallbackEvent detailButton;

    readonly Thumbnails thumbnails = new();

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static FormationDataBase DataBase => Formation.DataBase;

    protected override void OnFirstFrame()
    {
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Focus);
        this.Open(Load());
    }

    protected override void OnDestroyed()
    {
        if (statueSelectUI.GetNewFlagReleaseUIDSet() is { Count: > 0 } seen)
            CommonUIManager.Instance.StartStepRoutine(DataBase.SaveStatueNewFlagRelease(seen.Select(static statue => statue.statueuId)));
        DataBase.StartCoruetinSaveAllSortParameter();
        statueSelectUI.Destroy();
        thumbnails.Release();
    }

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(100);
        yield return DataBase.SetupStatueList();
        var setting = DataBase.statueSortSetting;
        statueSelectUI.Initialize(DataBase.statueList, SortUIController.SortSceneType.StatueDefault, setting.sortOrderType,
            setting.sortType, setting.filterSet, ImagePoolType.StatueThumnail);
        statueSelectUI.onClickThumnail = (_, index, _, _) => Choose(statueSelectUI.GetCommonInfo(index));
        statueSelectUI.onChangedAnySort = () => setting.Remember(statueSelectUI);
        statuePossessionCurrentText.SetIntegerText(DataBase.statueList.Count);
        this.On(detailButton, () =>
        {
            if (DataBase.statueList.Find(static statue => statue.statueuId == Formation.selectTreeStatueUID) is { } statue)
                UnitInfoUIController.Show(statue);
        });
        var last = DataBase.statueList.Find(static statue => statue.statueuId == Formation.selectTreeStatueUID)
            ?? DataBase.statueList.FirstOrDefault();
        var chosen = statueSelectUI.FindThumbnailIndexFromCommonUid(last?.statueuId ?? 0);
        Choose(statueSelectUI.GetCommonInfo(chosen));
        if (statueSelectUI.SetSelectThumbnail(chosen, isForceFocus: true))
            statueSelectUI.RePaint(false);
    }

    void Choose(StatueInfo? statue)
    {
        Formation.selectTreeStatueUID = statue?.statueuId ?? 0;
        decideButton.Interactable(statue is not null);
        detailButton.Interactable(statue is not null);
    }
}
