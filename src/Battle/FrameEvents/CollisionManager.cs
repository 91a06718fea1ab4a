namespace Qov;

/// <summary>The volumes in which attacks hit, each in a slot of its own. A new screen begins without any.</summary>
public class CollisionManager : BaseSingleton<CollisionManager>
{
    public const int COLLISION_WORK_SET_NUM = 64;

    readonly SceneObject?[] collisionObjSet = new SceneObject?[COLLISION_WORK_SET_NUM];

    /// <summary>The slot that the volume has taken; -1 when none is free.</summary>
    public int SetCollisionObj(SceneObject volume)
    {
        int free = Array.IndexOf(collisionObjSet, null);
        if (free >= 0)
            collisionObjSet[free] = volume;
        return free;
    }

    /// <summary>Removes the volume and frees its slot.</summary>
    public void ClearCollisionObjSet(int collisionId)
    {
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
