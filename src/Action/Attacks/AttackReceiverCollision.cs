namespace Qov;

/// <summary>The part of a character that can be hit.</summary>
public sealed partial class AttackReceiverCollision : Component, ITouch
{
    /// <summary>What others can't walk through, as a share of the ball in which blows find it.</summary>
    const float BodyShare = 0.43f;

    AttackReceiver? attackReceiver;

    protected override void OnFirstFrame()
    {
        if (Object.Parent?.Get<CharacterObject>() is not { ModelParameter: { } model } character)
            return;
        Get<BallShape>()?.Radius = model.attackHitColSize;
        // Small and large ones take the room that they need; all others are as broad as each other.
        if (model.commonAnimationType is CommonAnimationType.CB_TYPE_SMALL or CommonAnimationType.CB_TYPE_LARGE)
            character.Get<CapsuleShape>()?.Radius = model.attackHitColSize * BodyShare;
    }

    void ITouch.OnTouch(Shape own, Shape other, bool isNew)
    {
        if (other.Get<AttackCollision>() is { } attack)
            (attackReceiver ??= Object.Parent?.Get<AttackReceiver>())?.OnAttackCollide(attack);
    }
}
