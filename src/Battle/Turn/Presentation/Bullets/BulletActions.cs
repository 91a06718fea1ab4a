/*
 * Holds the actions that place and move a bullet, and the one by which a character throws it.
 * BulletSetPose sets the start and finishes at once, while the moving actions work frame by frame
 * and pause as long as IsMoveForbid holds. DoLaunchBulletTargetDelay only passes its settings to
 * the CharacterProxy.
 */
using System.Numerics;
using GwSystem.GwMotora;
using static Qov.CharacterBoneList;

namespace Qov.dtbattle;

/// <summary>An action of a bullet's own set.</summary>
public abstract partial class BulletAction : StateAction
{
    protected BulletObject? Bullet { get; private set; }

    /// <summary>
    /// Null when the object carries no BulletObject, so each action checks before use.
    /// </summary>
    protected override void OnSetup() => Bullet = Object.Get<BulletObject>();
}

/// <summary>Begins at a bone of who has thrown it, or of its target.</summary>
public sealed partial class BulletSetPose : BulletAction
{
    [Authored] public Bone positionBaseBone = Bone.NULL;
    [Authored] public Vector3 positionOffset = default, rotateOffset = default;
    [Authored] public bool originOwnerTarget;

    protected override void OnEnter()
    {
        var origin = originOwnerTarget ? Bullet?.Target : Bullet?.Owner;
        if (Bullet is not null && origin is not null)
        {
            // Without the bone, the origin's own position serves. The offset turns with the
            // origin: (0, 0, 1) lies one unit ahead of it.
            var place = origin.BoneTable.GetBoneTransform(positionBaseBone)?.Position ?? origin.Position;
            Bullet.Position = place + Vector3.Transform(positionOffset, origin.Rotation);
            Bullet.Rotation = origin.Rotation * Space.Rotation(rotateOffset);
        }
        // Also without a bullet or origin, so that the action cannot hang; the bullet then stays
        // where it is.
        Finish();
    }
}

/// <summary>Straight on.</summary>
public sealed partial class BulletProcessMoveAhead : BulletAction
{
    [Authored] public float moveSpeed = 8;

    protected override void OnUpdate()
    {
        if (Bullet is { IsMoveForbid: false })
            Bullet.Position += Vector3.Transform(Vector3.UnitZ, Bullet.Rotation) * moveSpeed * Clock.Delta;
    }
}

/// <summary>Turns to the heart of its target as it flies.</summary>
public sealed partial class BulletProcessMoveHoming : BulletAction
{
    [Authored] public float moveSpeed = 6;

    /// <summary>Degrees a second.</summary>
    [Authored] public float rotSpeed = 180;

    protected override void OnUpdate()
    {
        if (Bullet is not { IsMoveForbid: false } bullet)
            return;
        var ahead = Vector3.Transform(Vector3.UnitZ, bullet.Rotation);
        // At the very same position there is no direction to normalise, so the bullet keeps
        // straight on, as it does without a target.
        if (bullet.Target?.BoneTable.GetBoneTransform(Bone.SPINE1) is { } heart && heart.Position != bullet.Position)
        {
            var wanted = Vector3.Normalize(heart.Position - bullet.Position);
            float angle = MathF.Acos(Math.Clamp(Vector3.Dot(ahead, wanted), -1, 1)) * 180 / MathF.PI;
            float step = rotSpeed * Clock.Delta;
            var goal = Space.Look(wanted);
            // Turns by at most one step: 180 degrees a second over 0.1 s allow 18, so with 90 to
            // go Slerp covers 0.2 of the way. An angle of 0 takes the first branch and never
            // divides.
            bullet.Rotation = angle <= step ? goal : Quaternion.Slerp(bullet.Rotation, goal, step / angle);
            ahead = Vector3.Transform(Vector3.UnitZ, bullet.Rotation);
        }
        bullet.Position += ahead * moveSpeed * Clock.Delta;
    }
}

/// <summary>Throws a bullet at its target, or after a while one at each of them.</summary>
public sealed partial class DoLaunchBulletTargetDelay : InstantAction
{
    [Authored] public int bulletId, entryId;
    [Authored] public float delayTime;
    [Authored] public DTBattleBulletTargetType targetType = DTBattleBulletTargetType.Self;

    protected override void Enter(CharacterProxy proxy) => proxy.SetBulletDelayInfo(bulletId, entryId, targetType, delayTime);
}
