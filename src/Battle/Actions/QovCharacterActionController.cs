/*
 * Runs a character's action sets and keeps the state that belongs to the running one: its skill,
 * its hit stop, its push back, the reserved skill and the messages received. OnFrame settles the
 * pause before it advances the action, and OnFrameEnd then turns push back and root motion into
 * velocity. NotifyActionSetChanged renews the state from the request before it tells the object,
 * so whatever must outlast a change of set has to travel in the request.
 */
using System.Numerics;

namespace Qov;

/// <summary>What a running set tells the character's mind.</summary>
public enum AICharacterActionStatus
{
    None, Status00, Status01, Status02, Status03, Status04, Status05, Status06, Status07, Status08, Status09,
    Status10, Status11, Status12, Status13, Status14, Status15, Status16, Status17, Status18, Status19,
}

/// <summary>A skill whose button was pressed before the running set lets it begin.</summary>
public sealed class PrecedeInputReserveSkillInfo
{
    public int skillId { get; private set; } = GameConst.InvalidSkillId;
    public bool cancelAction { get; private set; }
    public bool reversal { get; private set; }
    public int cancelAttackStep { get; private set; }
    /// <summary>
    /// Zero counts as reserved here, while CurrentActionIsSkill on the controller wants an id above
    /// 0.
    /// </summary>
    public bool IsReserved => skillId >= 0;

    /// <summary>
    /// The attack step is kept only together with cancelAction: Set(3, false, false, 2) stores a
    /// step of 0.
    /// </summary>
    public void Set(int skillId, bool cancelAction, bool reversal, int cancelAttackStep) =>
        (this.skillId, this.cancelAction, this.reversal, this.cancelAttackStep) =
            (skillId, cancelAction, reversal, cancelAction ? cancelAttackStep : 0);

    public void Clear() => Set(GameConst.InvalidSkillId, false, false, 0);
}

/// <summary>Runs the action sets of a character of the action battle.</summary>
public partial class QovCharacterActionController : CharacterActionController, ObjectMessageReceiver
{
    /// <summary>
    /// Keyed by the animation's hash alone, which is enough because the cache serves a single
    /// character.
    /// </summary>
    readonly Dictionary<int, AnimationData> animationDatas = [];
    CharacterObject? character;
    /// <summary>
    /// Both message fields gather flags with OR until the next change of set empties them.
    /// </summary>
    PairCharacterMessage pairCharacterMessage;
    SkillCharacterMessage skillCharacterMessage;
    bool applyRootmotionManually;
    float hitStopSecLeft, hitBackPower;

    /// <summary>On the ground, x and z.</summary>
    public Vector2 StepDirection { get; set; }

    /// <summary>-1 for a set that is no skill.</summary>
    public int CurrentActionSetSkillId { get; private set; } = GameConst.InvalidSkillId;
    public bool CurrentActionIsSkill => CurrentActionSetSkillId > 0;
    public int CurrentActionCancelAttackStep { get; private set; }
    public PrecedeInputReserveSkillInfo PrecedeInputReserveSkill { get; } = new();
    public AICharacterActionStatus AICharacterActionStatus { get; set; }

    /// <summary>Its actions stand still in this frame.</summary>
    public bool ActionPause { get; private set; }
    public bool InHitStop => hitStopSecLeft > 0;
    public float ReactionContinueTime { get; private set; }
    public bool CancelStepDisable { get; set; }
    public ObjectHandle CurrentActionSetTriggerAttackerObjectHandle { get; private set; }

    /// <summary>
    /// Fetched at first use and then kept.
    /// </summary>
    CharacterObject Character => character ??= Get<CharacterObject>()!;

    protected override void OnCreate() => RequestChangeActionSet(new ActionSetRequest(GameConst.BattleIdleActionName));

    protected override void OnFrame()
    {
        // Counts down even while the action is paused, unlike the action's own time.
        ReactionContinueTime = MathF.Max(0, ReactionContinueTime - Clock.Delta);
        Get<AttackReceiver>()?.ApplyAttackReaction();
        UpdatePause();
        UpdateAction(ActionPause ? 0 : Clock.Delta, ActionPause);
        // Counted down last, so that a stop shorter than a frame still holds one: 0.01 seconds
        // pauses this frame, drops to 0 here and lets the next one go on.
        hitStopSecLeft = MathF.Max(0, hitStopSecLeft - Clock.Delta);
    }

    void UpdatePause()
    {
        bool isPaused = InHitStop || Character.Status?.IsTimeStop() == true;
        // Messages go out only when the pause changes. A hit stop that runs straight into a time
        // stop is one pause, with one BeginPause and one EndPause.
        if (isPaused == ActionPause)
            return;
        ActionPause = isPaused;
        ObjectMessage.SendMessage(isPaused ? ObjectMessage.Type.BeginPause : ObjectMessage.Type.EndPause, Object);
    }

    /// <summary>Who strikes and who is struck stand still for a moment.</summary>
    public void SetHitStop(float seconds) => hitStopSecLeft = MathF.Max(hitStopSecLeft, seconds);

    /// <summary>What the clip leads its figure on, the character goes.</summary>
    protected override void OnFrameEnd()
    {
        // A frame without length would make the division below infinite.
        if (ActionPause || Clock.Delta <= 0)
            return;
        PushBack();
        if (!applyRootmotionManually)
            return;
        // Way is the distance for this frame in the figure's own axes, so it is turned into the
        // world's and divided by the time: 0.1 in 0.02 seconds is a velocity of 5.
        Character.SetVelocity(Vector3.Transform(animatorController.Way, Character.Rotation) / Clock.Delta, ignoreModifiers: true);
        Character.Rotate(Space.Rotation(animatorController.Turn));
    }

