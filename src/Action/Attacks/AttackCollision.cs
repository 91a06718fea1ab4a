namespace Qov;

/// <summary>A volume in which an attack hits. It remembers whom, so that nobody is hit by one blow twice, unless the blow says
/// so.</summary>
public partial class AttackCollision : Component
{
    static int lastSerial;

    readonly List<HitObjectInfo> hitObjects = new(8);

    /// <param name="SecLeft">Until it can be hit again; 0: never.</param>
    readonly record struct HitObjectInfo(ObjectHandle Handle, float SecLeft);

    public ObjectHandle OwnerObjectHandle { get; set; }
    public CharacterSide Side { get; set; }
    public AttackData AttackData { get; set; }

    /// <summary>No other attack has ever had it, while handles are used again.</summary>
    public int Serial { get; private set; }

    /// <summary>What each attack gives only once, however many it hits.</summary>
    public bool PutBulletLaunched { get; set; }
    public bool FearPointGainYet { get; set; }

    /// <summary>Whether it has hit anybody, be it long ago.</summary>
    public bool HasHit { get; private set; }

    public QovObject? OwnerObject => GameObjectManager.Instance.GetObject(OwnerObjectHandle,
        AttackData.CheckOption(AttackData.Option.FromBullet) ? GameObjectManager.ObjectType.Bullet : GameObjectManager.ObjectType.Normal);

    public void Setup(ObjectHandle ownerObjectHandle, in AttackData attackData)
    {
        OwnerObjectHandle = ownerObjectHandle;
        AttackData = attackData;
        Side = BattleUtility.GetObjectCharacterSide(ownerObjectHandle, Side);
        PutBulletLaunched = FearPointGainYet = HasHit = false;
        hitObjects.Clear();
        Serial = ++lastSerial;
    }

    public bool IsAlreadyHitObject(ObjectHandle objectHandle)
    {
        foreach (var hit in hitObjects)
            if (hit.Handle == objectHandle)
                return true;
        return false;
    }

    /// <summary>Once its interval is over, it can be hit again.</summary>
    public void AddHitObject(ObjectHandle objectHandle)
    {
        if (IsAlreadyHitObject(objectHandle))
            return;
        HasHit = true;
        if (AttackData.CheckOption(AttackData.Option.HitOnce))
            AttackCollisionManager.Instance.RequestDelete(AttackData.collisionHandle);
        hitObjects.Add(new(objectHandle, AttackData.hitInterval));
    }

    /// <summary>It hurts, or at least throws back.</summary>
    public bool IsHarmful() => AttackData.skillPowerRate > 0 || AttackData.reactionType != AttackReactionType.None;

    public bool CheckOwnerInHitStop() => OwnerObject is CharacterObject { ActionController.InHitStop: true };

    protected override void OnFixedStep()
    {
        if (hitObjects.Count == 0 || AttackCollisionManager.IsPaused
            || (AttackData.CheckOption(AttackData.Option.PauseInHitStop) && CheckOwnerInHitStop()))
            return;
        for (int i = hitObjects.Count - 1; i >= 0; i--)
        {
            var hit = hitObjects[i];
            if (hit.SecLeft <= 0)
                continue;
            float left = hit.SecLeft - Clock.FixedDelta;
            if (left > 0)
                hitObjects[i] = hit with { SecLeft = left };
            else
                hitObjects.RemoveAt(i);
        }
    }

    /// <summary>Its time is over.</summary>
    public void End()
    {
        Object.Active = false;
        if (!HasHit && OwnerObject is { } owner)
            ObjectMessage.SendMessage(ObjectMessage.Type.AttackMissed, owner.Object, this);
    }
}
