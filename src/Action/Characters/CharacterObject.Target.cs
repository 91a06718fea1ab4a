using System.Numerics;

namespace Qov;

// Whom it fights.
public partial class CharacterObject
{
    /// <summary>Nearer than this a skill reaches its target, however short it is.</summary>
    const float LeastReach = 1.5f;

    readonly GameObjectManager.CheckObjectFunc compare;
    (CharacterObject? character, float cost) best;
    ObjectHandle hitLast, counteredLast;
    bool hasHitTarget;

    public ObjectHandle TargetObjectHandle { get; private set; }
    public QovObject? TargetObject => GameObjectManager.Instance.GetObject(TargetObjectHandle, GameObjectManager.ObjectType.Normal);

    /// <summary>Nothing for one whom nobody may choose.</summary>
    public void ForceChangeTargetObject(QovObject? target)
    {
        if (target is not CharacterObject character || !IsSkipped(character))
            TargetObjectHandle = target?.Handle ?? default;
    }

    internal static bool IsSkipped(CharacterObject other) => !other.Object.Active || other.status.IsDead() || other.status.IsIgnoreTarget()
        || other.IsCharacterAttribute(CharacterAttribute.MapGimmick);

    /// <summary>The nearest of the other side, rather one before it than one behind it.</summary>
    void UpdateTarget()
    {
        if (!IsMainCharacter)
            TargetObjectHandle = PairCharacter?.TargetObjectHandle ?? default;
        else if (status.CanUpdateTargetObject() && !status.IsTimeStop())
            ChooseTarget();
    }

    void ChooseTarget()
    {
        best = (null, float.MaxValue);
        GameObjectManager.Instance.CheckAllObject(compare, GameObjectManager.ObjectType.Normal);
        TargetObjectHandle = best.character?.Handle ?? default;
    }

    bool Compare(ObjectHandle handle, QovObject item)
    {
        if (item is not CharacterObject { IsMainCharacter: true } other || other.Side == Side || IsSkipped(other))
            return true;
        float cost = TargetCost(other);
        if (cost < best.cost)
            best = (other, cost);
        return true;
    }

    /// <summary>The less, the rather it fights him.</summary>
    internal float TargetCost(CharacterObject other)
    {
        var way = (other.Position - Position) with { Y = 0 };
        float distance = way.Length(), cosine = distance > 0 ? Vector3.Dot(way / distance, Forward) : 1;
        return distance * GameConst.TargetPriorityDistanceRate
            + float.RadiansToDegrees(MathF.Acos(Math.Clamp(cosine, -1, 1))) * GameConst.TargetPriorityAngleRate;
    }

    /// <summary>Holds on to whom it hit last in this action set, unless its blows have found the target.</summary>
    public void LockAttackHitTargetObject()
    {
        if (!hasHitTarget && PairCharacter is not { hasHitTarget: true }
            && GameObjectManager.Instance.GetObject(hitLast, GameObjectManager.ObjectType.Normal) is { } other)
            ForceChangeTargetObject(other);
    }

    /// <summary>Turns against whom it countered last.</summary>
    public void LockCounterSkillTargetObject()
    {
        if (GameObjectManager.Instance.GetObject(counteredLast, GameObjectManager.ObjectType.Normal) is { } other)
            ForceChangeTargetObject(other);
    }

    public bool CheckTargetInAttackRange =>
        TargetObject is { } target && Vector3.Distance(target.Position, Position) <= MathF.Max(SkillReach, LeastReach);

    /// <summary>How far the running skill reaches, or the one for which it first walks to its place.</summary>
    float SkillReach
    {
        get
        {
            bool isKnown = GetCurrentActionSkillSlot(out var slot)
                || ActionController is { } controller && GameConst.ActionSetIdHashToSkillId(controller.ReservedActionSetId, out int next)
                && status.SearchGetSkillSlotBySkillId(next, out slot);
            return isKnown ? status.GetSkillRange(slot) : 0;
        }
    }

    public void FaceToTargetObject()
    {
        if (TargetObject is { } target)
            FaceToTargetPosition(target.Position);
    }

    /// <summary>Level: at its own height.</summary>
    public void FaceToTargetPosition(Vector3 point)
    {
        var way = (point - Position) with { Y = 0 };
        if (way != default)
            Rotation = Space.Look(way);
    }
}
