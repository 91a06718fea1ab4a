using System.Numerics;

namespace Qov;

public partial class DebugButtonController
{
    /// <summary>What the load-log window shows.</summary>
    public enum LoadLogType { None, LoadLog, BindList, TaskList, LocalVersionInfo, ServerVersionInfo, Max }
}

/// <summary>The state of the developers' load-log window; their menu draws it.</summary>
public partial class LoadLogUIController : Component
{
    public const int filterNum = 4, screenX = 220, screenY = 0, limitItemNum = 20;
    public const float AssteBundleFontSize = 20, AssetBundleButtonSizeW = AssteBundleFontSize * 18, AssetBundleButtonSizeH = AssteBundleFontSize * 2;
    public const string wait_string = "書き込み中";

    static readonly string[] filterStr = ["INFO", "WARNING", "ERROR", "ASSERT"];
    static volatile bool isRunnning;

    readonly bool[] filter = [true, true, true, true];

    /// <summary>A file that was loaded, and its size.</summary>
    public readonly record struct Param(string path, ulong size);

    /// <summary>The write job is at work.</summary>
    public static bool IsRunning { get => isRunnning; set => isRunnning = value; }

    public DebugButtonController.LoadLogType LogType { get; set; }

    public Vector2 ScrollPosition { get; set; }

    public static int GetFilterNum() => filterNum;

    public void SetFilter(int index, bool on)
    {
        if (index is >= 0 and < filterNum)
            filter[index] = on;
    }

    public bool GetFilter(int index) => index is >= 0 and < filterNum && filter[index];

    public static string GetFilterString(int index) => index is >= 0 and < filterNum ? filterStr[index] : "";
}
