/*
 * Ties thumbnails to the cells that show them for the time being. The scroll list speaks in
 * positions, which ThumbnailAt turns into thumbnail numbers; EventLoadThumnail then enters the
 * cell in the thumbnail's record and paints it, and EventUnLoadThumnail takes it out again. Both
 * go through the same position map, so an unload has to find the map as its load left it. Painting
 * itself only reads picks and marks, so whoever changes them has to paint afterwards.
 */
using static Qov.ThumbnailGroupController;

namespace Qov;

public partial class SelectUIController<COMMON_INFO, THUMBNAIL_APPEND>
{
    /// <summary>
    /// Finds the controller through the cell it is handed and captures nothing, so one delegate
    /// serves each load.
    /// </summary>
    static readonly Action<SceneObject, Sprite?> showPicture = static (thumbnail, picture) =>
        thumbnail.Get<ThumbnailGroupController>()?.SetThumbnailSprite(picture);

    static readonly Action<SceneObject> dropPicture = static thumbnail => thumbnail.Get<ThumbnailGroupController>()?.SetDefaultSprite();

    /// <summary>From 1 at the top to 0 at the foot.</summary>
    public float GetScrollNormalPosition() => scrollRectScript?.scrollRect?.VerticalPosition ?? 1;

    public void Focus(float normalPosition, int clickedLine) => scrollRectScript?.Focus(normalPosition, clickedLine);

    /// <summary>Scrolls a thumbnail into sight; false when the filter keeps it back.</summary>
    public bool FocusThumbnail(ThumbnailIndex index)
    {
        int position = scrollRectIndexToThumbnailIndexMap.IndexOf(index);
        if (position >= 0)
            scrollRectScript?.FocusThumbnail(position);
        return position >= 0;
    }

    /// <param name="isReload">Fetches the pictures again too.</param>
    public void RePaint(bool isReload)
    {
        // The light way keeps the pictures and repaints state and text only. It runs the load
        // hooks inside the loop, and these must not bring new cells into the set: a foreach over a
        // HashSet throws once something was added.
        if (isReload)
            scrollRectScript?.RePaint();
        else
            foreach (var index in borrowedThumbnailIndexSet)
                UpdateThumbnailUI(index);
    }

    /// <summary>Paints a thumbnail anew, if it is in sight.</summary>
    public void UpdateThumbnailUI(ThumbnailIndex index)
    {
        if (GetThumbnailController(index) is not { } controller)
            return;
        if (IsSelectedThumbnail(index))
            ChangeSelectThumbnail(index);
        else
            ChangeNotSeletThumbnail(index);
        controller.ChangeMessageText(IsDisengageThumbnail(index) ? MessageType.Disengage : MessageType.None);
        OnLoadThumnail(index, controller);
        onLoadThumbnail?.Invoke(controller.Object, index, controller);
    }

    public void ChangeSelectThumbnail(ThumbnailIndex index)
    {
        if (GetThumbnailMapParam(index) is not { controller: { } controller, append: var append })
            return;
        // The first match wins: isDisable beats both triggers, and with both triggers set the
        // result is NoneSelect.
        controller.ChangeState(append switch
        {
            { isDisable: true } => State.DisableSelect,
            { isUseOffTrigger: true } => State.NoneSelect,
            { isUseColorTrigger: true } => State.ColorSelect,
            _ => State.Select,
        });
        controller.SetButtonInteractable(isDisableModeIsIntaractable || !append.isDisable);
    }

    public void ChangeNotSeletThumbnail(ThumbnailIndex index)
    {
        if (GetThumbnailMapParam(index) is not { controller: { } controller, append: var append })
            return;
        // Grey by its own mark or because the picks are full: with a limit of 3 and 3 picks, each
        // unpicked thumbnail turns grey if isExcessSelectDisable is set. Only its own mark can
        // lock the button below, so one that is grey for the limit still takes taps, and Pick can
        // swap it in when isCycleSelect is on.
        bool isGrey = append.isDisable || isExcessSelectDisable && selectThumbnailIndexList.Count >= maxSelectableNum;
        controller.ChangeState((isGrey, append) switch
        {
            (true, { isUseColorTrigger: true }) => State.ColorDisable,
            (true, _) => State.Disable,
            (_, { isUseOffTrigger: true }) => State.NoneNormal,
            (_, { isUseColorTrigger: true }) => State.ColorNormal,
            _ => State.Normal,
        });
        controller.SetButtonInteractable(isDisableModeIsIntaractable || !append.isDisable);
    }

    ThumbnailIndex ThumbnailAt(int position) =>
        position >= 0 && position < scrollRectIndexToThumbnailIndexMap.Count
            ? scrollRectIndexToThumbnailIndexMap[position] : ThumbnailIndex.INVALID;

    void SetupScrollRectScript()
    {
        borrowedThumbnailIndexSet.Clear();
        if (scrollRectScript is { } list)
        {
            // Counts the filtered records, so Arrange has to run first: 12 records and a disengage
            // thumbnail make 13.
            list.Init(ThumbnailNum);
            list.loadThumnail = EventLoadThumnail;
            list.unloadThumnail = EventUnLoadThumnail;
            list.onClickThumnail = EventClick;
            list.onLongPressed = EventLongPress;
        }
        // Stays hidden when there were no records to begin with, since lifting the filter would
        // bring nothing back.
        UIUtil.SetActiveObject(nothingFound, usingCommonInfoList.Count == 0 && originalCommonInfoList.Count > 0);
    }

    void EventLoadThumnail(SceneObject thumbnail, int position)
    {
        var index = ThumbnailAt(position);
        if (GetThumbnailMapParam(index) is not { } param || thumbnail.Get<ThumbnailGroupController>() is not { } controller)
            return;
        borrowedThumbnailIndexSet.Add(index);
        // Has to be set before UpdateThumbnailUI, which looks the cell up here and would otherwise
        // return without painting. The default picture stays until showPicture runs, or for good
        // if the asset name is empty.
        param.controller = controller;
        controller.SetDefaultSprite();
        if (param.spriteAssetName != "")
            CommonUIManager.Instance.LoadResource(imagePoolType, thumbnail, param.spriteAssetName, showPicture);
        UpdateThumbnailUI(index);
    }

    void EventUnLoadThumnail(SceneObject thumbnail, int position)
    {
        var index = ThumbnailAt(position);
        if (GetThumbnailMapParam(index) is not { controller: { } controller } param)
            return;
        borrowedThumbnailIndexSet.Remove(index);
        CommonUIManager.Instance.RemoveResource(imagePoolType, thumbnail, param.spriteAssetName, dropPicture);
        OnUnLoadThumnail(index, controller);
        onUnLoadThumbnail?.Invoke(thumbnail, index, controller);
        // Cleared last, so that the unload hooks can still look the cell up by its index.
        param.controller = null;
    }
}
