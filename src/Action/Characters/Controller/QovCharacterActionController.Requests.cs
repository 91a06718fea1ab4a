using System.Numerics;

namespace Qov;

// What the player or a mind wishes past the running set.
public partial class QovCharacterActionController
{
    /// <summary>On the ground, x and z.</summary>
    public Vector2 StepDirection { get; set; }

    /// <summary>A push of the stick that no set has followed yet: when, and which way.</summary>
    (double Time, Vector2 Way) wishedStep = (double.NegativeInfinity, default);

    /// <summary>Past all wishes of others.</summary>
    public void ChangeActionSetDirect(HashString actionSetId, int actionSetEntryId, ActionSetPriority priority,
        ActionSetOption option = ActionSetOption.None)
    {
        if (actionSetId.Valid)
            Execute(new ActionSetRequest(actionSetId, actionSetEntryId, (int)priority, (int)option));
    }

    void RequestChangeActionSet(HashString actionSetId, int entryId = 0, ActionSetOption option = ActionSetOption.None) =>
        RequestChangeActionSet(new ActionSetRequest(actionSetId, entryId, (int)ActionSetPriority.ActionFlow, (int)option));

    /// <summary>Begins the skill that was reserved. False if there is none.</summary>
    public bool RequestChangeActionSetPrecedeInputSkill()
    {
        var reserved = PrecedeInputReserveSkill;
        if (!reserved.IsReserved)
            return false;
        var option = ActionSetOption.PrecedeSkill | (reserved.cancelAction ? ActionSetOption.CancelAction : 0);
        if (Character.Status?.IsDead() != true)
            RequestChangeActionSet(new ActionSetRequest(GameConst.BattleSkillHubActionName, reserved.skillId, actionSetOption: (int)option)
            {
                cancelAttackStep = reserved.cancelAttackStep,
                throughNextOption = reserved.reversal ? (int)ActionSetOption.Reversal : 0,
            });
        reserved.Clear();
        return true;
    }

    /// <summary>After walking to its place it idles.</summary>
    public void ClearReservedActionSetInfo() => Reserve(GameConst.BattleIdleActionName);

    /// <summary>A quick push of the stick ends an attack at any moment.</summary>
    void StepOutOfAttack()
    {
        if (CurrentActionId != GameConst.BattleAttackActionName || CancelStepDisable || Character is not { Pad.StepFlick: true } fighter
            || BattleManager.Instance.mode != BattleManager.Mode.Battle || !fighter.IsPlayerControlMainCharacter
            || fighter.Status is not { } status || status.IsDead() || status.IsReviveReserved() || status.IsTimeStop())
            return;
        RequestChangeActionSet(GameConst.BattleStepActionName, option: ActionSetOption.CancelAction);
        CreateStepDirectionFromCurrentFlickDirection();
    }

    /// <summary>Who has learned enough answers at any moment, by the button of that special skill.</summary>
    void CounterAsExpert()
    {
        if (Character is not { Pad: { } pad, ExpertStage.ExpertCounterEnable: true, Status: { } status }
            || BattleManager.Instance.mode != BattleManager.Mode.Battle || FsmEventDoSkill.SpecialSlotOf(pad) is not { } pressed)
            return;
        int who = Character.PersonalIdValue;
        if (CharacteristicSkillParameter.GetExpertCounterSkillId(who, out int skill) && status.GetSkillId(pressed) == skill
            && status.CanUseSkill(pressed)
            && CharacteristicSkillParameter.GetExpertCounterActionSetEntryId(who, out int entry))
            RequestChangeActionSet(HashString.Create($"{GameConst.BattleSkillActionNamePrefix}{skill:00}"), entry,
                ActionSetOption.Reversal);
    }

    public void CreateStepDirectionFromCurrentFlickDirection()
    {
        if (Character.Pad is { } pad && pad.StickFlickVelocity != default)
            StepDirection = StickWay.OnGround(Character, Vector2.Normalize(pad.StickFlickVelocity));
    }

    /// <summary>Of the player's own, and of both sides in a match: other enemies stay where they are struck.</summary>
    void RememberStep()
    {
        if (Character.Pad is { StepFlick: true } pad && (Character.IsPlayerMainCharacter || BattleManager.Instance.vsMode))
            wishedStep = (Clock.Time, StickWay.OnGround(Character, Vector2.Normalize(pad.StickFlickVelocity)));
    }

    /// <summary>Whether he has wanted to step aside since so many seconds ago; if so, that way.</summary>
    public bool RecallStep(float withinSec)
    {
        if (Clock.Time - wishedStep.Time > withinSec)
            return false;
        StepDirection = wishedStep.Way;
        return true;
    }
}
