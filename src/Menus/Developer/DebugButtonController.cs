using GwSystem.GwDebug;
using GwSystem.GwUtil;

namespace Qov;

/// <summary>F10: the developers' tools over the game, one after another. What is too long for the window scrolls by the wheel.</summary>
public sealed partial class DebugButtonController : DeveloperList
{
    /// <summary>What the load-log window shows.</summary>
    public enum LoadLogType { None, LoadLog, BindList, TaskList, LocalVersionInfo, ServerVersionInfo, Max }

    /// <summary>After these come the views of the load log.</summary>
    readonly (string Name, Func<string> Show)[] categoryList;

    FrameCounter frames = null!;
    GwTerminalProfiler memory = null!;
    LoadLogUIController loadLog = null!;
    int categoryIdx;

    public DebugButtonController() => categoryList =
    [
        ("Game", () => $"{GameSceneSetManager.Instance.CurrentSceneType}\n{frames}"),
        ("Memory", () => memory.GetMemoryInfo()),
        ("History", static () => string.Join('\n', HistoryManager.Instance.historyDataList)),
        ("ClanTcp", static () => Socket.SocketManager.Instance.socket is var socket && socket.connected
            ? $"connected, attempt {socket.Line}" : $"no line after {socket.Line} attempts"),
    ];

    protected override Key Key => Key.F10;

    protected override IEnumerable<string> Lines =>
        categoryIdx < categoryList.Length ? [categoryList[categoryIdx].Name, categoryList[categoryIdx].Show()] : [$"{loadLog.LogType}"];

    protected override void OnCreate()
    {
        frames = Object.Add<FrameCounter>();
        memory = Object.Add<GwTerminalProfiler>();
        loadLog = Object.Add<LoadLogUIController>();
    }

    protected override bool TurnPage()
    {
        categoryIdx = (categoryIdx + 1) % (categoryList.Length + (int)LoadLogType.Max - 1);
        loadLog.LogType = (LoadLogType)Math.Max(0, categoryIdx - categoryList.Length + 1);
        return categoryIdx > 0;
    }
}
