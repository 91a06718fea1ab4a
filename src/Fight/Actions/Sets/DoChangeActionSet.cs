namespace Qov;

/// <summary>Goes on with another action set.</summary>
[EndsActionSet]
public partial class DoChangeActionSet : InstantAction
{
    [Authored(Names = "action set")] public string actionSetId = "";
    [Authored] public int actionSetEntryId = 0;
    [Authored] public bool solveInstantly;

    /// <summary>Walks to where the set can begin first.</summary>
    [Authored] public bool autoPositioning;

    /// <summary>Takes the set that was reserved.</summary>
    [Authored] public bool useReservedRequest;

    protected virtual SkillCostPayType GetSkillCostPayType() => SkillCostPayType.Normal;

    protected override void Enter(CharacterObject character)
    {
        if (character.ActionController is not { } controller)
            return;
        if (useReservedRequest)
        {
            controller.RequestChangeActionSetReserved((int)ActionSetPriority.ActionFlow, 0, solveInstantly);
            return;
        }
        bool isHub = controller.CurrentActionId == GameConst.BattleSkillHubActionName;
        bool isPrecede = isHub && controller.CheckCurrentActionSetOption(ActionSetOption.PrecedeSkill);
        bool isCancel = isPrecede && controller.CheckCurrentActionSetOption(ActionSetOption.CancelAction);
        var id = HashString.Create(actionSetId);
        int option = isHub ? controller.CurrentActionSetThroughNextOption : 0;
        bool isHeld = character.Status?.IsTimeStop() == true; // he breaks free with this skill: nobody walks in another's stopped time
        var request = autoPositioning && !isPrecede && !isHeld
            ? new ActionSetRequest(GameConst.BattleAutoPositioningActionName, actionSetOption: option)
            {
                reservedActionSetId = id,
                reservedActionSetEntryId = actionSetEntryId,
            }
            : new ActionSetRequest(id, isCancel ? 1 : actionSetEntryId, actionSetOption: option)
            {
                cancelAttackStep = isCancel ? controller.CurrentActionCancelAttackStep : 0,
            };
        request.skillCostPayType = GetSkillCostPayType();
        request.instantSolveActionSkillId = isHub ? controller.CurrentActionEntryId : 0; // in the hub each skill has its entry
        controller.RequestChangeActionSet(request, solveInstantly);
    }
}

public sealed partial class DoChangeActionSetPayNoSkillCost : DoChangeActionSet
{
    protected override SkillCostPayType GetSkillCostPayType() => SkillCostPayType.Skip;
}

public sealed partial class DoChangeActionSetPayNoSkillCostTillDamage : DoChangeActionSet
{
    protected override SkillCostPayType GetSkillCostPayType() => SkillCostPayType.SkipTillDamage;
}
