using System.Numerics;
using static Qov.TransitionUIController;

namespace Qov;

public enum CAMERA_TYPE { CAMERA_TYPE_NON, CAMERA_TYPE_NORMAL, CAMERA_TYPE_NORMAL_EX, CAMERA_TYPE_MAYA, CAMERA_TYPE_SCRIPTS }

public enum SCREEN_OVERLAY_INTENSITY_TYPE { NON, WHITE_IN, WHITE_OUT, BLACK_IN, BLACK_OUT, WIPE_IN, WIPE_OUT, YARVU_IN, YARVU_OUT }

public enum PRO_TRANSITION_WIPE_TYPE { NON, IN, OUT }

public enum COLOR_CORRECTION_TYPE
{
    NON, ON, OFF, ON_TIMESTOP, ON_TUWAWA, ON_YASMORTH, ON_DT_REVERSAL_IN, ON_DT_REVERSAL_LOOP, ON_DT_REVERSAL_FINISH, ON_RUSQUAFF,
}

[Flags]
public enum IMAGE_EFFECT_PLAYINFO { NON = 0, COLOR_CORRECTION_CURVE = 1, SRYLIZE_FOG = 2, NORMAL_FOG = 4 }

/// <summary>
/// The cameras of a battle system. Every answer is that of one that has none, so that each manager only says what it does itself.
/// </summary>
public interface ICameraManager
{
    private const float WipeSec = 0.3f;

    // The cameras

    SceneObject? CameraObject => null;

    SceneObject? HostObject => null;
    Camera? GetCameraComponent() => CameraObject?.Get<Camera>();

    /// <summary>On which hangs what lies before the picture.</summary>
    Camera? GetScreenCameraComponent() => GetCameraComponent();

    void OnFrame() { }
    void OnFrameEnd() { }

    /// <summary>Back to the plain camera, as a new screen expects it.</summary>
    void ResetParam() { }
    void ResetInterpolation() { }

    // Who leads it

    CAMERA_TYPE GetCameraType() => CAMERA_TYPE.CAMERA_TYPE_NON;
    void SetCameraType(CAMERA_TYPE cameraType) { }

    bool IsCameraTypeScripts() => GetCameraType() == CAMERA_TYPE.CAMERA_TYPE_SCRIPTS;
    bool CheckStateActionChangeCamera(CAMERA_TYPE nextCameraType, int scriptCameraIdx) => true;

    /// <summary>The camera that follows has the picture back, unless something else holds it.</summary>
    void Follow()
    {
        if (CheckStateActionChangeCamera(CAMERA_TYPE.CAMERA_TYPE_NORMAL, 0))
            SetCameraType(CAMERA_TYPE.CAMERA_TYPE_NORMAL);
    }

    // Shots that were written

    void SetScriptCameraInfo(int cameraId, ObjectHandle tgt0, ObjectHandle tgt1 = default, ObjectHandle tgt2 = default,
        ObjectHandle tgt3 = default, bool rotateInverse = false, bool holdFinalPose = false)
    { }

    /// <summary>Of a point of the map.</summary>
    void SetScriptCameraInfo(int cameraId, SceneObject target) { }

    /// <summary>Plays the shot that was set.</summary>
    void PlayScriptCamera() { }
    bool CheckScriptCameraPlayEnd() => true;
    void FreezeScriptCamera() { }

    /// <summary>Ends the scripted shot that is playing, if any.</summary>
    void StopScriptCamera() { }

    /// <summary>
    /// Leads the camera around somebody by a clip, until another type of camera is set. False if there is none of this name.
    /// </summary>
    /// <param name="shown">Whom it is about, and who stands around him: all are turned to where there is room.</param>
    bool PlayMayaCamera(string clipName, params ReadOnlySpan<SceneObject> shown) => false;

    // Where it is and what it sees

    Vector3 GetPosition() => CameraObject?.Position ?? default;
    void SetPosition(Vector3 pos) => CameraObject?.Position = pos;
    void SetRotation(Vector3 eulerAngles) => CameraObject?.LocalAngles = eulerAngles;
    void SetRotation(Quaternion rotation) => CameraObject?.Rotation = rotation;

