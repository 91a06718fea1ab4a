/*
 * Shows one of several views on loading as a page of text: log lines, bundles or their assets,
 * tasks, or version files. OnFrame makes the window when a view is first chosen and rewrites its
 * text at intervals, or on the next frame after the wheel has turned. CreateText takes the view's
 * lines from Lines, keeps those with the search text, clamps the scroll position and cuts out one
 * page. The filters, search texts and chosen bundle are plain state that takes effect at the next
 * rewrite.
 */
using System.Numerics;
using GwSystem.GwIO;
using static Qov.DebugButtonController;

namespace Qov;

/// <summary>The developers' window on what is loaded. It is there as long as it has something to show; the wheel scrolls it.</summary>
public partial class LoadLogUIController : Component, IWheel
{
    public const int filterNum = 4, screenX = 220, screenY = 0, limitItemNum = 20;
    public const float AssteBundleFontSize = 20, AssetBundleButtonSizeW = AssteBundleFontSize * 18, AssetBundleButtonSizeH =
        AssteBundleFontSize * 2;
    public const string wait_string = "書き込み中";

    const double SecondsBetweenLooks = 0.5;

    static readonly string[] filterStr = ["INFO", "WARNING", "ERROR", "ASSERT"];
    /// <summary>
    /// Volatile, so that a change made on one thread is seen by another that builds the title.
    /// </summary>
    static volatile bool isRunnning;

    /// <summary>
    /// Goes by the same index as filterStr, so both need filterNum entries.
    /// </summary>
    readonly bool[] filter = [true, true, true, true];
    Text? window;
    double nextLook;

    /// <summary>A file of the server's list, and its size.</summary>
    public readonly record struct Param(string path, ulong size)
    {
        public override string ToString() => $"{path}  {size:N0}";
    }

    /// <summary>The write job is at work.</summary>
    public static bool IsRunning { get => isRunnning; set => isRunnning = value; }

    public LoadLogType LogType { get; set; }

    /// <summary>Y is the first line that shows.</summary>
    public Vector2 ScrollPosition { get; set; }

    /// <summary>Only lines with this text are shown.</summary>
    public string findstr { get; set; } = "";

    /// <summary>The same for the lists of files.</summary>
    public string findstr_vcs { get; set; } = "";

    /// <summary>The archive whose assets the bind list shows; empty for the archives themselves.</summary>
    public string selectBundleName { get; set; } = "";

    public static int GetFilterNum() => filterNum;

    /// <summary>
    /// An index outside 0 to 3 is ignored here; GetFilter answers it with false and GetFilterString
    /// with an empty text.
    /// </summary>
    public void SetFilter(int index, bool on)
    {
        if (index is >= 0 and < filterNum)
            filter[index] = on;
    }

    public bool GetFilter(int index) => index is >= 0 and < filterNum && filter[index];

    public static string GetFilterString(int index) => index is >= 0 and < filterNum ? filterStr[index] : "";

    // Its drawing

    protected override void OnFrame()
    {
        // None and Max only bound the views; either of them hides the window.
        bool isShown = LogType is > LoadLogType.None and < LoadLogType.Max;
        if (isShown)
            window ??= CreateWindow();
        // The parent is the dark back, so that it goes and comes together with the text. Before
        // the first view there is no window, and nothing happens.
        window?.Object.Parent!.Active = isShown;
        // Each rewrite gathers, sorts and filters the whole list again, so it is held to one in
        // half a second.
        if (!isShown || Clock.RealTime < nextLook)
            return;
        nextLook = Clock.RealTime + SecondsBetweenLooks;
        window!.Value = CreateText();
    }

    void IWheel.OnWheel(Vector2 steps)
    {
        // Three lines a step, and a positive step goes towards the top. The value may leave the
        // list here, as CreateText clamps it before use. Clearing nextLook lets the next frame
        // that shows the window redraw at once.
        ScrollPosition -= new Vector2(0, steps.Y * 3);
        nextLook = 0;
    }

