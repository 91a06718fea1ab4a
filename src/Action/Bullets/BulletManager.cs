using System.Numerics;

namespace Qov;

/// <summary>A bullet that comes near somebody. One record for all who ask: read it before the next question.</summary>
public sealed class BulletCollisionData
{
    public bool valid { get; private set; }
    public Vector3 position { get; private set; }
    public Vector3 direction { get; private set; }
    public float distance { get; private set; }

    public void Clear()
    {
        valid = false;
        position = default;
        direction = default;
    }

    public void Set(Vector3 position, Vector3 direction, float distance)
    {
        valid = true;
        this.position = position;
        this.direction = direction;
        this.distance = distance;
    }
}

/// <summary>
/// Owns all bullets of the action battle. They are made when their owner comes, a few of each kind; when all of a kind fly, the one that
/// flew first is thrown again.
/// </summary>
public class BulletManager : BaseSingleton<BulletManager>
{
    /// <summary>Bullets of one kind that belong to one thrower. When he has gone, it serves the next one.</summary>
    sealed class Quiver
    {
        readonly Func<BulletObject?> create;
        int bulletId;
        ObjectHandle owner;

        public Quiver() => create = () => Create(bulletId, owner);

        public ObjectPoolManager<BulletObject> Pool { get; } = new(room: 8);

        public void Fill(int bulletId, int size, NotEnoughMode notEnoughMode, ObjectHandle owner)
        {
            this.bulletId = bulletId;
            this.owner = owner;
            Pool.Init(size, notEnoughMode, create, static bullet => bullet.Object.Destroy(),
                onBorrow: static bullet => bullet.Object.Active = true,
                onReturn: static bullet =>
                {
                    bullet.OnReturnPool();
                    bullet.Object.Active = false;
                });
        }
    }

    readonly Dictionary<int, Quiver> quivers = new(64);
    readonly Stack<Quiver> emptyQuivers = new(64);
    static readonly SceneObject template = MakeTemplate();

    static readonly Dictionary<int, Stack<SceneObject>> spares = [];
    readonly BulletCollisionData nearest = new();
    int lastPoolHandle;

    public override void OnCreate() => BattleManager.Instance?.RegistBattleEvent(OnBattleEvent);

    void OnBattleEvent(BattleManager.BattleEventType type, QovObject? target, float arg1, float arg2)
    {
        if (type == BattleManager.BattleEventType.OnStageEnd)
            KillAllBullets();
    }

    /// <summary>The id of the bullet that a person leaves behind on whom he kills.</summary>
    public static int CreateBulletId(int personalId, int statueModelIndex, int bulletIdentifierValue) =>
        personalId * 1000 + statueModelIndex * 100 + bulletIdentifierValue;

    // Their pools, each with a handle of its own

    public int AddBulletPool(int bulletId, int poolSize, NotEnoughMode notEnoughMode, ObjectHandle ownerObjectHandle)
    {
        var quiver = emptyQuivers.TryPop(out var empty) ? empty : new();
        quiver.Fill(bulletId, poolSize, notEnoughMode, ownerObjectHandle);
        quivers.Add(++lastPoolHandle, quiver);
        return lastPoolHandle;
    }

    static BulletObject Create(int bulletId, ObjectHandle owner)
    {
        var made = spares.TryGetValue(bulletId, out var same) && same.TryPop(out var spare) ? spare : Draft(bulletId);
        made.Enter(Scenes.FindObject(GameConst.ActionObjectRootName));
        var bullet = made.Get<BulletObject>()!;
        GameObjectManager.Instance.Add(bullet, GameObjectManager.ObjectType.Bullet);
        bullet.Init(bulletId, owner);
        return bullet;
    }

    static SceneObject Draft(int bulletId)
    {
        const int Effects = 4;
        var made = template.Draft();
        made.Name = $"blt_{bulletId}";
        made.Expect(Effects);
        return made;
    }

    static SceneObject MakeTemplate()
    {
        var made = new SceneObject("bullet", scene: new Scene("bullet")) { Active = false };
        made.Add(new BulletObject());
        made.Add(new BoxShape { Size = new(0.3f), IsSolid = false });
        made.Add(new BulletTimelineController());
        made.Add(new StateMachine { Label = "bullet" });
        return made;
    }

    /// <summary>All that somebody of this model will throw, for one who is still to come.</summary>
    public void Prepare(string modelId)
    {
        foreach (var row in BulletParameter.Of(modelId))
        {
            if (!spares.TryGetValue(row.bulletId, out var same))
                spares[row.bulletId] = same = [];
            for (int i = 0; i < row.poolSize; i++)
                same.Push(Draft(row.bulletId));
            emptyQuivers.Push(new());
            BulletObject.MachineOf(row.bulletId);
        }
        Scenes.FindObject(GameConst.ActionObjectRootName)?.Expect(spares.Values.Sum(static same => same.Count));
    }

