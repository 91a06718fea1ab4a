using static Qov.CAMERA_TYPE;

namespace Qov.dtbattle;

// Shots that were written for a moment, and films with clips of their own.
public partial class CameraManager
{
    /// <summary>Shots that somebody asks for by what they are for; they are written in the content.</summary>
    public const int AppealShotId = 100400, BossShotId = 100500, ResultShotId = 100600;

    readonly ScriptCamera script = new(new CameraRoom());
    readonly CameraClipPlayer clip = new();
    (ScriptCamera.PlayInfo Shot, Past Past)? frozen;
    ObjectHandle shown;

    /// <summary>A shot that was written for somebody.</summary>
    public bool PlaysShot => cameraType == CAMERA_TYPE_SCRIPTS;

    /// <summary>Plays a shot around one figure; nothing if there is none of that number.</summary>
    public bool PlayShot(int id, ObjectHandle about, DTCameraMode wanted = DTCameraMode.ScriptCamera)
    {
        if (CharacterProxyManager.Instance.GetObject(about, ObjectType.Character) is not { } figure
            || !script.PlayStart(new(GetScriptCameraIdForDtBattle(id), figure.Object) { height = HeightOf(about) }))
            return false;
        shown = about;
        mode = wanted;
        SetCameraType(CAMERA_TYPE_SCRIPTS);
        return true;
    }

    static float HeightOf(ObjectHandle figure) => CharacterProxyManager.Instance.GetCharacterProxy(figure)?.Height ?? 0;

    /// <summary>How a statue announces its special skill.</summary>
    public static int ShotOf(DTSkillAppealType appeal) => AppealShotId + (int)(appeal switch
    {
        DTSkillAppealType.A2 => DTSkillAppealType.A,
        DTSkillAppealType.B2 => DTSkillAppealType.B,
        DTSkillAppealType.C2 => DTSkillAppealType.C,
        DTSkillAppealType.D2 => DTSkillAppealType.D,
        _ => appeal,
    });

    /// <summary>The film begins with the clip that it is made for.</summary>
    public void RestartMayaCamera() => clip.Restart();

    public bool PlayMayaCamera(string clipName, params ReadOnlySpan<SceneObject> shown)
    {
        if (!clip.Play(clipName, shown))
            return false;
        mode = DTCameraMode.None;
        SetCameraType(CAMERA_TYPE_MAYA);
        return true;
    }

    public void SetScriptCameraInfo(int cameraId, ObjectHandle tgt0, ObjectHandle tgt1 = default, ObjectHandle tgt2 = default,
        ObjectHandle tgt3 = default, bool rotateInverse = false, bool holdFinalPose = false)
    {
        if (CharacterProxyManager.Instance.GetObject(tgt0, ObjectType.Character) is { } figure
            && script.PlayStart(new(GetScriptCameraIdForDtBattle(cameraId), figure.Object)
            {
                rotateInverse = rotateInverse,
                holdFinalPose = holdFinalPose,
                height = HeightOf(tgt0),
            }))
            shown = tgt0;
    }

    /// <summary>Shots of the action battle have copies of their own here.</summary>
    public static int GetScriptCameraIdForDtBattle(int cameraId) => cameraId is >= 1000 and < 3000 ? cameraId + 100000 : cameraId;

    /// <summary>Whether an action set may take the camera now. The end of the battle is shown to its end.</summary>
    public bool CheckStateActionChangeCamera(CAMERA_TYPE nextCameraType, int scriptCameraIdx)
    {
        bool ends = nextCameraType == CAMERA_TYPE_SCRIPTS
            && (GameConst.IsFinishCameraId(scriptCameraIdx) || GameConst.IsResultCameraId(scriptCameraIdx));
        bool isProtected = CheckBossEndExcelCam(script.Id) || script.Id is >= 50 and <= 54;
        return ends || !PlaysShot || !isProtected;
    }

    static bool CheckBossEndExcelCam(int cameraId) =>
        cameraId is >= GameConst.DtBattleStageFinishScriptCameraIdBegin and <= GameConst.DtBattleStageFinishScriptCameraIdEnd;

    public void StopScriptCamera() => script.ForceStop();
    public bool CheckScriptCameraPlayEnd() => !PlaysShot || script.IsPlayEnd;

    /// <summary>The shot that is interrupted goes on with the next <see cref="PlayScriptCamera"/>.</summary>
    public void FreezeScriptCamera() => frozen = PlaysShot ? (script.Freeze(), past) : null;

    /// <summary>Without one that was interrupted it frames the fight again.</summary>
    public void PlayScriptCamera()
    {
        bool goesOn = frozen is { } interrupted && script.PlayStart(interrupted.Shot);
        SetCameraType(goesOn ? CAMERA_TYPE_SCRIPTS : CAMERA_TYPE_NORMAL);
        if (goesOn)
            past = frozen!.Value.Past;
        frozen = null;
    }
}
