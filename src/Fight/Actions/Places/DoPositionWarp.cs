using System.Numerics;

namespace Qov;

/// <summary>Is somewhere else at once: never beyond a wall.</summary>
public sealed partial class DoPositionWarp : InstantAction
{
    public enum WarpTarget { Self, Target, RandomWarp, DtStartPosition }
    public enum OffsetDirection { SelfForward, TargetForward, DtInitial, DTTargetLine }

    [Authored] public WarpTarget warpTarget = WarpTarget.Self;

    /// <summary>The way from there, so far.</summary>
    [Authored] public OffsetDirection offsetDirection = OffsetDirection.SelfForward;
    [Authored] public float offsetLength = 0;

    protected override void OnEnter()
    {
        if (Fighter is null && Object.Get<IBullet>() is { } bullet)
            Skip(bullet);
        base.OnEnter();
    }

    /// <summary>What is thrown has no others to go to: it is a little farther on its way.</summary>
    void Skip(IBullet bullet)
    {
        if (warpTarget == WarpTarget.Self && offsetDirection == OffsetDirection.SelfForward)
            bullet.Position += Vector3.Transform(Vector3.UnitZ, bullet.Rotation) * offsetLength;
    }
}
