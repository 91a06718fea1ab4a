/*
 * Holds the chosen sorting, order and filter, and rearranges the list when one of them changes.
 * Each change goes through Change, which sets the value, lets Arrange build the filtered and
 * sorted records and then places the thumbnails anew. The choice itself is made in a dialog scene
 * that Open loads and fills; its answer comes back as an event and ends in ExecSort or ExecFilter.
 * Those two can also be called directly and don't check whether the scene offers the type.
 */
using System.Collections;

namespace Qov;

public partial class SelectUIController<COMMON_INFO, THUMBNAIL_APPEND>
{
    const string SortUILoadExtensionReason = "SelectUI_SortUILoadExtensionReason";
    const string NarrowDownUILoadExtensionReason = "SelectUI_NarrowDownUILoadExtensionReason";

    readonly HashSet<SortFilterType> sortFilterSet = [];
    SortUIController.SortSceneType sortSceneType;
    NarrowDownUIController.SceneType filterSceneType;
    SortType sortType;
    SortOrderType sortOrder;

    public SortType GetSortType() => sortType;

    public SortOrderType GetSortOrderType() => sortOrder;

    public IReadOnlySet<SortFilterType> GetSortFilterSet() => sortFilterSet;

    public void ExecSort(SortType type, bool isForce = false)
    {
        // Choosing the type that holds already moves nothing, but the text is still set and
        // onChangedAnySort still called.
        if (isForce || type != sortType)
            Change(() => sortType = type);
        UpdateSortTypeText();
        onChangedAnySort?.Invoke();
    }

    /// <summary>This filter takes the place of all others. Picks stay, also those that it hides.</summary>
    public void ExecFilter(SortFilterType type, bool isForce = false)
    {
        if (isForce || !sortFilterSet.Contains(type))
        {
            Change(() =>
            {
                sortFilterSet.Clear();
                // None is stored like any other filter. After "show all" the set therefore has one
                // entry, not zero, and OnExecFilterCommonList is called with None and has to let
                // everything through.
                sortFilterSet.Add(type);
            }, isNewLength: true);
        }
        UpdateNarrowDownText();
        onChangedAnySort?.Invoke();
    }

    public void SetFilterType(SortFilterType type) => ExecFilter(type);

    /// <summary>Empties all cells, since what they show moves elsewhere, and fills them again.</summary>
    void Change(Action change, bool isNewLength = false)
    {
        // The change is handed over as a whole instead of being made first: while cells are being
        // emptied, EventUnLoadThumnail still needs the old position map to tell whose cell it is.
        if (scrollRectScript is { } list)
            list.ChangeListElement(Exec);
        else
            Exec();

        void Exec()
        {
            change();
            Arrange();
            // Sorting keeps the count, but a filter may turn 20 records into 5, and the scroll
            // list has to learn the new number.
            if (isNewLength)
                SetupScrollRectScript();
            PlaceThumbnails();
        }
    }

    /// <summary>Always from the full list: what a former filter kept back is there again.</summary>
    void Arrange()
    {
        // A copy, because filter and sort work in place, while each thumbnail's commonIndex counts
        // on the order of the full list.
        usingCommonInfoList = [.. originalCommonInfoList];
        if (sortFilterSet.Count > 0)
            OnExecFilterCommonList(usingCommonInfoList, sortFilterSet);
        // Sorts ascending whatever sortOrder says; PlaceThumbnails does the turning. Records
        // sorted as B, A, C are placed as C, A, B when descending.
        OnExecSortCommonList(usingCommonInfoList, sortType);
    }

    // Texts and buttons

    public void UpdateSortOrder()
    {
        sortOrderAnimator?.ResetTriggers();
        sortOrderAnimator?.SetTrigger(sortOrder == SortOrderType.Descending ? "Down" : "Up");
    }

    public void UpdateSortTypeText() =>
        UIUtil.SetText(sortTypeText, TextManager.Instance.GetString(GameConst.GetSortTypeTextLabel(sortType)));

    public void UpdateNarrowDownText() =>
        UIUtil.SetText(narrowDownText, TextManager.Instance.GetString(GameConst.GetFilterTypeTextLabel(sortFilterSet.FirstOrDefault())));

    public void SetEnableSortButtonList(bool enabled)
    {
        sortOrderButton?.Interactable(enabled);
        sortTypeButton?.Interactable(enabled);
        narrowDownButton?.Interactable(enabled);
    }

