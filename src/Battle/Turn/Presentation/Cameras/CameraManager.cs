using System.Numerics;
using static Qov.CAMERA_TYPE;

namespace Qov.dtbattle;

/// <summary>
/// The camera of the turn battle. It frames two groups: whom something is about, and who faces them. From where it stands it glides to
/// where it wants to be. For great moments it plays a shot that was written for them; the framing after it begins with a cut.
/// </summary>
public class CameraManager : BaseSingleton<CameraManager>, ICameraManager
{
    public enum Beginning { Stay, Glide, Cut }

    const float Fov = 36, GlideSpeed = 6.5f;

    readonly List<ObjectHandle> targets = [], others = [];
    readonly CameraExShakePlayer shake = new();
    static CameraExShakeParameter.ParamItem[] Shakes => CameraExShakeParameter.parameters;
    SceneObject? cameraObject;
    QovCameraParameter.NearFarCamera row = QovCameraParameter.Focus[^1];
    CameraPose pose;
    CAMERA_TYPE cameraType = CAMERA_TYPE_NORMAL;
    DTCameraMode mode;
    bool isFirst = true, cuts, isStill, glidesOut, scriptCameraEnable = true;

    /// <summary>Shots that somebody asks for by what they are for; they are written in the content.</summary>
    public const int AppealShotId = 100400, BossShotId = 100500, ResultShotId = 100600;

    readonly ScriptCamera script = new();
    ObjectHandle shown;

    public SceneObject? CameraObject => cameraObject.Exists() ? cameraObject : null;
    public PictureEffects Effects { get; } = new();

    /// <summary>A battle with figures begins.</summary>
    public void Open()
    {
        cameraObject = CameraManagerProxy.Open(this, Effects);
        ResetParam();
    }

    public void Close() => CameraManagerProxy.Close(this);

    // What it shows

    /// <summary>Both teams, as the player decides.</summary>
    public void Focus(List<ObjectHandle> enemies, List<ObjectHandle> players,
        CameraInterpolationMode interpolation = CameraInterpolationMode.Default) =>
        Frame(DTCameraMode.Focus, QovCameraParameter.Focus, enemies, players, interpolation);

    /// <summary>Somebody acts on others.</summary>
    public void Look(List<ObjectHandle> targets, List<ObjectHandle> actors,
        CameraInterpolationMode interpolation = CameraInterpolationMode.Default) =>
        Frame(DTCameraMode.Overview, QovCameraParameter.Overview, targets, actors, interpolation);

    void Frame(DTCameraMode wanted, QovCameraParameter.NearFarCamera[] rows, List<ObjectHandle> about, List<ObjectHandle> facing,
        CameraInterpolationMode interpolation)
    {
        if (about.Count == 0)
            about = [.. targets];
        bool isSame = mode == wanted && targets.SequenceEqual(about) && others.SequenceEqual(facing);
        var beginning = ChooseBeginning(isFirst, isSame, leavesShot: PlaysShot, glidesOut, interpolation);
        if (beginning == Beginning.Stay)
            return;
        cuts |= beginning == Beginning.Cut;
        isFirst = isStill = glidesOut = false;
        targets.Clear();
        others.Clear();
        targets.AddRange(about);
        others.AddRange(facing);
        row = rows[Math.Clamp(Math.Max(about.Count, facing.Count), 1, rows.Length) - 1];
        mode = wanted;
        SetCameraType(CAMERA_TYPE_NORMAL);
    }

    /// <summary>How a framing begins. The first one has nothing to glide from, and a shot ends with a cut unless somebody wants it
    /// otherwise.</summary>
    public static Beginning ChooseBeginning(bool isFirst, bool isSame, bool leavesShot, bool glidesOut, CameraInterpolationMode wanted)
    {
        if (isSame && !isFirst && !leavesShot && wanted == CameraInterpolationMode.Default)
            return Beginning.Stay;
        bool cuts = isFirst || wanted == CameraInterpolationMode.None || (leavesShot && !glidesOut);
        return cuts ? Beginning.Cut : Beginning.Glide;
    }

    /// <summary>Plays a shot around one figure; nothing if there is none of that number.</summary>
    public bool PlayShot(int id, ObjectHandle about, DTCameraMode wanted = DTCameraMode.ScriptCamera)
    {
        if (CharacterProxyManager.Instance.GetObject(about, ObjectType.Character) is not { } figure
            || !script.PlayStart(new(id, figure.Object)))
            return false;
        shown = about;
        mode = wanted;
        isStill = false;
        SetCameraType(CAMERA_TYPE_SCRIPTS);
        return true;
    }

    /// <summary>How a statue announces its special skill.</summary>
    public static int ShotOf(DTSkillAppealType appeal) => AppealShotId + (int)(appeal switch
    {
        DTSkillAppealType.A2 => DTSkillAppealType.A,
        DTSkillAppealType.B2 => DTSkillAppealType.B,
        DTSkillAppealType.C2 => DTSkillAppealType.C,
        DTSkillAppealType.D2 => DTSkillAppealType.D,
        _ => appeal,
    });

