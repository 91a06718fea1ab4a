using System.Numerics;
using GwSystem.GwIO;

namespace Qov;

/// <summary>Plays shots that were written for a moment, around up to four who are in it.</summary>
/// <param name="room">Where the fight may be anywhere: a shot is turned around its figure until no wall is in its way.</param>
public sealed class ScriptCamera(CameraRoom? room = null)
{
    public const int TargetEntryNumMax = 4;

    /// <summary>The fight is still running when a boss falls, so the camera comes over from it.</summary>
    const float BossEndInter = 0.2f;

    /// <summary>A shot as it is asked for, and as it stands when somebody interrupts it.</summary>
    public record struct PlayInfo(int scriptCameraId, SceneObject? first = null, SceneObject? second = null,
        SceneObject? third = null, SceneObject? fourth = null)
    {
        /// <summary>Left and right are changed.</summary>
        public bool rotateInverse { get; init; }

        /// <summary>The camera stays where it ends, if the shot allows it.</summary>
        public bool holdFinalPose { get; init; }

        /// <summary>Of whom it is about, in metres: giants are filmed from farther away, and higher up.</summary>
        public float height { get; init; }

        /// <summary>How far it is, and in which step.</summary>
        public float playSec { get; set; }
        public int playNowNo { get; set; }

        /// <summary>Where the camera was when it began.</summary>
        public CameraPose? connectNode { get; set; }

        public readonly SceneObject? Target(int slot) => slot switch { 0 => first, 1 => second, 2 => third, 3 => fourth, _ => null };

        public readonly bool IsAbout(SceneObject item) => item == first || item == second || item == third || item == fourth;
    }

    /// <summary>What the camera has found out about a shot; it begins anew with each.</summary>
    struct Course
    {
        public float totalSec, turned;

        /// <summary>Where those stood in the first picture whom it doesn't follow.</summary>
        public Vector3 startBase, startLookat;

        public bool isPlaying, hasBegun, jumpsToEnd;
    }

    /// <summary>Shots are written for somebody of this height, and fit those who are a little taller.</summary>
    const float Man = 1.95f, Giant = 2.3f;

    float Size => info.height > Giant ? info.height / Man : 1;

    /// <summary>Shots may look at a bone of somebody; otherwise at where he stands.</summary>
    public bool FollowsBones { get; init; }

    static ScriptCameraParamSetAsset? sets;
    static ScriptCameraParamNodeAsset? nodes;

    /// <summary>The pose at the beginning of each step; what the last shot left serves the next.</summary>
    readonly List<ScriptCameraParamNode> poses = [.. Enumerable.Range(0, 8).Select(static _ => new ScriptCameraParamNode())];
    int steps;
    PlayInfo info = new(GameConst.InvalidExcelCameraId);
    ScriptCameraParamSet? playNowParamSet;
    Course course;

    public static void Setup(ScriptCameraParamSetAsset? setAsset, ScriptCameraParamNodeAsset? nodeAsset)
    {
        sets = setAsset;
        nodes = nodeAsset;
    }

    /// <summary>Takes the shots out of the tables that were loaded.</summary>
    public static void ResourceSet()
    {
        Setup(Find(ResourceConst.ScriptCameraSetParameterAssetPath) as ScriptCameraParamSetAsset,
            Find(ResourceConst.ScriptCameraNodeParameterAssetPath) as ScriptCameraParamNodeAsset);

        static object? Find(string path) => ResourceManager.Instance.GetResources(ResourceConst.InMemoryMasterDataAssetBundleName, path);
    }

    public int Id => info.scriptCameraId;

    /// <summary>Also when it has never begun: whoever waits for its end goes on.</summary>
    public bool IsPlayEnd => !course.isPlaying || course.jumpsToEnd;

    public PlayInfo Freeze() => info;
    public void ForceStop() => course.isPlaying = false;
    public void ForceStopFinalFrm() => course.jumpsToEnd = course.isPlaying;

    public void EndSetting()
    {
        playNowParamSet = null;
        course = default;
    }

    /// <summary>The battle is over: nobody who was in it is kept.</summary>
    public void Leave()
    {
        EndSetting();
        info = new(GameConst.InvalidExcelCameraId);
    }

    /// <returns>False if there is no such shot, or one of its nodes is missing: it has ended then.</returns>
    public bool PlayStart(PlayInfo play)
    {
        info = play;
        course = default;
        steps = 0;
        playNowParamSet = Find(play.scriptCameraId);
        if (playNowParamSet is not { dataList.Count: > 0 } set)
            return false;
        foreach (var step in set.dataList)
        {
            if (Find(step.cameraNode) is not { } node)
                return false;
            if (steps == poses.Count)
                poses.Add(new());
            poses[steps].Follow(steps == 0 ? null : poses[steps - 1], node, play.rotateInverse);
            steps++;
            course.totalSec += step.sec;
        }
        course.isPlaying = true;
        return true;
    }

    static ScriptCameraParamSet? Find(int shot)
    {
        foreach (var set in sets?.listData ?? [])
            if (set.cameraID == shot)
                return set;
        return null;
    }

    static ScriptCameraParamNode? Find(string name)
    {
        foreach (var node in nodes?.listData ?? [])
            if (node.id == name)
                return node;
        return null;
    }

