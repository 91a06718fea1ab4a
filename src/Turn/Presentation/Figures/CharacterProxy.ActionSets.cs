/*
 * Decides which action sets a character may begin and passes them to its
 * CharacterActionController. The battle's commands come in through HandleActionSetCommand and go
 * through the rules of RequestChangeActionSet about death, idling, time stop and visibility; the
 * direct request skips these. The controller reports back through ICharacterActionObserver, and
 * from there the model, the timeline and the other figures are told. A character also answers for
 * those in its ChildHandle: it counts as running while one of them does, and its idling sends them
 * to idle as well.
 */
using System.Numerics;
using GwSystem.GwMotora;

namespace Qov.dtbattle;

// The action sets that it runs.
public sealed partial class CharacterProxy : ICharacterActionObserver
{
    /// <summary>Idling unseen: no effects.</summary>
    const int IdleInvisibleEntryId = 5;

    readonly CharacterActionController actionController;

    public HashString CurrentActionSetId => actionController.Current.actionSetId;
    public int CurrentActionSetEntryId => actionController.Current.actionSetEntryId;
    public ObjectHandle CurrentActionSetPairHandle => actionController.Current.pairHandle;
    public ObjectHandle CurrentActionSetTargetHandle => CurrentActionSetTargetHandleList is [var first, ..] ? first : default;
    /// <summary>
    /// Gives the shared Nobody list where the request had none, so callers needn't check for null.
    /// </summary>
    public List<ObjectHandle> CurrentActionSetTargetHandleList => actionController.Current.targetHandleList ?? Nobody;
    public Vector3 CurrentActionSetTargetPosition => actionController.Current.targetPosition;
    public float CurrentSkillRange => actionController.Current.skillRange;
    /// <summary>In the middle of something that others see.</summary>
    public bool IsActing => visibleFlag && CurrentActionSetId != GameConst.BattleDtFocusActionName
        && !GameConst.IsIdleActionSetId(CurrentActionSetId);

    /// <summary>Off its feet, and about to get up again.</summary>
    public bool IsDown => !DieActionFlag && (CurrentActionSetId == GameConst.BattleGetUpActionName
        || CurrentActionSetId == GameConst.BattleHeavyDamageActionName || CurrentActionSetId == GameConst.BattleDamageBlowActionName);

    public bool CurrentActionSetIsSkill => actionController.CurrentActionSetIsSkill;
    public bool ActionPause => actionController.ActionPause;
    public int ActionStage => actionController.ActionStage;
    public int ExSpSkillVariation { get; set; }
    public DTSkillAppealType CurrentSkillAppealType { get; set; }

    /// <summary>A set that was asked for hasn't yet said that it is done, here or on a character that it has called.</summary>
    public bool RequestedActionSetRunning =>
        ChildHandle.Exists(static child => Manager.GetCharacterProxy(child) is { RequestedActionSetRunning: true })
            || (!Retired && actionController.RequestedActionSetRunning);

    /// <summary>Plays what the battle has decided.</summary>
    public void HandleActionSetCommand(ActionSetCommand command)
    {
        // The pair acts in the same skill, so it gets the result before the set is asked for.
        if (Attribute == CharacterAttribute.Default && PairProxy is { } pair)
            pair.CurrentSkillResult = CurrentSkillResult;
        // A command with results is a skill and aims at the skill's target list. Any other aims at
        // its one target, or at nobody if that has no figure, and carries the id that marks no
        // skill.
        bool isSkill = command.skillResultList is not null;
        RequestChangeActionSet(command.ActionSet, command.Entry, command.pairHandle,
            isSkill ? CurrentSkillTargetList : Manager.GetCharacterProxy(command.targetHandle)?.Self ?? Nobody, command.SkillRange,
            skillManageId: isSkill ? command.SkillManageId : GameConst.InvalidSkillId);
    }

