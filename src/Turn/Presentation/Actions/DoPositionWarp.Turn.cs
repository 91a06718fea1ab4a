/*
 * Sets the model at once to a chosen place plus a chosen offset.
 */
using System.Numerics;

namespace Qov;

partial class DoPositionWarp
{
    protected override void Enter(dtbattle.CharacterProxy proxy)
    {
        if (proxy.GetCharacterObject() is not { } model)
            return;
        var from = warpTarget switch
        {
            WarpTarget.Self => model.Position,
            WarpTarget.Target => proxy.CurrentTargetPosition,
            WarpTarget.DtStartPosition => proxy.StartPosition,
            _ => default,
        };
        var target = dtbattle.CharacterProxyManager.Instance.GetObject(proxy.CurrentActionSetTargetHandle, dtbattle.ObjectType.Character);
        // Without a target there is no forward to take, so the model stays where it was.
        if (offsetDirection == OffsetDirection.TargetForward && target is null)
            return;
        // Leads from the place back to the model. With 5 between them, an offset of 2 lands 2 from
        // the place and one of 8 lands where the model stood. A zero line is caught below, as
        // normalizing it would give NaN.
        var line = model.Position - from;
        model.Position = from + offsetDirection switch
        {
            OffsetDirection.SelfForward => model.Forward * offsetLength,
            OffsetDirection.TargetForward => target!.Forward * offsetLength,
            OffsetDirection.DtInitial => Vector3.Transform(Vector3.UnitZ, proxy.CurrentMoveTargetRotate) * offsetLength,
            _ => line == default ? default : Vector3.Normalize(line) * MathF.Min(offsetLength, line.Length()),
        };
    }
}
