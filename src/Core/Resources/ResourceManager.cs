using System.Collections;
using GwSystem.GwSecurity;
using Qov;

namespace GwSystem.GwIO;

/// <summary>
/// The way to everything that was downloaded: opens archives by name, fetching them first if the copy here is missing or old,
/// and loads assets out of them. Nothing here waits: a request gives back its progress, which a routine can wait for. What
/// failed is done too, so ask for the asset itself afterwards.
/// </summary>
public partial class ResourceManager : HostedSingleton<ResourceManager>
{
    public enum EventType { DownloadStart, DownloadEnd }

    public enum ResultAssetInBundle { NO_ASSETBUNDLE_CACHE, DONT_HAVE_ASSET, HAVE_ASSET }

    const double SecondsBeforeSweep = 5, SecondsBetweenSaves = 5;

    static readonly Dictionary<string, string> bundleNames = [], assetNames = [];

    readonly ListDictionary<(ResourceTaskType type, string name), RequestTask> tasks = new();
    readonly AssetDepot depot = new();
    GetURLDelegate urlFunc = static (names, complete) => complete(names, null, false);
    Cryptgraphy? crypt;
    string? aesKey;
    double? sweepTime;
    double nextSave;
    bool isCancel;

    /// <summary>Tells when each download begins and ends.</summary>
    public MessageManager<EventType, float> EventManager { get; } = new();

    /// <summary>Archives are compared with the server's list and come from the download folder; off, from the application's own.</summary>
    public bool IsVersionCheck { get; private set; } = true;

    public void SetVersionCheck(bool flag) => IsVersionCheck = flag;

    public string GetBasePath() => IsVersionCheck ? Folders.Downloads : Folders.Application;

    public void SetURLFunction(GetURLDelegate func) => urlFunc = func;

    /// <summary>
    /// Takes the key and vector of archives; the key also makes the names under which files are served. The first ones hold until <see
    /// cref="Clean"/>.
    /// </summary>
    /// <returns>False if nothing can be opened with them; the player has been told.</returns>
    public bool InitCryptgraphy(string aesKey, string initVector)
    {
        if (crypt is not null)
            return true;
        var given = new Cryptgraphy(aesKey, initVector);
        if (!given.IsValid)
        {
            FatalError.Show(ErrorReasonType.Load, "ERROR_TEXT_00000005");
            return false;
        }
        crypt = given;
        this.aesKey = aesKey;
        XorCrypt.SetKey(aesKey);
        return true;
    }

    /// <summary>The name under which a file is served and kept.</summary>
    public string ConvObfuscationName(string name) => aesKey is null ? name : XorCrypt.FileName(name, aesKey);

    public string ConvOriginalName(string name) =>
        aesKey is null ? name : XorCrypt.HexStringToString(Path.GetFileNameWithoutExtension(name)) + Path.GetExtension(name);

    // Its life

    public override void Init()
    {
        base.Init();
        SetURLFunction((names, complete) => ResourceUtility.Instance.RequestFileURLs(names, complete));
        DeleteUnfinished();
    }

    public override void OnFrame()
    {
        while (depot.Damaged.TryDequeue(out string? archive))
        {
            AssetVersionManager.Instance.ForgetCopy(archive);
            nextSave = 0;
            FatalError.Show(ErrorReasonType.SumCheck, "ERROR_TEXT_00000021");
        }
        if (Clock.RealTime >= nextSave)
        {
            nextSave = Clock.RealTime + SecondsBetweenSaves;
            AssetVersionManager.Instance.SaveVersionControlDataInterval();
        }
        if (sweepTime <= Clock.RealTime)
        {
            sweepTime = null;
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
        }
    }

    /// <summary>Ends all work; nothing new is taken on before <see cref="Clean"/>.</summary>
    public void Cancel()
    {
        isCancel = true;
        foreach (var task in tasks.valueList.ToArray())
            task.Routine?.Stop();
    }