    public void RequestChangeActionSet(HashString actionSetId, int actionSetEntryId, ObjectHandle pairHandle,
        List<ObjectHandle> targetHandleList, float skillRange = 0,
        DTBattleActionSetPlayOption option = DTBattleActionSetPlayOption.None, float hitBack = 0, float hitStop = 0,
        Vector3 targetPosition = default, int priority = 0, int skillManageId = GameConst.InvalidSkillId)
    {
        // Once a death has been asked for, each later request is dropped until DieActionFlag is
        // cleared.
        if (!actionSetId.Valid || DieActionFlag)
            return;
        // Set after the check above, so the death itself gets through and whatever follows it
        // doesn't.
        DieActionFlag = GameConst.IsDieActionSetId(actionSetId);
        bool isIdle = actionSetId == GameConst.BattleIdleActionName;
        // A called character that would idle after its skill leaves its parent instead. If it was
        // made by the skill it has retired by now, and there is nothing left to idle.
        if (isIdle && ParrentHandle.Valid && CurrentActionSetIsSkill && !LeaveParent())
            return;
        // While time stands still the figure keeps its present set: idling and focus are dropped,
        // other sets are let through.
        if ((isIdle || actionSetId == GameConst.BattleDtFocusActionName) && PauseTimeStop)
            return;
        if (isIdle)
        {
            EscapeMoveFlag = false;
            // Whoever isn't seen idles by this entry, whichever was asked for.
            if (!visibleFlag)
                actionSetEntryId = IdleInvisibleEntryId;
            // An abnormality may put another idle in its place, which is why isIdle was settled
            // before.
            actionSetId = GetAbnormalityIdle(actionSetId);
        }
        // Works once, and only for a request that has passed the checks above; one that was
        // dropped leaves the flag for the next.
        if (NextActionVisibleFlag)
            SetVisibility(true);
        NextActionVisibleFlag = false;
        if (!pairHandle.Valid)
            pairHandle = Fighter?.PairHandle ?? default;
        if (SubAttribute == CharacterSubAttribute.CreateSkill)
            skillManageId = Math.Max(0, skillManageId); // all that it does belongs to the skill that has called it
        // A pair without a figure on the field is left out, so that the set doesn't reach for a
        // model that isn't there.
        actionController.RequestChangeActionSet(new(actionSetId, actionSetEntryId, priority, (int)option)
        {
            pairHandle = Manager.GetObject(pairHandle, ObjectType.Character) is null ? default : pairHandle,
            targetHandleList = targetHandleList,
            skillRange = skillRange,
            hitBackPower = hitBack,
            hitStopTime = hitStop,
            targetPosition = targetPosition,
            skillManageId = skillManageId,
        });
    }

    /// <summary>At once, past all rules.</summary>
    public void RequestChangeActionSetDirect(HashString actionSetId, int actionSetEntryId, ObjectHandle pairHandle = default,
        List<ObjectHandle>? targetHandleList = null, int priority = 0) =>
        actionController.RequestChangeActionSetDirect(new(actionSetId, actionSetEntryId, priority)
        {
            pairHandle = pairHandle,
            targetHandleList = targetHandleList,
        });

    public void DoAction(ActionPlayData play) => actionController.DoAction(play);

    /// <summary>The clip that has begun carries it no nearer to its targets.</summary>
    public void StopBefore(float distance)
    {
        // With the target 5 metres away and a distance of 1.5, the clip may lead it 3.5 metres. If
        // it is nearer than the distance already, the number is negative and Shorten holds it in
        // place. Without a target the clip goes its full way.
        if (Manager.GetTargetPosition(CurrentActionSetTargetHandleList) is { } target)
            actionController.Shorten(Vector3.Distance(target, Place) - distance);
    }

    public void SetCurrentActionSetDone() => actionController.SetCurrentActionSetDone();
    public void SetActionDone() => actionController.SetActionDone();
    public void SetActionStage(int stage) => actionController.SetActionStage(stage);
    public bool CheckCurrentActionSetOption(DTBattleActionSetPlayOption option) =>
        ((DTBattleActionSetPlayOption)actionController.Current.actionSetOption & option) != 0;

