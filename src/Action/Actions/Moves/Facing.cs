using System.Numerics;

namespace Qov;

/// <summary>Turns the way that it is going to step.</summary>
public sealed partial class DoFaceToStepDirection : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character)
    {
        if (character.ActionController?.StepDirection is { } way && way != default)
            character.Rotation = Space.Look(new Vector3(way.X, 0, way.Y));
    }
}

/// <summary>Turns to whom it countered last.</summary>
public sealed partial class DoFaceToCounteredAttackPosition : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character)
    {
        if (character.ActionController?.AttackReceiver is { } receiver)
            character.FaceToTargetPosition(receiver.LastCounterSucceedAttackOwnerPosition);
    }
}

/// <summary>Looks at the player.</summary>
public sealed partial class DoLookAtCamera : InstantAction<CharacterObject>
{
    const float LeastDistance = 0.01f;

    protected override void Enter(CharacterObject character)
    {
        if (CameraManagerProxy.CurrentManager is not { } camera)
            return;
        var way = (camera.GetPosition() - character.Position) with { Y = 0 };
        if (way.Length() > LeastDistance)
            character.Rotation = Space.Look(way);
    }
}

/// <summary>With a wall behind it, it turns its back to where there is more room.</summary>
public sealed partial class DoTurnCharacterBackToOpenArea : InstantAction<CharacterObject>
{
    [Authored] public float maxDistance = 0, thresholdDistance = 0, raycastAngle = 0;

    protected override void Enter(CharacterObject character) =>
        character.TurnCharacterBackToOpenArea(maxDistance, thresholdDistance, raycastAngle);
}
