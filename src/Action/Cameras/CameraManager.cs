/*
 * Keeps one pose for the battle camera and writes it to the scene's camera at the end of each
 * frame. Depending on the camera type, the pose is led by the rig that follows, by a script or by
 * an animation clip. Open has to come first, since OnFrameEnd does nothing without a camera
 * object. SetCameraType is where the lead changes hands, and the last pose is what the next leader
 * can start from. Shake is laid over the pose only when the camera is placed.
 */
using System.Numerics;
using static Qov.CAMERA_TYPE;

namespace Qov;

/// <summary>
/// The camera of the action battle. Either the rig leads it that follows the hero, or a shot that was written for a moment.
/// </summary>
public partial class CameraManager : HostedSingleton<CameraManager>, ICameraManager
{
    /// <summary>A shake would only be seen when it is over.</summary>
    const PauseManager.PauseType Still = PauseManager.PauseType.GamePause | PauseManager.PauseType.LoadPause
        | PauseManager.PauseType.BattleMenuPause | PauseManager.PauseType.BattleSpecialSkillPause;

    /// <summary>Of the fight: no pillar hides so much of it.</summary>
    const float ShownWidth = 2.4f;

    readonly CameraExShakePlayer shake = new();
    readonly QovCamera rig = new();
    readonly ScriptCamera script = new(new CameraRoom()) { FollowsBones = true };
    readonly CameraClipPlayer clip = new();
    ScriptCamera.PlayInfo scriptCameraPlayInfo = new(GameConst.InvalidExcelCameraId);
    SceneObject? cameraObject;
    CAMERA_TYPE cameraType = CAMERA_TYPE_NORMAL;
    CameraPose pose;

    protected override string GetObjectName() => "CameraController";

    /// <summary>
    /// Null also once the object is gone, so who asks needs one test only.
    /// </summary>
    public SceneObject? CameraObject => cameraObject.Exists() ? cameraObject : null;
    public PictureEffects Effects { get; } = new(softness: 1.1f);

    /// <summary>An action battle begins.</summary>
    public void Open()
    {
        cameraObject = CameraManagerProxy.Open(this, Effects);
        subCamera = cameraObject.Find(SubCameraName)?.Get<Camera>() ?? CreateSubCamera(cameraObject);
        // This drops the rig's target and its yaw, so both have to be set after Open.
        ResetParam();
    }

    public void Close()
    {
        CameraManagerProxy.Close(this);
        rig.Reset();
        script.Leave();
        clip.Leave();
        // Otherwise a frozen shot would be taken up again by the next PlayScriptCamera after this
        // battle.
        scriptCameraPlayInfo = new(GameConst.InvalidExcelCameraId);
    }

    // Whom it follows

    public void SetQovCameraTarget(SceneObject? target) => rig.Target = target;
    public void SetCameraRotOffsetY(float yaw) => rig.Yaw = yaw;
    public void SetCameraDistanceMode(bool near) => rig.IsNear = near;

    /// <summary>
    /// The rig jumps instead of easing. An object given here is looked at for this one pose only;
    /// the next normal frame follows the rig's own target again.
    /// </summary>
    public void SetBattleCameraPosDefault(SceneObject? objEx = null)
    {
        ResetShake();
        pose = rig.Follow(0, atOnce: true, objEx);
    }

    public void ResetBattleCameraLeap(SceneObject target)
    {
        // Only the one who is followed may restart the soft following; a change in anybody else
        // leaves a running catch-up alone.
        if (target == rig.Target)
            rig.ResetLeap();
    }

    // Who leads it

    public CAMERA_TYPE GetCameraType() => cameraType;

    /// <summary>
    /// The old type decides how the rig gets the lead back. From a script to normal it takes over
    /// the last pose and eases on from there; after a clip it jumps to its place; from normal to
    /// normal only the shake ends. A script after a script is ended and started anew.
    /// </summary>
    public void SetCameraType(CAMERA_TYPE type)
    {
        ResetShake();
        if (cameraType == CAMERA_TYPE_SCRIPTS)
            script.EndSetting();
        if (type == CAMERA_TYPE_SCRIPTS)
            script.PlayStart(scriptCameraPlayInfo);
        else if (cameraType == CAMERA_TYPE_MAYA)
            pose = rig.Follow(0, atOnce: true); // a scene of its own is over
        else if (cameraType != type)
            rig.TakeOver(pose);
        // Set last, because the branches above still compare with the type that was.
        cameraType = type;
    }

    public void SetScriptCameraInfo(int cameraId, SceneObject target) => scriptCameraPlayInfo = new(cameraId, target);