    /// <summary>A blow throws it back, less with every thirtieth of a second.</summary>
    void PushBack()
    {
        const float Fade = 0.8f, End = 0.1f;
        // The size is tested without its sign, so a negative power isn't cut off; it pushes
        // forward instead of back.
        if (MathF.Abs(hitBackPower) <= End)
            return;
        Character.SetVelocity(Vector3.Transform(new Vector3(0, 0, -hitBackPower), Character.Rotation), ignoreModifiers: true);
        // The exponent makes the fade independent of the frame rate: one frame of a thirtieth
        // multiplies by 0.8, and two of a sixtieth come to the same. A power of 1 falls below the
        // end value after 11 thirtieths.
        hitBackPower *= MathF.Pow(Fade, Clock.Delta * 30);
    }

    protected override void NotifyActionSetChanged(in ActionSetRequest request)
    {
        (hitBackPower, hitStopSecLeft) = (request.hitBackPower, request.hitStopTime);
        ReactionContinueTime = request.reactionContinueTime;
        // Only a lookup that succeeds with 0 takes the skill from the request; in any other case
        // the id that the lookup put out is used.
        CurrentActionSetSkillId = GameConst.ActionSetIdHashToSkillId(request.actionSetId, out int skillId) && skillId == 0
            ? request.instantSolveActionSkillId : skillId;
        // A reservation doesn't outlast the set in which it was made.
        PrecedeInputReserveSkill.Clear();
        (pairCharacterMessage, skillCharacterMessage, AICharacterActionStatus, CancelStepDisable) =
            (0, 0, AICharacterActionStatus.None, false);
        (CurrentActionCancelAttackStep, CurrentActionSetTriggerAttackerObjectHandle) =
            (request.cancelAttackStep, request.attackerObjectHandle);
        // Sent last, so that receivers who look back at this controller find the values of the new
        // set.
        ObjectMessage.SendMessage(ObjectMessage.Type.ActionSetChanged, Object, request);
    }

    public void ChangeActionSetDirect(HashString actionSetId, int actionSetEntryId, ActionSetPriority priority,
        ActionSetOption option = ActionSetOption.None)
    {
        // An id that isn't valid is passed over without a word, and the running set goes on.
        if (actionSetId.Valid)
            Execute(new ActionSetRequest(actionSetId, actionSetEntryId, (int)priority, (int)option));
    }

    /// <summary>Begins the skill that was reserved. False if there is none.</summary>
    public bool RequestChangeActionSetPrecedeInputSkill()
    {
        var reserved = PrecedeInputReserveSkill;
        if (!reserved.IsReserved)
            return false;
        // The skill's number travels as the entry id of the hub set. A dead character begins
        // nothing, but its reservation is cleared all the same and the answer is still true.
        if (Character.Status?.IsDead() != true)
            RequestChangeActionSet(new ActionSetRequest(GameConst.BattleSkillHubActionName, reserved.skillId,
                actionSetOption: (int)(ActionSetOption.PrecedeSkill | (reserved.cancelAction ? ActionSetOption.CancelAction : 0)))
            {
                cancelAttackStep = reserved.cancelAttackStep,
                throughNextOption = reserved.reversal ? (int)ActionSetOption.Reversal : 0,
            });
        reserved.Clear();
        return true;
    }

    /// <summary>
    /// One of the given options is enough; they needn't all be set.
    /// </summary>
    public bool CheckCurrentActionSetOption(ActionSetOption any) => ((ActionSetOption)CurrentActionSetOption & any) != 0;
    public void ClearReservedActionSetInfo() => Reserve(GameConst.BattleIdleActionName);

    public void DoAction(in ActionPlayData play, float notKivakiPlaySpeed)
    {
        DoAction(play);
        // Remembered for OnFrameEnd, which moves the character by its clip only while this is
        // true.
        applyRootmotionManually = play.applyRootMotion;
    }

    public void ReceivePairCharacterMessage(PairCharacterMessage message) => pairCharacterMessage |= message;
    public bool IsPairCharacterMessage(PairCharacterMessage any) => (pairCharacterMessage & any) != 0;
    public void ReceiveSkillCharacterMessage(SkillCharacterMessage message) => skillCharacterMessage |= message;
    public bool IsSkillCharacterMessage(SkillCharacterMessage any) => (skillCharacterMessage & any) != 0;

    public void OnMessageRecieve<T>(ObjectMessage.Type messageType, T data)
    {
        // Puts the striker into the hit stop of his own blow. SetHitStop keeps the longer time, so
        // a short blow can't cut a running stop.
        if (messageType == ObjectMessage.Type.AttackDealt && data is AttackDealtMessageData dealt)
            SetHitStop(dealt.attackCollision.AttackData.hitStopSec);
    }

    protected override MachineTemplate? SearchGetActionSetFsm(HashString actionSetId) =>
        StatueActionResourceManager.Instance.SearchGetActionSetData(Character.CharacterId, actionSetId);

    protected override AnimationData? SearchGetAnimationData(HashString animationId)
    {
        if (animationDatas.TryGetValue(animationId.hash, out var data))
            return data;
        var clip = StatueActionResourceManager.Instance.SearchGetAnimationData(Character.CharacterId, animationId,
            Character.CommonAnimationType, !Character.IsMainCharacter);
        // A clip that isn't found is not remembered, so the next call searches again and can find
        // one registered in the meantime.
        return clip is null ? null : animationDatas[animationId.hash] = new AnimationData(clip);
    }
}
