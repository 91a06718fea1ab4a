using System.Collections;
using GwSystem.GwIO;
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// Loads pictures by name and hands each to the object that is to show it. Only an object's latest wish is granted, so a cell
/// of a list that is used again never gets the picture of its last row. What was loaded lately is there at once.
/// </summary>
public class ImagePoolManager<T>(int enableLoadMaxNum) where T : class
{
    /// <param name="archiveNames">The list itself is meant, not what it holds.</param>
    readonly record struct Asset(IReadOnlyList<string> archiveNames, string assetName);

    /// <summary>A wish.</summary>
    sealed class TaskInfo(SceneObject target, Asset asset)
    {
        public readonly SceneObject target = target;
        public readonly Asset asset = asset;
        public bool mustBindArchives;
        public Action<SceneObject, T?>? loadCompleteFunc;
        public Action<SceneObject>? errorCallbackFunc;

        /// <summary>It was taken back while it was loading.</summary>
        public bool removeReserve;

        public ResourceProgress[]? binding;
        public ResourceProgress? resourceProgress;
    }

    readonly List<TaskInfo> taskList = [], loadTask = [];

    /// <summary>What is loaded, the latest used last.</summary>
    readonly List<Asset> loadedResourceList = [];

    IReadOnlyList<string>? archiveNameList;
    Func<int, string>? getAssetNameFunc;
    Action<SceneObject, T?>? loadCompleteFunc;
    Action<SceneObject>? errorCallback, unloadResourceFunc;

    /// <summary>How many assets it keeps loaded.</summary>
    public int maxEnableLoadNum { get; set; } = enableLoadMaxNum;

    public bool IsInit => loadCompleteFunc is not null && unloadResourceFunc is not null;

    public bool IsLoading => loadTask.Count > 0 || taskList.Count > 0;

    /// <summary>Never lowers the limit: other screens may count on it.</summary>
    public void UpdateCacheMaxNum(int setNum) => maxEnableLoadNum = Math.Max(maxEnableLoadNum, setNum);

    /// <summary>Sets what holds for wishes that say nothing else, and binds the archives.</summary>
    public IEnumerator Init(IReadOnlyList<string>? archives, Func<int, string>? getAssetName = null,
        Action<SceneObject, T?>? loadComplete = null, Action<SceneObject>? unloadResource = null, Action<SceneObject>? error = null)
    {
        archiveNameList = archives;
        getAssetNameFunc = getAssetName;
        loadCompleteFunc = loadComplete ?? ShowSprite;
        unloadResourceFunc = unloadResource ?? RemoveSprite;
        errorCallback = error;
        if (archives is not null)
            yield return ResourceUtility.Instance.LoadAssetBundle(archives, false, true);
    }

    public void LoadResource(SceneObject target, int listIdx, Func<int, string>? getAssetName = null,
        Action<SceneObject, T?>? loadComplete = null, Action<SceneObject>? error = null) =>
        LoadResource(target, (getAssetName ?? getAssetNameFunc)?.Invoke(listIdx) ?? "", null, loadComplete, error);

    /// <summary>Wishes for a picture. What is in the cache is shown within this call.</summary>
    /// <param name="ownArchives">Where to look instead of the pool's own archives; they are bound first.</param>
    public void LoadResource(SceneObject target, string assetName, IReadOnlyList<string>? ownArchives = null,
        Action<SceneObject, T?>? loadComplete = null, Action<SceneObject>? error = null)
    {
        ownArchives ??= ResourceConst.FindStatuePictureArchives(assetName);
        var asset = new Asset(ownArchives ?? archiveNameList ?? [], assetName);
        if (IsWaitingFor(target, asset))
            return;
        Cancel(target);
        if (loadedResourceList.Contains(asset) && Find(asset) is { } loaded)
        {
            Use(asset);
            (loadComplete ?? loadCompleteFunc)?.Invoke(target, loaded);
            return;
        }
        taskList.Add(new TaskInfo(target, asset)
        {
            mustBindArchives = ownArchives is not null,
            loadCompleteFunc = loadComplete,
            errorCallbackFunc = error,
        });
    }

    /// <summary>The object shows nothing any more, and wishes for nothing. Without a name there was nothing to release.</summary>
    public void RemoveResource(SceneObject target, string assetName, Action<SceneObject>? unloadResource = null)
    {
        if (assetName == "")
            return;
        (unloadResource ?? unloadResourceFunc)?.Invoke(target);
        Cancel(target);
    }

    public void RemoveResource(SceneObject target, int listIdx, Action<SceneObject>? unloadResource = null) =>
        RemoveResource(target, getAssetNameFunc?.Invoke(listIdx) ?? "", unloadResource);