    /// <summary>The point is outside the picture.</summary>
    bool IsScreenOut(Vector3 checkPos) => GetCameraComponent()?.ToPicture(checkPos) is not { Z: > 0 } seen
        || seen.X < 0 || seen.X > Picture.Width || seen.Y < 0 || seen.Y > Picture.Height;

    // The camera that follows in a fight

    void SetBattleCameraPosDefault(SceneObject? objEx = null) { }
    void SetCameraDistanceMode(bool near) { }
    void ResetBattleCameraLeap(SceneObject target) { }

    /// <summary>Whom it follows; nobody: it stands still.</summary>
    void SetQovCameraTarget(SceneObject? target) { }

    /// <summary>From which side this map is seen, in degrees.</summary>
    void SetCameraRotOffsetY(float yaw) { }

    // Shakes

    void RequestShake(int level) { }
    void ResetShake() { }

    // What lies over the picture

    PictureEffects? Effects => null;

    /// <summary>The colours that the battle calls for now.</summary>
    COLOR_CORRECTION_TYPE BattleColor => COLOR_CORRECTION_TYPE.OFF;

    COLOR_CORRECTION_TYPE CurrentColorCorrectionType => Effects?.ColorType ?? COLOR_CORRECTION_TYPE.NON;

    /// <param name="onFinalFrm">At once as it will be in the end.</param>
    void SetColorCorrectionCurvesType(COLOR_CORRECTION_TYPE type, bool onFinalFrm = false) => Effects?.SetColor(type, onFinalFrm);
    void ActivateRadialBlur(float distance, float endBlurSec, float endDistance) => Effects?.Blur(distance, endBlurSec, endDistance);
    void ResetRadialBlur(bool force) => Effects?.ResetBlur(force);
    void ActivateGlowEffect(float blurSpread, float glowStrength, float endGlowSec, float endBlurSpread, float endGlowStrength) =>
        Effects?.Glow(new(glowStrength, blurSpread), endGlowSec, new(endGlowStrength, endBlurSpread));
    void DeactivateGlowEffect() => Effects?.ResetGlow();

    /// <param name="frames">How long it takes.</param>
    void SetScreenOverlay(SCREEN_OVERLAY_INTENSITY_TYPE reqType, float frames)
    {
        float seconds = frames / Clock.FrameRate;
        switch (reqType)
        {
            case SCREEN_OVERLAY_INTENSITY_TYPE.WHITE_IN: OpenFade(FadeType.White, seconds); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.WHITE_OUT: CloseFade(FadeType.White, seconds); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.BLACK_IN: OpenFade(FadeType.Black, seconds); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.BLACK_OUT: CloseFade(FadeType.Black, seconds); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.WIPE_IN: OpenWipe(WipeType.Normal, WipeSec); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.WIPE_OUT: CloseWipe(WipeType.Normal, WipeSec); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.YARVU_IN: OpenWipe(WipeType.Yarvu, WipeSec); break;
            case SCREEN_OVERLAY_INTENSITY_TYPE.YARVU_OUT: CloseWipe(WipeType.Yarvu, WipeSec); break;
        }
    }

    void SetProTransitions(PRO_TRANSITION_WIPE_TYPE type)
    {
        if (type == PRO_TRANSITION_WIPE_TYPE.IN)
            OpenWipe(WipeType.Normal, WipeSec);
        else if (type == PRO_TRANSITION_WIPE_TYPE.OUT)
            CloseWipe(WipeType.Normal, WipeSec);
    }

    // Only in the turn battle

    dtbattle.DTCameraMode GetDTCameraMode() => dtbattle.DTCameraMode.None;
    void ChangeCameraMode(dtbattle.DTCameraMode mode, IReadOnlyList<ObjectHandle> targets, ObjectHandle subTarget = default) { }
    void SetOverviewCameraPoseImmediately() { }
    void SetPauseFlag(bool pause) { }
    bool GetPauseFlag() => false;
    void SetScriptCameraEnable(bool enable) { }
    bool GetScriptCameraEnable() => true;
    void SetEndInterpolationFlag(bool interpolate) { }
    void SetReversalMode(bool on) { }
}
