/*
 * Carries a model along its way until its time is over or its target is in reach. Move runs once a
 * step, keeps the start and the time left between calls, and lets StopBefore place the model near
 * a target. The derived move works out speed and time from the way to its set's place and settles
 * on that place on exit.
 */
using System.Numerics;
using Qov.dtbattle;

namespace Qov;

// In the turn battle it covers its way whatever the frames last, and stops before its target.
public partial class ProcessMoveAhead
{
    const float Reach = 1.05f;

    /// <summary>
    /// Set by the first Move and kept, as StopBefore needs the line of the whole way.
    /// </summary>
    Vector3? start;

    bool Move(CharacterProxy proxy, Qov.dtbattle.CharacterObject model)
    {
        start ??= model.Position;
        var target = ignoreTargetCharacterHit ? null
            : CharacterProxyManager.Instance.GetObject(proxy.CurrentActionSetTargetHandle, ObjectType.Character);
        if (target is not null && Vector3.Distance(target.Position, model.Position) <= Reach)
            return StopBefore(target.Position, model);
        float share = 1;
        bool isOver = false;
        // A negative moveEndSec means no time limit. With 0.01 s left of a 0.04 s frame, share is
        // 0.25 and the move is over.
        if (moveEndSec >= 0)
        {
            // The last frame goes only as far as the time is left.
            share = Clock.Delta > 0 ? Math.Clamp(moveEndSecLeft / Clock.Delta, 0, 1) : 1;
            isOver = (moveEndSecLeft -= Clock.Delta) <= 0;
        }
        var velocity = Way(model.Forward) * speed * share;
        model.SetVelocity(velocity);
        // Stops only if the model is in reach and heading for the target.
        if (target is null || (target.Position - model.Position) is var way && (way.Length() > Reach || Vector3.Dot(way, velocity) <= 0))
            return isOver;
        return StopBefore(target.Position, model);
    }

    bool StopBefore(Vector3 target, Qov.dtbattle.CharacterObject model)
    {
        // From 0 to a target at 5 this gives 3.95. Equal points have no direction, so the model
        // isn't moved.
        if (start is { } from && from != target)
            model.Position = target - Vector3.Normalize(target - from) * Reach;
        return true;
    }
}

/// <summary>Is where its set wants it when the clip ends.</summary>
public sealed partial class ProcessMoveAheadDTTargetPos : ProcessMoveAhead
{
    protected override void Enter(CharacterProxy proxy)
    {
        if (proxy.GetCharacterObject() is not { } model)
            return;
        var way = proxy.CurrentActionSetTargetPosition - model.Position;
        float seconds = Animator?.Current?.length ?? 0;
        moveEndSecLeft = seconds;
        // A way of 3 in a clip of 1.5 s gives 2. Without a clip the speed is 0.
        speed = seconds > 0 ? way.Length() / seconds : 0;
        if (moveSpeed < 0)
            speed = -speed;
        if (way != default)
            model.Rotation = Space.Look(way);
    }

    protected override void Exit(CharacterProxy proxy) => proxy.GetCharacterObject()?.Position = proxy.CurrentActionSetTargetPosition;
}
