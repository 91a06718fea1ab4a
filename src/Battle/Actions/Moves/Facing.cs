/*
 * Turns a character towards its target, along its stored step direction or by an authored angle.
 */
using System.Numerics;

namespace Qov;

/// <summary>Turns to the target, once or all the time.</summary>
public sealed partial class DoFaceToTargetCharacter : GameAction
{
    [Authored] public bool continuous;

    protected override void OnEnter()
    {
        Face();
        if (!continuous)
            Finish();
    }

    protected override void OnUpdate() => Face();

    void Face()
    {
        // A missing status compares as not true, so such a character still turns. Time stop holds
        // back the character here, but not the proxy below.
        if (Character?.Status?.IsTimeStop() != true)
            Character?.FaceToTargetObject();
        Proxy?.FaceToCurrentActionTarget();
    }
}

/// <summary>Turns the way that it is going to step.</summary>
public sealed partial class DoFaceToStepDirection : InstantAction
{
    protected override void Enter(CharacterObject character)
    {
        // A zero direction has no heading to look along, so the rotation stays as it was.
        // Otherwise the pair's X and Y become the world's x and z, which keeps the character
        // upright.
        if (character.ActionController?.StepDirection is { } way && way != default)
            character.Rotation = Space.Look(new Vector3(way.X, 0, way.Y));
    }
}

/// <summary>Turns by so many degrees.</summary>
public sealed partial class DoRotateCharacter : InstantAction
{
    [Authored] public float yawRotation = 0;

    protected override void Enter(CharacterObject character) => character.Rotate(Space.Rotation(new(0, yawRotation, 0)));
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        proxy.GetCharacterObject()?.Rotate(Space.Rotation(new(0, yawRotation, 0)));
}
