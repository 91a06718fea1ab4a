/*
 * Keeps a pool handle for each bullet id of one character and turns calls by id into calls to
 * BulletManager by pool. The pools are made when CreateActionObject is heard and removed when the
 * component is destroyed. Messages about the character's fight come in through OnMessageRecieve,
 * where they throw further bullets or end those in the air.
 */
namespace Qov;

/// <summary>The bullets of one character, by their numbers.</summary>
public sealed partial class CharacterBulletsController : Component, ObjectMessageReceiver
{
    /// <summary>
    /// From bullet id to pool handle.
    /// </summary>
    readonly Dictionary<int, int> poolHandles = new(8);

    CharacterObject Character => field ??= Get<CharacterObject>()!;

    protected override void OnFirstFrame()
    {
        // Sent to its own object, so the message comes back to OnMessageRecieve and builds the
        // pools. Characters of special skill scenes don't send it.
        if (!Character.SpecialSkillSceneCharacter)
            ObjectMessage.SendMessage(ObjectMessage.Type.CreateActionObject, Object);
    }

    protected override void OnDestroyed() => RemoveBulletPool();

    public void CreateBullets()
    {
        // The old pools go first: once their handles were overwritten, nobody here could remove
        // them.
        RemoveBulletPool();
        foreach (var row in BulletParameter.Of(Character.CharacterId))
            poolHandles[row.bulletId] = BulletManager.Instance.AddBulletPool(row.bulletId, row.poolSize, NotEnoughMode.UseMostOldObject,
                Character.Handle);
    }

    public void RemoveBulletPool()
    {
        // Also runs from OnDestroyed, when the manager may be gone already, hence the null check.
        foreach (var (_, pool) in poolHandles)
            BulletManager.Instance?.RemoveBulletPool(pool);
        poolHandles.Clear();
    }

    /// <summary>Handles begin with 1.</summary>
    int PoolOf(int bulletId) => poolHandles.GetValueOrDefault(bulletId);

    /// <summary>
    /// An id without a pool passes 0 on, which is no pool's handle.
    /// </summary>
    public BulletObject? LaunchBullet(int bulletId, int entryId = 0, BulletLaunchParameter? launch = null) =>
        BulletManager.Instance.LaunchBullet(PoolOf(bulletId), entryId, launch);

    public void EraseAllBullets(int bulletId) => BulletManager.Instance.EraseAllBullets(PoolOf(bulletId));
    public bool IsActiveBulletExist(int bulletId) => BulletManager.Instance.IsActiveBulletExist(PoolOf(bulletId));

    public void SendMessageToAllBullets(int bulletId, ObjectMessage.Type messageType) =>
        BulletManager.Instance.SendMessageToAllBullets(PoolOf(bulletId), messageType);

    public void SendMessageToAllBullets(ObjectMessage.Type messageType)
    {
        // No receiver may add pools meanwhile: a dictionary that gains a key during the loop makes
        // it throw.
        foreach (var (_, pool) in poolHandles)
            BulletManager.Instance.SendMessageToAllBullets(pool, messageType);
    }

    public BulletObject? GetNearBulletObject(int bulletId) => BulletManager.Instance.GetNearest(PoolOf(bulletId), Character.Position);

    /// <summary>Puts a bullet on somebody. False for whom nobody can get hold of.</summary>
    public bool PutBullet(CharacterObject? target, int bulletId, int entryId)
    {
        // The bullet goes to the main character behind the target, whose place, rotation and
        // handle it takes.
        if (target is null || target.UsableStatue || BattleUtility.GetStatueMainCharacter(target) is not { } victim)
            return false;
        LaunchBullet(bulletId, entryId, new(victim.Position, victim.Rotation, victim.Handle));
        return true;
    }

    public void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        switch (messageType)
        {
            case ObjectMessage.Type.CreateActionObject: CreateBullets(); break;
            // Only actions marked as Damage count. Bullets whose row says dieAtOwnerDamageReaction
            // then die.
            case ObjectMessage.Type.ActionSetChanged when data.Is(out GwSystem.GwMotora.ActionSetRequest request)
                && EnumUtil.CheckActionSetOption(request.actionSetOption, ActionSetOption.Damage):
                SendMessageToAllBullets(ObjectMessage.Type.BulletOwnerDamageReaction);
                break;
            // Hits by bullets come here too, since BulletObject passes AttackDealt and Kill on to
            // its thrower.
            case ObjectMessage.Type.AttackDealt when data.Is(out AttackDealtMessageData dealt): PutBulletOf(dealt); break;
            case ObjectMessage.Type.Kill when data.Is(out DealDamageMessageData killed) && killed.CheckAttribute(DamageAttribute.BodyBomb):
                PutBodyBomb(killed.damageReceiverHandle);
                break;
            case ObjectMessage.Type.KnockOut:
                foreach (var (_, pool) in poolHandles)
                    BulletManager.Instance.KillAllBullets(pool);
                break;
        }
    }

    /// <summary>An enemy whom some blows have killed goes off. It belongs to whoever leads.</summary>
    void PutBodyBomb(ObjectHandle victim)
    {
        // Never in vsMode, and only for victims on the enemy's side. The leader's own controller
        // throws the bomb, so its id is looked up among his pools, not among this character's.
        if (!BattleManager.Instance.vsMode && BattleUtility.GetStatueMainCharacter(Character) is { } leader
            && GameObjectManager.Instance.GetObject<CharacterObject>(victim) is { Side: CharacterSide.Enemy } enemy
            && CharacteristicSkillParameter.GetBodyBombParam() is { } param)
            leader.Get<CharacterBulletsController>()?.PutBullet(enemy,
                BulletManager.CreateBulletId(leader.PersonalIdValue, 0, param.bodyBombBulletIdentifierValue), 0);
    }

    /// <summary>Some blows leave something on the first whom they hit.</summary>
    void PutBulletOf(in AttackDealtMessageData dealt)
    {
        // The mark sits on the volume and takes the result of PutBullet, so a failed try doesn't
        // use it up. If the first one hit is a UsableStatue, it stays false; the second, whom one
        // can get hold of, gets the bullet; the third gets nothing.
        var (volume, attack) = (dealt.attackCollision, dealt.attackCollision.AttackData);
        if (!volume.PutBulletLaunched && attack.CheckOption(AttackData.Option.PutBullet) && attack.putBulletId > 0)
            volume.PutBulletLaunched = PutBullet(dealt.attackReceivedObject as CharacterObject, attack.putBulletId, 0);
    }
}
