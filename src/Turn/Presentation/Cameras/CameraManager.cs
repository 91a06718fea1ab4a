using System.Numerics;
using System.Runtime.InteropServices;
using static Qov.CAMERA_TYPE;

namespace Qov.dtbattle;

/// <summary>
/// The camera of the turn battle. It frames two groups: whom something is about, and who faces them. From where it stands it glides to
/// where it wants to be. For great moments it plays a shot that was written for them; the framing after it begins with a cut.
/// </summary>
public partial class CameraManager : BaseSingleton<CameraManager>, ICameraManager
{
    public enum Beginning { Stay, Glide, Cut }

    /// <summary>What the next framing follows. Some shots let the camera glide out of them.</summary>
    public enum Past { Nothing, Framing, Shot, ShotThatGlides }

    /// <summary>How a fight is framed.</summary>
    /// <param name="Friends">Whose team is among itself; nobody there turns his back, and they stand side by side.</param>
    readonly record struct View(QovCameraParameter.NearFarCamera Row, TeamType Friends = TeamType.None)
    {
        public bool ShowsFaces => Friends == TeamType.Player;
    }

    const float Fov = 36, GlideSpeed = 6.5f;

    /// <summary>In degrees, and degrees a second.</summary>
    const float MostAside = 34, AsideSpeed = 60;

    /// <summary>Of the fight: no pillar hides so much of it, and so much beside each who has a part in it.</summary>
    const float ShownWidth = 2.4f, ShownBeside = 1.1f;

    const int MostShown = 16;

    readonly List<ObjectHandle> targets = new(MostShown), others = new(MostShown);
    readonly List<Vector4> subjects = new(MostShown * 2);

    /// <summary>Of the subjects, in the frame before.</summary>
    readonly List<float> heights = new(MostShown * 2);
    readonly CameraExShakePlayer shake = new();
    static CameraExShakeParameter.ParamItem[] Shakes => CameraExShakeParameter.parameters;
    SceneObject? cameraObject;
    View view = new(QovCameraParameter.Focus[^1]);
    CameraPose pose, wanted, free;
    Outlook outlook;
    CAMERA_TYPE cameraType = CAMERA_TYPE_NORMAL;
    DTCameraMode mode;
    Past past;

    /// <summary>Degrees that it has gone around them, as somebody's back hid who acts.</summary>
    float aside;

    /// <summary>The next picture shows it where it wants to be.</summary>
    bool cuts;

    /// <summary>It has last framed somebody's deed, not both teams.</summary>
    bool showsDeed;

    // Set by others
    bool isStill, isReversal, scriptCameraEnable = true;

    public SceneObject? CameraObject => cameraObject.Exists() ? cameraObject : null;
    public PictureEffects Effects { get; } = new();

    /// <summary>A battle with figures begins.</summary>
    public void Open()
    {
        cameraObject = CameraManagerProxy.Open(this, Effects);
        ResetParam();
    }

    public void Close()
    {
        CameraManagerProxy.Close(this);
        script.Leave();
        clip.Leave();
        frozen = null;
    }

    public COLOR_CORRECTION_TYPE BattleColor
    {
        get
        {
            if (BattleProxy.BattleManager is not { } battle)
                return COLOR_CORRECTION_TYPE.OFF;
            if (battle.timeStopManager.TimeStopEffectExist)
                return COLOR_CORRECTION_TYPE.ON_TIMESTOP;
            if (battle.reversalManager.IsOverKillFinish())
                return COLOR_CORRECTION_TYPE.ON_DT_REVERSAL_FINISH;
            return battle.reversalManager.IsOverKill() ? COLOR_CORRECTION_TYPE.ON_DT_REVERSAL_LOOP : COLOR_CORRECTION_TYPE.OFF;
        }
    }

    // What it shows

    /// <summary>Both teams, as the player decides.</summary>
    public void Focus(ReadOnlySpan<ObjectHandle> enemies, ReadOnlySpan<ObjectHandle> players,
        CameraInterpolationMode interpolation = CameraInterpolationMode.Default) =>
        Frame(DTCameraMode.Focus, QovCameraParameter.Focus, enemies, players, interpolation);

    /// <summary>Somebody acts on others.</summary>
    public void Look(ReadOnlySpan<ObjectHandle> targets, ReadOnlySpan<ObjectHandle> actors,
        CameraInterpolationMode interpolation = CameraInterpolationMode.Default) =>
        Frame(DTCameraMode.Overview, QovCameraParameter.Overview, targets, actors, interpolation);

