namespace Qov;

/// <summary>Which battle's cameras are in use.</summary>
public static class CameraManagerProxy
{
    public enum CameraMode { ActionBattle, DtBattle }

    public static CameraMode Mode { get; set; }

    /// <summary>None while no battle system has set up its cameras.</summary>
    public static ICameraManager? CurrentManager { get; set; }

    /// <summary>A battle begins to be seen through this one's camera, over whose picture its effects lie.</summary>
    public static SceneObject Open(ICameraManager manager, PictureEffects effects)
    {
        if (manager.CameraObject is not { } camera)
        {
            camera = new SceneObject("MainCamera");
            camera.Add<Camera>().Order = -1;
            effects.Begin(camera);
        }
        CurrentManager = manager;
        return camera;
    }

    public static void Close(ICameraManager manager)
    {
        manager.CameraObject?.Destroy();
        if (CurrentManager == manager)
            CurrentManager = null;
    }
}
