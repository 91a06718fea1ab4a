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
    protected virtual bool IsEndInterpolationFlag => false;

    static ICameraManager? Camera => CameraManagerProxy.CurrentManager;

    protected override void OnEnter() => ChangeInTime();
    protected override void OnUpdate() => ChangeInTime();

    void ChangeInTime()
    {
        if (Machine.StateSeconds < DelaySec)
            return;
        Finish();
        if (Camera is null)
            return;
        if (Character is not null)
            Change(Character, Camera);
        else if (Proxy is not null)
            Change(Proxy, Camera);
    }

    void Change(CharacterObject character, ICameraManager camera)
    {
        if (!character.CameraChangePermission && !permitNonControllerCharacter)
            return;
        CharacterObject? shown = null;
        if (cameraType == CameraType.Normal)
            Follow(camera);
        else if (camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS, scriptCameraId))
        {
            shown = targetMainCharacter ? MainCharacter ?? character : character;
            camera.SetScriptCameraInfo(scriptCameraId, shown.Handle, CallerOf(character));
            camera.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS);
        }
        if (setBattleCameraDefaultPose && camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_NORMAL, 0))
            camera.SetBattleCameraPosDefault(shown?.Object);
    }

    /// <summary>Who called a summon is in the picture too.</summary>
    static ObjectHandle CallerOf(CharacterObject character) =>
        character.IsCharacterAttribute(CharacterAttribute.SkillCharacter) && character.CameraChangePermission
            ? character.ParentCharacterHandle : default;

    static void Follow(ICameraManager camera)
    {
        if (camera.CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_NORMAL, 0))
            camera.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_NORMAL);
    }
}

/// <summary>After some seconds, if the state still lasts.</summary>
public sealed partial class DoChangeCameraDelay : DoChangeCamera
{
    [Authored] public float delaySec = 0;

    /// <summary>It glides out of the shot.</summary>
    [Authored] public bool endInterpolationFlag;

    protected override float DelaySec => delaySec;
    protected override bool IsEndInterpolationFlag => endInterpolationFlag;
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
