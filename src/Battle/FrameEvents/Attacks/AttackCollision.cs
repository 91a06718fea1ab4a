namespace Qov;

/// <summary>A volume in which an attack hits.</summary>
public partial class AttackCollision : Component
{
    public ObjectHandle OwnerObjectHandle { get; set; }
    public CharacterSide Side { get; set; }
    public AttackData AttackData { get; set; }
    public QovObject? OwnerObject => GameObjectManager.Instance.GetObjectFromAllType(OwnerObjectHandle);

    public bool IsAlreadyHitObject(ObjectHandle objectHandle) => false;
    public void AddHitObject(ObjectHandle objectHandle) { }

    /// <summary>It hurts, or at least throws back.</summary>
    public bool IsHarmful() => AttackData.skillPowerRate > 0 || AttackData.reactionType != AttackReactionType.None;
}
