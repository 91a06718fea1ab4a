/*
 * Runs one character's action sets from frame to frame. OnFrame first settles whether time passes
 * for the character, then lets hits, steps and counters have their say, and only after that moves
 * the running set on with UpdateAction. When the set changes, NotifyActionSetChanged drops what
 * belonged to the last one, takes over the values of the request and tells the object by message.
 * The lookups at the end find sets and clips by the character's id. Between OnCreate and
 * OnDestroyed it also listens to the battle's events.
 */
using System.Numerics;

namespace Qov;

/// <summary>What a running set tells the character's mind.</summary>
public enum AICharacterActionStatus
{
    None, Status00, Status01, Status02, Status03, Status04, Status05, Status06, Status07, Status08, Status09,
    Status10, Status11, Status12, Status13, Status14, Status15, Status16, Status17, Status18, Status19,
}

/// <summary>Runs the action sets of a character of the action battle.</summary>
public partial class QovCharacterActionController : CharacterActionController, ObjectMessageReceiver
{
    /// <summary>Who dies without a blow falls from standing.</summary>
    const int DieFromIdleEntry = 3;

    /// <summary>
    /// One delegate serves for registering and for removing, so neither has to make a new one.
    /// </summary>
    readonly BattleManager.BattleEvent heard;
    CharacterObject? character;
    AttackReceiver? receiver;
    PairCharacterMessage pairCharacterMessage;
    SkillCharacterMessage skillCharacterMessage;

    /// <summary>How fast the clip would be without the rush mode.</summary>
    float currentAnimationNotKivakiPlaySpeed = 1;

    /// <summary>-1 for a set that is no skill.</summary>
    public int CurrentActionSetSkillId { get; private set; } = GameConst.InvalidSkillId;
    /// <summary>
    /// An id of 0 counts as no skill, just like a negative one.
    /// </summary>
    public bool CurrentActionIsSkill => CurrentActionSetSkillId > 0;
    public int CurrentActionCancelAttackStep { get; private set; }
    public PrecedeInputReserveSkillInfo PrecedeInputReserveSkill { get; } = new();
    public AICharacterActionStatus AICharacterActionStatus { get; set; }
    public int ActionStage => Character.ActionStage;

    /// <summary>Seconds for which a hit still holds it.</summary>
    public float ReactionContinueTime { get; private set; }

    /// <summary>Nobody steps out of this set.</summary>
    public bool CancelStepDisable { get; set; }

    /// <summary>The attack that brought the running set about.</summary>
    public int CurrentActionSetTriggerAttackOffensePower { get; private set; }
    public ObjectHandle CurrentActionSetTriggerAttackerObjectHandle { get; private set; }

    /// <summary>It walks to where the next enemies wait, for it has no target.</summary>
    public bool IsAutoPositioningToNextSpawnPoint { get; private set; }
    public Vector3 NearestSpawnPoint { get; private set; }

    /// <summary>
    /// Looked up at the first use, and again at each use for as long as none is found.
    /// </summary>
    public AttackReceiver? AttackReceiver => receiver ??= Get<AttackReceiver>();

    /// <summary>It answers an attack with a special skill.</summary>
    public bool CurrentActionIsSpCounter => CheckCurrentActionSetOption(ActionSetOption.Reversal)
        && Character.Status?.SearchGetSkillSlotBySkillId(CurrentActionSetSkillId, out var slot) == true && EnumUtil.IsSpecialSkill(slot);

    CharacterObject Character => character ??= Get<CharacterObject>()!;

    public QovCharacterActionController() => heard = OnBattleEvent;

    protected override void OnCreate()
    {
        RequestChangeActionSet(new ActionSetRequest(GameConst.BattleIdleActionName));
        BattleManager.Instance?.RegistBattleEvent(heard);
    }

    protected override void OnDestroyed() => BattleManager.Instance?.RemoveBattleEvent(heard);

    protected override void OnFrame()
    {
        // Nothing below runs then: the reaction time, a waiting hit and the check for death all
        // stand still until the machine runs again.
        if (!machine.Runs) // behind a menu, or behind another's special skill
            return;
        SetPause(InHitStop || Character.Status?.IsTimeStop() == true);
        // A pause makes the frame 0 seconds long but doesn't skip it: hits are still applied and
        // steps remembered, while ReactionContinueTime keeps its value.
        float seconds = ActionPause ? 0 : Clock.Delta;
        if (Character.IsCharacterAttribute(CharacterAttribute.Assist))
            Character.SetVisibilityWithReason(true, CharacterVisibilityReason.AssistStatueVanish);
        // Hits come before the steps and UpdateAction, so those already work with whatever the
        // reaction has changed.
        AttackReceiver?.ApplyAttackReaction();
        // Stops at 0: with 0.02 seconds left and a frame of 0.03 it is 0, not -0.01.
        ReactionContinueTime = MathF.Max(0, ReactionContinueTime - seconds);
        RememberStep();
        StepOutOfAttack();
        CounterAsExpert();
        UpdateAction(seconds, ActionPause);
        DieOutOfIdle();
    }

