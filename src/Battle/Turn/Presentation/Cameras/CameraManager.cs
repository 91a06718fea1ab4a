using System.Numerics;

namespace Qov.dtbattle;

/// <summary>
/// The camera of the turn battle. It frames two groups: whom something is about, and who faces them. From where it stands it glides to where it wants
/// to be, and never quite stands still.
/// </summary>
public class CameraManager : BaseSingleton<CameraManager>, ICameraManager
{
    const float Fov = 36, GlideSpeed = 5;

    readonly List<ObjectHandle> targets = [], others = [];
    readonly CameraShake shake = new();
    SceneObject? cameraObject;
    QovCameraParameter.NearFarCamera row = QovCameraParameter.Focus[^1];
    Vector3 position, lookAt;
    bool isImmediate, isStill;

    public SceneObject? CameraObject => cameraObject.Exists() ? cameraObject : null;

    /// <summary>A battle with figures begins.</summary>
    public void Open()
    {
        if (CameraObject is null)
        {
            cameraObject = new SceneObject("MainCamera");
            var camera = cameraObject.Add<Camera>();
            (camera.Fov, camera.Glow, camera.Order) = (Fov, 0.4f, -1);
        }
        CameraManagerProxy.CurrentManager = this;
        isImmediate = true;
    }

    public void Close()
    {
        CameraObject?.Destroy();
        cameraObject = null;
        if (CameraManagerProxy.CurrentManager == this)
            CameraManagerProxy.CurrentManager = null;
    }

    /// <summary>Both teams, as the player decides.</summary>
    public void Focus(List<ObjectHandle> enemies, List<ObjectHandle> players) => Frame(QovCameraParameter.Focus, enemies, players);

    /// <summary>Somebody acts on others.</summary>
    public void Look(List<ObjectHandle> targets, List<ObjectHandle> actors) => Frame(QovCameraParameter.Overview, targets, actors);

    void Frame(QovCameraParameter.NearFarCamera[] rows, List<ObjectHandle> about, List<ObjectHandle> facing)
    {
        targets.Clear();
        others.Clear();
        targets.AddRange(about);
        others.AddRange(facing);
        row = rows[Math.Clamp(Math.Max(about.Count, facing.Count), 1, rows.Length) - 1];
    }

    /// <summary>The next picture shows it where it wants to be.</summary>
    public void SetOverviewCameraPoseImmediately() => isImmediate = true;

    public void SetPauseFlag(bool pause) => isStill = pause;
    public bool GetPauseFlag() => isStill;
    public void ResetParam() => isStill = false;
    public void RequestShake(int level) => shake.Request(level);
    public void ResetShake() => shake.Reset();
    public dtbattle.DTCameraMode GetDTCameraMode() => CameraObject is null ? DTCameraMode.None : DTCameraMode.Focus;

    public override void OnFrameEnd()
    {
        if (CameraObject is not { } camera)
            return;
        var proxies = CharacterProxyManager.Instance;
        if (!isStill && proxies.GetTargetPosition(targets) is { } center)
        {
            var (wanted, seen) = row.Pose(center, proxies.GetTargetPosition(others) ?? center);
            float way = isImmediate ? 1 : 1 - MathF.Exp(-GlideSpeed * Clock.Delta);
            (position, lookAt, isImmediate) = (Vector3.Lerp(position, wanted, way), Vector3.Lerp(lookAt, seen, way), false);
        }
        if (position == lookAt)
            return;
        // As if somebody held it.
        float time = (float)Clock.Time;
        var sway = new Vector3(MathF.Sin(time * 0.5f), MathF.Sin(time * 0.71f), 0) * 0.02f;
        camera.Position = position + sway;
        camera.Rotation = Space.Look(lookAt - position);
        camera.Position += Vector3.Transform(shake.Update(Clock.Delta), camera.Rotation);
    }
}
