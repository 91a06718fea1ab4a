using System.Numerics;

namespace GwSystem.GwUI;

/// <summary>
/// A list of any length as a grid of cells that scrolls up and down. Only the lines around the visible ones have cells; these
/// are filled by the list's owner, for an index at a time, and used again for others.
/// </summary>
public partial class BaseScrollRectController : Component
{
    /// <summary>The cell that all others are copied from; the first child of what scrolls, unless given.</summary>
    [Authored(Optional = true)] public SceneObject? thumnailBase;

    /// <summary>How many lines have cells.</summary>
    [Authored] public int cacheThumnailLineNum = 0;

    /// <summary>Columns.</summary>
    [Authored] public int thumnailHorizontalNum = 0;

    [Authored] public Vector2 thumnailCellSize = default;

    /// <summary>While it scrolls faster than this, no cell is filled.</summary>
    [Authored] public float loadThumnailStartScrollVelocity = 2000;

    /// <summary>Marks the entry that was tapped last.</summary>
    [Authored(Optional = true)] public SceneObject? cursorImage;

    /// <summary>Stops at whole lines.</summary>
    [Authored] public bool useSnap = false;

    [Authored] public float snapVelocity = 0;

    /// <summary>A tap takes the shared touch lock.</summary>
    [Authored] public bool UseOnClickAutoLock = false;

    /// <summary>Seconds after <see cref="Init"/> in which nothing is filled yet.</summary>
    [Authored] public float updateStartWaitTimeSec = 0;

    readonly Timer updateStartWaitTimer = new(TimeMode.SystemTime);
    readonly ObjectPoolManager<SceneObject> thumnailPool = new();
    readonly Dictionary<SceneObject, ThumnailController> thumnailTable = [];
    readonly List<int> useThumnailList = [];
    ThumnailInfo[] thumnailMap = [];
    SceneObject? content;
    int cachedStartLine = -1, cachedEndLine = -1;

    struct ThumnailInfo
    {
        public SceneObject? thumnail;
        public int setLine;

        /// <summary>It shows its entry.</summary>
        public bool ready;

        public readonly bool Invalid => !thumnail.Exists();
    }

    public GwBaseScrollRectScript? scrollRect { get; set; }

    /// <summary>The entry that was tapped or focused last; an index, not a line.</summary>
    public int clickedLineIdx { get; set; }

    /// <summary>Fills a cell for an index.</summary>
    public Action<SceneObject, int>? loadThumnail { get; set; }

    /// <summary>The cell stops showing that index.</summary>
    public Action<SceneObject, int>? unloadThumnail { get; set; }

    public Action<SceneObject, int>? onClickThumnail { get; set; }
    public Action<SceneObject, int>? onLongPressed { get; set; }

    /// <summary>The list has come to rest at this line.</summary>
    public event Action<int>? onSnapEvent;

    float CellHeight => thumnailCellSize.Y;
    float ViewHeight => Object.NeedArea().Size.Y;
    float ScrollRange => (content?.Area?.Size.Y ?? 0) - ViewHeight;

    int LineOf(int index) => thumnailHorizontalNum > 0 ? index / thumnailHorizontalNum : 0;
    int LineCount(int entries) => thumnailHorizontalNum > 0 ? (entries + thumnailHorizontalNum - 1) / thumnailHorizontalNum : 0;

    // What its owner calls

    /// <summary>Lays the list out for so many entries, from the top. Cells come with the next frames.</summary>
    public void Init(int thumnailSumNum)
    {
        cachedStartLine = -1;
        cachedEndLine = -1;
        clickedLineIdx = 0;
        scrollRect = Get<GwBaseScrollRectScript>();
        ThumnailDestroy();
        thumnailTable.Clear();
        thumnailMap = new ThumnailInfo[Math.Max(0, thumnailSumNum)];
        content = scrollRect?.Content;
        thumnailBase ??= content?.Children.FirstOrDefault(item => item != cursorImage);
        if (scrollRect is null || content is null || thumnailBase is not { } template)
            return;
        template.Active = false;
        thumnailPool.Init(0, NotEnoughMode.AutoIncreate, () => template.Copy(content), onCreate: CreateObjectCallback,
            onReturn: static cell => cell.Active = false);

        // Entries count from the content's upper left corner.
        var area = content.NeedArea();
        area.AnchorMin = new Vector2(0, 1);
        area.AnchorMax = Vector2.One;
        area.Hold = new Vector2(0.5f, 1);
        area.Pivot = new Vector2(0, 1);
        SetContentHeight();
        scrollRect.VerticalPosition = 1;
        scrollRect.Velocity = Vector2.Zero;
        PutCursorOnTop();
        if (cursorImage is not null)
            PutInGrid(cursorImage, 0, 0);
        updateStartWaitTimer.SetTimer(updateStartWaitTimeSec);
    }

