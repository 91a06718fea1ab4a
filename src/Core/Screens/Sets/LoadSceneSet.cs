namespace GwSystem.GwFrameWork;

/// <summary>Scenes that are loaded together and go together.</summary>
public class LoadSceneSet(string name, LoadSceneSet.LoadEndFunc? callback = null, bool permanent = false)
{
    public delegate void LoadEndFunc();

    public enum State { None, Init, Loading, Run, DeleteInit, Delete }

    readonly List<IOperation> deleteAsyncOperationList = [];

    public State state { get; private set; } = State.Init;

    public string SceneSetName => name;

    /// <summary>Runs once all its scenes have loaded.</summary>
    public LoadEndFunc? CallbackFunc => callback;

    public List<string> sceneNameList { get; } = [];

    /// <summary>It outlives changes of screen.</summary>
    public bool permanent { get; } = permanent;

    public void AddScene(string sceneName) => sceneNameList.Add(sceneName);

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
                    scenes.AddScene(scene, true);
            state = State.Loading;
        }
        else if (state == State.Loading && sceneNameList.TrueForAll(scenes.IsEndLoadSceneAsync))
        {
            state = State.Run;
            callback?.Invoke();
        }
    }

    /// <summary>Unloads its scenes, last first, but for those that a living set shows too.</summary>
    public void DeleteUpdate(IReadOnlyList<LoadSceneSet> living)
    {
        if (state is State.Init or State.Loading or State.Run)
            state = State.DeleteInit;
        if (state == State.DeleteInit)
        {
            for (int i = sceneNameList.Count - 1; i >= 0; i--)
                if (!living.Any(set => set.HasScene(sceneNameList[i]))
                    && GameSceneManager.Instance.DeleteScene(sceneNameList[i]) is { } unload)
                    deleteAsyncOperationList.Add(unload);
            state = State.Delete;
        }
        else if (state == State.Delete && deleteAsyncOperationList.TrueForAll(static unload => unload.IsDone))
            state = State.None;
    }
}
