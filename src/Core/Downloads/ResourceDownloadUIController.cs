/*
 * Runs as a chain of coroutines that starts on the first frame: StartLoad picks the kind of
 * window, fetches keys and versions, and lists the missing files. If there are any, a window waits
 * for the player's choice, and Confirm leads on to the checks of size and storage, the needle game
 * and the download. The endings set the manager's result, through Leave once the game scene was
 * asked for, or through GoBack or Cancel before that. OnDestroyed fills in a cancel if none was
 * set.
 */
using System.Collections;
using GwSystem.GwHardware;
using GwSystem.GwIO;

namespace Qov;

/// <summary>
/// Fetches the archives that are missing on this device: tells how much that is, asks, and lets the player shoot the needle
/// while part after part comes in. Its outcome stands in <see cref="ResourceDownloadManager.result"/>.
/// </summary>
public partial class ResourceDownloadUIController : Component
{
    enum WindowType { TitleFirst, TitleSecond, Option }
    enum DownloadType { All, Small }

    const string LockName = "ResourceDownloadStart";
    const string MiniGameScene = "MiniGame2", MiniGameController = "MiniGame2Controller";
    const double SecondsBetweenCollections = 10;

    // The options' window
    [Authored] Animator mainWindow, confirmWindow;
    [Authored] BaseImgButtonCallbackEvent finalEnterButton, finalCanselButton;
    [Authored] BaseTextBox cautionText, dataSizeText;

    // After a new account
    [Authored] Animator firstMainWindow;
    [Authored] BaseImgButtonCallbackEvent firstSmallEnterButton, firstAllEnterButton;
    [Authored] BaseTextBox firstCautionText, firstSmallSataSizeText, firstAllDataSizeText;

    // At a later login
    [Authored] Animator secondMainWindow;
    [Authored] BaseImgButtonCallbackEvent secondEnterButton, secondCanselButton;
    [Authored] BaseTextBox secondCautionText, secondSmallSataSizeText;

    [Authored] string mySceneName;

    WindowType windowType = WindowType.Option;
    DownloadType downloadType;
    /// <summary>
    /// Largest first; filled once the versions are known, and the base of all sizes shown and files
    /// fetched.
    /// </summary>
    List<(string Name, long Size)> missing = [];

    static ResourceDownloadManager Manager => ResourceDownloadManager.Instance;

    protected override void OnFirstFrame() => this.Do(StartLoad());

    protected override void OnDestroyed()
    {
        // Undoes the lock and the sleep setting here too, since the screen may be destroyed in the
        // middle of a download.
        HistoryManager.ReleaseBackKey(LockName);
        HardwareSettings.ScreenSleep(false);
        if (Manager.result == ResourceDownloadManager.Result.Non)
            Manager.result = ResourceDownloadManager.Result.Cansel; // the back key takes the screen away without a word
    }

    /// <summary>
    /// The first arm that fits wins: outside a login it is the options' window, even if userCreate
    /// is set.
    /// </summary>
    void SetType() => (windowType, downloadType) = Manager switch
    {
        { mode: not ResourceDownloadManager.Mode.Login } => (WindowType.Option, DownloadType.All),
        { userCreate: true } => (WindowType.TitleFirst, DownloadType.All),
        _ => (WindowType.TitleSecond, DownloadType.Small),
    };

    IEnumerator StartLoad()
    {
        SetType();
        if (!SaveDataManager.Instance.LoadNonObfuscatedClearFlag())
        {
            yield return CacheClear.Run();
            // Saved after the clearing has run, so that one broken off midway is done again next
            // time.
            SaveDataManager.Instance.SaveNonObfuscatedClearFlag(true);
        }
        // A coroutine has no return value, so success comes back through the callback; each early
        // exit leaves this false and ends in an error.
        bool ready = false;
        yield return FetchVersions(() => ready = true);
        if (ready)
        {
            yield return DisplayMainWindow();
            yield break;
        }
        GoBack(ResourceDownloadManager.Result.Error);
    }