    void DieOutOfIdle()
    {
        // Only a dead main character that stands idle is handled here, and no usable statue. Once
        // the die set runs, the id is no longer that of idle, so the next frame doesn't report the
        // death again.
        if (CurrentActionId != GameConst.BattleIdleActionName || Character is not { IsMainCharacter: true, UsableStatue: false }
            || Character.Status?.IsDead() != true)
            return;
        // Listeners hear of the death while the idle set is still the current one; the change
        // follows when all have heard it.
        BattleManager.Instance.PushEvent(BattleManager.BattleEventType.Dead, Character);
        ChangeActionSetDirect(GameConst.BattleDieActionName, DieFromIdleEntry, ActionSetPriority.Die);
    }

    protected override void NotifyActionSetChanged(in ActionSetRequest request)
    {
        var set = request.actionSetId;
        hitBackPower = request.hitBackPower;
        ReactionContinueTime = request.reactionContinueTime;
        StartHitStop(request.attackerObjectHandle, request.hitStopTime, CheckCurrentActionSetOption(ActionSetOption.HitStopVanish),
            CheckCurrentActionSetOption(ActionSetOption.HitStopDraw));
        // A set whose name gives skill 12 keeps 12. If the lookup succeeds with 0, the name
        // doesn't say which skill it is, and the request's instantSolveActionSkillId is taken. If
        // it fails, its own result stays.
        CurrentActionSetSkillId = GameConst.ActionSetIdHashToSkillId(set, out int skillId) && skillId == 0
            ? request.instantSolveActionSkillId : skillId;

        // All this belonged to the last set. Left as it was, an old pull would go on and a locked
        // step would stay locked in the new set. It has to come before the pull below is started.
        PrecedeInputReserveSkill.Clear();
        pairCharacterMessage = 0;
        skillCharacterMessage = 0;
        AICharacterActionStatus = AICharacterActionStatus.None;
        pull = default;
        CancelStepDisable = false;

        // A statue that goes idle without a team asks for no change.
        if (set == GameConst.BattleIdleActionName && Character is { UsableStatue: true, MyTeam: not null }
            && !Character.IsCharacterAttribute(CharacterAttribute.Sub | CharacterAttribute.SkillCharacter))
            BattleManager.Instance.PushEvent(BattleManager.BattleEventType.PlayerChangeRequest, Character, 3); // it has done its one action
        // The step is being taken, so the wish for it is made infinitely old and can't bring about
        // a second one.
        if (set == GameConst.BattleStepActionName)
            wishedStep.Time = double.NegativeInfinity;
        // Steps of the others don't count for the mission that asks for one.
        if (set == GameConst.BattleStepActionName && Character.IsPlayerMainCharacter)
            BattleManager.Instance.SendLog(BattleLogManager.LogType.UseStep, 1, isAdd: true);
        FindNextSpawnPoint(set);

        CurrentActionCancelAttackStep = request.cancelAttackStep;
        CurrentActionSetTriggerAttackOffensePower = request.offensePower;
        CurrentActionSetTriggerAttackerObjectHandle = request.attackerObjectHandle;
        if (CheckCurrentActionSetOption(ActionSetOption.PullMove))
            pull = PullMoveInfo.Start(Character.Position, request.pullTargetPosition, PullSec);
        // Sent after the fields are set, so a receiver that looks here finds the values of the new
        // set.
        ObjectMessage.SendMessage(ObjectMessage.Type.ActionSetChanged, Object, request);
        if (set == GameConst.BattleIdleActionName)
            CameraManagerProxy.CurrentManager?.ResetBattleCameraLeap(Object);
    }

    /// <summary>Without a target it walks to where the next enemies wait, and stands there.</summary>
    void FindNextSpawnPoint(HashString set)
    {
        // Cleared at each change of set, so it holds only while the very set that found a point is
        // running.
        IsAutoPositioningToNextSpawnPoint = false;
        if (set != GameConst.BattleAutoPositioningActionName || Character.TargetObjectHandle.Valid
            || GameObjectSpawnManager.Instance?.GetNearestTriggerSpawnObj(Character.Position, checkNotTriggered: true) is not { } point)
            return;
        // The point is put at the character's own height, so the way to it is level.
        NearestSpawnPoint = point.Position with { Y = Character.Position.Y };
        IsAutoPositioningToNextSpawnPoint = true;
        ClearReservedActionSetInfo();
    }

    /// <summary>
    /// One flag in common is enough: asked for two options, it is true if the set has either.
    /// </summary>
    public bool CheckCurrentActionSetOption(ActionSetOption any) => ((ActionSetOption)CurrentActionSetOption & any) != 0;

    /// <summary>Without such a clip all stays as it is: the one that runs keeps its speed and its way.</summary>
    public void DoAction(in ActionPlayData play, float notKivakiPlaySpeed)
    {
        if (!DoAction(play))
            return;
        currentAnimationNotKivakiPlaySpeed = notKivakiPlaySpeed;
        applyRootmotionManually = play.applyRootMotion;
        carried = 1;
    }

    protected override string CharacterId => Character.CharacterId;

    protected override MachineTemplate? SearchGetActionSetFsm(HashString actionSetId) =>
        StatueActionResourceManager.Instance.SearchGetActionSetData(Character.CharacterId, actionSetId);

    protected override Clip? SearchGetClip(HashString animationId) => StatueActionResourceManager.Instance.SearchGetAnimationData(
        Character.CharacterId, animationId, Character.CommonAnimationType, !Character.IsMainCharacter);
}
