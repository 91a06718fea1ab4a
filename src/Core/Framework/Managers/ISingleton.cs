namespace GwSystem.GwFrameWork;

/// <summary>What the root component tells its managers.</summary>
public interface ISingleton
{
    /// <summary>Once, when all managers exist: other managers may be reached from here on.</summary>
    void Init();

    /// <summary>Only when the root itself ends, last created first.</summary>
    void Destroy();

    /// <summary>Gives up the place as the class's instance.</summary>
    void Forget();

    /// <summary>Once, after the root's start-up settings.</summary>
    void OnCreate();

    /// <summary>Once, before the first frame.</summary>
    void OnFirstFrame();

    /// <summary>Only for managers with a place in the list of fixed steps.</summary>
    void OnFixedStep();

    /// <summary>Only for managers with a place in the list of frames.</summary>
    void OnFrame();

    /// <summary>Only for managers with a place in the list of frame ends.</summary>
    void OnFrameEnd();

    void OnDebugDraw();

    void OnEnabled();

    void OnDisabled();

    /// <param name="pauseStatus">True when the program goes to the background, false when it comes back.</param>
    void OnAppPause(bool pauseStatus);

    void OnAppQuit();
}
