namespace GwSystem.GwFrameWork;

/// <summary>Scenes that are loaded together and go together.</summary>
public class LoadSceneSet(string name, LoadSceneSet.LoadEndFunc? callback = null, bool permanent = false)
{
    public delegate void LoadEndFunc();

    public enum State { None, Init, Loading, Run, DeleteInit, Delete }

    const float InSeconds = 0.2f, OutSeconds = 0.15f;

    readonly List<IOperation> deleteAsyncOperationList = [];

    /// <summary>What a window brought with it and takes away again.</summary>
    readonly List<Scene> ownScenes = [];

    public State state { get; private set; } = State.Init;

    public string SceneSetName => name;

    /// <summary>Runs once all its scenes have loaded.</summary>
    public LoadEndFunc? CallbackFunc => callback;

    public List<string> sceneNameList { get; } = [];

    /// <summary>It outlives changes of screen.</summary>
    public bool permanent { get; } = permanent;

    /// <summary>It comes softly, once it is whole, and goes so.</summary>
    public bool IsWindow { get; init; }

    /// <summary>The player closes it. Otherwise it goes at once, with the screen that it lies on.</summary>
    public bool IsClosed { get; set; }

    bool isWhole;

    public void AddScene(string sceneName)
    {
        sceneNameList.Add(sceneName);
        deleteAsyncOperationList.EnsureCapacity(sceneNameList.Count); // it may go in the midst of a fight
    }

    public bool HasScene(string sceneName) => sceneNameList.Contains(sceneName);

    public bool IsLoading() => state is State.Init or State.Loading;

    public bool IsRunning() => state != State.None;

    public void Update()
    {
        var scenes = GameSceneManager.Instance;
        if (state == State.Init)
        {
            foreach (var scene in sceneNameList)
                if (scenes.IsSceneDeleted(scene))
                {
                    scenes.AddScene(scene, true);
                    Await(scenes.GetSceneByName(scene)!);
                }
            state = State.Loading;
        }
        else if (state == State.Loading && sceneNameList.TrueForAll(scenes.IsEndLoadSceneAsync))
        {
            state = State.Run;
            callback?.Invoke();
        }
        if (isWhole)
            Fade(Clock.RealDelta / InSeconds);
    }

    /// <summary>A window can be seen and touched from now on.</summary>
    public void Appear()
    {
        isWhole = true;
        foreach (var scene in ownScenes)
            scene.TakesTouches = true;
    }

    void Await(Scene scene)
    {
        if (!IsWindow)
            return;
        ownScenes.Add(scene);
        scene.IsWindow = true;
        scene.Presence = 0;
        scene.TakesTouches = false;
    }

    void Fade(double step)
    {
        foreach (var scene in ownScenes)
            scene.Presence = Math.Clamp(scene.Presence + (float)step, 0, 1);
    }

    /// <summary>False until a window that was closed can't be seen any more.</summary>
    bool HasGone(IReadOnlyList<LoadSceneSet> living)
    {
        if (!IsClosed)
            return true;
        for (int i = ownScenes.Count - 1; i >= 0; i--)
            if (IsIn(living, ownScenes[i].Name))
                ownScenes.RemoveAt(i);
        foreach (var scene in ownScenes)
            scene.TakesTouches = false;
        Fade(-Clock.RealDelta / OutSeconds);
        return ownScenes.TrueForAll(static scene => scene.Presence <= 0);
    }

    static bool IsIn(IReadOnlyList<LoadSceneSet> sets, string scene)
    {
        for (int i = 0; i < sets.Count; i++)
            if (sets[i].HasScene(scene))
                return true;
        return false;
    }

    /// <summary>Unloads its scenes, last first, but for those that a living set shows too.</summary>
    public void DeleteUpdate(IReadOnlyList<LoadSceneSet> living)
    {
        if (state is State.Init or State.Loading or State.Run)
            state = State.DeleteInit;
        if (state == State.DeleteInit && HasGone(living))
        {
            for (int i = sceneNameList.Count - 1; i >= 0; i--)
                if (!IsIn(living, sceneNameList[i])
                    && GameSceneManager.Instance.DeleteScene(sceneNameList[i]) is { } unload)
                    deleteAsyncOperationList.Add(unload);
            state = State.Delete;
        }
        else if (state == State.Delete && deleteAsyncOperationList.TrueForAll(static unload => unload.IsDone))
            state = State.None;
    }
}
