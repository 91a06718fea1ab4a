using System.Numerics;

namespace Qov;

// Those whom it fights beside, and whom it fights.
public partial class CharacterObject
{
    // Whom it belongs to

    public CharacterObject? PairCharacter { get; set; }
    public bool IsPairCharacter(QovObject? other) => other is not null && PairCharacter == other;
    public bool IsPairCharacter(ObjectHandle handle) => handle.Valid && PairCharacter?.Handle == handle;

    /// <summary>Who called it, who obeys it, and whom its skills have called.</summary>
    public ObjectHandle ParentCharacterHandle { get; set; }
    public ObjectHandle SlaveCharacterHandle { get; set; }
    public List<ObjectHandle> SkillCharacterHandles { get; } = [];
    public SkillCharacterType SkillCharacterType { get; set; }
    public SkillSlotType SkillCharacterCreateSkillSlot { get; set; } = SkillSlotType.Count;
    public bool CanReceiveMasterRequest => false;

    // Its target

    public QovObject? TargetObject { get; private set; }
    public ObjectHandle TargetObjectHandle => TargetObject?.Handle ?? default;

    public void ForceChangeTargetObject(QovObject? target) => TargetObject = target;

    /// <summary>Holds on to whom it hit last, or countered last.</summary>
    public void LockAttackHitTargetObject() { }
    public void LockCounterSkillTargetObject() { }

    /// <summary>It has touched its target.</summary>
    public bool HitTargetCharacter => false;
    public bool CheckTargetInAttackRange => false;

    public void FaceToTargetObject()
    {
        if (TargetObject.Exists())
            FaceToTargetPosition(TargetObject.Position);
    }

    /// <summary>Level: at its own height.</summary>
    public void FaceToTargetPosition(Vector3 point)
    {
        var way = (point - Position) with { Y = 0 };
        if (way != default)
            Rotation = Space.Look(way);
    }
}
