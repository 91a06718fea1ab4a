/*
 * Moves characters for the actions of a move: ahead with a speed, to the target's place within one
 * animation, or at once by a warp. Move is called frame by frame and keeps its start, the seconds
 * left and its end in the action, so each run needs an action with fresh state.
 */
using System.Numerics;
using static Qov.DoPositionWarp;

namespace Qov.dtbattle;

// Ways. Whatever the frames last, they are as long, and end before the target.
static partial class ProxyDeeds
{
    const float Reach = 1.05f;

    static void Move(ProcessMoveAhead action, CharacterProxy proxy)
    {
        // A pause leaves the seconds as they are, and the move goes on from there.
        if (!proxy.ActionPause && proxy.GetCharacterObject() is { } model)
            action.IsOver = Move(action, proxy, model);
    }

    /// <returns>True at its end.</returns>
    static bool Move(ProcessMoveAhead action, CharacterProxy proxy, CharacterObject model)
    {
        // Kept from the first frame on, because StopBefore needs the line along which the
        // character came.
        action.Start ??= model.Position;
        var target = action.ignoreTargetCharacterHit ? null
            : Proxies.GetObject(proxy.CurrentActionSetTargetHandle, ObjectType.Character);
        if (target is not null && Vector3.Distance(target.Position, model.Position) <= Reach)
            return StopBefore(target.Position, action, model);
        float share = 1;
        bool isOver = false;
        if (action.moveEndSec >= 0)
        {
            // The last frame goes only as far as the time is left.
            share = Clock.Delta > 0 ? Math.Clamp(action.SecLeft / Clock.Delta, 0, 1) : 1;
            // With 0.01 seconds left and a frame of 0.02 the share is 0.5, and the move is over. A
            // negative moveEndSec skips this, and then only the target ends the move.
            isOver = (action.SecLeft -= Clock.Delta) <= 0;
        }
        var velocity = action.Way(model.Forward) * action.Speed * share;
        model.SetVelocity(velocity);
        // Within Reach, a velocity that leads away from the target or is zero doesn't stop the
        // move here.
        if (target is null || (target.Position - model.Position) is var way && (way.Length() > Reach || Vector3.Dot(way, velocity) <= 0))
            return isOver;
        return StopBefore(target.Position, action, model);
    }

    static bool StopBefore(Vector3 target, ProcessMoveAhead action, CharacterObject model)
    {
        // From 0 towards a target at 5 the character ends at 3.95, even if a long frame took him
        // further. Start and target at the same place give no direction to normalize, so he stays
        // where he is.
        if (action.Start is { } from && from != target)
            model.Position = target - Vector3.Normalize(target - from) * Reach;
        return true;
    }

    static void BeginMoveToPlace(ProcessMoveAheadDTTargetPos action, CharacterProxy proxy)
    {
        if (proxy.GetCharacterObject() is not { } model)
            return;
        var way = proxy.CurrentActionSetTargetPosition - model.Position;
        // The way takes as long as the current animation; without one, seconds and speed are 0. Of
        // moveSpeed only the sign counts.
        float seconds = model.Get<AnimatorController>()?.Current?.length ?? 0;
        action.SecLeft = seconds;
        action.Speed = seconds > 0 ? way.Length() / seconds : 0;
        if (action.moveSpeed < 0)
            action.Speed = -action.Speed;
        // A way of zero length has no direction to look in.
        if (way != default)
            model.Rotation = Space.Look(way);
    }

    static void Warp(DoPositionWarp action, CharacterProxy proxy)
    {
        if (proxy.GetCharacterObject() is not { } model)
            return;
        var from = action.warpTarget switch
        {
            WarpTarget.Self => model.Position,
            WarpTarget.Target => proxy.CurrentTargetPosition,
            WarpTarget.DtStartPosition => proxy.StartPosition,
            _ => default,
        };
        var target = Proxies.GetObject(proxy.CurrentActionSetTargetHandle, ObjectType.Character);
        // The offset below relies on this check when it reads the target's direction.
        if (action.offsetDirection == OffsetDirection.TargetForward && target is null)
            return;
        // Taken before the position changes. Without a named direction the offset leads back
        // towards the character, but not past him: 2 away, an offset of 3 leaves him in place.
        var line = model.Position - from;
        model.Position = from + action.offsetDirection switch
        {
            OffsetDirection.SelfForward => model.Forward * action.offsetLength,
            OffsetDirection.TargetForward => target!.Forward * action.offsetLength,
            OffsetDirection.DtInitial => Vector3.Transform(Vector3.UnitZ, proxy.CurrentMoveTargetRotate) * action.offsetLength,
            _ => line == default ? default : Vector3.Normalize(line) * MathF.Min(action.offsetLength, line.Length()),
        };
    }
}
