namespace Qov;

/// <summary>The cameras of a battle system, as the menus know them.</summary>
public interface ICameraManager
{
    void SetColorCorrection(bool on);
    void SetStylizedFog(bool on);

    /// <summary>Back to the plain camera, as a new screen expects it.</summary>
    void ResetParam();

    /// <summary>Ends the scripted shot that is playing, if any.</summary>
    void StopScriptCamera();
}

/// <summary>Which battle's cameras are in use.</summary>
public static class CameraManagerProxy
{
    public enum CameraMode { ActionBattle, DtBattle }

    public static CameraMode Mode { get; set; }

    /// <summary>None while no battle system has set up its cameras.</summary>
    public static ICameraManager? CurrentManager { get; set; }
}
