using System.Collections;

namespace Qov;

public partial class SelectUIController<COMMON_INFO, THUMBNAIL_APPEND>
{
    /// <summary>The picks, the oldest first.</summary>
    readonly List<ThumbnailIndex> selectThumbnailIndexList = [];

    /// <summary>The next tap ends a long press.</summary>
    bool isSkipOnClick;

    public int GetMaxSelectableNum() => maxSelectableNum;

    public int GetSelectThumbnailCount() => selectThumbnailIndexList.Count;

    public List<ThumbnailIndex> GetSelectThumbnailIndexList() => [.. selectThumbnailIndexList];

    /// <summary>The latest pick.</summary>
    public ThumbnailIndex GetSelectThumbnailIndex() => GetSelectThumbnailIndex(selectThumbnailIndexList.Count - 1);

    /// <summary>A pick by its place in the order of picking.</summary>
    public ThumbnailIndex GetSelectThumbnailIndex(int place) =>
        place >= 0 && place < selectThumbnailIndexList.Count ? selectThumbnailIndexList[place] : ThumbnailIndex.INVALID;

    /// <summary>The record of the latest pick.</summary>
    public COMMON_INFO? GetCurrentSelectCommonInfo() => GetCommonInfo(GetSelectThumbnailIndex());

    /// <summary>The same, or nothing if the filter keeps it back: nobody works on what he doesn't see.</summary>
    public COMMON_INFO? GetVisiblePick() =>
        IsHideInCurrentThumbnailList(GetSelectThumbnailIndex()) ? null : GetCurrentSelectCommonInfo();

    /// <summary>The records of all picks, the oldest first.</summary>
    public List<COMMON_INFO> GetSelectedCommonInfos() => [.. selectThumbnailIndexList.Select(GetCommonInfo).OfType<COMMON_INFO>()];

    public bool IsSelectedThumbnail(ThumbnailIndex index) => selectThumbnailIndexList.Contains(index);

    public void SetSwitchSelect(bool enabled) => isSwitchSelectOnOff = enabled;

    /// <summary>Picks a thumbnail, unless it is grey. The limit isn't looked at, nothing is painted.</summary>
    /// <param name="index">Which one.</param>
    /// <param name="isForceFocus">Scrolls it into sight.</param>
    public bool SetSelectThumbnail(ThumbnailIndex index, bool isForceFocus = false)
    {
        if (maxSelectableNum <= 0 || GetThumbnailMapParam(index) is not { } param || param.append.isDisable && !isDisableModeIsIntaractable)
            return false;
        AddSelectList(index);
        if (isForceFocus)
            FocusThumbnail(index);
        return true;
    }

    public void SetSelectThumbnail(IReadOnlyList<ThumbnailIndex>? indices)
    {
        foreach (var index in (indices ?? []).Take(maxSelectableNum))
            SetSelectThumbnail(index);
    }

    public void AddSelectList(ThumbnailIndex index)
    {
        if (index == ThumbnailIndex.INVALID || IsSelectedThumbnail(index))
            return;
        selectThumbnailIndexList.Add(index);
        UpdateChoiceNumText();
    }

    public void ResetSelectThumbnail()
    {
        foreach (var index in selectThumbnailIndexList)
            ChangeNotSeletThumbnail(index);
        selectThumbnailIndexList.Clear();
        UpdateChoiceNumText();
    }

    /// <param name="limit">How many can be picked.</param>
    /// <param name="isDeleteFromBottom">What is too much is taken from the latest picks instead of the oldest.</param>
    public void SetMaxSelectableNum(int limit, bool isDeleteFromBottom)
    {
        if (maxSelectableNum != limit)
        {
            maxSelectableNum = limit;
            int tooMany = selectThumbnailIndexList.Count - Math.Max(0, limit);
            if (tooMany > 0)
                selectThumbnailIndexList.RemoveRange(isDeleteFromBottom ? selectThumbnailIndexList.Count - tooMany : 0, tooMany);
            RePaint(false);
        }
        UpdateChoiceNumText();
    }

    public void UpdateChoiceNumText()
    {
        UIUtil.SetNumberText(choiceCurrentNumText, selectThumbnailIndexList.Count);
        UIUtil.SetNumberText(choiceMaxNumText, maxSelectableNum);
    }

    void EventClick(SceneObject thumbnail, int position)
    {
        var index = ThumbnailAt(position);
        if (!isSkipOnClick && maxSelectableNum > 0 && GetThumbnailController(index) is { } controller)
            Pick(index, controller);
        isSkipOnClick = false;
        UpdateChoiceNumText();
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }

    void Pick(ThumbnailIndex index, ThumbnailGroupController controller)
    {
        int before = selectThumbnailIndexList.Count;
        bool isChanged = false;
        if (isSwitchSelectOnOff && controller.IsSelected())
        {
            isChanged = selectThumbnailIndexList.Remove(index);
            ChangeNotSeletThumbnail(index);
        }
        else
        {
            if (isCycleSelect && before >= maxSelectableNum && selectThumbnailIndexList[0] is var oldest && oldest != index)
            {
                selectThumbnailIndexList.RemoveAt(0);
                ChangeNotSeletThumbnail(oldest);
                isChanged = true;
            }
            if (selectThumbnailIndexList.Count < maxSelectableNum)
            {
                AddSelectList(index);
                ChangeSelectThumbnail(index);
                isChanged = true;
            }
        }
        if (!isChanged)
            return;
        bool isSelect = controller.IsSelected();
        if (isExcessSelectDisable && (before == maxSelectableNum || selectThumbnailIndexList.Count == maxSelectableNum))
            RePaint(false);
        OnClick(index, isSelect, controller);
        onClickThumnail?.Invoke(controller.Object, index, isSelect, controller);
    }

    void EventLongPress(SceneObject thumbnail, int position)
    {
        var index = ThumbnailAt(position);
        if (GetThumbnailController(index) is { } controller)
        {
            if (SkipClickOnLongPress)
                scrollRectScript?.Start(SkipClick());
            OnLongPress(index, controller);
            onLongPressThumnail?.Invoke(thumbnail, index, false, controller);
        }
        UpdateChoiceNumText();
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }

    /// <summary>Until the finger is gone: a press that ends on the window that it has opened brings no tap to skip.</summary>
    IEnumerator SkipClick()
    {
        isSkipOnClick = true;
        try
        {
            yield return Wait.ForPlayer(static () => Input.Touches.All(static touch => touch.Phase >= TouchPhase.Ended));
        }
        finally
        {
            isSkipOnClick = false;
        }
    }
}
