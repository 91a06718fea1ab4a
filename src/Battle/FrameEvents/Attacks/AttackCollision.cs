namespace Qov;

/// <summary>A volume in which an attack hits. It remembers whom, so that nobody is hit by one blow twice, unless the blow says
/// so.</summary>
public partial class AttackCollision : Component
{
    const int MostHits = 16;

    readonly List<(ObjectHandle handle, double until)> hitObjects = [];

    public ObjectHandle OwnerObjectHandle { get; set; }
    public CharacterSide Side { get; set; }
    public AttackData AttackData { get; set; }
    public QovObject? OwnerObject => GameObjectManager.Instance.GetObjectFromAllType(OwnerObjectHandle);
    public bool HasHit => hitObjects.Count > 0;

    public void Setup(ObjectHandle ownerObjectHandle, AttackData attackData)
    {
        (OwnerObjectHandle, AttackData) = (ownerObjectHandle, attackData);
        Side = BattleUtility.GetObjectCharacterSide(ownerObjectHandle, Side);
        hitObjects.Clear();
    }

    public bool IsAlreadyHitObject(ObjectHandle objectHandle)
    {
        foreach (var (handle, until) in hitObjects)
            if (handle == objectHandle)
                return Clock.Time < until;
        return false;
    }

    /// <summary>Once its interval is over, it can be hit again.</summary>
    public void AddHitObject(ObjectHandle objectHandle)
    {
        if (IsAlreadyHitObject(objectHandle))
            return;
        if (AttackData.CheckOption(AttackData.Option.HitOnce))
            AttackCollisionManager.Instance.RequestDelete(AttackData.collisionHandle);
        hitObjects.RemoveAll(hit => hit.handle == objectHandle);
        if (hitObjects.Count < MostHits)
            hitObjects.Add((objectHandle, AttackData.hitInterval > 0 ? Clock.Time + AttackData.hitInterval : double.PositiveInfinity));
    }

    /// <summary>It hurts, or at least throws back.</summary>
    public bool IsHarmful() => AttackData.skillPowerRate > 0 || AttackData.reactionType != AttackReactionType.None;

    protected override void OnDestroyed()
    {
        if (!HasHit && OwnerObject is { } owner)
            ObjectMessage.SendMessage(ObjectMessage.Type.AttackMissed, owner.Object, this);
    }
}
