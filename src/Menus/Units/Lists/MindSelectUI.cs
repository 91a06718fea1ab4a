using static Qov.NarrowDownUIController;
using static Qov.SortUIController;
using static Qov.UIStatusCalclator;

namespace Qov;

/// <summary>
/// The player's minds, to pick from: to carry, to grow on, to sell. For a statue they can be sorted by what they would give to it.
/// </summary>
public class MindSelectUI : UnitSelectUI<MindInfo, ThumbnailAppendMindSelect>
{
    readonly UIStatusCalclator calculator = new();
    StatueInfo? target;
    bool isPvp;

    /// <summary>Which battle's values count.</summary>
    public BattleType battleType { get; set; } = BattleType.DTBattle;

    public override void Initialize(IReadOnlyList<MindInfo>? list, SortSceneType sortScene, SortOrderType order, SortType sort,
        IEnumerable<SortFilterType>? filters, ImagePoolType pool, Action<ThumbnailAppendMindSelect>? setup = null) =>
        Initialize(list, sortScene, SceneType.MindDefault, order, sort, filters, pool, setup);

    /// <summary>For whom the minds are; true if it is another kind of statue than before.</summary>
    public bool SetTargetStatue(StatueInfo? statue)
    {
        bool isOther = statue is not null && statue.statueId != target?.statueId;
        target = statue;
        return isOther;
    }

    /// <summary>Whether values against other players count; true if that is new.</summary>
    public bool SetPvpMode(bool isPvp)
    {
        bool isOther = isPvp != this.isPvp;
        this.isPvp = isPvp;
        return isOther;
    }

    public List<MindUIDInfo> GetNewFlagReleaseUIDSet() => [.. Seen.Select(static uid => new MindUIDInfo { minduId = uid })];

    /// <summary>Where the mind stands in the list that was given; -1 for none.</summary>
    public int GetMindListIndex(ThumbnailIndex index) => GetThumbnailAppend(index).commonIndex;

    /// <summary>Makes those that a statue carries grey, or none.</summary>
    public void SetUseDisable(bool isDisabled)
    {
        for (var index = new ThumbnailIndex(0); index < ThumbnailAllNum; index++)
            if (GetCommonInfo(index) is { useFlg: > 0 })
                GetThumbnailAppend(index).isDisable = isDisabled;
        RePaint(false);
    }

    public override int GetCommonUID(MindInfo? info) => info?.minduId ?? INVALID_UID;

    protected override string GetCommonThumbnailImageAssetName(ThumbnailAppendMindSelect append) =>
        ResourceConst.GetMindThumnailAssetName(GetCommonInfo(append.commonIndex)?.mindId);

    protected override void OnSetupThumbnailAppend(ThumbnailAppendMindSelect append)
    {
        if (GetCommonInfo(append.commonIndex) is not { } mind)
            return;
        append.isFavorite = mind.protectedFlg > 0;
        append.isTeamIcon = mind.useFlg > 0;
        append.statusValue = mind.level;
        append.isNew = mind.newFlg > 0 && !Seen.Contains(mind.minduId);
        append.isBonus = mind.IsBonus(battleType);
        append.isPvpAbility = mind.IsForPvp;
        append.isCharacteristic = mind.characteristicList.Count > 0;
        append.isLevelStatus = true;
    }

    protected override void OnExecSortCommonList(List<MindInfo> list, SortType type) =>
        UnitOrder.Sort(list, type, static mind => mind.minduId, target is null ? null : mind => GivesToTarget(mind, type));

    /// <summary>What this mind alone would add to the statue's value.</summary>
    long GivesToTarget(MindInfo mind, SortType type)
    {
        calculator.Clear();
        calculator.SetStatueInfo(target);
        calculator.SetMindInfoForSort(mind);
        calculator.Apply(ModeOf(battleType, isPvp));
        return calculator.GetAffectOnlyParam(type switch
        {
            SortType.Attack => CharacterStatusConfigType.OffensePower,
            SortType.Defense => CharacterStatusConfigType.DefensePower,
            _ => CharacterStatusConfigType.HpPower,
        });
    }

    protected override void OnExecFilterCommonList(List<MindInfo> list, IReadOnlyCollection<SortFilterType> filters) =>
        list.RemoveAll(mind => !filters.Any(filter => UnitFilter.LetsThrough(filter, mind)));

    protected override void OnLoadThumnail(ThumbnailIndex index, ThumbnailGroupController controller)
    {
        base.OnLoadThumnail(index, controller);
        var append = GetThumbnailAppend(index);
        controller.ChangeMindBonusIcon(append.isBonus);
        controller.ChangePvpEffectIcon(append.isPvpAbility);
        controller.ChangeCharacteristicIcon(append.isCharacteristic);
        if (append.isNotUseMessageText)
            controller.ChangeMessageText(false);
    }

    protected override void ShowFrame(UnitFrameUI frame, MindInfo? unit) => frame.Show(unit);

    protected override void ShowDetail(MindInfo unit, Action changed) => UnitInfoUIController.Show(unit, changed);
}