    /// <summary>How clearly one sees what it is about past somebody else: 0 for not at all.</summary>
    public float SeesPast(ObjectHandle who, Vector3 body)
    {
        const float Wide = 0.85f, Narrow = 0.6f;
        if (cameraType != CAMERA_TYPE_NORMAL || targets.Contains(who) || others.Contains(who))
            return 1;
        float nearest = MathF.Min(Wide, MathF.Min(DistanceFromSight(body, targets), DistanceFromSight(body, others)));
        return Math.Clamp((nearest - Narrow) / (Wide - Narrow), 0, 1);
    }

    float DistanceFromSight(Vector3 body, List<ObjectHandle> subjects)
    {
        float nearest = float.MaxValue;
        foreach (var subject in subjects)
            if (CharacterProxyManager.Instance.GetObject(subject, ObjectType.Character) is { } model)
                nearest = MathF.Min(nearest, DistanceFromSight(body, model.Position with { Y = body.Y }));
        return nearest;
    }

    /// <summary>From the line between the camera and what it looks at; far for who stands behind that.</summary>
    float DistanceFromSight(Vector3 body, Vector3 subject)
    {
        var sight = (subject - pose.Position) with { Y = 0 };
        var way = (body - pose.Position) with { Y = 0 };
        float along = Vector3.Dot(way, sight) / MathF.Max(0.01f, sight.LengthSquared());
        return along >= 0.9f ? float.MaxValue : Vector3.Distance(way, sight * MathF.Max(0, along));
    }

    // Each frame

    public override void OnFrameEnd()
    {
        if (CameraObject?.Get<Camera>() is not { } camera)
            return;
        if (!isStill)
            Lead();
        Effects.Update(camera);
        if (pose.Position == pose.LookAt)
            return;
        if (!shake.Playing)
            shake.Play(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_99, Shakes);
        camera.Fov = pose.Fov;
        camera.Object.Rotation = Space.Look(pose.LookAt - pose.Position);
        camera.Object.Position = pose.Position + Vector3.Transform(shake.Update(Clock.Delta), camera.Object.Rotation);
    }

    void Lead()
    {
        var proxies = CharacterProxyManager.Instance;
        if (PlaysShot)
        {
            // Who is frozen is worth waiting for.
            bool isFrozen = proxies.GetCharacterProxy(shown) is { PauseTimeStop: true };
            if (proxies.GetObject(shown, ObjectType.Character) is not null)
                pose = script.Update(pose, isFrozen ? 0 : Clock.Delta);
            return;
        }
        if (proxies.GetTargetPosition(targets) is not { } center)
            return;
        var (position, lookAt) = row.Pose(center, proxies.GetTargetPosition(others) ?? center);
        var wanted = new CameraPose(position, lookAt, Fov);
        pose = cuts ? wanted : CameraPose.Blend(pose, wanted, 1 - MathF.Exp(-GlideSpeed * Clock.Delta));
        cuts = false;
    }

    // What others ask of it

    bool PlaysShot => cameraType == CAMERA_TYPE_SCRIPTS;
    public CAMERA_TYPE GetCameraType() => cameraType;
    public DTCameraMode GetDTCameraMode() => CameraObject is null ? DTCameraMode.None : mode;

    public void SetCameraType(CAMERA_TYPE type)
    {
        if (cameraType != type)
            shake.Stop(immediately: false);
        cameraType = type;
    }

    /// <summary>The next picture shows it where it wants to be.</summary>
    public void SetOverviewCameraPoseImmediately() => cuts = true;

    public void SetPauseFlag(bool pause) => isStill = pause;
    public bool GetPauseFlag() => isStill;

    /// <summary>Whether shots may play.</summary>
    public void SetScriptCameraEnable(bool enable) => scriptCameraEnable = enable;
    public bool GetScriptCameraEnable() => scriptCameraEnable;

    /// <summary>The next framing glides out of the shot that plays.</summary>
    public void SetEndInterpolationFlag(bool interpolate) => glidesOut = interpolate;

    public void ResetInterpolation() => isFirst = true;

    public void ResetParam()
    {
        isFirst = scriptCameraEnable = true;
        isStill = glidesOut = false;
        script.EndSetting();
        cameraType = CAMERA_TYPE_NORMAL;
        mode = DTCameraMode.None;
        shake.Stop(immediately: true);
        Effects.Reset();
    }

    public void RequestShake(int level) => RequestShake((CAMERA_SHAKE_LV)level);

    public void RequestShake(CAMERA_SHAKE_LV level) => shake.Play(level, Shakes);

    public void ResetShake() => shake.Stop(immediately: false);
}
