namespace Qov;

/// <summary>Shows a shot that was written, or gives the picture back to the camera that follows.</summary>
public partial class DoChangeCamera : GameAction
{
    public enum CameraType { Normal, Script }

    [Authored] public CameraType cameraType = CameraType.Normal;
    [Authored] public int scriptCameraId = 0;

    /// <summary>Of a pair, the main character.</summary>
    [Authored] public bool targetMainCharacter;

    /// <summary>Also for one whom nobody leads.</summary>
    [Authored] public bool permitNonControllerCharacter;

    /// <summary>Afterwards the camera that follows stands behind him.</summary>
    [Authored] public bool setBattleCameraDefaultPose;

    protected virtual float DelaySec => 0;
    public virtual bool IsEndInterpolationFlag => false;

    protected override void OnEnter() => ChangeInTime();
    protected override void OnUpdate() => ChangeInTime();

    void ChangeInTime()
    {
        if (Machine.StateSeconds < DelaySec)
            return;
        Finish();
        Act();
    }
}

/// <summary>After some seconds, if the state still lasts.</summary>
public sealed partial class DoChangeCameraDelay : DoChangeCamera
{
    [Authored] public float delaySec = 0;

    /// <summary>It glides out of the shot.</summary>
    [Authored] public bool endInterpolationFlag;

    protected override float DelaySec => delaySec;
    public override bool IsEndInterpolationFlag => endInterpolationFlag;
}

/// <summary>The same; what it once was to keep is kept anyway.</summary>
public sealed partial class DoChangeCameraSettingKeep : DoChangeCamera
{
    [Authored] public bool isKeep;
}

/// <summary>Holds the turn battle's camera where it is.</summary>
public sealed partial class DoPauseNormalCamera : InstantAction
{
    [Authored] public bool pause = true;

    protected override void OnEnter()
    {
        CameraManagerProxy.CurrentManager?.SetPauseFlag(pause);
        Finish();
    }
}
