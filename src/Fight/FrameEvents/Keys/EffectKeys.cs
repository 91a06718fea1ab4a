/*
 * Holds the authored settings of keys that play effects, sounds and timelines, raise named actions
 * or switch the turn battle's time. The classes carry data and no behaviour of their own, apart
 * from deciding whether a key happens again when its clip loops. Handlers read the fields:
 * SoundPlay.Happen takes a sound key apart, and ManagementSlotEffect.Begin keeps an effect key's
 * rule for stopped time.
 */
using System.Numerics;
using static Qov.CharacterBoneList;
using static Qov.EffectPoseCalculator;

namespace Qov;

public enum EffectAction { Play, Stop, Update, StopParticleEmit, PlayOnMesh }
/// <summary>
/// Counts only where the owner's rules let keys hold effects. Pause spares an effect on its first
/// check and while its owner goes on in stopped time, unless its id is listed; DirectPause holds it
/// from the first check; NonPause never holds it.
/// </summary>
public enum TimeStopPauseType { Pause, DirectPause, NonPause }

[Authored]
public sealed partial class FrameEventKeyEFCTData : FrameEventKeyData
{
    /// <summary>In front of the camera instead of in the world.</summary>
    public bool ScreenMode;

    /// <summary>By this name later keys replace, move or stop it.</summary>
    public string manageId = "";

    [Authored, Names("effect")] public string effectId = "";
    public EffectAction action = EffectAction.Play;
    public Bone positionRefBone = Bone.NULL, rotationRefBone = Bone.NULL;
    public TransformType transformBegin = TransformType.PositionAndRotation, transformBind = TransformType.None;
    public CoordinateType calcCoordPosition = CoordinateType.Character;
    public Vector3 position = default;
    public CoordinateType calcCoordRotate = CoordinateType.Character;
    public Vector3 rotation = default, scale = Vector3.One;
    public float speed = 1, playOffset = 0;

    /// <summary>Looks the same each time.</summary>
    public bool freezeMode;

    public bool playerOnly;
    public string resourcePath = "";
    public bool ZPosition;
    public TimeStopPauseType timeStopPause = TimeStopPauseType.Pause;

    /// <summary>
    /// A named effect happens again in a loop only if invokeEveryLoop is set; an unnamed one does
    /// so each time.
    /// </summary>
    public override bool RepeatsInLoops => invokeEveryLoop || manageId == "";
}

public enum SOUND_PLAY_TYPE { Non, ResidentSE, BattleResidentSE, ActionSE, Voice }
/// <summary>
/// Stop and Update need a manageId whose hash isn't 0; without it they do nothing.
/// </summary>
public enum SoundAction { Play, Stop, Update }

[Authored]
public sealed partial class FrameEventKeySUNDData : FrameEventKeyData
{
    public bool ScreenMode;
    public string manageId = "";
    public SOUND_PLAY_TYPE SoundPlayType = SOUND_PLAY_TYPE.Non;
    /// <summary>
    /// PersonalSituationID picks whose voice is used for ActionSE and Voice; 0 or less means the
    /// owner's.
    /// </summary>
    public int PersonalSituationID = 0, CueId = 0;
    public SoundAction action = SoundAction.Play;
    /// <summary>
    /// Takes effect only if the owner's fighter is beside another whose partner has a figure;
    /// otherwise the sound stays with the owner.
    /// </summary>
    public bool playFromParentModel;
    public Bone positionRefBone = Bone.NULL, rotationRefBone = Bone.NULL;
    /// <summary>
    /// With these defaults an unnamed sound is placed once and, unless it belongs to an actor's
    /// motion, gets no slot.
    /// </summary>
    public TransformType transformBegin = TransformType.Position, transformBind = TransformType.None;
    public CoordinateType calcCoordPosition = CoordinateType.Character;
    public Vector3 position = default;
    public CoordinateType calcCoordRotate = CoordinateType.Character;
    public Vector3 rotation = default;

    public override bool RepeatsInLoops => invokeEveryLoop || manageId == "";
}

public enum TimelineAction { Play, Stop }

[Authored]
public sealed partial class FrameEventKeyTMLNData : FrameEventKeyData
{
    public string manageId = "";
    [Authored, Names("timeline")] public string timelineId = "";
    public TimelineAction timelineAction = TimelineAction.Play;
    public bool loopPlay;

    public override bool RepeatsInLoops => invokeEveryLoop || manageId == "";
}

/// <summary>Tells those who listen for this name.</summary>
[Authored]
public sealed partial class FrameEventKeyGEACData : FrameEventKeyData
{
    public string GeneralActionName = "";
    public float arg1 = 0, arg2 = 0;
}

/// <summary>The turn battle's change of time.</summary>
[Authored]
public sealed partial class FrameEventKeyTSKPData : FrameEventKeyData
{
    public bool Enable;
}
