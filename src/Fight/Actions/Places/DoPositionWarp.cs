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
        if (Character is null && Proxy is null && Object.Get<IBullet>() is { } bullet)
            Skip(bullet);
        base.OnEnter();
    }

    /// <summary>What is thrown has no others to go to: it is a little farther on its way.</summary>
    void Skip(IBullet bullet)
    {
        if (warpTarget == WarpTarget.Self && offsetDirection == OffsetDirection.SelfForward)
            bullet.Position += Vector3.Transform(Vector3.UnitZ, bullet.Rotation) * offsetLength;
    }

    protected override void Enter(CharacterObject character)
    {
        var target = character.TargetObject;
        if (warpTarget == WarpTarget.RandomWarp
            && character.RandomTargetWarp?.TryGetNextRandomTargetWarpPosition(out target) != true)
            return;
        bool needsTarget = warpTarget is WarpTarget.Target or WarpTarget.RandomWarp;
        if (target is null && (needsTarget || offsetDirection == OffsetDirection.TargetForward))
            return;
        var from = warpTarget switch
        {
            WarpTarget.Self => character.Position,
            WarpTarget.DtStartPosition => default,
            _ => target!.Position,
        };
        var way = offsetDirection switch
        {
            OffsetDirection.SelfForward => character.Forward,
            OffsetDirection.TargetForward => (character.TargetObject ?? target)!.Forward,
            _ => default,
        };
        character.Warp(from, from + way * offsetLength);
        if (warpTarget == WarpTarget.RandomWarp)
            character.ForceChangeTargetObject(target);
    }
}