    /// <summary>Makes the list longer; what is shown stays.</summary>
    public void IncreaseSumLine(int thumnailSumNum)
    {
        if (thumnailSumNum <= thumnailMap.Length)
            return;
        cachedStartLine = -1;
        cachedEndLine = -1;
        Array.Resize(ref thumnailMap, thumnailSumNum);
        SetContentHeight();
        PutCursorOnTop();
    }

    /// <summary>Fills all cells again.</summary>
    public void RePaint() => ChangeListElement(null);

    /// <summary>Empties all cells, lets the owner change its data, and fills them again.</summary>
    public void ChangeListElement(Action? change)
    {
        foreach (int index in useThumnailList)
        {
            thumnailMap[index].ready = false;
            Unload(index);
        }
        change?.Invoke();
        UpdateThumnail();
    }

    public void ThumnailDestroy()
    {
        foreach (int index in useThumnailList)
            Unload(index);
        useThumnailList.Clear();
        thumnailPool.Close();
    }

    /// <summary>Scrolls an entry's line to the top and marks the entry.</summary>
    public void FocusThumbnail(int listIndex)
    {
        if (scrollRect is null || listIndex < 0 || listIndex >= thumnailMap.Length)
            return;
        ScrollToLine(LineOf(listIndex));
        Mark(listIndex);
    }

    /// <summary>Brings back a place that was kept.</summary>
    public void Focus(float verticalNormalizedPosition, int clickedLineIdx)
    {
        if (scrollRect is null)
            return;
        scrollRect.VerticalPosition = Math.Clamp(verticalNormalizedPosition, 0, 1);
        if (thumnailMap.Length > 0)
            Mark(Math.Clamp(clickedLineIdx, 0, thumnailMap.Length - 1));
    }

    void Mark(int listIndex)
    {
        clickedLineIdx = listIndex;
        OnFrame();
        MoveCursor();
    }

    // Each frame

    protected override void OnFrame()
    {
        if (scrollRect is null || updateStartWaitTimer.IsRunning())
            return;
        float velocity = MathF.Abs(scrollRect.Velocity.Y);
        if (useSnap && scrollRect.snapReady && velocity <= snapVelocity)
            Snap();
        if (velocity > loadThumnailStartScrollVelocity)
            return;
        var (first, last) = GetShowLine();
        if (UpdateCachedLine(first, last))
            UpdateContentSettings();
        UpdateThumnail();
    }

    float Offset => ScrollRange * (1 - scrollRect!.VerticalPosition);

    void Snap()
    {
        int line = CellHeight == 0 ? 0 : (int)(Offset / CellHeight + 0.5f);
        ScrollToLine(line);
        scrollRect!.snapReady = false;
        onSnapEvent?.Invoke(line);
    }

    void ScrollToLine(int line)
    {
        scrollRect!.VerticalPosition = ScrollRange > 0 ? Math.Clamp(1 - CellHeight * line / ScrollRange, 0, 1) : 1;
        scrollRect.Velocity = scrollRect.Velocity with { Y = 0 };
    }

    /// <summary>The first and last line of which anything can be seen.</summary>
    (int first, int last) GetShowLine()
    {
        float h = CellHeight, view = ViewHeight, offset = Offset;
        if (h == 0)
            return (0, LineCount(thumnailMap.Length) - 1);
        int first = (int)(offset / h);
        int extra = (int)(view / h - 1) + (view % h != 0 ? 1 : 0);
        return (first, first + extra + (h * (extra + 1) - view < (int)(offset % h) ? 1 : 0));
    }

    /// <summary>
    /// Moves the window of lines that have cells, if a visible line lies outside it. It keeps its size at both ends of the list.
    /// </summary>
    bool UpdateCachedLine(int first, int last)
    {
        if (first >= cachedStartLine && last <= cachedEndLine)
            return false;
        int spare = cacheThumnailLineNum - (last - first + 1), before = Math.Max(0, spare / 2), after = Math.Max(0, spare - before);
        cachedStartLine = first - before;
        cachedEndLine = last + after;
        int lastLine = LineCount(thumnailMap.Length) - 1;
        if (cachedStartLine < 0)
        {
            if (cachedEndLine < lastLine)
                cachedEndLine -= cachedStartLine;
        }
        else if (cachedStartLine > 0 && cachedEndLine > lastLine)
            cachedStartLine += lastLine - cachedEndLine;
        return true;
    }

