using System.Numerics;

namespace Qov;

/// <summary>Turns to the target, once or all the time.</summary>
public sealed partial class DoFaceToTargetCharacter : GameAction
{
    [Authored] public bool continuous;

    protected override void OnEnter()
    {
        Act();
        if (!continuous)
            Finish();
    }

    protected override void OnUpdate() => Act();
}

/// <summary>Turns by so many degrees.</summary>
public sealed partial class DoRotateCharacter : InstantAction
{
    [Authored] public float yawRotation = 0;

    protected override void OnEnter()
    {
        Fighter?.Figure?.Rotate(Space.Rotation(new(0, yawRotation, 0)));
        base.OnEnter();
    }
}
