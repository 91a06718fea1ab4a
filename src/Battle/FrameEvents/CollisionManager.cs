/*
 * Registers which layers touch each other and hands out a fixed number of slots for attack
 * volumes. SetAttackCollision copies the prefab, takes a slot, writes its index into the attack
 * data and only then sets the volume up. The index is what callers give back to
 * ClearCollisionObjSet, which destroys the volume and makes the slot usable again.
 */
using System.Numerics;
using GwSystem.GwIO;

namespace Qov;

/// <summary>The volumes in which attacks hit, each in a slot of its own. A new screen begins without any.</summary>
public class CollisionManager : BaseSingleton<CollisionManager>
{
    public const int COLLISION_WORK_SET_NUM = 64;

    /// <summary>Who touches whom.</summary>
    static readonly (CollisionLayer layer, CollisionLayer[] meets)[] meetings =
    [
        (CollisionLayer.Player,
            [CollisionLayer.Enemy, CollisionLayer.MapWall, CollisionLayer.MapFloor, CollisionLayer.AirWall,
            CollisionLayer.MapWallPlayerOnly, CollisionLayer.EventTrigger]),
        (CollisionLayer.Enemy,
            [CollisionLayer.Enemy, CollisionLayer.MapWall, CollisionLayer.MapFloor, CollisionLayer.AirWall,
            CollisionLayer.MapWallEnemyOnly]),
        (CollisionLayer.PlayerThrough,
            [CollisionLayer.MapWall, CollisionLayer.MapFloor, CollisionLayer.AirWall, CollisionLayer.MapWallPlayerOnly,
            CollisionLayer.EventTrigger]),
        (CollisionLayer.EnemyThrough,
            [CollisionLayer.MapWall, CollisionLayer.MapFloor, CollisionLayer.AirWall, CollisionLayer.MapWallEnemyOnly]),
        (CollisionLayer.PlayerAtk, [CollisionLayer.EnemyAtkReceive, CollisionLayer.EnemyBullet]),
        (CollisionLayer.EnemyAtk, [CollisionLayer.PlayerAtkReceive, CollisionLayer.PlayerBullet]),
        (CollisionLayer.NoSideAtk,
            [CollisionLayer.PlayerAtkReceive, CollisionLayer.EnemyAtkReceive, CollisionLayer.PlayerBullet, CollisionLayer.EnemyBullet]),
        (CollisionLayer.PlayerBullet, [CollisionLayer.MapWall, CollisionLayer.MapFloor]),
        (CollisionLayer.EnemyBullet, [CollisionLayer.MapWall, CollisionLayer.MapFloor]),
    ];

    /// <summary>
    /// The index is the collision handle, and null means free. A volume destroyed elsewhere keeps
    /// its slot until ClearCollisionObjSet is called for it.
    /// </summary>
    readonly SceneObject?[] collisionObjSet = new SceneObject?[COLLISION_WORK_SET_NUM];

    public override void Init()
    {
        foreach (var (layer, others) in meetings)
            foreach (var other in others)
                Shapes.Meet((int)layer, (int)other);
    }

    /// <summary>The slot that the volume has taken; -1 when none is free.</summary>
    public int SetCollisionObj(SceneObject volume)
    {
        // Takes the lowest free index, so a handle is soon used again and mustn't be kept after
        // its slot is cleared.
        int free = Array.IndexOf(collisionObjSet, null);
        if (free >= 0)
            collisionObjSet[free] = volume;
        return free;
    }

    /// <summary>Makes the volume of an attack; its data knows its slot.</summary>
    public AttackCollision? SetAttackCollision(Vector3 size, CollisionLayer layer, ObjectHandle owner, AttackData attack)
    {
        if (ResourceManager.Instance.LoadInAppAsset("Prefabs/AtkCol") is not SceneObject template)
            return null;
        var made = template.Copy(null);
        // Must come before Setup, which receives the data with the handle already in it.
        attack.collisionHandle = SetCollisionObj(made);
        // All 64 slots are taken: the copy is destroyed, since no slot would ever lead back to it,
        // and the caller gets null.
        if (attack.collisionHandle < 0)
        {
            made.Destroy();
            return null;
        }
        made.SetLayer((int)layer);
        made.Get<BoxShape>()?.Size = size;
        made.Active = true;
        var volume = made.Get<AttackCollision>()!;
        volume.Setup(owner, attack);
        return volume;
    }

    /// <summary>Removes the volume and frees its slot.</summary>
    public void ClearCollisionObjSet(int collisionId)
    {
        // The volume may be gone already, so it is destroyed only if it exists, but the slot is
        // freed either way. The id must be 0 to 63; the -1 of a failed SetCollisionObj would
        // throw.
        if (collisionObjSet[collisionId] is { } volume && volume.Exists())
            volume.Destroy();
        collisionObjSet[collisionId] = null;
    }

    public void ClearCollisionObjAll()
    {
        for (int id = 0; id < COLLISION_WORK_SET_NUM; id++)
            ClearCollisionObjSet(id);
    }
}
