using static Qov.NarrowDownUIController;
using static Qov.SortUIController;

namespace Qov;

/// <summary>The player's statues, to pick from.</summary>
public class StatueSelectUI : UnitSelectUI<StatueInfo, ThumbnailAppendStatueSelect>
{
    public override void Initialize(IReadOnlyList<StatueInfo>? list, SortSceneType sortScene, SortOrderType order, SortType sort,
        IEnumerable<SortFilterType>? filters, ImagePoolType pool, Action<ThumbnailAppendStatueSelect>? setup = null) =>
        Initialize(list, sortScene, SceneType.StatueDefault, order, sort, filters, pool, setup);

    public List<StatueUIDInfo> GetNewFlagReleaseUIDSet() => [.. Seen.Select(static uid => new StatueUIDInfo { statueuId = uid })];

    public override int GetCommonUID(StatueInfo? info) => info?.statueuId ?? INVALID_UID;

    protected override string GetCommonThumbnailImageAssetName(ThumbnailAppendStatueSelect append) =>
        GetCommonInfo(append.commonIndex) is { IsValid: true } statue ? ResourceConst.GetStatueThumnailAssetName(statue.statueId) : "";

    protected override void OnSetupThumbnailAppend(ThumbnailAppendStatueSelect append)
    {
        if (GetCommonInfo(append.commonIndex) is not { } statue)
            return;
        (append.isFavorite, append.isTeamIcon, append.statusValue) = (statue.protectedFlg > 0, statue.useFlg > 0, statue.level);
        append.isNew = statue.newFlg > 0 && !Seen.Contains(statue.statueuId);
    }

    protected override void OnExecSortCommonList(List<StatueInfo> list, SortType type) =>
        UnitOrder.Sort(list, type, static statue => statue.statueuId);

    protected override void OnExecFilterCommonList(List<StatueInfo> list, IReadOnlyCollection<SortFilterType> filters) =>
        list.RemoveAll(statue => !filters.Any(filter => UnitFilter.LetsThrough(filter, statue)));

    protected override long? GetSortedValue(StatueInfo unit) => GetSortType() switch
    {
        SortType.Attack => unit.atk,
        SortType.Defense => unit.def,
        SortType.Hp => unit.hp,
        SortType.Convergence => unit.GetDisplayConvergence(),
        _ => null,
    };

    protected override void ShowFrame(UnitFrameUI frame, StatueInfo? unit) => frame.Show(unit);

    protected override void ShowDetail(StatueInfo unit, Action changed) => UnitInfoUIController.Show(unit, changed);
}
