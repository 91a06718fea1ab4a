using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>
/// What the lists of owned statues and minds have in common: how a thumbnail looks, and what the player has seen of the new ones.
/// </summary>
public abstract class UnitSelectUI<COMMON_INFO, THUMBNAIL_APPEND> : SelectUIController<COMMON_INFO, THUMBNAIL_APPEND>
    where COMMON_INFO : class where THUMBNAIL_APPEND : ThumbnailAppendUnit, new()
{
    /// <summary>What a list shows only if it says so.</summary>
    const UIPartsBit others = UIPartsBit.MindBonusIcon | UIPartsBit.CharacteristicIcon | UIPartsBit.PvpEffect | UIPartsBit.Convergence;

    /// <summary>Those that were new and have been tapped.</summary>
    protected HashSet<int> Seen { get; } = [];

    public void ClearNewReleaseUIDSet() => Seen.Clear();

    protected abstract void ShowFrame(UnitFrameUI frame, COMMON_INFO? unit);

    /// <summary>Opens the window that tells all about it.</summary>
    protected abstract void ShowDetail(COMMON_INFO unit, Action changed);

    /// <summary>The number that the list is sorted by; null for the level.</summary>
    protected virtual long? GetSortedValue(COMMON_INFO unit) => null;

    protected override void OnLoadThumnail(ThumbnailIndex index, ThumbnailGroupController controller)
    {
        var (unit, append) = (GetCommonInfo(index), GetThumbnailAppend(index));
        if (controller.unitFrame is { } frame)
            ShowFrame(frame, unit);
        long? sorted = unit is null ? null : GetSortedValue(unit);
        controller.ChangeStatusValue((int)(sorted ?? append.statusValue));
        controller.ChangeStatusValue(unit is not null);
        controller.ChangeLevelSign(unit is not null && sorted is null);
        controller.ChangeFavoriteIcon(append.isFavorite);
        controller.ChangeNewIcon(append.isNew);
        controller.ChangeStatueTeamIcon(append.isTeamIcon);
        controller.ChangePartsVisible(false, others);
        if (append.Message is var message and not MessageType.None)
            controller.ChangeMessageText(message);
    }

    protected override void OnClick(ThumbnailIndex index, bool isSelect, ThumbnailGroupController controller)
    {
        var append = GetThumbnailAppend(index);
        if (!append.isNew)
            return;
        append.isNew = false;
        controller.ChangeNewIcon(false);
        Seen.Add(FindCommonUidFromThumbnailIndex(index));
    }

    /// <summary>The same everywhere, unless the screen has something of its own for it.</summary>
    protected override void OnLongPress(ThumbnailIndex index, ThumbnailGroupController controller)
    {
        if (onLongPressThumnail is null && GetCommonInfo(index) is { } unit)
            ShowDetail(unit, () =>
            {
                SetupThumbnailAppend(index);
                UpdateThumbnailUI(index);
            });
    }
}