    /// <summary>Once a frame: begins what may begin, hands over what has come, and keeps to the limit.</summary>
    public void Update()
    {
        while (taskList.Count > 0 && loadTask.Count < GameConst.DefaultImagePoolManagerSameLoadMaxNum)
        {
            var task = taskList[0];
            taskList.RemoveAt(0);
            loadTask.Add(task);
            if (task.mustBindArchives)
                task.binding = ResourceManager.Instance.BindBundle(task.asset.archiveNames);
        }
        for (int i = 0; i < loadTask.Count; i++)
            if (IsOver(loadTask[i]))
            {
                var task = loadTask[i];
                loadTask.RemoveAt(i--);
                if (task.resourceProgress is { IsError: false })
                    OnLoadDone(task);
                else
                    (task.errorCallbackFunc ?? errorCallback)?.Invoke(task.target);
            }
        KeepCache();
    }

    public void TaskClear()
    {
        foreach (var task in loadTask)
            task.removeReserve = true;
        taskList.Clear();
    }

    /// <summary>Forgets everything, without unloading it.</summary>
    public void Clear()
    {
        loadTask.Clear();
        taskList.Clear();
        loadedResourceList.Clear();
    }

    public void ClearCache()
    {
        TaskClear();
        var archives = loadedResourceList.Select(static loaded => loaded.archiveNames).Append(archiveNameList ?? []).Distinct();
        foreach (var list in archives)
            ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(list);
        Clear();
    }

    /// <summary>Unloads some of what is loaded. Whoever shows one goes on showing it.</summary>
    public void Unload(Predicate<T> which) => loadedResourceList.RemoveAll(asset =>
    {
        if (Find(asset) is not { } loaded || !which(loaded))
            return false;
        ResourceManager.Instance.UnloadAsset(asset.archiveNames, asset.assetName, true);
        return true;
    });

    /// <summary>The next screen sets its own rules; the cache stays.</summary>
    public void Reset()
    {
        TaskClear();
        getAssetNameFunc = null;
        loadCompleteFunc = null;
        errorCallback = unloadResourceFunc = null;
    }

    public void Destroy()
    {
        ClearCache();
        Reset();
        archiveNameList = null;
        maxEnableLoadNum = int.MaxValue;
    }

    bool IsWaitingFor(SceneObject target, Asset asset)
    {
        foreach (var waiting in taskList)
            if (waiting.target == target)
                return waiting.asset == asset;
        return false;
    }

    void Cancel(SceneObject target)
    {
        for (int i = taskList.Count - 1; i >= 0; i--)
            if (taskList[i].target == target)
                taskList.RemoveAt(i);
        foreach (var task in loadTask)
            task.removeReserve |= task.target == target;
    }

    /// <summary>Loads once its archives are bound.</summary>
    static bool IsOver(TaskInfo task)
    {
        if (task.resourceProgress is null)
        {
            if (task.binding is { } binding && !Array.TrueForAll(binding, static progress => progress.IsDone))
                return false;
            task.resourceProgress = ResourceManager.Instance.LoadAsset(task.asset.archiveNames, task.asset.assetName, typeof(T))
                .FirstOrDefault()
                ?? ResourceProgress.CreateErrorProgress();
        }
        return task.resourceProgress.IsDone || task.resourceProgress.IsError;
    }

    void OnLoadDone(TaskInfo task)
    {
        Use(task.asset);
        if (task.target.Exists() && !task.removeReserve)
            Complete(task, Find(task.asset));
    }

    void Use(Asset asset)
    {
        loadedResourceList.Remove(asset);
        loadedResourceList.Add(asset);
    }

    void Complete(TaskInfo task, T? asset) => (task.loadCompleteFunc ?? loadCompleteFunc)?.Invoke(task.target, asset);

    static T? Find(Asset asset) => ResourceManager.Instance.GetResources(asset.archiveNames, asset.assetName) as T;

    /// <summary>Unloads what was used longest ago. While wishes wait, they may be for just that.</summary>
    void KeepCache()
    {
        if (loadedResourceList.Count <= maxEnableLoadNum || taskList.Count > 0)
            return;
        loadedResourceList.RemoveAll(static asset => Find(asset) is null); // unloaded by others
        for (; loadedResourceList.Count > maxEnableLoadNum; loadedResourceList.RemoveAt(0))
            ResourceManager.Instance.UnloadAsset(loadedResourceList[0].archiveNames, loadedResourceList[0].assetName, true);
    }

    static void ShowSprite(SceneObject target, T? asset)
    {
        if (!target.Exists() || asset is not Sprite sprite)
            return;
        target.Get<BaseImgScript>()?.SetSprite(sprite);
        target.Get<BaseImgButtonCallbackEvent>()?.SetSprite(sprite);
    }

    static void RemoveSprite(SceneObject target)
    {
        if (!target.Exists() || !target.ActiveInHierarchy)
            return;
        target.Get<BaseImgScript>()?.RemoveSprite();
        target.Get<BaseImgButtonCallbackEvent>()?.RemoveSprite();
    }
}
