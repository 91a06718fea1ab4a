namespace Qov;

/// <summary>Goes on with another action set.</summary>
[EndsActionSet]
public partial class DoChangeActionSet : InstantAction
{
    [Authored, Names("action set")] public string actionSetId = "";
    [Authored] public int actionSetEntryId = 0;
    [Authored] public bool solveInstantly;

    /// <summary>Walks to where the set can begin first.</summary>
    [Authored] public bool autoPositioning;

    /// <summary>Takes the set that was reserved.</summary>
    [Authored] public bool useReservedRequest;

    public virtual SkillCostPayType GetSkillCostPayType() => SkillCostPayType.Normal;
}

public sealed partial class DoChangeActionSetPayNoSkillCost : DoChangeActionSet
{
    public override SkillCostPayType GetSkillCostPayType() => SkillCostPayType.Skip;
}

public sealed partial class DoChangeActionSetPayNoSkillCostTillDamage : DoChangeActionSet
{
    public override SkillCostPayType GetSkillCostPayType() => SkillCostPayType.SkipTillDamage;
}
