/*
 * Adapts the general selection list to the two books, of statues and of minds, whose entries may
 * still be unknown to the player. Each class hands its scene type to the base, then supplies the
 * number, picture, sorting, filtering and look of an entry through overrides. encountFlg above 0
 * means met, and decides between the real picture and a substitute, and whether the frame gets any
 * data. Sorting reads the values at the highest level, filtering those at the lowest. BookNumber
 * turns the text ids into the numbers that the base works with.
 */
using static Qov.NarrowDownUIController;
using static Qov.SortUIController;

namespace Qov;

/// <summary>The museum's book of statues. Of those that the player hasn't met there is only the shape.</summary>
public class DictionaryStatueSelectUI : SelectUIController<StatueBookResponse.Statue, ThumbnailAppendBase>
{
    public override void Initialize(IReadOnlyList<StatueBookResponse.Statue>? list, SortSceneType sortScene, SortOrderType order,
        SortType sort, IEnumerable<SortFilterType>? filters, ImagePoolType pool, Action<ThumbnailAppendBase>? setup = null) =>
        Initialize(list, sortScene, SceneType.StatueDictionary, order, sort, filters, pool, setup);

    public override int GetCommonUID(StatueBookResponse.Statue? info) => BookNumber.Of(info?.statueId);

    /// <summary>
    /// An index without an entry gives no name; an unmet statue gives the asset of its shape.
    /// </summary>
    protected override string GetCommonThumbnailImageAssetName(ThumbnailAppendBase append) => GetCommonInfo(append.commonIndex) switch
    {
        null => "",
        { encountFlg: > 0 } met => ResourceConst.GetStatueThumnailAssetName(met.statueId),
        var other => ResourceConst.GetUnknownStatueAssetName(other.statueId),
    };

    protected override void OnSetupThumbnailAppend(ThumbnailAppendBase append) { }

    protected override void OnExecSortCommonList(List<StatueBookResponse.Statue> list, SortType type)
    {
        // The key function is fetched once for the whole sort. An entry without values for the
        // highest level counts as 0.
        var key = UnitOrder.Key(type);
        UnitOrder.Sort(list, entry => entry.statueInfoLvMax is { } statue ? key(statue) : 0, GetCommonUID);
    }

    /// <summary>
    /// An entry stays if at least one filter accepts it, so more filters let more through; an empty
    /// collection leaves nothing. StatueEncount asks only whether the statue was met, while other
    /// filters need the lowest-level values and reject an entry without them.
    /// </summary>
    protected override void OnExecFilterCommonList(List<StatueBookResponse.Statue> list, IReadOnlyCollection<SortFilterType> filters) =>
        list.RemoveAll(entry => !filters.Any(filter => filter == SortFilterType.StatueEncount
            ? entry.encountFlg > 0 : entry.statueInfoLvMin is { } statue && UnitFilter.LetsThrough(filter, statue)));

    protected override void OnLoadThumnail(ThumbnailIndex index, ThumbnailGroupController controller)
    {
        var entry = GetCommonInfo(index);
        // Hides all parts first, so that only what is set below is seen. The frame gets null for
        // an unmet statue and so none of its values.
        controller.ChangePartsVisible(false, ThumbnailGroupController.UIPartsBit.All);
        controller.ChangeStatueTeamIcon(false);
        controller.unitFrame?.Show(entry is { encountFlg: > 0 } ? entry.statueInfoLvMin : null);
    }
}

/// <summary>The book of minds. Those that the player hasn't met are turned to the wall.</summary>
public class DictionaryMindSelectUI : SelectUIController<MindBookResponse.Mind, ThumbnailAppendMindDictionary>
{
    public override void Initialize(IReadOnlyList<MindBookResponse.Mind>? list, SortSceneType sortScene, SortOrderType order, SortType sort,
        IEnumerable<SortFilterType>? filters, ImagePoolType pool, Action<ThumbnailAppendMindDictionary>? setup = null) =>
        Initialize(list, sortScene, SceneType.MindDictionary, order, sort, filters, pool, setup);

