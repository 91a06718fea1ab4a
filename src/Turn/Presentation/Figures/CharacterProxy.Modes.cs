/*
 * Turns lasting looks on and off through timelineController, so until Init has set that, these
 * switches do nothing. A character that a skill calls is first tied to its caller, then takes over
 * his skill result and targets, is posed from him and fades in.
 */
using System.Numerics;
using static Qov.dtbattle.CharacterTimelineController.SequentialTimelineType;

namespace Qov.dtbattle;

// How it looks while something special lasts.
public sealed partial class CharacterProxy
{
    /// <summary>The player chooses for it.</summary>
    public void SetTargetRing(bool on) => timelineController?.Switch(TargetRing, on);

    public void SetReversalMode(ReversalType type, bool loopStart, bool outPlay) =>
        timelineController?.SetReversalMode(type, loopStart, outPlay);

    /// <summary>Its team is in a reversal.</summary>
    public void SetReversalChara(bool on, bool outPlay) => timelineController?.Switch(ReversalChara, on, outPlay);

    public void SetTimeStopMode(bool on, bool loopStart, bool outPlay) => Switch(TimeStop, on, loopStart, outPlay);
    public void SetTimeSkipMode(bool on, bool loopStart, bool outPlay) => Switch(TimeSkip, on, loopStart, outPlay);

    /// <summary>It comes out of nothing beside who has called it, and strikes for him.</summary>
    public void SetCreateCharacterSkill(CharacterProxy parent, Vector3 positionOffset, Vector3 rotationOffset)
    {
        // With this set, User is looked up through the caller, and SetRetire disposes of the
        // character instead of marking it Retired.
        SubAttribute = CharacterSubAttribute.CreateSkill;
        ParrentHandle = parent.Handle;
        parent.ChildHandle.Add(Handle);
        // SetSkillDamageDivideRate later files this one's hit rates under that number.
        callNumber = parent.Numbers?.Damage.Call() ?? 0;
        CurrentSkillResult = parent.CurrentSkillResult;
        CurrentSkillTargetList = parent.CurrentSkillTargetList;
        CurrentTargetPosition = parent.CurrentTargetPosition;
        CurrentMoveTargetPosition = parent.CurrentMoveTargetPosition;
        // The offset turns with the caller: (0, 0, 1) is one metre before him, whichever way he
        // faces.
        if (parent.GetCharacterObject() is { } caller)
            GetCharacterObject()?.SetPose(caller.Position + Vector3.Transform(positionOffset, caller.Rotation),
                caller.Rotation * Space.Rotation(rotationOffset));
        Appear();
    }

    /// <summary>Out of nothing.</summary>
    void Appear()
    {
        const float AppearSec = 0.15f;
        // Without this the fade would start from whatever was last shown.
        SetDitherValue(0, 0);
        SetDitherValue(1, AppearSec);
    }

    /// <summary>
    /// loopStart counts only when switching on, outPlay only when switching off.
    /// </summary>
    void Switch(CharacterTimelineController.SequentialTimelineType type, bool on, bool loopStart, bool outPlay)
    {
        if (on)
            timelineController?.Play(type, loopStart);
        else
            timelineController?.Stop(type, outPlay);
    }
}
