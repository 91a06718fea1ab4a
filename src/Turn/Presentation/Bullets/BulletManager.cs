/*
 * Keeps a pool of BulletObject for each bullet number that BulletParameter lists for the owner's
 * character. LaunchBullet borrows one and starts it; the bullet gives itself back through the
 * callback it got in Create. The other methods act on those in use, either letting them die out
 * (EraseBullets, EraseAll) or taking them back at once (KillAll). After Dispose no number is known
 * any more, so launches yield null.
 */
namespace Qov.dtbattle;

/// <summary>The bullets of one figure, by their number. When all of a kind fly, the one that flew first is thrown again.</summary>
public sealed class BulletManager
{
    /// <summary>
    /// Filled only in the constructor. Lookups tolerate an unknown number: it launches nothing,
    /// counts as 0 and has nothing active.
    /// </summary>
    readonly Dictionary<int, ObjectPoolManager<BulletObject>> pools = [];

    public BulletManager(CharacterProxy owner)
    {
        foreach (var row in BulletParameter.Of(owner.CharacterId))
        {
            var pool = new ObjectPoolManager<BulletObject>();
            pools[row.bulletId] = pool;
            // Create needs pool.ReturnObject, so the pool exists before Init is told how to fill
            // it. With poolSize 3 and three in flight, a fourth launch takes back the oldest.
            pool.Init(row.poolSize, NotEnoughMode.UseMostOldObject, () => Create(owner, row, pool.ReturnObject),
                static bullet => bullet.Object.Destroy(),
                onBorrow: static bullet => bullet.Object.Active = true, onReturn: static bullet =>
                {
                    bullet.OnReturnPool();
                    bullet.Object.Active = false;
                });
        }
    }

    const int EffectsOnIt = 4;

    /// <summary>
    /// Made inactive; borrowing switches it on. Init runs once here, while Launch runs for every
    /// throw.
    /// </summary>
    static BulletObject Create(CharacterProxy owner, BulletParameter.Param row, Action<BulletObject> returnToPool)
    {
        var made = new SceneObject($"blt_{row.bulletId}") { Active = false };
        made.SetParent(Scenes.FindObject(GameConst.ActionObjectRootName));
        made.Expect(EffectsOnIt);
        var bullet = made.Add<BulletObject>();
        bullet.Handle = TeamManager.CreateHandle();
        bullet.Init(owner, row, returnToPool);
        return bullet;
    }

    public BulletObject? LaunchBullet(int bulletId, int entryId, BulletLaunchParameter? launch = null)
    {
        // Borrowing comes first, as it activates the object that Launch then sets going. A bullet
        // returned from here need not be flying: Launch hands it back at once if the thrower has
        // no character object.
        var bullet = pools.GetValueOrDefault(bulletId)?.BorrowObject();
        bullet?.Launch(entryId, launch);
        return bullet;
    }

    public int GetPoolNum(int bulletId) => pools.GetValueOrDefault(bulletId)?.GetPoolObjectNum() ?? 0;

    public void IgniteBullets(int bulletId)
    {
        Each(pools.GetValueOrDefault(bulletId), static bullet => bullet.Ignite());
    }

    /// <summary>They end as they do when their time is over.</summary>
    public void EraseBullets(int bulletId)
    {
        Each(pools.GetValueOrDefault(bulletId), static bullet => bullet.StartDying());
    }

    /// <summary>One of them flies and can be seen.</summary>
    public bool IsActiveBulletExist(int bulletId)
    {
        // For an unknown number the count is null, the comparison is false and the loop doesn't
        // run.
        var flying = pools.GetValueOrDefault(bulletId)?.GetUsedObjectList();
        for (int i = 0; i < flying?.Count; i++)
            if (flying[i] is { LifeStatus: BulletObject.LifeStatusType.Living, Visible: true })
                return true;
        return false;
    }

    /// <summary>They hang in the air until they end; those that are about to aren't kept from it.</summary>
    public void PauseAll() => All(static bullet => bullet.IsPaused |= bullet.LifeStatus == BulletObject.LifeStatusType.Living);

    /// <summary>
    /// StartDying ignores bullets that aren't Living, so calling this twice doesn't prolong their
    /// end.
    /// </summary>
    public void EraseAll() => All(static bullet => bullet.StartDying());

    void All(Action<BulletObject> act)
    {
        foreach (var (_, pool) in pools)
            Each(pool, act);
    }

    static void Each(ObjectPoolManager<BulletObject>? pool, Action<BulletObject> act)
    {
        // Count and list are read anew at each step rather than enumerated, since act may change
        // what is in use. A null pool ends the loop before it starts.
        for (int i = 0; i < pool?.GetUsedObjectNum(); i++)
            act(pool.GetUsedObjectList()[i]);
    }

    /// <summary>
    /// Skips the dying phase, so no last light or sound is waited for. The pools stay usable for
    /// further launches.
    /// </summary>
    public void KillAll()
    {
        foreach (var (_, pool) in pools)
            pool.ReturnAllObject();
    }

    public void Dispose()
    {
        foreach (var (_, pool) in pools)
            pool.Close();
        pools.Clear();
    }
}