    /// <summary>Nobody comes any more.</summary>
    public void ForgetSpares()
    {
        spares.Clear();
        emptyQuivers.Clear();
    }

    public void RemoveBulletPool(int poolHandle)
    {
        if (!quivers.Remove(poolHandle, out var quiver))
            return;
        quiver.Pool.Close();
        emptyQuivers.Push(quiver);
    }

    public BulletObject? LaunchBullet(int poolHandle, int entryId, BulletLaunchParameter? launch = null)
    {
        var bullet = quivers.GetValueOrDefault(poolHandle)?.Pool.BorrowObject();
        bullet?.Launch(entryId, launch);
        return bullet;
    }

    /// <summary>A thing of the map shoots from one point to another.</summary>
    public BulletObject? LaunchMapGimmickBullet(int poolHandle, int entryId, Vector3 launchPos, Vector3 targetPos, int attack) =>
        LaunchBullet(poolHandle, entryId, new(launchPos, launchPos == targetPos ? Quaternion.Identity : Space.Look(targetPos - launchPos),
            default, mapGimmickAttack: attack));

    /// <summary>They end as they do when their time is over.</summary>
    public void EraseAllBullets(int poolHandle)
    {
        var used = UsedOf(poolHandle);
        for (int i = 0; i < used.Count; i++)
            if (used[i].Living)
                used[i].StartDying();
    }

    /// <summary>They are gone at once.</summary>
    public void KillAllBullets()
    {
        foreach (var (_, quiver) in quivers)
            quiver.Pool.ReturnAllObject();
    }

    public void KillAllBullets(int poolHandle) => quivers.GetValueOrDefault(poolHandle)?.Pool.ReturnAllObject();

    IReadOnlyList<BulletObject> UsedOf(int poolHandle) =>
        quivers.GetValueOrDefault(poolHandle)?.Pool.GetUsedObjectList() ?? [];

    // Who asks for them, or tells them something

    public bool IsActiveBulletExist(int poolHandle)
    {
        var used = UsedOf(poolHandle);
        for (int i = 0; i < used.Count; i++)
            if (used[i] is { Living: true, IsShown: true })
                return true;
        return false;
    }

    public void SendMessageToAllBullets(int poolHandle, ObjectMessage.Type messageType)
    {
        var used = UsedOf(poolHandle);
        for (int i = 0; i < used.Count; i++)
            if (used[i] is { Living: true, IsShown: true } bullet)
                ObjectMessage.SendMessage(messageType, bullet.Object);
    }

    /// <summary>Of those that fly and can be seen.</summary>
    public BulletObject? GetNearest(int poolHandle, Vector3 position)
    {
        BulletObject? near = null;
        var used = UsedOf(poolHandle);
        for (int i = 0; i < used.Count; i++)
            if (used[i] is { Living: true, IsShown: true } bullet
                && (near is null || Vector3.Distance(bullet.Position, position) < Vector3.Distance(near.Position, position)))
                near = bullet;
        return near;
    }

    /// <summary>The nearest bullet of the other side whose way leads past this point.</summary>
    public BulletCollisionData GetNearestCollisionData(Vector3 position, CharacterSide side)
    {
        const float Near = 1;
        nearest.Clear();
        float best = float.MaxValue;
        foreach (var (_, quiver) in quivers)
            for (int i = 0; i < quiver.Pool.GetUsedObjectNum(); i++)
            {
                var bullet = quiver.Pool.GetUsedObjectList()[i];
                float distance = Vector3.Distance(position, bullet.Position);
                var direction = Vector3.Transform(Vector3.UnitZ, bullet.Rotation);
                if (bullet.Side == side || distance >= best || !isCollisionLineSphre(bullet.Position, direction, position, Near))
                    continue;
                nearest.Set(bullet.Position, direction, distance);
                best = distance;
            }
        return nearest;
    }

    /// <summary>The whole line, before and behind the point, seen from above.</summary>
    public static bool isCollisionLineSphre(Vector3 point, Vector3 direction, Vector3 center, float radius)
    {
        var way = (point - center) with { Y = 0 };
        float along = 2 * Vector3.Dot(direction, way);
        return along * along - 4 * direction.LengthSquared() * (way.LengthSquared() - radius * radius) >= 0;
    }

    /// <summary>Takes back those whose light has faded.</summary>
    public override void OnFrame()
    {
        foreach (var (_, quiver) in quivers)
            for (int i = quiver.Pool.GetUsedObjectNum() - 1; i >= 0; i--)
                if (quiver.Pool.GetUsedObjectList()[i] is { IsSpent: true } spent)
                    quiver.Pool.ReturnObject(spent);
    }
}
