namespace Qov;

/// <summary>
/// How a scene wants to be seen: the lens, what lies behind everything, its air and light. It sets the camera of its own object, or
/// that of the battle which plays there. Light and fog that it doesn't name stay those of the map.
/// </summary>
public sealed partial class CameraSettings : Component
{
    /// <summary>Of a camera of its own; battles lead theirs.</summary>
    [Authored] public float cameraFov = 60;

    [Authored] public float cameraNear = 0.3f, cameraFar = 300;
    [Authored] public Clearing clearFlag = Clearing.Color;
    [Authored] public Color backgroundColor = Color.Parse("#0B0E16"), ambientColor = Color.Clear;

    /// <summary>The fog begins and ends where this says.</summary>
    [Authored] public bool normalFog;

    [Authored] public float normalFogStartDistance = 25, normalFogEndDistance = 45;
    [Authored] public Color normalFogColor = Color.Clear;

    /// <summary>Whose choice between near and far counts here.</summary>
    [Authored] public SaveDataSystem.CameraCategory distanceOption = SaveDataSystem.CameraCategory.Battle;

    /// <summary>The player likes to see this from farther away.</summary>
    public bool IsFar => SaveDataManager.Instance.systemSettings.CameraSetting[(int)distanceOption];

    protected override void OnFirstFrame() => UpdateSettings();

    /// <summary>Once more, after something else had the camera.</summary>
    public void UpdateSettings()
    {
        var own = Get<Camera>();
        own?.Fov = cameraFov;
        CameraManagerProxy.CurrentManager?.SetCameraDistanceMode(near: !IsFar);
        if ((own ?? CameraManagerProxy.CurrentManager?.GetCameraComponent()) is not { } camera)
            return;
        camera.Near = cameraNear;
        camera.Far = cameraFar;
        camera.Clearing = clearFlag;
        camera.Background = backgroundColor;
        if (Atmosphere.Current is { } air)
            SetAir(air);
    }

    void SetAir(Atmosphere air)
    {
        if (ambientColor != Color.Clear)
            air.Ambient = ambientColor;
        if (normalFogColor != Color.Clear)
            air.Fog = normalFogColor;
        if (!normalFog)
            return;
        air.FogStart = normalFogStartDistance;
        air.FogEnd = normalFogEndDistance;
    }
}