    /// <summary>
    /// The order matters: the keys from the server set up the cryptography and the version manager,
    /// which then loads the server's list. The callback comes after the last check, so its absence
    /// means failure.
    /// </summary>
    static IEnumerator FetchVersions(Action succeeded)
    {
        var keys = Api.Ask(new GetKeyRequest());
        yield return keys;
        if (!keys.IsOk)
            yield break;
        var (key, vector) = (keys.Param.assetkey, keys.Param.assetvector);
        if (!ResourceManager.Instance.InitCryptgraphy(key, vector))
            yield break;
        AssetVersionManager.Instance.Setup(ResourceManager.Instance.GetBasePath(), key, vector);
        bool error = false;
        yield return AssetVersionManager.Instance.LoadServerVersionData(() => error = true);
        if (error)
            yield break;
        var alive = Api.Ask(new HearbeatRequest());
        yield return alive;
        if (alive.IsOk && AssetVersionManager.Instance.IsValid)
            succeeded();
    }

    IEnumerator DisplayMainWindow()
    {
        var versions = AssetVersionManager.Instance;
        LoadUIManager.Instance.OpenConnectUI(LoadResidentUIController.ControllType.Normal);
        yield return versions.OnGetNoFilesLocally(windowType != WindowType.TitleSecond);
        // No list counts as an empty one, which leads to the ending without a download.
        missing = [.. (versions.DownloadFileList ?? []).Select(name => (name, versions.GetServerFileSize(name)))
            .OrderByDescending(static file => file.Item2)];
        LoadUIManager.Instance.CloseConnectUI(LoadResidentUIController.ControllType.Normal);
        if (SizeOf(DownloadType.All) == 0)
            ExecProcessDownloadNotNeed();
        else
            SetupUI();
    }

    /// <summary>
    /// The small choice narrows the list in the window after a new account. At a later login Small
    /// stands for the whole list, so the size shown there covers everything missing.
    /// </summary>
    IEnumerable<(string Name, long Size)> FilesOf(DownloadType type) =>
        type == DownloadType.Small && windowType == WindowType.TitleFirst
            ? missing.Where(static file => ResourceConst.IsSmallDownloadFileList(file.Name)) : missing;

    long SizeOf(DownloadType type) => FilesOf(type).Sum(static file => file.Size);

    void SetupUI()
    {
        switch (windowType)
        {
            case WindowType.TitleFirst:
                ShowSize(firstAllDataSizeText, DownloadType.All);
                ShowSize(firstSmallSataSizeText, DownloadType.Small);
                firstCautionText.SetTextLabel("date_download_11");
                this.On(firstAllEnterButton, () => Confirm(DownloadType.All));
                this.On(firstSmallEnterButton, () => Confirm(DownloadType.Small));
                firstMainWindow.SetTrigger("In");
                break;
            case WindowType.TitleSecond:
                ShowSize(secondSmallSataSizeText, DownloadType.Small);
                secondCautionText.SetTextLabel("download_check_02");
                this.On(secondEnterButton, () => Confirm(DownloadType.Small));
                this.On(secondCanselButton, Cancel);
                secondMainWindow.SetTrigger("In");
                break;
            case WindowType.Option:
                ShowSize(dataSizeText, DownloadType.All);
                cautionText.SetTextLabel("download_check_02");
                this.On(finalEnterButton, () =>
                {
                    confirmWindow.SetTrigger("Out");
                    Confirm(DownloadType.All);
                });
                this.On(finalCanselButton, Cancel);
                mainWindow.SetTrigger("In");
                break;
        }
    }

    void ShowSize(BaseTextBox box, DownloadType type) => box.SetText("about " + DownloadSize.GetDataSizeText(SizeOf(type)));

    /// <summary>
    /// Sets the result without a step back in the history, unlike GoBack.
    /// </summary>
    static void Cancel() => Report(ResourceDownloadManager.Result.Cansel);

    void Confirm(DownloadType type)
    {
        downloadType = type;
        Start(OnClickFinalEnterButton());
    }

    IEnumerator OnClickFinalEnterButton()
    {
        long size = SizeOf(downloadType);
        // Possible though files are missing: after a new account, none of them may belong to the
        // small download. That counts as success.
        if (size == 0)
        {
            ExecProcessZeroDownload();
            yield break;
        }
        // Checked before the back key is locked and the game loads, so this ending has neither to
        // undo.
        if (DiskUtil.StorageAvailableMb(ResourceManager.Instance.GetBasePath()) < DownloadSize.CalculateDataSizeMB(size))
        {
            ExecProcessNotEnoughStorage();
            yield break;
        }
        HistoryManager.LockBackKey(LockName);
        LoadingManager.Instance.StartAddSimpleLoad(ScneType.Download);
        // The game's controller can be looked up once its scene has come in.
        yield return Wait.While(() => LoadingManager.Instance.IsLoading);
        if (Scenes.FindObject(MiniGameController)?.Get<MiniGame2Controller>() is { } game)
        {
            yield return DownloadResource(DownloadSize.Split(FilesOf(downloadType)), size, game);
            // DownloadResource has already called Leave by itself.
            yield break;
        }
        Log.Missing("object", MiniGameController);
        Leave(failed: true);
    }

