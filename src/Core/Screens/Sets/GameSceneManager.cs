using Qov.Engine;

namespace GwSystem.GwFrameWork;

public enum LoadSceneMode { Single, Additive }

/// <summary>The one way to the engine's scenes.</summary>
public class GameSceneManager : BaseSingleton<GameSceneManager>
{
    public string? GetActiveSceneName() => Scenes.Active == Scene.Permanent ? null : Scenes.Active.Name;

    /// <summary>Null when no scene of this name is loaded or loading.</summary>
    public Scene? GetSceneByName(string sceneName) => Scenes.Find(sceneName);

    public IReadOnlyList<SceneObject>? GetSceneRootGameObjects(string sceneName) => Scenes.Find(sceneName)?.Roots;

    public SceneObject? GetSceneRootGameObject(string sceneName) => GetSceneRootGameObjects(sceneName)?.FirstOrDefault();

    public SceneObject? GetSceneRootGameObject(string sceneName, string objectName) => Scenes.Find(sceneName)?.Root(objectName);

    /// <summary>A direct child of the scene's first object.</summary>
    public SceneObject? GetSceneRootChildGameObject(string sceneName, string objectName) =>
        GetSceneRootGameObject(sceneName)?.Children.FirstOrDefault(child => child.Name == objectName);

    public void LoadScene(string? sceneName, bool isAsync, LoadSceneMode mode)
    {
        if (string.IsNullOrEmpty(sceneName))
            return;
        if (mode == LoadSceneMode.Single)
            foreach (var scene in Scenes.All)
                Scenes.Unload(scene);
        if (isAsync)
            Scenes.Load(sceneName);
        else
            Scenes.LoadNow(sceneName);
    }

    /// <summary>In place of all scenes.</summary>
    public void SetScene(string? sceneName, bool isAsync) => LoadScene(sceneName, isAsync, LoadSceneMode.Single);

    /// <summary>Beside the others.</summary>
    public void AddScene(string? sceneName, bool isAsync) => LoadScene(sceneName, isAsync, LoadSceneMode.Additive);

    /// <summary>Null when there is no such scene.</summary>
    public IOperation? DeleteScene(string? sceneName) =>
        sceneName is not null && Scenes.Find(sceneName) is { } scene ? Scenes.Unload(scene) : null;

    /// <summary>True also for a scene that nobody knows, so that a missing one holds nothing up.</summary>
    public bool IsEndLoadSceneAsync(string? sceneName) =>
        !string.IsNullOrEmpty(sceneName) && Scenes.Find(sceneName) is not { IsLoaded: false };

    public bool IsSceneDeleted(string sceneName) => Scenes.Find(sceneName) is null;

    public IReadOnlyList<Scene> GetLoadedSceneList() => Scenes.All;
}
