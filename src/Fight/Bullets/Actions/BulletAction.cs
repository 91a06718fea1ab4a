/*
 * Bullet actions that work through the IBullet which the base class fetches in OnSetup. Poses are
 * put together as a BulletPose from a character, a bone and two offsets, and that pose then places
 * the bullet. Pose setting, dying, choosing an end and launching a child do their work once in
 * OnEnter and finish there, even when there is no bullet. Binding to a bone and continuous target
 * updates repeat their work for as long as the action runs. The static helpers for hearts, limited
 * turns and relative points serve the derived actions.
 */
using System.Numerics;
using static Qov.CharacterBoneList;

namespace Qov;

/// <summary>An action of a bullet's own set, in either battle.</summary>
public abstract partial class BulletAction : StateAction
{
    protected IBullet? Bullet { get; private set; }

    /// <summary>
    /// An override has to call this first, or Bullet stays null and the null checks in the actions
    /// skip their work without a sign.
    /// </summary>
    protected override void OnSetup() => Bullet = Object.Get<IBullet>();

    /// <summary>The heart of somebody with a figure.</summary>
    protected static SceneObject? HeartOf(VisibleObject? who) => (who as IBoneOwner)?.BoneTable is { } bones
        ? bones.GetBoneTransform(Bone.SPINE1) ?? bones.GetBoneTransform(Bone.RESERVE) : null;

    /// <param name="most">Degrees.</param>
    protected static Quaternion Turned(Quaternion rotation, Vector3 wanted, float most)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, rotation);
        // The dot product is a cosine only if wanted has length one. Rounding can push it just
        // past 1, where Acos gives NaN, hence the clamp.
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(ahead, wanted), -1, 1)) * 180 / MathF.PI;
        // With 90 degrees to go and at most 6 allowed, Slerp goes 6 / 90 of the way. An angle of 0
        // takes the first branch, so it is never divided by.
        return angle <= most ? Space.Look(wanted) : Quaternion.Slerp(rotation, Space.Look(wanted), most / angle);
    }

    /// <summary>A point as somebody sees it.</summary>
    protected static Vector3 PointBefore(VisibleObject who, Vector3 point) => who.Position + Vector3.Transform(point, who.Rotation);
}

/// <summary>Begins at a bone of who has thrown it, or of its target.</summary>
public partial class BulletSetPose : BulletAction
{
    [Authored] public Bone positionBaseBone = Bone.NULL;
    [Authored] public Vector3 positionOffset = default, rotateOffset = default;
    [Authored] public bool originOwnerTarget;

    protected virtual bool IsRotateOriginOwner => false;

    protected override void OnEnter()
    {
        if (Bullet is { } bullet)
        {
            // A null target or thrower goes into the pose as it is; only the bullet itself is
            // checked here.
            var pose = new BulletPose(originOwnerTarget ? bullet.Target : bullet.Thrower, positionBaseBone, positionOffset, rotateOffset,
                IsRotateOriginOwner);
            pose.Place(bullet);
            bullet.PlaceAgain(pose);
        }
        Finish();
    }
}

/// <summary>The same, but it may look where its thrower looks.</summary>
public sealed partial class BulletSetPoseEx : BulletSetPose
{
    [Authored] public bool rotateOriginOwner;

    protected override bool IsRotateOriginOwner => rotateOriginOwner;
}

/// <summary>Stays at a bone of its target.</summary>
public sealed partial class BulletProcessBindPose : BulletAction
{
    [Authored] public Bone positionBaseBone = Bone.NULL;
    [Authored] public Vector3 positionOffset = default, rotateOffset = default;

    protected override void OnEnter() => Bind();
    /// <summary>
    /// Repeated in every late update, so that the bullet keeps to a bone that moves.
    /// </summary>
    protected override void OnLateUpdate() => Bind();

    void Bind()
    {
        if (Bullet is not { Target: { } target } bullet)
            return;
        // Hides with its target, but is still placed below, so it is in the right spot when the
        // target shows again.
        bullet.IsShown = target.IsActive && target.Visible;
        // A target without bones, or without this one, is bound by RESERVE instead.
        bool hasBone = (target as IBoneOwner)?.BoneTable.GetBoneTransform(positionBaseBone) is not null;
        new BulletPose(target, hasBone ? positionBaseBone : Bone.RESERVE, positionOffset, rotateOffset, false).Place(bullet);
    }
}

/// <summary>Beside whom its thrower fights.</summary>
public sealed partial class BulletProcessMoveTeleport : BulletAction
{
    [Authored] public Vector3 offset = default;

    protected override void OnEnter()
    {
        // The offset turns with the target: (0, 0, 2) lies two units ahead of where the target
        // looks. The bullet keeps its own rotation.
        if (Bullet is { ThrowersTarget: { } target })
            Bullet.Position = PointBefore(target, offset);
    }
}

/// <summary>Flies at whom its thrower fights now.</summary>
public sealed partial class BulletUpdateTargetObject : BulletAction
{
    [Authored] public bool continuous;

    protected override void OnEnter() => Bullet?.UpdateTarget();

    protected override void OnUpdate()
    {
        if (continuous)
            Bullet?.UpdateTarget();
    }
}

/// <summary>It is over.</summary>
[EndsActionSet]
public sealed partial class BulletSetDie : BulletAction
{
    protected override void OnEnter()
    {
        Bullet?.StartDying();
        Finish();
    }
}

/// <summary>Chooses how it will end.</summary>
public sealed partial class BulletSetOutTimeline : BulletAction
{
    [Authored, Names("timeline")] public string timelineId = "";

    protected override void OnEnter()
    {
        // An empty id leaves the ending as it was.
        if (timelineId != "")
            Bullet?.SetOutTimeline(HashString.Hash(timelineId));
        Finish();
    }
}

/// <summary>Throws another one.</summary>
public sealed partial class BulletDoLaunchChildBullet : BulletAction
{
    [Authored, Names("bullet")] public int bulletId;
    [Authored] public int bulletFsmEntryId;
    [Authored] public Vector3 positionOffset = default, rotationOffset = default;

    protected override void OnEnter()
    {
        Bullet?.LaunchChildBullet(bulletId, bulletFsmEntryId, positionOffset, Space.Rotation(rotationOffset));
        Finish();
    }
}
