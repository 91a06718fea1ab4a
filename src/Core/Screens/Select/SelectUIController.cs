namespace Qov;

/// <summary>
/// A grid of thumbnails to pick statues or minds from, which can be sorted and filtered. A thumbnail keeps its number all the while: picks,
/// marks and callbacks speak of it, never of the place where it stands at the moment.
/// </summary>
/// <typeparam name="COMMON_INFO">What a thumbnail shows.</typeparam>
/// <typeparam name="THUMBNAIL_APPEND">What the list knows of a thumbnail besides.</typeparam>
public abstract partial class SelectUIController<COMMON_INFO, THUMBNAIL_APPEND>
    where COMMON_INFO : class where THUMBNAIL_APPEND : ThumbnailAppendBase, new()
{
    /// <param name="thumbnail">The cell that shows it now.</param>
    /// <param name="index">Which one.</param>
    /// <param name="controller">The cell's own part.</param>
    public delegate void DelegateLoadThumnail(SceneObject thumbnail, ThumbnailIndex index, ThumbnailGroupController controller);

    public delegate void DelegateOnClickThumnail(SceneObject thumbnail, ThumbnailIndex index, bool isSelect,
        ThumbnailGroupController controller);

    /// <summary>No record has this unique id.</summary>
    public const int INVALID_UID = 0;

    /// <summary>The thumbnail that takes something off, where there is one.</summary>
    public static readonly ThumbnailIndex DISENGAGE_INDEX = new(0);

    // How the list behaves, as its scene file says

    [Authored] public BaseScrollRectController? scrollRectScript;

    /// <summary>It begins with a thumbnail that takes off what is worn.</summary>
    [Authored] public bool isUseDisengage = false;

    /// <summary>A second tap takes a pick back.</summary>
    [Authored] public bool isSwitchSelectOnOff = false;

    /// <summary>One pick too many drops the oldest.</summary>
    [Authored] public bool isCycleSelect = true;

    /// <summary>Once all picks are made, the others are grey.</summary>
    [Authored] public bool isExcessSelectDisable = false;

    /// <summary>Grey ones can be picked all the same.</summary>
    [Authored] public bool isDisableModeIsIntaractable = false;

    [Authored] public int maxSelectableNum = 1;

    /// <summary>The tap that ends a long press picks nothing.</summary>
    [Authored] public bool SkipClickOnLongPress = true;

    [Authored] public BaseImgButtonCallbackEvent? sortOrderButton, sortTypeButton, narrowDownButton;
    [Authored(Optional = true, Plays = "Up Down")] public Animator? sortOrderAnimator;
    [Authored] public GwBaseTextBoxScript? sortTypeText, narrowDownText;
    [Authored] public BaseTextBox? choiceCurrentNumText, choiceMaxNumText;

    /// <summary>Shown when the filter lets nothing through; its button lifts the filter.</summary>
    [Authored] public SceneObject? nothingFound;

    [Authored] public BaseImgButtonCallbackEvent? showAllButton;

    // What it shows

    /// <summary>One for each thumbnail.</summary>
    readonly List<ThumbnailMapParam> thumbnailMap = [];

    /// <summary>Which thumbnail stands at each place of the scroll list.</summary>
    readonly List<ThumbnailIndex> scrollRectIndexToThumbnailIndexMap = [];

    readonly Dictionary<int, ThumbnailIndex> commonUIDToThumbnailIndexMap = [];
    readonly HashSet<ThumbnailIndex> borrowedThumbnailIndexSet = [];
    readonly THUMBNAIL_APPEND invalidThumbnailAppend = new();

    /// <summary>All there are, and those that the filter lets through, sorted.</summary>
    List<COMMON_INFO> originalCommonInfoList = [], usingCommonInfoList = [];

    ImagePoolType imagePoolType;
    Action<THUMBNAIL_APPEND>? onSetupThumbnailAppen;

    int ThumbnailNum => usingCommonInfoList.Count + Extra;
    int Extra => isUseDisengage ? 1 : 0;

    /// <summary>A cell was filled or painted anew; it stops showing its thumbnail.</summary>
    public DelegateLoadThumnail? onLoadThumbnail { get; set; }
    public DelegateLoadThumnail? onUnLoadThumbnail { get; set; }

    /// <summary>A tap changed the picks.</summary>
    public DelegateOnClickThumnail? onClickThumnail { get; set; }
    public DelegateOnClickThumnail? onLongPressThumnail { get; set; }

    /// <summary>Order, sorting or filter were chosen.</summary>
    public Action? onChangedAnySort { get; set; }

    public int ThumbnailAllNum => thumbnailMap.Count;

    /// <summary>What the list keeps of a thumbnail.</summary>
    public sealed class ThumbnailMapParam
    {
        public THUMBNAIL_APPEND append { get; } = new();

        /// <summary>The name of its picture.</summary>
        public string spriteAssetName { get; internal set; } = "";

        /// <summary>The cell that shows it, while it is in sight.</summary>
        public ThumbnailGroupController? controller { get; internal set; }
    }

    // What a list of its own kind says

    /// <summary>A number that no other record of the list has; 0 for none.</summary>
    public abstract int GetCommonUID(COMMON_INFO? info);

    /// <summary>The picture of a thumbnail; empty for none.</summary>
    protected abstract string GetCommonThumbnailImageAssetName(THUMBNAIL_APPEND append);

    /// <summary>Sets the marks of a thumbnail from its record.</summary>
    protected abstract void OnSetupThumbnailAppend(THUMBNAIL_APPEND append);

    /// <summary>Sorts in place, the way that is shown as ascending.</summary>
    protected abstract void OnExecSortCommonList(List<COMMON_INFO> list, SortType type);

    /// <summary>Takes out what one of the filters keeps back.</summary>
    protected abstract void OnExecFilterCommonList(List<COMMON_INFO> list, IReadOnlyCollection<SortFilterType> filters);

    protected virtual void OnLoadThumnail(ThumbnailIndex index, ThumbnailGroupController controller) { }
    protected virtual void OnUnLoadThumnail(ThumbnailIndex index, ThumbnailGroupController controller) { }
    protected virtual void OnClick(ThumbnailIndex index, bool isSelect, ThumbnailGroupController controller) { }
    protected virtual void OnLongPress(ThumbnailIndex index, ThumbnailGroupController controller) { }

    // From opening to closing

    public virtual void Initialize(IReadOnlyList<COMMON_INFO>? list, SortUIController.SortSceneType sortScene, SortOrderType order,
        SortType sort, IEnumerable<SortFilterType>? filters, ImagePoolType pool, Action<THUMBNAIL_APPEND>? setup = null) =>
        Initialize(list, sortScene, NarrowDownUIController.SceneType.Default, order, sort, filters, pool, setup);

    /// <param name="list">What can be picked. The list keeps a copy: its thumbnails keep their records until the next call.</param>
    /// <param name="sortScene">By what it can be sorted.</param>
    /// <param name="filterScene">What it can be narrowed down to.</param>
    /// <param name="order">Which end comes first.</param>
    /// <param name="sort">By age, if this isn't offered.</param>
    /// <param name="filters">Those that aren't offered are left out.</param>
    /// <param name="pool">Where the pictures come from.</param>
    /// <param name="setup">The screen's own marks for each thumbnail.</param>
    public virtual void Initialize(IReadOnlyList<COMMON_INFO>? list, SortUIController.SortSceneType sortScene,
        NarrowDownUIController.SceneType filterScene, SortOrderType order, SortType sort, IEnumerable<SortFilterType>? filters,
        ImagePoolType pool, Action<THUMBNAIL_APPEND>? setup = null)
    {
        selectThumbnailIndexList.Clear();
        originalCommonInfoList = [.. list ?? []];
        onSetupThumbnailAppen = setup;
        imagePoolType = pool;
        scrollRectScript?.ThumnailDestroy(); // while the maps are still those of its cells
        thumbnailMap.Clear();
        for (int i = originalCommonInfoList.Count + Extra; i > 0; i--)
            thumbnailMap.Add(new());
        sortSceneType = sortScene;
        filterSceneType = filterScene;
        sortOrder = order;
        sortType = SortUIController.IsConstainButton(sortScene, sort) ? sort : SortType.Obtain;
        sortFilterSet.Clear();
        sortFilterSet.UnionWith((filters ?? []).Where(type => NarrowDownUIController.IsConstainButton(filterScene, type)));
        Arrange();
        SetupScrollRectScript();
        SetupThumbnailAppendMap();
        UpdateSortOrder();
        UpdateSortTypeText();
        UpdateNarrowDownText();
        UpdateChoiceNumText();
        SetupButtonEvent();
    }

    public virtual void Destroy()
    {
        scrollRectScript?.ThumnailDestroy();
        sortType = SortType.None;
        sortOrder = SortOrderType.Ascending;
        originalCommonInfoList = [];
        usingCommonInfoList = [];
        sortFilterSet.Clear();
        selectThumbnailIndexList.Clear();
        borrowedThumbnailIndexSet.Clear();
        thumbnailMap.Clear();
        scrollRectIndexToThumbnailIndexMap.Clear();
        commonUIDToThumbnailIndexMap.Clear();
        onLoadThumbnail = null;
        onUnLoadThumbnail = null;
        onClickThumnail = null;
        onChangedAnySort = null;
        ClearButtonEvent();
    }

    // Records and thumbnails

    public COMMON_INFO? GetCommonInfo(CommonIndex index) =>
        index >= 0 && index < originalCommonInfoList.Count ? originalCommonInfoList[index] : null;

    public COMMON_INFO? GetCommonInfo(ThumbnailIndex index) => GetCommonInfo(GetThumbnailAppend(index).commonIndex);

    public ThumbnailMapParam? GetThumbnailMapParam(ThumbnailIndex index) =>
        index >= 0 && index < thumbnailMap.Count ? thumbnailMap[index] : null;

    /// <summary>An empty one for a thumbnail that doesn't exist.</summary>
    public THUMBNAIL_APPEND GetThumbnailAppend(ThumbnailIndex index) => GetThumbnailMapParam(index)?.append ?? invalidThumbnailAppend;

    /// <summary>None while it is out of sight.</summary>
    public ThumbnailGroupController? GetThumbnailController(ThumbnailIndex index) => GetThumbnailMapParam(index)?.controller;

    /// <summary>Those that have a cell.</summary>
    public IReadOnlySet<ThumbnailIndex> GetBorrowedThumbnailIndexSet() => borrowedThumbnailIndexSet;

    public int FindCommonUidFromThumbnailIndex(ThumbnailIndex index) => GetCommonUID(GetCommonInfo(index));

    public ThumbnailIndex FindThumbnailIndexFromCommonUid(int uid) =>
        commonUIDToThumbnailIndexMap.GetValueOrDefault(uid, ThumbnailIndex.INVALID);

    public bool IsDisengageThumbnail(ThumbnailIndex index) => isUseDisengage && index == DISENGAGE_INDEX;

    public bool IsCommonThumbnail(ThumbnailIndex index) => !IsDisengageThumbnail(index);

    /// <summary>The filter keeps it back.</summary>
    public bool IsHideInCurrentThumbnailList(ThumbnailIndex index) => !scrollRectIndexToThumbnailIndexMap.Contains(index);

    /// <summary>Reads all records anew: marks, pictures, and where each thumbnail stands.</summary>
    public void SetupThumbnailAppendMap()
    {
        UpdateThumbnailAppendMap();
        commonUIDToThumbnailIndexMap.Clear();
        for (var index = new ThumbnailIndex(0); index < thumbnailMap.Count; index++)
            if (FindCommonUidFromThumbnailIndex(index) is var uid and not INVALID_UID)
                commonUIDToThumbnailIndexMap.TryAdd(uid, index);
        PlaceThumbnails();
    }

    /// <summary>Sets all marks anew. What is in sight shows them after <see cref="RePaint"/>.</summary>
    public void UpdateThumbnailAppendMap()
    {
        for (var index = new ThumbnailIndex(0); index < thumbnailMap.Count; index++)
            SetupThumbnailAppend(index);
    }

    public void SetupThumbnailAppend(ThumbnailIndex index)
    {
        if (GetThumbnailMapParam(index) is not { append: var append } param)
            return;
        append.Reset();
        append.thumbnailIndex = index;
        append.isDisengage = IsDisengageThumbnail(index);
        append.isCommon = !append.isDisengage;
        append.commonIndex = append.isCommon ? new(index - Extra) : CommonIndex.INVALID;
        OnSetupThumbnailAppend(append);
        onSetupThumbnailAppen?.Invoke(append);
        param.spriteAssetName = GetCommonThumbnailImageAssetName(append);
    }

    /// <summary>The last comes first when the order is a descending one; what takes off stays in front.</summary>
    void PlaceThumbnails()
    {
        scrollRectIndexToThumbnailIndexMap.Clear();
        if (isUseDisengage)
            scrollRectIndexToThumbnailIndexMap.Add(DISENGAGE_INDEX);
        foreach (var info in sortOrder == SortOrderType.Descending ? Enumerable.Reverse(usingCommonInfoList) : usingCommonInfoList)
            scrollRectIndexToThumbnailIndexMap.Add(FindThumbnailIndexFromCommonUid(GetCommonUID(info)));
    }
}
