namespace Qov;

/// <summary>Which battle's cameras are in use.</summary>
public static class CameraManagerProxy
{
    public enum CameraMode { ActionBattle, DtBattle }

    public static CameraMode Mode { get; set; }

    /// <summary>None while no battle system has set up its cameras.</summary>
    public static ICameraManager? CurrentManager { get; set; }
}