    public void SetupButtonEvent()
    {
        SetEnableSortButtonList(originalCommonInfoList.Count > 0);
        sortOrderButton?.SetOnClickEvent(OnClickSortOrder);
        sortTypeButton?.SetOnClickEvent(OnClickSortTypeButton);
        narrowDownButton?.SetOnClickEvent(OnClickNarrowDownButton);
        showAllButton?.SetOnClickEvent(OnClickShowAll);
    }

    public void ClearButtonEvent()
    {
        foreach (var button in (ReadOnlySpan<BaseImgButtonCallbackEvent?>)[sortOrderButton, sortTypeButton, narrowDownButton,
            showAllButton])
            button?.SetOnClickEvent(null);
        // Open registers these handlers and leaves them in place after the answer, so they have to
        // be taken out when the list goes.
        CommonUIManager.Instance.RemoveEvent(UIEventType.ExecSortUI, OnExecSortUI);
        CommonUIManager.Instance.RemoveEvent(UIEventType.ExecFilterUI, OnExecFilterUI);
    }

    void OnClickSortOrder()
    {
        Change(() => sortOrder = sortOrder == SortOrderType.Ascending ? SortOrderType.Descending : SortOrderType.Ascending);
        onChangedAnySort?.Invoke();
        UpdateSortOrder();
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }

    void OnClickShowAll()
    {
        ExecFilter(SortFilterType.None);
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }

    // The dialogs that ask what to sort by and what to show

    void OnClickSortTypeButton() => CommonUIManager.Instance.StartStepRoutine(OnLoadSortUI());

    void OnClickNarrowDownButton() => CommonUIManager.Instance.StartStepRoutine(OnLoadNarrowDownUI());

    void OnExecSortUI(CommonUIManager.EventParameter answer) => ExecSort(answer.sortType);

    void OnExecFilterUI(CommonUIManager.EventParameter answer) => ExecFilter(answer.filterType);

    IEnumerator OnLoadSortUI() => Open<SortUIController>("SortUI", SortUILoadExtensionReason, "SortUIController", UIEventType.ExecSortUI,
        OnExecSortUI, dialog =>
    {
        dialog.SetupSortSceneType(sortSceneType);
        dialog.SetOnButton(sortType);
    });

    IEnumerator OnLoadNarrowDownUI() =>
        Open<NarrowDownUIController>("NarrowDownUI", NarrowDownUILoadExtensionReason, "NarrowDownUIController",
        UIEventType.ExecFilterUI, OnExecFilterUI, dialog =>
        {
            // Comes before SetOnButton, which looks the answer up among those offered and falls
            // back to the first toggle if it isn't found.
            dialog.SetupSceneType(filterSceneType);
            dialog.SetOnButton(sortFilterSet.FirstOrDefault());
        });

    /// <summary>The answer comes to the list that has asked last.</summary>
    static IEnumerator Open<T>(string scene, string reason, string dialogReason, UIEventType answer,
        Action<CommonUIManager.EventParameter> onAnswer, Action<T> setup)
        where T : Component
    {
        if (LoadingManager.Instance.IsLoading || GameSceneManager.Instance.GetSceneByName(scene) is not null)
        {
            UIManager.ReleaseButtonTouch(UIManager.DefaultLockName); // the last one is still closing
            yield break;
        }
        // Another list may have registered for the same kind of answer; without this it would be
        // sorted or filtered too.
        CommonUIManager.Instance.RemoveAllEvent(answer);
        CommonUIManager.Instance.RegistEvent(answer, onAnswer);
        LoadingManager.Instance.AddLoadExtensionReason(reason);
        try
        {
            LoadingManager.Instance.StartAddSceneLoad(scene, LoadUIController.LoadType.Blank);
            // The third argument of Open has to equal the dialog's own LoadExtensionReason. The
            // dialog drops that reason a frame after it has set up its toggles, and only then may
            // it be filled. The reason added above still holds meanwhile, so the load doesn't end
            // on an unfilled window.
            yield return Wait.While(() => LoadingManager.Instance.IsLoadingBeforeExtensionWait
                || LoadingManager.Instance.IsSetLoadExtensionReason(dialogReason), scene);
            if (GameSceneManager.Instance.GetSceneRootGameObject(scene)?.GetBelow<T>() is { } dialog)
                setup(dialog);
        }
        finally
        {
            // Runs also when the dialog isn't found or its setup throws, since a reason left
            // behind would go on holding the load.
            LoadingManager.Instance.RemoveLoadExtensionReson(reason);
        }
    }
}