    /// <param name="now">Where the camera is.</param>
    /// <returns>Where it is next.</returns>
    public CameraPose Update(in CameraPose now, float seconds)
    {
        if (playNowParamSet is not { } set || steps == 0 || !course.isPlaying && info.holdFinalPose && set.flagMaintain)
            return now;
        if (info.first is { } shown && !shown.Exists())
        {
            course.isPlaying = false; // whom it is about has gone: it stays where it is
            return now;
        }
        float share = FindStep(set);
        info.connectNode ??= now;
        if (!course.hasBegun && room is not null && !set.flagWorldSet)
            course.turned = room.TurnFor(PoseOf(set, 0), PoseOf(set, steps - 1));
        bool isFirst = info.playNowNo == 0;
        bool isAtOnce = course.jumpsToEnd || isFirst && (set.flagNotInter || !course.hasBegun && set.beginInter == 1);
        var (from, to) = (StepOf(set, info.playNowNo), StepOf(set, Math.Min(info.playNowNo + 1, steps - 1)));
        var wanted = isFirst && set.flagNowConnect
            ? CameraPose.Blend(info.connectNode.Value, Blend(set, to, to, 1), share) : Blend(set, from, to, share);
        course.hasBegun = true;

        info.playSec = Math.Clamp(info.playSec + seconds, 0, course.totalSec);
        course.isPlaying &= !course.jumpsToEnd && info.playSec < course.totalSec;
        wanted = wanted.Turned(course.turned);
        if (GameConst.IsBossEndCameraId(Id))
            wanted = CameraPose.Blend(now, wanted, BossEndInter);
        var pose = isAtOnce ? wanted : Approach(now, wanted, from.step.inter);
        return room is null || set.flagWorldSet ? pose : room.Before(pose);
    }

    (ScriptCameraParamSetData step, ScriptCameraParamNode node) StepOf(ScriptCameraParamSet set, int number) =>
        (set.dataList[number], poses[number]);

    CameraPose PoseOf(ScriptCameraParamSet set, int step) => Blend(set, StepOf(set, step), StepOf(set, step), 0);

    /// <summary>At most one step on in a frame. Answers how much of it has passed.</summary>
    float FindStep(ScriptCameraParamSet set)
    {
        if (course.jumpsToEnd)
        {
            info.playNowNo = Math.Max(0, steps - 2);
            return 1;
        }
        float begin = 0;
        for (int i = 0; i < set.dataList.Count; begin += set.dataList[i++].sec)
            if (info.playSec <= begin + set.dataList[i].sec)
            {
                if (info.playNowNo < i)
                    info.playNowNo++;
                break;
            }
        float length = set.dataList[info.playNowNo].sec;
        return length <= 0 ? 1 : Math.Clamp((info.playSec - begin) / length, 0, 1);
    }

    CameraPose Blend(ScriptCameraParamSet set, (ScriptCameraParamSetData step, ScriptCameraParamNode node) from,
        (ScriptCameraParamSetData step, ScriptCameraParamNode node) to, float share)
    {
        var turn = set.flagWorldSet ? Space.Rotation(new(0, GameConst.IsBossEndCameraId(Id) ? 180 : 0, 0))
            : Target(from.step.targetIDBase)?.Rotation ?? Quaternion.Identity;
        var place = Vector3.Lerp(Place(from.step.targetIDBase, from.node.baseBoneID),
            Place(to.step.targetIDBase, to.node.baseBoneID), share);
        var look = Vector3.Lerp(Place(from.step.targetIDLookat, from.node.lookatBoneID),
            Place(to.step.targetIDLookat, to.node.lookatBoneID), share);
        if (!course.hasBegun)
        {
            course.startBase = place;
            course.startLookat = look;
        }
        if (!set.flagBindBase || set.flagNotUpdateBonePosition)
            place = course.startBase;
        if (!set.flagBindLookat || set.flagNotUpdateBonePosition)
            look = course.startLookat;

        var angles = Vector3.Lerp(from.node.rotate, to.node.rotate, share);
        var arm = Vector3.Transform(new Vector3(0, 0, float.Lerp(from.node.length, to.node.length, share) * Size), Space.Rotation(angles));
        var offset = Vector3.Lerp(from.node.baseOffset, to.node.baseOffset, share) * Size;
        var lookOffset = Vector3.Lerp(from.node.lookatOffset, to.node.lookatOffset, share) * Size;
        var position = set.flagForcusAhead ? Vector3.Transform(offset, turn) + arm : Vector3.Transform(offset + arm, turn);
        float fov = float.Lerp(from.node.perspective, to.node.perspective, share);
        lookOffset = Vector3.Transform(lookOffset, turn);
        look = room is null || set.flagWorldSet ? look + lookOffset : room.LookBeforeWall(look, lookOffset);
        return new(place + position, look, fov, angles.Z);
    }

    static CameraPose Approach(in CameraPose now, in CameraPose wanted, float share) =>
        new(Vector3.Lerp(now.Position, wanted.Position, share), wanted.LookAt, float.Lerp(now.Fov, wanted.Fov, share),
            float.Lerp(now.Roll, wanted.Roll, share));

    SceneObject? Target(int slot) => info.Target(slot) is { } target && target.Exists() ? target : null;

    /// <summary>Of a bone, or of the one that stands in for it.</summary>
    Vector3 Place(int slot, CharacterBoneList.Bone bone)
    {
        if (Target(slot) is not { } target)
            return default;
        if (bone == CharacterBoneList.Bone.NULL || !FollowsBones || target.Get<VisibleObject>() is not IBoneOwner figure)
            return target.Position;
        var bones = figure.BoneTable;
        return (bones.GetBoneTransform(bone) ?? bones.GetBoneTransform(CharacterBoneList.Bone.RESERVE) ?? target).Position;
    }
}
