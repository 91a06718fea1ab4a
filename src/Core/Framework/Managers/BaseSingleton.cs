namespace GwSystem.GwFrameWork;

/// <summary>
/// A manager: one instance for the whole run, reached through <see cref="Instance"/>. It fills in the hooks that it needs.
/// </summary>
public abstract class BaseSingleton<T> : ISingleton where T : BaseSingleton<T>, new()
{
    /// <summary>Null only before the root has created its managers.</summary>
    public static T Instance { get; private set; } = null!;

    static BaseSingleton() => Singletons.Forgetting += DestroyInstance;

    public static T CreateInstance() => Instance ??= new T();

    /// <summary>Forgets the instance without calling any hook of it.</summary>
    public static void DestroyInstance() => Instance = null!;

    void ISingleton.Forget() => DestroyInstance();

    public virtual void Init() { }
    public virtual void Destroy() { }
    public virtual void OnCreate() { }
    public virtual void OnFirstFrame() { }
    public virtual void OnFixedStep() { }
    public virtual void OnFrame() { }
    public virtual void OnFrameEnd() { }
    public virtual void OnDebugDraw() { }
    public virtual void OnEnabled() { }
    public virtual void OnDisabled() { }
    public virtual void OnAppPause(bool pauseStatus) { }
    public virtual void OnAppQuit() { }
}
