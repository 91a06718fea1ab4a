namespace GwSystem.GwFrameWork;

/// <summary>
/// The stack of scene sets that make up what the player sees; the last one is on top. A set loads only once everything that
/// was dropped has gone.
/// </summary>
public abstract class SceneSetManager<T> : BaseSingleton<T> where T : SceneSetManager<T>, new()
{
    readonly List<LoadSceneSet> sceneSetList = [], deleteSceneSetList = [];

    /// <summary>While an error is shown nothing is opened or changed; closing still works.</summary>
    public bool ChangeSceneLock { get; set; }

    protected virtual void OnSceneShow(LoadSceneSet set) { }

    protected virtual void OnSceneHide(LoadSceneSet set) { }

    public override void OnFrame()
    {
        bool unloading = false;
        for (int i = deleteSceneSetList.Count - 1; i >= 0; i--)
        {
            deleteSceneSetList[i].DeleteUpdate(sceneSetList);
            unloading |= deleteSceneSetList[i].IsRunning();
        }
        if (unloading)
            return;
        deleteSceneSetList.Clear();
        for (int i = 0; i < sceneSetList.Count; i++)
            sceneSetList[i].Update();
    }

    /// <summary>Puts a new set in place of all that aren't permanent.</summary>
    public void ChangeSceneSet(string setName, IEnumerable<string> scenes, LoadSceneSet.LoadEndFunc? callback, bool permanent)
    {
        if (ChangeSceneLock)
            return;
        foreach (var window in deleteSceneSetList)
            window.IsClosed = false; // nobody sees it go any more
        deleteSceneSetList.AddRange(sceneSetList.Where(static set => !set.permanent));
        sceneSetList.RemoveAll(static set => !set.permanent);
        AddSceneSet(Make(setName, scenes, callback, permanent), false);
    }

    public void AddScene(string sceneName, LoadSceneSet.LoadEndFunc? callback = null, bool permanent = false) =>
        AddSceneList([sceneName], callback, permanent);

    /// <summary>
    /// Opens scenes on top as one set, named after the first of them. One that is open or still closing is not opened again.
    /// </summary>
    /// <param name="isWindow">It is seen only after <see cref="ShowWindows"/>.</param>
    public void AddSceneList(IReadOnlyList<string> scenes, LoadSceneSet.LoadEndFunc? callback = null, bool permanent = false,
        bool isWindow = false)
    {
        if (!ChangeSceneLock)
            AddSceneSet(Make(scenes[0], scenes, callback, permanent, isWindow), true);
    }

    /// <summary>What has been opened is whole.</summary>
    public void ShowWindows()
    {
        foreach (var set in sceneSetList)
            set.Appear();
    }

    public void AddSceneSet(LoadSceneSet set, bool duplicateCheck)
    {
        if (duplicateCheck && HasSceneSet(set.SceneSetName))
            return;
        if (GetLatestSceneSet() is { } covered)
            OnSceneHide(covered);
        OnSceneShow(set);
        sceneSetList.Add(set);
    }

    public void DeleteSceneSet(string setName) => Delete(GetSceneSet(setName));

    public void DeleteLatestSceneSet() => Delete(GetLatestSceneSet());

    public void DeleteAllSceneSet()
    {
        deleteSceneSetList.AddRange(sceneSetList);
        sceneSetList.Clear();
    }

    /// <summary>Drops what isn't permanent, but keeps those of the given scenes that are loaded for the screen to come.</summary>
    public void DeleteScene(IEnumerable<string> spared) =>
        ChangeSceneSet("tmp_scene_set", spared.Where(scene => sceneSetList.Exists(set => set.HasScene(scene))).ToList(), null, false);

    /// <summary>What is loaded now and will be there after a change to these scenes too.</summary>
    public HashSet<Scene> ScenesThatStay(IEnumerable<string> next)
    {
        var going = sceneSetList.Where(static set => !set.permanent).SelectMany(static set => set.sceneNameList).Except(next).ToHashSet();
        return [Scene.Permanent, .. GameSceneManager.Instance.GetLoadedSceneList().Where(scene => !going.Contains(scene.Name))];
    }

    /// <summary>True also when there is no such set.</summary>
    public bool IsEndLoadSceneAsync(string setName) => GetSceneSet(setName)?.IsLoading() != true;

    public bool IsEndLoadAllSceneSetAsync() => !sceneSetList.Exists(static set => set.IsLoading());

    /// <summary>True from the request until its scenes have gone.</summary>
    public bool HasSceneSet(string setName) => (Find(deleteSceneSetList, setName) ?? GetSceneSet(setName)) is not null;

    public LoadSceneSet? GetLatestSceneSet() => sceneSetList.LastOrDefault();

    public LoadSceneSet? GetSceneSet(string setName) => Find(sceneSetList, setName);

    /// <summary>Screens ask in each frame whether another is there.</summary>
    static LoadSceneSet? Find(List<LoadSceneSet> sets, string name)
    {
        foreach (var set in sets)
            if (set.SceneSetName == name)
                return set;
        return null;
    }

    /// <summary>The root objects of a set's scenes, but only of accepted scenes and as the object filter passes them on.</summary>
    public List<SceneObject>? GetSceneSetRootObjectList(string setName, Func<string, bool>? sceneFilter = null,
        Func<string, IReadOnlyList<SceneObject>, IEnumerable<SceneObject>?>? objectFilter = null)
    {
        if (GetSceneSet(setName) is not { } set)
            return null;
        var found = new List<SceneObject>();
        foreach (var scene in set.sceneNameList)
            if (sceneFilter?.Invoke(scene) != false && GameSceneManager.Instance.GetSceneRootGameObjects(scene) is { } roots)
                found.AddRange(objectFilter is null ? roots : objectFilter(scene, roots) ?? []);
        return found;
    }

    static LoadSceneSet Make(string setName, IEnumerable<string> scenes, LoadSceneSet.LoadEndFunc? callback, bool permanent,
        bool isWindow = false)
    {
        var set = new LoadSceneSet(setName, callback, permanent) { IsWindow = isWindow };
        foreach (var scene in scenes)
            set.AddScene(scene);
        return set;
    }

    void Delete(LoadSceneSet? set)
    {
        if (set is null)
            return;
        bool onTop = set == GetLatestSceneSet();
        sceneSetList.Remove(set);
        deleteSceneSetList.Add(set);
        set.IsClosed = true;
        if (onTop && GetLatestSceneSet() is { } below)
            OnSceneShow(below);
    }
}