    /// <summary>A line on what it is, and those that are in view.</summary>
    public string CreateText()
    {
        string find = LogType is LoadLogType.LocalVersionInfo or LoadLogType.ServerVersionInfo ? findstr_vcs : findstr;
        // Every line contains the empty text, so an empty search keeps them all.
        string[] lines = [.. Lines().Where(line => line.Contains(find, StringComparison.OrdinalIgnoreCase))];
        // With 50 lines the first can be 0 to 30, with 12 only 0. The clamped value is written
        // back, or turning the wheel past the end would pile up steps that had to be undone before
        // the page moved again.
        int first = (int)Math.Clamp(ScrollPosition.Y, 0, Math.Max(0, lines.Length - limitItemNum));
        ScrollPosition = ScrollPosition with { Y = first };
        // Counted from 1 for the reader: first 30 of 50 lines gives 31-50, and an empty list gives
        // 0-0.
        int from = Math.Min(first + 1, lines.Length), to = Math.Min(first + limitItemNum, lines.Length);
        string title = $"{LogType} {selectBundleName} {from}-{to} / {lines.Length} {(IsRunning ? wait_string : "")}";
        return string.Join('\n', lines.Skip(first).Take(limitItemNum).Prepend(title));
    }

    IEnumerable<string> Lines()
    {
        var (resources, versions) = (ResourceManager.Instance, AssetVersionManager.Instance);
        // The BindList case with the empty name must stand before the plain one, which would
        // otherwise take both. Line breaks within a log entry become blanks, since the page counts
        // an entry as one line.
        return LogType switch
        {
            LoadLogType.LoadLog => Log.Recent.Reverse().Where(line => GetFilter(FilterOf(line.Level)))
                .Select(static line => $"{filterStr[FilterOf(line.Level)]} {line.Text.ReplaceLineEndings(" ")}"),
            LoadLogType.BindList when selectBundleName == "" => resources.GetBundleNames().Order(),
            LoadLogType.BindList => resources.GetAllAssetNameInBundle(selectBundleName)
                .Select(asset => (resources.IsResources(selectBundleName, asset) ? "+ " : "- ") + asset),
            LoadLogType.TaskList => resources.GetTaskNames(),
            LoadLogType.LocalVersionInfo => Files(versions.GetLocalFileList()),
            LoadLogType.ServerVersionInfo => Files(versions.GetServerFileList()),
            _ => [],
        };

        IEnumerable<string> Files(List<string> names) =>
            names.Order().Select(name => new Param(name, (ulong)versions.GetServerFileSize(name)).ToString());
    }

    /// <summary>
    /// Info and whatever lies below it share index 0, and the levels above count up from there. One
    /// more than three above Info has no filter, so GetFilter hides it.
    /// </summary>
    static int FilterOf(LogLevel level) => Math.Max(0, level - LogLevel.Info);

    Text CreateWindow()
    {
        var back = new SceneObject("load log", Object);
        back.Add<Canvas>().Order = (int)CanvasLayerType.DebugUI;
        var area = back.NeedArea();
        area.Place(new Hang(new Vector2(0, 1), new Vector2(screenX, screenY)), 1040, 620);
        area.Padding = new Vector2(16, 8);
        area.Clips = true;
        back.Add<Image>().Color = Color.Black.WithAlpha(0.8f);
        var text = new SceneObject("lines", back).Add<Text>();
        // The back's size less its padding on both sides: 1040 - 2 * 16 = 1008 and 620 - 2 * 8 =
        // 604. Change them together.
        text.Object.Area!.Place(new Hang(new Vector2(0, 1), new Vector2(16, 8)), 1008, 604);
        text.Align = TextAlign.Left;
        text.Lines = Align.Start;
        text.FontSize = AssteBundleFontSize;
        text.Shrinks = false;
        text.HasTags = false;
        text.TakesTouches = false;
        text.Wraps = false; // a line too long is cut, or the last ones would have no room
        return text;
    }
}