    /// <summary>
    /// Fetches part after part and shows how far it is. A file that failed makes the whole an error, once the rest is there.
    /// </summary>
    IEnumerator DownloadResource(Queue<List<string>> parts, long total, MiniGame2Controller game)
    {
        HardwareSettings.ScreenSleep(true);
        long complete = 0;
        bool failed = false;
        double nextCollection = Clock.RealTime + SecondsBetweenCollections;
        game.totalFileSizeKb = DownloadSize.CalculateDataSizeKB(total);
        while (parts.TryDequeue(out var part))
        {
            var progress = ResourceManager.Instance.DownloadFile([.. part]);
            bool running;
            do
            {
                // Starts anew from the finished parts in each pass, because the files tell their
                // bytes so far, not what was added. With 300 complete and two files at 50 and 20,
                // it is 370.
                long received = complete;
                running = false;
                foreach (var file in progress)
                {
                    received += file.BytesReceived;
                    // A failed file no longer counts as running, so it can't hold up the loop.
                    running |= !file.IsDone && !file.IsError;
                }
                game.completeFileSizeKb = DownloadSize.CalculateDataSizeKB(received);
                // The total is above 0 here, as the caller has already turned away an empty
                // download.
                game.loadingValue = (float)received / total;
                yield return null;
            }
            while (running);
            // What failed files had received is counted too, so the progress shown doesn't drop
            // back when the next part starts.
            complete += progress.Sum(static file => file.BytesReceived);
            failed |= progress.Any(static file => file.IsError);
            // Collects between two parts, when no file of the last one is still running, and no
            // sooner than ten seconds after the last time.
            if (Clock.RealTime < nextCollection)
                continue;
            nextCollection = Clock.RealTime + SecondsBetweenCollections;
            GC.Collect();
        }
        HardwareSettings.ScreenSleep(false);
        // Leave removes scenes, so a load still under way has to end first.
        yield return Wait.While(() => LoadingManager.Instance.IsLoading);
        Leave(failed);
    }

    void Leave(bool failed)
    {
        GameSceneSetManager.Instance.DeleteSceneSet(MiniGameScene);
        GameSceneSetManager.Instance.DeleteSceneSet(mySceneName);
        HistoryManager.Instance.RemoveLatestHistory(); // the game's: its load dropped this screen's own entry
        HistoryManager.ReleaseBackKey(LockName);
        if (!failed)
        {
            if (windowType == WindowType.Option)
                OpenBox("download_finish");
            // Stays set after a failure, so that the next try at a login offers the choice of size
            // again.
            Manager.userCreate = false;
        }
        // Set last: whoever waits for the result to leave "Non" finds scenes, history and back key
        // already put in order.
        Report(failed ? ResourceDownloadManager.Result.Error : ResourceDownloadManager.Result.OK);
    }

    // Early endings. Going back takes this screen away with the frame, so nothing here may wait.

    void ExecProcessDownloadNotNeed()
    {
        // The step back comes before the box, as it could take an open window away.
        GoBack(ResourceDownloadManager.Result.OK);
        if (windowType == WindowType.Option)
            OpenBox("download_check_01");
    }

    static void ExecProcessZeroDownload() => GoBack(ResourceDownloadManager.Result.OK);

    static void ExecProcessNotEnoughStorage()
    {
        GoBack(ResourceDownloadManager.Result.Error);
        OpenBox("capacity_over_01");
    }

    /// <summary>
    /// Reports the result even when an error's window keeps it from going back.
    /// </summary>
    static void GoBack(ResourceDownloadManager.Result result)
    {
        if (ErrorManager.Instance.errorReasonType == ErrorReasonType.None) // back would take away an error's window
            HistoryManager.Instance.ExecBack();
        Report(result);
    }

    static void Report(ResourceDownloadManager.Result result) => Manager.result = result;

    static void OpenBox(string label) =>
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK", "", null);
}
