using System.Collections;
using GwSystem.GwUI;
using GwSystem.GwUtil;

namespace Qov;

/// <summary>Everything the player can go back from, newest on top, and who keeps the back key from doing so.</summary>
public class HistoryManager : BaseSingleton<HistoryManager>
{
    /// <summary>The back key was pressed.</summary>
    /// <param name="doHistoryBack">False when a lock or an empty history left the press to whoever listens.</param>
    public sealed class HistoryManagerEvent(bool doHistoryBack) : CommonUIManager.EventParameter(UIEventType.BackKey)
    {
        public bool doHistoryBack { get; } = doHistoryBack;
    }

    const int framesUntilRelease = 10;

    static readonly NamedLocks backKeyLockList = new("back key");

    /// <summary>Whether a request runs.</summary>
    public static Func<bool>? IsConnecting { get; set; }

    public Stack<HistoryData> historyDataList { get; set; } = [];

    public static bool IsLockBackKey => backKeyLockList.IsHeld;

    public static bool EnableBackKey => !IsLockBackKey;

    public static void LockBackKey(string name) => backKeyLockList.Take(name);

    public static void ReleaseBackKey(string name) => backKeyLockList.Release(name);

    /// <summary>An empty history and no lock.</summary>
    public static void Clear() => Instance.Init();

    public override void Init()
    {
        historyDataList = [];
        backKeyLockList.Clear();
    }

    /// <summary>Remembers a step. A screen comes in place of the windows on top.</summary>
    public void AddHistoryData(HistoryData data)
    {
        if (data.historyType == HistoryData.HistoryType.None)
            return;
        if (data.historyType == HistoryData.HistoryType.Scene)
            ForgetWindows();
        if (!historyDataList.TryPeek(out var latest) || !latest.Equals(data))
            historyDataList.Push(data);
    }

    /// <summary>Their screen has gone, also when the next one isn't remembered: back must not close that in their place.</summary>
    public void ForgetWindows()
    {
        while (historyDataList.TryPeek(out var top) && top.historyType != HistoryData.HistoryType.Scene)
            historyDataList.Pop();
    }

    /// <summary>Makes back lead to this screen.</summary>
    public void AddDummyHistory(ScneType sceneType, LoadUIController.LoadType loadType) =>
        AddHistoryData(new SceneHistoryData(new SceneChangeOption { sceneType = sceneType, loadType = loadType },
            HistoryData.HistoryType.Scene, loadType));

    public void RemoveLatestHistory() => historyDataList.TryPop(out _);

    public void ClearAllHistory() => historyDataList.Clear();

    /// <summary>Goes back one step; false when there is none.</summary>
    public bool ExecBack()
    {
        if (!historyDataList.TryPeek(out var left))
            return false;
        if (left.historyType == HistoryData.HistoryType.Scene)
        {
            historyDataList.Pop();
            if (historyDataList.TryPeek(out var before))
                before.RunHistory(left.loadType);
            else
                LoadingManager.Instance.StartLoad(ScneType.Mypage, LoadUIController.LoadType.Normal);
        }
        else if (left.historyType == HistoryData.HistoryType.Window)
        {
            historyDataList.Pop();
            left.RunBack();
            CommonUIManager.Instance.StartStepRoutine(ReleaseTouch());
        }
        return true;
    }

    /// <summary>The press is dropped while screens change, a request runs or a touch lock is held.</summary>
    public override void OnFrame()
    {
        bool rests = UIManager.ButtonTouchLock || LoadingManager.Instance.IsLoading || IsConnecting?.Invoke() == true;
        if (!TouchManager.Instance.BackButtonDown || rests || ButtonKey.Press(Key.Back))
            return;
        CommonUIManager.Instance.PushEvent(new HistoryManagerEvent(EnableBackKey && ExecBack()));
    }

    static IEnumerator ReleaseTouch()
    {
        yield return Wait.Frames(framesUntilRelease);
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }
}