    public override int GetCommonUID(MindBookResponse.Mind? info) => BookNumber.Of(info?.mindId);

    /// <summary>
    /// Unlike the statues, an unmet mind has no picture of its own: the name is empty, as for a
    /// missing entry.
    /// </summary>
    protected override string GetCommonThumbnailImageAssetName(ThumbnailAppendMindDictionary append) =>
        GetCommonInfo(append.commonIndex) is { encountFlg: > 0 } met ? ResourceConst.GetMindThumnailAssetName(met.mindId) : "";

    /// <summary>
    /// Worked out here and kept with the thumbnail, so that OnLoadThumnail needn't run the filter
    /// again. It is set for unmet minds too; the check for that comes when the icon is shown.
    /// </summary>
    protected override void OnSetupThumbnailAppend(ThumbnailAppendMindDictionary append) =>
        append.isPvpAbility = GetCommonInfo(append.commonIndex)?.mindInfoLvMin is { } mind
            && UnitFilter.LetsThrough(SortFilterType.MindAbiPvp, mind);

    protected override void OnExecSortCommonList(List<MindBookResponse.Mind> list, SortType type)
    {
        // As with the statues, a mind without values for the highest level sorts as 0.
        var key = UnitOrder.MindKey(type);
        UnitOrder.Sort(list, entry => entry.mindInfoLvMax is { } mind ? key(mind) : 0, GetCommonUID);
    }

    /// <summary>
    /// The filters are joined by "or" here too: a mind that fails MindEncount still stays if
    /// another filter accepts its lowest-level values.
    /// </summary>
    protected override void OnExecFilterCommonList(List<MindBookResponse.Mind> list, IReadOnlyCollection<SortFilterType> filters) =>
        list.RemoveAll(entry => !filters.Any(filter => filter == SortFilterType.MindEncount
            ? entry.encountFlg > 0 : entry.mindInfoLvMin is { } mind && UnitFilter.LetsThrough(filter, mind)));

    protected override void OnLoadThumnail(ThumbnailIndex index, ThumbnailGroupController controller)
    {
        var entry = GetCommonInfo(index);
        controller.ChangePartsVisible(false, ThumbnailGroupController.UIPartsBit.All);
        controller.ChangeStatueTeamIcon(false);
        controller.unitFrame?.Show(entry is { encountFlg: > 0 } ? entry.mindInfoLvMin : null);
        // The ability of an unmet mind isn't given away, even though its flag may be set.
        controller.ChangePvpEffectIcon(entry is { encountFlg: > 0 } && GetThumbnailAppend(index).isPvpAbility);
    }
}

/// <summary>
/// Carries the one result that the book of minds keeps for each thumbnail, from its setup to its
/// display.
/// </summary>
public class ThumbnailAppendMindDictionary : ThumbnailAppendBase
{
    /// <summary>It gives something against other players.</summary>
    public bool isPvpAbility;

    /// <summary>
    /// Clears the flag along with the base's data, so that no mark of an earlier entry remains.
    /// </summary>
    public override void Reset()
    {
        base.Reset();
        isPvpAbility = false;
    }
}

/// <summary>
/// Makes the number under which both books know an entry.
/// </summary>
static class BookNumber
{
    /// <summary>All the digits of an id, which no other entry of a book has: 400001 for "4000_01".</summary>
    public static int Of(string? id)
    {
        // Signs other than digits are skipped and leading zeros vanish; null or an id without
        // digits gives 0. Up to nine digits surely fit in an int. Numbers stay distinct only while
        // a book's ids part their digits alike, since "40_0001" gives 400001 too.
        int number = 0;
        foreach (char sign in id ?? "")
            if (char.IsAsciiDigit(sign))
                number = number * 10 + (sign - '0');
        return number;
    }
}
