namespace Qov;

/// <summary>
/// The root component. It sits in the scene "Manager", outlives all screens, creates the managers and passes the
/// engine's hooks on to them.
/// </summary>
[Order(0)]
public sealed class QovManager : Component
{
    ManagerLists managers = new([]);

    public static QovManager? Instance { get; private set; }

    public TimeManagerSettings timeManagerSettings = new();
    public SoundManagerSettings soundManagerSettings = new();

    /// <summary>All managers in the order of their creation.</summary>
    public IReadOnlyList<ISingleton> singletonList => managers.All;

    static QovManager() => Singletons.Releasing += static () =>
    {
        Instance?.DestorySingleton();
        Instance = null;
    };

    protected override void OnCreate()
    {
        Instance = this;
        Object.Persist();
        managers = new ManagerLists(ManagerRegister.Places);
        Log.Debug($"{managers.All.Count} managers: {string.Join(", ", managers.All.Select(manager => manager.GetType().Name))}");
        managers.Each(static manager => manager.Init());
        timeManagerSettings.Apply();
        soundManagerSettings.Apply();
        TouchManager.DisableMultiTouch();
        managers.Each(static manager => manager.OnCreate());
    }

    /// <summary>Releases all managers. The game itself keeps them to its end.</summary>
    public void DestorySingleton()
    {
        managers.Destroy();
        managers = new([]);
    }

    protected override void OnFirstFrame() => managers.Each(static manager => manager.OnFirstFrame());

    protected override void OnFrame() => managers.Frame();

    protected override void OnFrameEnd() => managers.FrameEnd();

    protected override void OnFixedStep() => managers.FixedStep();

    protected override void OnEnabled() => managers.Each(static manager => manager.OnEnabled());

    protected override void OnDisabled() => managers.Each(static manager => manager.OnDisabled());

    protected override void OnAppPause(bool paused)
    {
        TouchManager.Instance.Clear(); // what was held is let go of while nobody looks
        managers.Each(manager => manager.OnAppPause(paused));
    }

    protected override void OnAppQuit() => managers.Each(static manager => manager.OnAppQuit());
}
