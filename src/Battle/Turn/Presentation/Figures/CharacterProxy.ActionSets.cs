/*
 * Keeps what is known of the action set a character shows (id, entry, pair, targets, range) and
 * offers the calls that request a set, end it or change its stage. The class's hit code requests
 * damage, death and get-up sets here, and reads the target list to learn whom a blow strikes.
 */
using System.Numerics;

namespace Qov.dtbattle;

// The action sets that it runs.
public sealed partial class CharacterProxy
{
    public HashString CurrentActionSetId { get; private set; }
    public int CurrentActionSetEntryId { get; private set; }
    public ObjectHandle CurrentActionSetPairHandle { get; private set; }
    /// <summary>
    /// The first of the targets, or the default handle when there are none: for targets 7 and 9 it
    /// is 7.
    /// </summary>
    public ObjectHandle CurrentActionSetTargetHandle => CurrentActionSetTargetHandleList is [var first, ..] ? first : default;
    /// <summary>
    /// Each blow that lands strikes everyone in this list. The hit code walks a copy, so a change
    /// during the strikes doesn't upset the loop. Buffs go by CurrentSkillTargetList instead.
    /// </summary>
    public List<ObjectHandle> CurrentActionSetTargetHandleList { get; private set; } = [];
    public Vector3 CurrentActionSetTargetPosition { get; private set; }
    public float CurrentSkillRange { get; private set; }
    public bool CurrentActionSetIsSkill => false;
    public bool ActionPause => false;
    public int ActionStage { get; private set; }
    public int ExSpSkillVariation { get; set; }
    public DTSkillAppealType CurrentSkillAppealType { get; set; }

    /// <summary>A set that was asked for hasn't yet said that it is done, here or on a character that it has called.</summary>
    public bool RequestedActionSetRunning => false;

    /// <summary>
    /// Reactions to a blow name the attacker as the only target, while StartPlayDamage and
    /// StartPlayDead name the character itself. Death comes with priority 10, other hit reactions
    /// with 0.
    /// </summary>
    public void RequestChangeActionSet(HashString actionSetId, int actionSetEntryId, ObjectHandle pairHandle, List<ObjectHandle> targetHandleList, float skillRange = 0,
        DTBattleActionSetPlayOption option = DTBattleActionSetPlayOption.None, float hitBack = 0, float hitStop = 0, Vector3 targetPosition = default,
        DTBattleButtonType buttonType = DTBattleButtonType.None, int priority = 0, int skillManageId = -1)
    { }

    /// <summary>At once, past all rules.</summary>
    public void RequestChangeActionSetDirect(HashString actionSetId, int actionSetEntryId, ObjectHandle pairHandle = default, List<ObjectHandle>? targetHandleList = null, int priority = 0) { }

    public void DoAction(ActionPlayData play) { }
    public void SetCurrentActionSetDone() { }
    public void SetActionDone() { }
    public void SetActionStage(int stage) => ActionStage = stage;
    public bool CheckCurrentActionSetOption(DTBattleActionSetPlayOption option) => false;

    /// <summary>Back to idling, with its pair and those that it called.</summary>
    public void OnActionIdle() { }

    public void FaceToCurrentActionTarget() { }

    public void ReceiveCoopActionEvent(DTBattleCoopActionEvent happening) { }
    public bool CheckCoopActionEvent(DTBattleCoopActionEvent happening) => false;
    public void ReceiveSkillCharacterActionEvent(DTBattleSkillCharacterActionEvent happening) { }
    public bool IsSkillCharacterActionEvent(DTBattleSkillCharacterActionEvent happening) => false;
}