    /// <summary>Back to idling, with its pair and those that it called.</summary>
    public void OnActionIdle()
    {
        // It becomes its own target, so nobody else is aimed at while it idles. If it is dead this
        // request is dropped, but its pair and those it called are still sent to idle.
        RequestChangeActionSet(GameConst.BattleIdleActionName, 0, CurrentActionSetPairHandle, Self);
        if (PairProxy is { } pair)
        {
            pair.RequestChangeActionSet(GameConst.BattleIdleActionName, 0, default, pair.Self);
            pair.SetVisibility(false);
        }
        // Runs backwards because a child may take itself out of ChildHandle in LeaveParent: going
        // forwards through three, the first one's leaving would move the second into its place and
        // it would be skipped.
        for (int i = ChildHandle.Count - 1; i >= 0; i--)
            Manager.GetCharacterProxy(ChildHandle[i])?.OnActionIdle();
    }

    /// <summary>Whom its skill has called goes, too, if somebody's answer has stopped him in the middle of his blow.</summary>
    public void DismissStopped()
    {
        // Backwards for the same reason as in OnActionIdle. Those not in a hit stop play on to
        // their end.
        for (int i = ChildHandle.Count - 1; i >= 0; i--)
            if (Manager.GetCharacterProxy(ChildHandle[i]) is { actionController.InHitStop: true } called)
                called.OnActionIdle();
    }

    public void FaceToCurrentActionTarget()
    {
        // Only the first target counts. Idling has the figure itself as its target, and then it
        // keeps the way it faces.
        if (Manager.GetObject(CurrentActionSetTargetHandle, ObjectType.Character) is { } target && target != GetCharacterObject())
            GetCharacterObject()?.FaceToTargetPosition(target.Position);
    }

    public void ReceiveCoopActionEvent(DTBattleCoopActionEvent happening) => actionController.ReceiveCoopActionEvent(happening);
    public bool CheckCoopActionEvent(DTBattleCoopActionEvent happening) => actionController.CheckCoopActionEvent(happening);
    public void ReceiveSkillCharacterActionEvent(DTBattleSkillCharacterActionEvent happening) =>
        actionController.ReceiveSkillCharacterActionEvent(happening);
    public bool IsSkillCharacterActionEvent(DTBattleSkillCharacterActionEvent happening) =>
        actionController.IsSkillCharacterActionEvent(happening);

    void ICharacterActionObserver.OnActionSetBegin(HashString actionSetId, DTBattleActionSetPlayOption option)
    {
        // The others are shown at the start of each set, and only then does a cut-in ask to be
        // alone; the other way round they would come back into it.
        Manager.SetOtherVisibled(Handle, visible: true);
        if (actionSetId == GameConst.BattleSkillCutInActionName)
            Manager.ShowAlone(Handle);
        else if (actionSetId == GameConst.BattleEndActionName)
            CameraManager.Instance.PlayShot(CameraManager.ResultShotId, Handle);
        Tell(ObjectMessage.Type.ActionSetChanged, actionSetId);
        timelineController?.OnActionSetChanged(option);
    }

    void ICharacterActionObserver.OnActionSetEnd(HashString actionSetId)
    {
        // Ends what ShowAlone began when the cut-in started; other sets have nothing to undo.
        if (actionSetId == GameConst.BattleSkillCutInActionName)
            Manager.ShowTogether(Handle);
    }

    void ICharacterActionObserver.OnActionStageChanged(int newStage) => Tell(ObjectMessage.Type.ActionStageChanged, newStage);

    void Tell<T>(ObjectMessage.Type type, T data)
    {
        // Without a model there is nobody to hear it, and the message is dropped.
        if (GetCharacterObject() is { } model)
            ObjectMessage.SendMessage(type, model.Object, data);
    }

    /// <summary>Whom a skill has called goes when its part is done; false when it is gone for good.</summary>
    bool LeaveParent()
    {
        // One made by the skill retires, and the false makes RequestChangeActionSet give up the
        // idle. A helper that was there before is hidden and untied on both sides, so the parent
        // no longer waits for it, and the true lets it go on to idle.
        if (SubAttribute == CharacterSubAttribute.CreateSkill)
        {
            SetRetire();
            return false;
        }
        SetVisibility(false);
        Manager.GetCharacterProxy(ParrentHandle)?.ChildHandle.Remove(Handle);
        ParrentHandle = default;
        return true;
    }
}