    /// <summary>
    /// The handles are looked up now, not when the shot starts; one that finds nothing gives null.
    /// The height is taken from the first target alone, and is 0 if that is no character or has no
    /// model parameter.
    /// </summary>
    public void SetScriptCameraInfo(int cameraId, ObjectHandle tgt0, ObjectHandle tgt1 = default, ObjectHandle tgt2 = default,
        ObjectHandle tgt3 = default, bool rotateInverse = false, bool holdFinalPose = false)
    {
        scriptCameraPlayInfo = new(cameraId, Find(tgt0), Find(tgt1), Find(tgt2), Find(tgt3))
        {
            rotateInverse = rotateInverse, holdFinalPose = holdFinalPose,
            height = GameObjectManager.Instance.GetObject<CharacterObject>(tgt0)?.ModelParameter?.hpbarShowOffsetY ?? 0,
        };

        static SceneObject? Find(ObjectHandle handle) => GameObjectManager.Instance.GetObjectFromAllType(handle)?.Object;
    }

    public void PlayScriptCamera() => SetCameraType(CAMERA_TYPE_SCRIPTS);

    /// <summary>The shot that is interrupted goes on with the next <see cref="PlayScriptCamera"/>.</summary>
    public void FreezeScriptCamera() => scriptCameraPlayInfo = script.Freeze();

    /// <summary>
    /// The type stays as it is, so the script is still asked for the pose until SetCameraType names
    /// another leader.
    /// </summary>
    public void StopScriptCamera() => script.ForceStop();
    /// <summary>
    /// True as well when something else leads, so nobody waits for a shot that has lost the camera.
    /// </summary>
    public bool CheckScriptCameraPlayEnd() => cameraType != CAMERA_TYPE_SCRIPTS || script.IsPlayEnd;

    public bool PlayMayaCamera(string clipName, params ReadOnlySpan<SceneObject> shown)
    {
        // Started before the type changes: if the clip can't be played, whoever leads now keeps
        // the camera.
        if (!clip.Play(clipName, shown))
            return false;
        SetCameraType(CAMERA_TYPE_MAYA);
        return true;
    }

    /// <summary>Whether an action set may take the camera now. Some shots are played to their end.</summary>
    public bool CheckStateActionChangeCamera(CAMERA_TYPE nextCameraType, int scriptCameraIdx)
    {
        bool finishes = nextCameraType == CAMERA_TYPE_SCRIPTS && GameConst.IsFinishCameraId(scriptCameraIdx);
        // Counts only while a script leads. With shot 52 running, a normal camera or an ordinary
        // shot is refused, but a shot with a finish id still gets through; with shot 55, unless it
        // is a boss end, anything may follow.
        bool isProtected = GameConst.IsBossEndCameraId(script.Id) || script.Id is >= 50 and <= 54;
        return finishes || cameraType != CAMERA_TYPE_SCRIPTS || !isProtected;
    }

    public void ResetParam()
    {
        rig.Reset();
        rig.Enemies = BattleManager.Instance.battleInfo.enemyList;
        // The setting is negated: switched on it means the far view, 12 metres back and 5 up,
        // switched off the near one, 6 back and 2.25 up.
        rig.IsNear = !SaveDataManager.Instance.systemSettings.CameraSetting[(int)SaveDataSystem.CameraCategory.Battle];
        SetCameraType(CAMERA_TYPE_NORMAL);
        Effects.Reset();
    }

    // Each frame

    public override void OnFrameEnd()
    {
        if (CameraObject?.Get<Camera>() is not { } camera)
            return;
        // Only the menu holds the leader still. The camera is placed from the last pose all the
        // same.
        if (!PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleMenuPause))
            Lead();
        // Without a distance between eye and target there is no direction to look in. A rig that
        // never had a target returns both at zero, and then the camera stays where it was.
        if (pose.Position != pose.LookAt)
        {
            camera.Fov = pose.Fov;
            bool follows = cameraType == CAMERA_TYPE_NORMAL && rig.Target.Exists();
            camera.Outlook = follows ? new(rig.Shown, ShownWidth) { Hero = rig.Target!.Position } : Outlook.Around(pose.LookAt);
            KeepInSight(follows);
            camera.Object.Rotation = pose.Rotation;
            // The shake is meant in the camera's own axes, so the rotation must be set before. It
            // is not added to the pose, or it would pile up from frame to frame.
            camera.Object.Position = pose.Position + Vector3.Transform(shake.Update(Clock.Delta), camera.Object.Rotation);
        }
        Effects.Update(camera);
        UpdateSubCamera(camera);
    }

    void Lead()
    {
        if (cameraType == CAMERA_TYPE_NORMAL)
            pose = rig.Follow(Clock.Delta, atOnce: false);
        else if (cameraType == CAMERA_TYPE_SCRIPTS)
            pose = script.Update(pose, Clock.Delta);
        else if (cameraType == CAMERA_TYPE_MAYA)
            pose = clip.Update(pose, Clock.Delta);
    }

    public void RequestShake(int level)
    {
        // What is asked for during such a pause is dropped, not played later.
        if (!PauseManager.Instance.IsPauseType(Still))
            shake.Play((CAMERA_SHAKE_LV)level, CameraExShakeParameter.actionParameters);
    }

    public void ResetShake() => shake.Stop(immediately: true);
}