    void Frame(DTCameraMode wanted, QovCameraParameter.NearFarCamera[] rows, ReadOnlySpan<ObjectHandle> about,
        ReadOnlySpan<ObjectHandle> facing, CameraInterpolationMode interpolation)
    {
        ReadOnlySpan<ObjectHandle> framed = CollectionsMarshal.AsSpan(targets);
        if (about.IsEmpty)
            about = framed;
        bool isSame = mode == wanted && framed.SequenceEqual(about) && CollectionsMarshal.AsSpan(others).SequenceEqual(facing);
        var beginning = ChooseBeginning(past, isSame, interpolation);
        if (beginning == Beginning.Stay)
            return;
        var row = rows[Math.Clamp(Math.Max(about.Length, facing.Length), 1, rows.Length) - 1];
        var friends = wanted == DTCameraMode.Overview ? TeamOf(about, facing) : TeamType.None;
        bool showedFaces = view.ShowsFaces;
        view = new(friends == TeamType.None ? row : row.AmongFriends, friends);
        cuts |= beginning == Beginning.Cut || view.ShowsFaces != showedFaces;
        if (about != framed)
        {
            targets.Clear();
            targets.AddRange(about);
        }
        others.Clear();
        others.AddRange(facing);
        mode = wanted;
        showsDeed = wanted == DTCameraMode.Overview;
        aside = 0;
        past = Past.Framing;
        SetCameraType(CAMERA_TYPE_NORMAL);
    }

    /// <summary>That all of them belong to, if there is one.</summary>
    static TeamType TeamOf(ReadOnlySpan<ObjectHandle> some, ReadOnlySpan<ObjectHandle> others)
    {
        foreach (var team in (ReadOnlySpan<TeamType>)[TeamType.Player, TeamType.Enemy])
            if (CharacterProxyManager.AreAll(team, some) && CharacterProxyManager.AreAll(team, others))
                return team;
        return TeamType.None;
    }

    /// <summary>From wherever <see cref="SetFreeCameraParam"/> says, until it is to frame somebody again. A shot that plays goes
    /// on.</summary>
    public void LookFreely() => mode = DTCameraMode.Free;

    /// <param name="rotY">Degrees around the place; at 0 one looks along z.</param>
    /// <param name="rotX">Degrees above it.</param>
    public void SetFreeCameraParam(Vector3 position, float rotY, float rotX, float length) =>
        free = CameraPose.From(position, rotY, rotX, length, Fov);

    /// <param name="isSame">It frames what it has framed already.</param>
    public static Beginning ChooseBeginning(Past past, bool isSame, CameraInterpolationMode wanted)
    {
        if (past is Past.Nothing or Past.Shot || wanted == CameraInterpolationMode.None)
            return Beginning.Cut;
        return isSame && past == Past.Framing ? Beginning.Stay : Beginning.Glide;
    }

    // Each frame

    /// <summary>This picture doesn't follow from the one before it.</summary>
    public bool HasCut { get; private set; }

    public override void OnFrameEnd()
    {
        HasCut = false;
        if (CameraObject?.Get<Camera>() is not { } camera)
            return;
        if (!isStill)
            Lead();
        Effects.Update(camera);
        if (pose.Position == pose.LookAt)
            return;
        if (!shake.Playing)
            RequestShake(CAMERA_SHAKE_LV.CAMERA_SHAKE_LV_99);
        camera.Fov = pose.Fov;
        camera.Outlook = cameraType == CAMERA_TYPE_NORMAL ? outlook : Outlook.Around(pose.LookAt);
        camera.Object.Rotation = pose.Rotation;
        camera.Object.Position = pose.Position + Vector3.Transform(shake.Update(Clock.Delta), camera.Object.Rotation);
    }

    Outlook OutlookOfFight()
    {
        if (subjects.Count == 0)
            return new(pose.LookAt, ShownWidth);
        var middle = Vector3.Zero;
        foreach (var subject in subjects)
            middle += subject.AsVector3() / subjects.Count;
        float width = ShownWidth;
        foreach (var subject in subjects)
            width = MathF.Max(width, Vector2.Distance(new(subject.X, subject.Z), new(middle.X, middle.Z)) + ShownBeside);
        return new(middle + Outlook.Knees, width);
    }

    void Lead()
    {
        if (cameraType == CAMERA_TYPE_MAYA)
        {
            pose = clip.Update(pose, Clock.Delta);
            return;
        }
        var proxies = CharacterProxyManager.Instance;
        if (PlaysShot)
        {
            // Who is frozen is worth waiting for.
            bool isFrozen = proxies.GetCharacterProxy(shown) is { PauseTimeStop: true };
            if (proxies.GetObject(shown, ObjectType.Character) is not null)
                pose = script.Update(pose, isFrozen ? 0 : Clock.Delta);
            return;
        }
        if (mode == DTCameraMode.Free)
            wanted = free;
        else
            Aim(proxies);
        if (wanted == default)
            return;
        float share = cuts ? 1 : 1 - MathF.Exp(-GlideSpeed * Clock.Delta);
        pose = CameraPose.Blend(pose, wanted, share);
        var (middle, width) = OutlookOfFight();
        outlook = new(Vector3.Lerp(outlook.Point, middle, share), float.Lerp(outlook.Width, width, share));
        HasCut = cuts;
        cuts = false;
    }

