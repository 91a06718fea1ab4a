/*
 * Sizes the hit sphere from the character's model and passes touching attack volumes on to the
 * parent's AttackReceiver.
 */
namespace Qov;

/// <summary>The part of a character that can be hit.</summary>
public sealed partial class AttackReceiverCollision : Component, ITouch
{
    AttackReceiver? attackReceiver;

    protected override void OnFirstFrame()
    {
        if (Object.Parent?.Get<CharacterObject>() is { ModelParameter: { } model })
            Get<BallShape>()?.Radius = model.attackHitColSize;
    }

    /// <summary>
    /// Ignores isNew, so lasting touches are passed on too; the receiver sorts out repeats.
    /// </summary>
    void ITouch.OnTouch(Shape own, Shape other, bool isNew)
    {
        if (other.Get<AttackCollision>() is { } attack)
            (attackReceiver ??= Object.Parent?.Get<AttackReceiver>())?.OnAttackCollide(attack);
    }
}
