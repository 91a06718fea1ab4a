using System.Numerics;

namespace Qov;

/// <summary>Something thrown, in either battle. Its action set leads it.</summary>
public interface IBullet
{
    Vector3 Position { get; set; }
    Quaternion Rotation { get; set; }

    VisibleObject? Thrower { get; }
    VisibleObject? Target { get; }

    /// <summary>Whom its thrower fights now.</summary>
    VisibleObject? ThrowersTarget => Target;

    bool IsShown { get => true; set { } }

    /// <summary>How strongly it is drawn; null if it isn't.</summary>
    (MagneticForceParam param, int level)? Magnet => null;

    /// <summary>From how far the skill is used that has thrown it; below 0 for none.</summary>
    float SkillRange { get; }

    /// <summary>Seconds since it was thrown.</summary>
    float LifeTime { get; }

    /// <summary>It hangs in the air.</summary>
    bool IsMoveForbid { get; }

    /// <summary>Who it was placed at moves in this frame: it is placed there once more.</summary>
    void PlaceAgain(in BulletPose pose) { }

    /// <summary>It may turn to another target in the middle of its flight: its thrower's.</summary>
    void UpdateTarget();

    /// <param name="timelineId">Plays as it ends.</param>
    void SetOutTimeline(int timelineId);

    void StartDying();

    /// <summary>Throws another one of the same thrower's from where it is, at the same target.</summary>
    void LaunchChildBullet(int bulletId, int entryId, Vector3 positionOffset, Quaternion rotationOffset);
}

/// <summary>A place at somebody's bone.</summary>
/// <param name="IsTurnedAsThrower">It looks where its thrower looks, not where the owner of the bone does.</param>
public readonly record struct BulletPose(VisibleObject? Origin, CharacterBoneList.Bone Bone, Vector3 Offset, Vector3 Turn,
    bool IsTurnedAsThrower)
{
    public void Place(IBullet bullet)
    {
        if (!Origin.Exists())
            return;
        var rotation = IsTurnedAsThrower && bullet.Thrower is { } thrower ? thrower.Rotation : Origin.Rotation;
        var point = (Origin as IBoneOwner)?.BoneTable.GetBoneTransform(Bone)?.Position ?? Origin.Position;
        bullet.Position = point + Vector3.Transform(Offset, rotation);
        bullet.Rotation = rotation * Space.Rotation(Turn);
    }
}

/// <summary>Where a bullet begins, and whom it is for. Without one it begins at its thrower and is for his target.</summary>
/// <param name="parentBulletHandle">The bullet that has thrown it.</param>
/// <param name="mapGimmickAttack">The strength of a thing of the map.</param>
public readonly record struct BulletLaunchParameter(Vector3 position, Quaternion rotation, ObjectHandle targetObjectHandle,
    ObjectHandle parentBulletHandle = default, int mapGimmickAttack = 0);