    /// <summary>When one of the groups has gone, it stays aimed as it was: nothing swings around because somebody has left.</summary>
    void Aim(CharacterProxyManager proxies)
    {
        if (proxies.GetTargetPosition(targets) is not { } center
            || (others.Count == 0 ? center : proxies.GetTargetPosition(others)) is not { } facing)
            return;
        var row = isReversal ? view.Row.Reversed : view.Row;
        var (position, lookAt) = row.Pose(center, facing, view.ShowsFaces, aside);
        subjects.Clear();
        proxies.Measure(targets, subjects);
        proxies.Measure(others, subjects);
        Foresee();
        bool isDecided = mode == DTCameraMode.Overview && BattleUIManager.Instance.battleUIManager is not { Mode: ShowMode.ShowAll };
        var frame = isDecided ? FreeView.Acting : FreeView.Deciding;
        int figures = subjects.Count;
        if (SeesWeapons)
        {
            proxies.MeasureWeapons(targets, subjects);
            proxies.MeasureWeapons(others, subjects);
        }
        wanted = frame.Fit(new(position, lookAt, Fov), subjects);
        subjects.RemoveRange(figures, subjects.Count - figures);
        if (showsDeed && view.Friends == TeamType.None && aside < MostAside && HidesActor(wanted.Position))
            aside += AsideSpeed * Clock.Delta;
    }

    /// <summary>During a skill, what somebody lifts stays in the picture. Plain blows are too quick for that.</summary>
    public bool SeesWeapons { get; set; }

    /// <summary>Whoever leaps would be out of the picture before the camera has glided after him.</summary>
    void Foresee()
    {
        const float Most = 3;
        if (heights.Count != subjects.Count)
        {
            heights.Clear();
            foreach (var subject in subjects)
                heights.Add(subject.W);
        }
        for (int i = 0; i < subjects.Count && Clock.Delta > 0; i++)
        {
            float height = subjects[i].W, rise = Math.Clamp((height - heights[i]) / Clock.Delta / GlideSpeed, 0, Most);
            subjects[i] = subjects[i] with { W = height + rise };
            heights[i] = height;
        }
    }

    // What others ask of it

    public CAMERA_TYPE GetCameraType() => cameraType;
    public DTCameraMode GetDTCameraMode() => CameraObject is null ? DTCameraMode.None : mode;

    public void SetCameraType(CAMERA_TYPE type)
    {
        if (cameraType != type)
            shake.Stop(immediately: type == CAMERA_TYPE_MAYA);
        cuts |= cameraType == CAMERA_TYPE_MAYA; // a scene of its own is over
        cameraType = type;
        isStill = false;
        if (past != Past.Nothing)
            past = type == CAMERA_TYPE_SCRIPTS ? Past.Shot : Past.Framing;
    }

    public void SetOverviewCameraPoseImmediately() => cuts = true;

    public void SetPauseFlag(bool pause) => isStill = pause;
    public bool GetPauseFlag() => isStill;

    /// <summary>Whether shots may play.</summary>
    public void SetScriptCameraEnable(bool enable) => scriptCameraEnable = enable;
    public bool GetScriptCameraEnable() => scriptCameraEnable;

    /// <summary>The next framing glides out of the shot that plays.</summary>
    public void SetEndInterpolationFlag(bool interpolate)
    {
        if (past is Past.Shot or Past.ShotThatGlides)
            past = interpolate ? Past.ShotThatGlides : Past.Shot;
    }

    public void ResetInterpolation() => past = Past.Nothing;

    /// <summary>A reversal is seen from nearer to the ground.</summary>
    public void SetReversalMode(bool on) => isReversal = on;

    public void ResetParam()
    {
        past = Past.Nothing;
        view = view with { Friends = TeamType.None };
        scriptCameraEnable = true;
        isStill = isReversal = showsDeed = false;
        script.EndSetting();
        cameraType = CAMERA_TYPE_NORMAL;
        mode = DTCameraMode.None;
        wanted = default;
        shake.Stop(immediately: true);
        Effects.Reset();
    }

    public void RequestShake(int level) => RequestShake((CAMERA_SHAKE_LV)level);

    /// <summary>A filmed scene has its own hand.</summary>
    public void RequestShake(CAMERA_SHAKE_LV level)
    {
        if (cameraType != CAMERA_TYPE_MAYA)
            shake.Play(level, Shakes);
    }

    public void ResetShake() => shake.Stop(immediately: false);
}