    /// <summary>Takes back the cells outside the window, and places cells for the lines that are new in it.</summary>
    void UpdateContentSettings()
    {
        int kept = 0;
        for (int i = 0; i < useThumnailList.Count; i++)
        {
            int index = useThumnailList[i];
            if (thumnailMap[index].setLine >= cachedStartLine && thumnailMap[index].setLine <= cachedEndLine)
            {
                useThumnailList[kept++] = index;
                continue;
            }
            Unload(index);
            if (thumnailMap[index].thumnail is { } cell)
                thumnailPool.ReturnObject(cell);
            thumnailMap[index] = default;
        }
        useThumnailList.RemoveRange(kept, useThumnailList.Count - kept);

        int end = Math.Min((cachedEndLine + 1) * thumnailHorizontalNum, thumnailMap.Length);
        for (int index = Math.Max(0, cachedStartLine * thumnailHorizontalNum); index < end; index++)
        {
            if (!thumnailMap[index].Invalid || thumnailPool.BorrowObject() is not { } cell)
                continue;
            int line = LineOf(index);
            PutInGrid(cell, index % thumnailHorizontalNum, line);
            thumnailMap[index] = new ThumnailInfo { thumnail = cell, setLine = line };
            useThumnailList.Add(index);
            thumnailTable.GetValueOrDefault(cell)?.SetIndex(index);
        }
    }

    void UpdateThumnail()
    {
        for (int i = 0; i < useThumnailList.Count; i++)
        {
            int index = useThumnailList[i];
            if (thumnailMap[index] is not { ready: false, thumnail: { IsDestroyed: false } cell })
                continue;
            cell.Active = true;
            loadThumnail?.Invoke(cell, index);
            thumnailMap[index].ready = true;
        }
    }

    void Unload(int index)
    {
        if (thumnailMap[index].thumnail is { } cell)
            unloadThumnail?.Invoke(cell, index);
    }

    // Cells

    void CreateObjectCallback(SceneObject cell)
    {
        cell.Active = false;
        if (cell.Get<ThumnailController>() is not { } controller)
            return;
        controller.onClick = OnClickThumnailCallback;
        controller.onLongPressed = OnLongPressedThumnailCallback;
        thumnailTable[cell] = controller;
    }

    void OnClickThumnailCallback(SceneObject thumnail, int listIdx)
    {
        if (UIManager.ButtonTouchLock)
            return;
        clickedLineIdx = listIdx;
        if (UseOnClickAutoLock)
            UIManager.LockButtonTouch(UIManager.DefaultLockName);
        MoveCursor();
        onClickThumnail?.Invoke(thumnail, listIdx);
    }

    void OnLongPressedThumnailCallback(SceneObject thumnail, int listIdx)
    {
        if (!UIManager.ButtonTouchLock)
            onLongPressed?.Invoke(thumnail, listIdx);
    }

    void MoveCursor()
    {
        if (cursorImage is not null && thumnailHorizontalNum > 0)
            PutInGrid(cursorImage, clickedLineIdx % thumnailHorizontalNum, LineOf(clickedLineIdx));
    }

    void PutCursorOnTop()
    {
        if (cursorImage is null || content is null)
            return;
        cursorImage.SetParent(content);
        cursorImage.SiblingIndex = content.Children.Count;
    }

    void SetContentHeight() => content?.Area?.SizeDelta = new Vector2(0, CellHeight * LineCount(thumnailMap.Length));

    /// <summary>Puts an object's upper left corner at that of a place in the grid. What fills its parent fills the place.</summary>
    void PutInGrid(SceneObject item, int column, int line)
    {
        var area = item.NeedArea();
        if (area.AnchorMin != area.AnchorMax)
            area.SizeDelta += (area.AnchorMax - area.AnchorMin) * thumnailCellSize;
        area.AnchorMin = area.AnchorMax = area.Hold = area.Pivot = new Vector2(0, 1);
        item.LocalPosition = new Vector3(thumnailCellSize.X * column, -(CellHeight * line), 0);
    }

    // Its life

    protected override void OnDestroyed() => ThumnailDestroy();

    protected override void OnAppPause(bool paused)
    {
        if (!paused && scrollRect is not null)
            scrollRect.VerticalPosition = Math.Clamp(scrollRect.VerticalPosition, 0, 1);
    }
}