    /// <summary>Forgets everything: archives, assets, keys.</summary>
    public void Clean()
    {
        Cancel();
        depot.Clear();
        crypt = null;
        aesKey = null;
        XorCrypt.Clear();
        isCancel = false;
        SetUnloadFlag();
    }

    /// <summary>Frees the memory of what nobody uses any more, five seconds after the first such wish.</summary>
    public void SetUnloadFlag() => sweepTime ??= Clock.RealTime + SecondsBeforeSweep;

    // Requests on their way

    public bool IsLoading(string location = "") => tasks.keyList.Exists(key => !beside.Contains(key.name));

    readonly HashSet<string> beside = [];

    /// <summary>Nobody waits for this file: screens open without.</summary>
    public void LetCome(string file) => beside.Add(ConvObfuscationName(file));

    /// <summary>What is being done, oldest first.</summary>
    public string[] GetTaskNames() => [.. tasks.keyList.Select(static key => $"{key.type} {key.name}")];

    public bool IsDownloading() => tasks.valueList.Exists(static task => task.Progress.IsDownload);

    public IEnumerator WaitForLoading(string location = "")
    {
        yield return Wait.While(() => IsLoading(), "loading of archives and assets");
    }

    public IEnumerator WaitForBinding(string location = "")
    {
        yield return Wait.While(() => IsRunning(ResourceTaskType.BIND), "opening of archives");
    }

    bool IsRunning(ResourceTaskType type) => tasks.keyList.Exists(key => key.type == type);

    /// <summary>Starts a request, or joins the one for the same thing. However it ends, it is done then and out of the list.</summary>
    ResourceProgress Run(ResourceTaskType type, string name, Func<RequestTask, IEnumerator> steps)
    {
        var key = (type, name);
        if (tasks.TryGetValue(key, out var running))
        {
            running.Askers++;
            return running.Progress;
        }
        var task = new RequestTask();
        tasks.Add(key, task);
        task.Routine = HostComponent.Start(Follow());
        return task.Progress;

        IEnumerator Follow()
        {
            try
            {
                yield return steps(task);
            }
            finally
            {
                tasks.Remove(key);
                task.Progress.IsError = !task.Succeeded;
                task.Progress.IsDone = true;
                GwDebug.GwLogger.LogInfo(GwDebug.GwLoggerTag.Load, $"{type} {name}{(task.Succeeded ? "" : " failed")}");
            }
        }
    }

    /// <summary>False when nothing new may begin: after <see cref="Cancel"/>, or since the server has new data.</summary>
    bool CanWork() => !isCancel && AssetVersionManager.Instance.CheckServerVersion();

    static ResourceProgress[] Refuse(int count)
    {
        var refused = new ResourceProgress[count];
        for (int i = 0; i < count; i++)
            refused[i] = ResourceProgress.CreateErrorProgress();
        return refused;
    }

    /// <summary>An archive's name as the tables know it: in lower case, with its extension.</summary>
    static string checkBundleName(string name) => Normal(bundleNames, name, static name =>
        name == "" || name.Contains(".bytes", StringComparison.OrdinalIgnoreCase)
            ? name.ToLowerInvariant() : name.ToLowerInvariant() + ".bytes");

    static string checkAssetName(string name) => Normal(assetNames, name, static name => name.ToLowerInvariant());

    /// <summary>Names are asked for every frame; each is changed only once.</summary>
    static string Normal(Dictionary<string, string> known, string name, Func<string, string> change) =>
        known.TryGetValue(name, out string? normal) ? normal : known[name] = change(name);

    /// <summary>What a run that was killed left behind.</summary>
    static void DeleteUnfinished()
    {
        if (!Directory.Exists(Folders.Downloads))
            return;
        foreach (string part in Directory.EnumerateFiles(Folders.Downloads, "*.part"))
            File.Delete(part);
    }
}
