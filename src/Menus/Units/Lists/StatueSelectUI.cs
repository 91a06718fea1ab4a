/*
 * Fills a pick list of owned statues: it filters and sorts them, marks each thumbnail and supplies
 * the number shown on it. Attack, defence and HP come from brings, if it is set, both for sorting
 * and for display, so that order and numbers agree. Set brings before the list is sorted and
 * painted, because both steps call it afresh.
 */
using static Qov.NarrowDownUIController;
using static Qov.SortUIController;

namespace Qov;

/// <summary>The player's statues, to pick from.</summary>
public class StatueSelectUI : UnitSelectUI<StatueInfo, ThumbnailAppendStatueSelect>
{
    /// <summary>What a statue would bring to whom it is to assist. If it is set, that counts, not what the statue has.</summary>
    public Func<StatueInfo, AssistStatueAddParamCalculator.AddParam>? brings { get; set; }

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
        append.isFavorite = statue.protectedFlg > 0;
        append.isTeamIcon = statue.useFlg > 0;
        append.statusValue = statue.level;
        // A tapped statue stays unmarked when its thumbnail is set up again, even while its newFlg
        // is still set.
        append.isNew = statue.newFlg > 0 && !Seen.Contains(statue.statueuId);
    }

    /// <summary>
    /// With brings set, a statue that has 500 attack but brings 40 sorts as 40. Equal values are
    /// ordered by statueuId.
    /// </summary>
    protected override void OnExecSortCommonList(List<StatueInfo> list, SortType type) =>
        UnitOrder.Sort(list, type is SortType.Attack or SortType.Defense or SortType.Hp && brings is not null
            ? statue => ValueOf(statue, type) ?? 0 : UnitOrder.Key(type), static statue => statue.statueuId);

    /// <summary>
    /// One matching filter is enough for a statue to stay; an empty collection would empty the
    /// list.
    /// </summary>
    protected override void OnExecFilterCommonList(List<StatueInfo> list, IReadOnlyCollection<SortFilterType> filters) =>
        list.RemoveAll(statue => !filters.Any(filter => UnitFilter.LetsThrough(filter, statue)));

    protected override long? GetSortedValue(StatueInfo unit) => ValueOf(unit, GetSortType());

    /// <summary>
    /// If brings gives 0, that 0 counts; the statue's own value is used only while brings is null.
    /// Null for the remaining types makes the base show the level instead.
    /// </summary>
    long? ValueOf(StatueInfo unit, SortType type) => type switch
    {
        SortType.Attack => brings?.Invoke(unit).atk ?? unit.atk,
        SortType.Defense => brings?.Invoke(unit).def ?? unit.def,
        SortType.Hp => brings?.Invoke(unit).hp ?? unit.hp,
        SortType.Convergence => unit.GetDisplayConvergence(),
        _ => null,
    };

    protected override void ShowFrame(UnitFrameUI frame, StatueInfo? unit) => frame.Show(unit);

    protected override void ShowDetail(StatueInfo unit, Action changed) => UnitInfoUIController.Show(unit, changed);
}
