/*
 * Handlers that pass an action's effect on to action sets, statuses and other characters.
 * ChangeSet asks for the character's own next set, LetPairAct for its pair's, and Retire takes it
 * out of the fight or lets it rise again. Send carries messages between a summon and its caller,
 * in either direction, and SetBuff puts one buff on both halves of a pair. Sets are mostly
 * requested from an ActionController, and where that is missing the request is left out.
 */
using GwSystem.GwMotora;
using static Qov.DoRequestPairChracterAttackActionSet;

namespace Qov;

// What follows, for itself and for others.
static partial class CharacterDeeds
{
    static void ChangeSet(DoChangeActionSet action, CharacterObject character)
    {
        if (character.ActionController is not { } controller)
            return;
        // What was reserved earlier is what gets requested here, so the set, entry and cost
        // authored on this action go unread.
        if (action.useReservedRequest)
        {
            controller.RequestChangeActionSetReserved((int)ActionSetPriority.ActionFlow, 0, action.solveInstantly);
            return;
        }
        bool isHub = controller.CurrentActionId == GameConst.BattleSkillHubActionName;
        // Each flag narrows the one before: isCancel implies isPrecede, which implies isHub.
        // Outside the hub all three are false.
        bool isPrecede = isHub && controller.CheckCurrentActionSetOption(ActionSetOption.PrecedeSkill);
        bool isCancel = isPrecede && controller.CheckCurrentActionSetOption(ActionSetOption.CancelAction);
        var id = HashString.Create(action.actionSetId);
        int option = isHub ? controller.CurrentActionSetThroughNextOption : 0;
        bool isHeld = character.Status?.IsTimeStop() == true; // he breaks free with this skill: nobody walks in another's stopped time
        // Positioning comes first and carries the wanted set along as reserved; otherwise the set
        // is requested at once. Example: in the hub with PrecedeSkill and CancelAction on, even an
        // action with autoPositioning goes straight to its set, at entry 1 instead of the authored
        // one, and keeps the current cancel step.
        var request = action.autoPositioning && !isPrecede && !isHeld
            ? new ActionSetRequest(GameConst.BattleAutoPositioningActionName, actionSetOption: option)
            {
                reservedActionSetId = id,
                reservedActionSetEntryId = action.actionSetEntryId,
            }
            : new ActionSetRequest(id, isCancel ? 1 : action.actionSetEntryId, actionSetOption: option)
            {
                cancelAttackStep = isCancel ? controller.CurrentActionCancelAttackStep : 0,
            };
        // Cost type and entry go on whichever request was built, so they must be set before it is
        // handed over below.
        request.skillCostPayType = action.GetSkillCostPayType();
        request.instantSolveActionSkillId = isHub ? controller.CurrentActionEntryId : 0; // in the hub each skill has its entry
        controller.RequestChangeActionSet(request, action.solveInstantly);
    }

    static void LetPairAct(DoRequestPairChracterAttackActionSet action, CharacterObject character)
    {
        if (character.ActionController is not { } own || character.PairCharacter?.ActionController is not { } pair)
            return;
        bool isSkill = own.CurrentActionSetSkillId != GameConst.InvalidSkillId;
        // ActionSetId and SameAction both take the authored entry; the last case copies the
        // running set and entry, but only during a skill. Otherwise it yields a default id, and
        // only a valid id is passed on to the pair.
        var (set, entry) = action.requestType switch
        {
            RequestType.ActionSetId => (HashString.Create(action.actionSetId), action.actionSetEntryId),
            RequestType.SameAction => (own.CurrentActionId, action.actionSetEntryId),
            _ => (isSkill ? own.CurrentActionId : default, own.CurrentActionEntryId),
        };
        if (set.Valid)
            pair.RequestChangeActionSet(new ActionSetRequest(set, entry) { cancelAttackStep = own.CurrentActionCancelAttackStep });
    }

    static void Retire(DoRetireCharacter action, CharacterObject character)
    {
        if (character.Status is not { } status)
            return;
        if (status.IsReviveReserved()) // it lies there only to rise
        {
            character.ActionController?.RequestChangeActionSet(
                new(GameConst.BattleContinueActionName, priority: (int)ActionSetPriority.Die));
            return;
        }
        // Disappear alone isn't enough: it must also be an enemy or a summon. A player's main
        // character with that attribute is knocked out like the others.
        bool vanishes = (character.Side == CharacterSide.Enemy || character.IsCharacterAttribute(CharacterAttribute.SkillCharacter))
            && character.IsCharacterAttribute(CharacterAttribute.Disappear);
        if (vanishes)
            status.DoDisappear(action.IsSkipDeadCheck);
        else
            status.DoKnockOut();
        // The status is asked again after the call, so the message goes out only if the change
        // really took hold.
        if (vanishes ? status.IsDisappeared() : status.IsKnockOut())
            ObjectMessage.SendMessage(vanishes ? ObjectMessage.Type.DeadDisappear : ObjectMessage.Type.KnockOut, character.Object);
    }

    static void Send(DoSendSkillCharacterMessage action, CharacterObject character)
    {
        if (action.sendTarget == DoSendSkillCharacterMessage.SendTarget.Parent)
        {
            // A character that isn't a summon has no caller to tell, and nothing is sent.
            if (character.IsCharacterAttribute(CharacterAttribute.SkillCharacter))
                Find(character.ParentCharacterHandle)?.ActionController?.ReceiveSkillCharacterMessage(action.message);
            return;
        }
        // A handle that no longer leads to a character is passed over, as is a summon of a type
        // the action isn't meant for.
        foreach (var handle in character.SkillCharacterHandles)
            if (Find(handle) is { } called && action.IsMeant(called.SkillCharacterType))
                called.ActionController?.ReceiveSkillCharacterMessage(action.message);
    }

    static CharacterObject? Find(ObjectHandle handle) => GameObjectManager.Instance.GetObject<CharacterObject>(handle);

    static void SetBuff(DoSetAbnormalStatus action, CharacterObject character)
    {
        // These values hold outside a skill. Within one, the out argument overwrites slot even
        // when the lookup fails, while level then stays 1.
        var (slot, level) = (SkillSlotType.Count, 1);
        if (character.ActionController is { CurrentActionIsSkill: true })
            level = character.GetCurrentActionSkillSlot(out slot) ? character.Status?.GetSkillLevel(slot) ?? 1 : 1;
        var buff = HashString.Create(action.buffId);
        character.Affect.SetBuff(buff, level, usableCount: -1, character.Handle, slot);
        // The pair gets the level, slot and handle of this character, not its own.
        character.PairCharacter?.Affect.SetBuff(buff, level, usableCount: -1, character.Handle, slot);
    }
}
