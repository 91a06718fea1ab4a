using System.Numerics;
using static Qov.CollisionLayer;

namespace Qov;

/// <summary>The volumes in which attacks hit, each in a slot of its own: they are kept and used again. Also who meets whom.</summary>
public class CollisionManager : BaseSingleton<CollisionManager>
{
    public const int COLLISION_WORK_SET_NUM = 64;

    /// <summary>Layers as bits, for rays.</summary>
    public const uint MapLayerMask = 1u << (int)MapWall | 1u << (int)AirWall | 1u << (int)MapWallPlayerOnly | 1u << (int)MapWallEnemyOnly
        | 1u << (int)MapFloor | 1u << (int)Normal;
    public const uint CharacterLayerMask = 1u << (int)CollisionLayer.Player | 1u << (int)Enemy;

    static readonly (CollisionLayer layer, CollisionLayer[] meets)[] meetings =
    [
        (CollisionLayer.Player, [Enemy, MapWall, MapFloor, AirWall, MapWallPlayerOnly, EventTrigger]),
        (Enemy, [Enemy, MapWall, MapFloor, AirWall, MapWallEnemyOnly]),
        (PlayerThrough, [MapWall, MapFloor, AirWall, MapWallPlayerOnly, EventTrigger]),
        (EnemyThrough, [MapWall, MapFloor, AirWall, MapWallEnemyOnly]),
        (ClanCharacter, [MapWall, MapFloor, AirWall]),
        (PlayerAtk, [EnemyAtkReceive, EnemyBullet]),
        (EnemyAtk, [PlayerAtkReceive, PlayerBullet]),
        (NoSideAtk, [PlayerAtkReceive, EnemyAtkReceive, PlayerBullet, EnemyBullet]),
        (PlayerBullet, [MapWall, MapFloor, MapWallPlayerOnly, MapWallEnemyOnly]),
        (EnemyBullet, [MapWall, MapFloor, MapWallPlayerOnly, MapWallEnemyOnly]),
    ];

    readonly AttackCollision?[] volumes = new AttackCollision?[COLLISION_WORK_SET_NUM];

    public override void Init()
    {
        foreach (var (layer, others) in meetings)
            foreach (var other in others)
                Shapes.Meet((int)layer, (int)other);
    }

    /// <summary>Sets up the volume of an attack in the first free slot; its data knows which. Null if all are taken.</summary>
    public AttackCollision? SetAttackCollision(Vector3 size, CollisionLayer layer, ObjectHandle owner, AttackData attack)
    {
        int slot = 0;
        while (slot < volumes.Length && IsTaken(slot))
            slot++;
        if (slot == volumes.Length)
            return null;
        var volume = volumes[slot].Exists() ? volumes[slot]! : volumes[slot] = Make();
        attack.collisionHandle = slot;
        volume.Setup(owner, attack);
        volume.Object.SetLayer((int)layer);
        volume.Get<BoxShape>()?.Size = size;
        volume.Object.Active = true;
        return volume;
    }

    /// <summary>Those of a battle's scenes go with them: the first blows of the next one find new ones here.</summary>
    public void GetReady()
    {
        const int AtOnce = 24;
        for (int slot = 0; slot < AtOnce; slot++)
            if (!volumes[slot].Exists())
                volumes[slot] = Make();
    }

    bool IsTaken(int slot) => volumes[slot] is { } volume && volume.Exists() && volume.Object.Active;

    static AttackCollision Make()
    {
        var made = new SceneObject("AtkCol") { Active = false };
        var volume = made.Add<AttackCollision>();
        made.Add<BoxShape>().IsSolid = false;
        return volume;
    }

    /// <summary>Ends the volume and frees its slot.</summary>
    public void ClearCollisionObjSet(int collisionId)
    {
        if (IsTaken(collisionId))
            volumes[collisionId]!.End();
    }

    public void ClearCollisionObjAll()
    {
        for (int id = 0; id < COLLISION_WORK_SET_NUM; id++)
            ClearCollisionObjSet(id);
    }
}
