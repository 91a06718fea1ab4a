using System.Collections;

namespace Qov;

/// <summary>Which statue is to grow.</summary>
public partial class StatueBuildSelectUIController : Component
{
    [Authored] StatueSelectUI statueSelect;
    [Authored] BaseTextBox statuePossessionCurrentText;

    /// <summary>Leads to the workshop, as its scene says.</summary>
    [Authored] BaseImgButtonCallbackEvent decideButton;

    [Authored] BaseImgButtonCallbackEvent detailButton;
    [Authored] FavoriteButtonController favoriteButton;

    readonly Thumbnails thumbnails = new();

    static BuildSceneManager Manager => BuildSceneManager.Instance;
    static FormationDataBase DataBase => BuildSceneManager.DataBase;

    protected override void OnFirstFrame() => Start(Begin());

    protected override void OnDestroyed()
    {
        if (statueSelect.GetNewFlagReleaseUIDSet() is { Count: > 0 } seen)
            CommonUIManager.Instance.StartStepRoutine(DataBase.SaveStatueNewFlagRelease(seen.Select(static statue => statue.statueuId)));
        DataBase.StartCoruetinSaveAllSortParameter();
        statueSelect.Destroy();
        thumbnails.Release();
    }

    IEnumerator Begin()
    {
        yield return this.Open(Load());
        yield return TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintStatueBuildLabel);
    }

    IEnumerator Load()
    {
        BuildSceneController.Current?.Hide();
        yield return thumbnails.Prepare(100);
        yield return DataBase.SetupStatueList();
        var setting = DataBase.statueSortSetting;
        statueSelect.Initialize(DataBase.statueList, SortUIController.SortSceneType.StatueDefault, setting.sortOrderType, setting.sortType,
            setting.filterSet, ImagePoolType.StatueThumnail);
        statueSelect.onClickThumnail = (_, index, _, _) => Choose(statueSelect.GetCommonInfo(index));
        statueSelect.onChangedAnySort = () => setting.Remember(statueSelect);
        statuePossessionCurrentText.SetIntegerText(DataBase.statueList.Count);
        favoriteButton.SetOnClickEvent(isOn => this.Do(Protect(isOn)));
        this.On(detailButton, () =>
        {
            if (Manager.targetStatueInfo is { } statue)
                UnitInfoUIController.Show(statue);
        });
        Manager.buildType = BuildSceneManager.BuildType.Statue;
        Manager.ClearMaterials();
        var first = Manager.targetStatueInfo ?? DataBase.statueList.FirstOrDefault();
        var chosen = statueSelect.FindThumbnailIndexFromCommonUid(first?.statueuId ?? 0);
        Choose(statueSelect.GetCommonInfo(chosen));
        if (statueSelect.SetSelectThumbnail(chosen, isForceFocus: true))
            statueSelect.RePaint(false);
    }

    void Choose(StatueInfo? statue)
    {
        Manager.targetStatueInfo = statue;
        decideButton.Interactable(statue is not null);
        detailButton.Interactable(statue is not null);
        favoriteButton.interactable = statue is not null;
        favoriteButton.ChangeFavoriteState(statue is { protectedFlg: > 0 });
    }

    /// <summary>What the server refuses stays as it was.</summary>
    IEnumerator Protect(bool isOn)
    {
        if (Manager.targetStatueInfo is { } statue)
            yield return DataBase.SaveStatueProtectedFlag(statue.statueuId, isOn);
        statueSelect.UpdateThumbnailAppendMap();
        statueSelect.RePaint(false);
        Choose(Manager.targetStatueInfo);
    }
}
