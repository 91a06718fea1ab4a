using System.Numerics;
using static Qov.CharacterControllerPushDisableReason;

namespace Qov;

/// <summary>Others pass through it for a time.</summary>
public sealed partial class DoDisableCharacterCollisionDetect : GameAction<CharacterObject>
{
    /// <summary>Seconds after the state's begin, and how many from then on: 0 for as long as the state lasts.</summary>
    [Authored] public float beginOffsetTime = 0, durationTime = 0;

    protected override void OnEnter() => Apply();
    protected override void OnUpdate() => Apply();
    protected override void Exit(CharacterObject character) => character.ReleaseCharacterControllerPushDisable(ActionSetState);

    void Apply()
    {
        float seconds = Machine.StateSeconds - beginOffsetTime;
        if (seconds >= 0 && (durationTime <= 0 || seconds < durationTime))
            Owner?.SetCharacterControllerPushDisable(ActionSetState);
        else
            Owner?.ReleaseCharacterControllerPushDisable(ActionSetState);
    }
}

/// <summary>Something large belongs to it: others run against that too.</summary>
public sealed partial class DoExtendCharaterCollision : InstantAction<CharacterObject>
{
    [Authored] public Vector3 positionOffset = default, scale = default;

    protected override void Enter(CharacterObject character) => character.ActivateExtendCollider(positionOffset, scale);
    protected override void Exit(CharacterObject character) => character.InactivateExtendCollider();
}
