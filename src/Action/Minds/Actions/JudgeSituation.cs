namespace Qov.AI;

/// <summary>
/// Decides what its mind has to answer now: writes it into "OUT_Situation". What its kind has no answer for isn't looked for.
/// </summary>
[Sets("OUT_Situation", typeof(LogicType))]
public sealed partial class JudgeSituation : MindAction
{
    /// <summary>Below this share of its HP it is dying.</summary>
    [Authored] public float dying = 0.3f;

    readonly GameObjectManager.CheckObjectFunc count;
    int comrades;

    public JudgeSituation() : base(Work.Once) => count = Count;

    protected override void Do() => Machine.Variable<LogicType>("OUT_Situation") = Judge();

    LogicType Judge()
    {
        if (Mind.Target is not { } target)
            return LogicType.TrrigerPoint;
        if (Mind.hitPoint < dying && Mind.Knows(LogicType.Daying))
            return LogicType.Daying;
        if (Mind.Knows(LogicType.LookOn) && IsTaken())
            return LogicType.LookOn;
        float reach = Mind.dataType!.reach > 0 ? Mind.dataType.reach : Character.Status?.GetSkillRange(SkillSlotType.Attack) ?? 0;
        return DistanceBetween(Character, target) < reach ? LogicType.ShortRange : LogicType.LongRange;
    }

    /// <summary>As many comrades as may fight somebody at once are nearer to the target.</summary>
    bool IsTaken()
    {
        comrades = 0;
        GameObjectManager.Instance.CheckAllObject(count, GameObjectManager.ObjectType.Normal);
        return comrades >= Mind.dataType!.crowd;
    }

    bool Count(ObjectHandle handle, QovObject item)
    {
        if (item is CharacterObject { Mind: { IsValid: true, Target: { } target } } other && other != Character && target == Mind.Target
            && other.Side == Character.Side && other.Status?.IsDead() != true
            && DistanceBetween(other, target) < DistanceBetween(Character, target))
            comrades++;
        return true;
    }
}
