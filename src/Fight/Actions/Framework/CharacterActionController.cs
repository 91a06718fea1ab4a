using Qov;

namespace GwSystem.GwMotora;

/// <summary>
/// Runs a character's action sets. All that want another set ask here; once a frame the most urgent wish is granted: its machine is
/// installed and begins at the entry that was asked for.
/// </summary>
[Order(20)]
public abstract partial class CharacterActionController : Component
{
    const int ActionSetRequestMax = 8;

    static readonly HashString defaultActionSetId = GameConst.BattleIdleActionName;

    readonly ActionSetRequest[] actionSetRequests = new ActionSetRequest[ActionSetRequestMax];
    int actionSetRequestCount;
    ActionSetRequest? instantSolveActionSetRequest;
    SkillCostPayType reservedActionSkillCostPayType;

    [Authored] public StateMachine machine;
    [Authored] public AnimatorController animatorController;

    public HashString CurrentActionId { get; private set; }
    public int CurrentActionEntryId { get; private set; }
    public int CurrentActionSetOption { get; protected set; }
    public int CurrentActionSetThroughNextOption { get; private set; }

    /// <summary>Counts the sets that were run: tells one run of a set from the next.</summary>
    public int CurrentActionSetExecId { get; private set; }

    /// <summary>A set that is to follow the running one.</summary>
    public HashString ReservedActionSetId { get; private set; }
    public int ReservedActionSetEntryId { get; private set; }
    public int ReservedActionSetOption { get; private set; }

    protected abstract MachineTemplate? SearchGetActionSetFsm(HashString actionSetId);
    protected abstract AnimationData? SearchGetAnimationData(HashString animationId);

    /// <summary>The set has changed; its machine doesn't run yet.</summary>
    protected virtual void NotifyActionSetChanged(in ActionSetRequest request) { }

    protected override void OnFirstFrame() => animatorController.Setup();

    /// <param name="solveInstantly">Past all others, in this very frame.</param>
    public void RequestChangeActionSet(in ActionSetRequest request, bool solveInstantly = false)
    {
        if (!request.actionSetId.Valid)
            return;
        if (solveInstantly)
            instantSolveActionSetRequest = request;
        else if (actionSetRequestCount < ActionSetRequestMax)
            actionSetRequests[actionSetRequestCount++] = request;
    }

    /// <summary>Goes on with the set that was reserved, or to idling.</summary>
    public void RequestChangeActionSetReserved(int requestPriority, float hitBackPower, bool solveInstantly)
    {
        bool isReserved = ReservedActionSetId.Valid;
        var request = new ActionSetRequest(isReserved ? ReservedActionSetId : defaultActionSetId, ReservedActionSetEntryId, requestPriority,
            ReservedActionSetOption)
        {
            hitBackPower = hitBackPower,
            skillCostPayType = reservedActionSkillCostPayType,
        };
        RequestChangeActionSet(request, solveInstantly);
        Reserve(default);
    }

    protected void Reserve(HashString actionSetId, int entryId = 0, int option = 0, SkillCostPayType payType = SkillCostPayType.Normal) =>
        (ReservedActionSetId, ReservedActionSetEntryId, ReservedActionSetOption, reservedActionSkillCostPayType) =
            (actionSetId, entryId, option, payType);

    public void ClearActionSetRequests() => actionSetRequestCount = 0;

    /// <summary>The step of a frame.</summary>
    /// <param name="actionPause">Its actions stand still: only some conditions are asked.</param>
    public void UpdateAction(float deltaTime, bool actionPause)
    {
        if (actionSetRequestCount > 0)
            Execute(GetHighestRequest());
        else
        {
            animatorController.UpdateAnimation(deltaTime);
            FsmEventFireAction.Sweep(machine, actionPause);
            if (actionSetRequestCount > 0)
                Execute(GetHighestRequest());
        }
        while (instantSolveActionSetRequest is { } instant)
        {
            instantSolveActionSetRequest = null;
            Execute(instant);
        }
    }

    ActionSetRequest GetHighestRequest()
    {
        int best = 0;
        for (int i = 1; i < actionSetRequestCount; i++)
            if (actionSetRequests[i].priority > actionSetRequests[best].priority)
                best = i;
        return actionSetRequests[best];
    }

    protected void Execute(ActionSetRequest request)
    {
        actionSetRequestCount = 0;
        var template = SearchGetActionSetFsm(request.actionSetId);
        if (template is null)
        {
            request.actionSetEntryId = 0;
            if ((template = SearchGetActionSetFsm(defaultActionSetId)) is null)
                return;
        }
        instantSolveActionSetRequest = null;
        (CurrentActionId, CurrentActionEntryId) = (request.actionSetId, request.actionSetEntryId);
        (CurrentActionSetOption, CurrentActionSetThroughNextOption) = (request.actionSetOption, request.throughNextOption);
        CurrentActionSetExecId++;
        Reserve(request.reservedActionSetId, request.reservedActionSetEntryId, request.reservedActionSetOption,
            request.reservedActionSetId.Valid ? request.skillCostPayType : SkillCostPayType.Normal);
        NotifyActionSetChanged(request);
        actionSetRequestCount = 0;
        machine.Runs = true; // also out of a pause
        machine.Install(template);
        machine.SendEvent(GameConst.GetActionSetEntryEventName(request.actionSetEntryId));
    }

    /// <summary>Plays a clip; nothing if the character has none of that name.</summary>
    public void DoAction(in ActionPlayData play)
    {
        if (SearchGetAnimationData(HashString.Create(play.actionId)) is not { } data)
            return;
        (data.loop, data.speed) = (play.loop, play.playSpeed);
        animatorController.Play(data, play.transitionSec);
    }
}
