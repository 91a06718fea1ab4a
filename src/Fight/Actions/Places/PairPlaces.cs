using System.Numerics;

namespace Qov;

/// <summary>Stands by the one whom it fights beside.</summary>
public sealed partial class DoAdjustPairCharacterPose : GameAction
{
    [Authored] public bool position, rotation;

    /// <summary>As the other one sees it; degrees to the right.</summary>
    [Authored] public Vector3 positionOffset = default;
    [Authored] public float rotationOffset = 0;

    /// <summary>All the time, not only once.</summary>
    [Authored] public bool continuous;

    protected override void OnEnter()
    {
        Adjust();
        if (!continuous)
            Finish();
    }

    protected override void OnUpdate() => Adjust();

    void Adjust()
    {
        if (Fighter is not { Figure: { } own, Partner.Figure: { } pair })
            return;
        if (rotation)
            own.Rotation = pair.Rotation * Space.Rotation(new(0, rotationOffset, 0));
        if (position)
            own.Warp(pair.Position, pair.Position + Vector3.Transform(positionOffset, pair.Rotation));
    }
}
