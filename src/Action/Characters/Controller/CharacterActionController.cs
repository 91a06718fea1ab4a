using Qov;

namespace GwSystem.GwMotora;

/// <summary>The action sets of a character of the battle by hand. A set may reserve the one that is to follow it.</summary>
[Order(20)]
public abstract partial class CharacterActionController : Component, IActionSetOwner
{
    readonly ActionSetMachine sets;
    ActionSetRequest? instantSolveActionSetRequest;
    SkillCostPayType reservedActionSkillCostPayType;

    [Authored] public StateMachine machine;
    [Authored] public AnimatorController animatorController;

    protected CharacterActionController() => sets = new(this);

    public HashString CurrentActionId => sets.Current.actionSetId;
    public int CurrentActionEntryId => sets.Current.actionSetEntryId;
    public int CurrentActionSetThroughNextOption => sets.Current.throughNextOption;

    public int CurrentActionSetOption
    {
        get => sets.Current.actionSetOption;
        protected set => sets.Current = sets.Current with { actionSetOption = value };
    }

    /// <summary>Counts the sets that were run: tells one run of a set from the next.</summary>
    public int CurrentActionSetExecId { get; private set; }

    /// <summary>Its actions stand still in this frame.</summary>
    public bool ActionPause => sets.ActionPause;

    /// <summary>A set that is to follow the running one.</summary>
    public HashString ReservedActionSetId { get; private set; }
    public int ReservedActionSetEntryId { get; private set; }
    public int ReservedActionSetOption { get; private set; }

    string IActionSetOwner.CharacterId => CharacterId;
    StateMachine? IActionSetOwner.Machine => machine;
    AnimatorController? IActionSetOwner.Animator => animatorController;

    protected abstract string CharacterId { get; }
    protected abstract MachineTemplate? SearchGetActionSetFsm(HashString actionSetId);
    protected abstract Clip? SearchGetClip(HashString animationId);
    MachineTemplate? IActionSetOwner.SearchGetActionSetFsm(HashString actionSetId) => SearchGetActionSetFsm(actionSetId);
    Clip? IActionSetOwner.SearchGetClip(HashString animationId) => SearchGetClip(animationId);

    /// <summary>The set has changed; its machine doesn't run yet.</summary>
    protected virtual void NotifyActionSetChanged(in ActionSetRequest request) { }

    void IActionSetOwner.NotifyActionSetChanged(in ActionSetRequest request)
    {
        instantSolveActionSetRequest = null;
        CurrentActionSetExecId++;
        Reserve(request.reservedActionSetId, request.reservedActionSetEntryId, request.reservedActionSetOption,
            request.reservedActionSetId.Valid ? request.skillCostPayType : SkillCostPayType.Normal);
        NotifyActionSetChanged(request);
    }

    protected override void OnFirstFrame() => animatorController.Setup();

    /// <param name="solveInstantly">Past all others, in this very frame.</param>
    public void RequestChangeActionSet(in ActionSetRequest request, bool solveInstantly = false)
    {
        if (!solveInstantly)
            sets.Request(request);
        else if (request.actionSetId.Valid)
            instantSolveActionSetRequest = request;
    }

    /// <summary>Goes on with the set that was reserved, or to idling.</summary>
    public void RequestChangeActionSetReserved(int requestPriority, float hitBackPower, bool solveInstantly)
    {
        bool isReserved = ReservedActionSetId.Valid;
        var request = new ActionSetRequest(isReserved ? ReservedActionSetId : GameConst.BattleIdleActionName, ReservedActionSetEntryId,
            requestPriority, ReservedActionSetOption)
        {
            hitBackPower = hitBackPower,
            skillCostPayType = reservedActionSkillCostPayType,
        };
        RequestChangeActionSet(request, solveInstantly);
        Reserve(default);
    }

    protected void Reserve(HashString actionSetId, int entryId = 0, int option = 0, SkillCostPayType payType = SkillCostPayType.Normal)
    {
        ReservedActionSetId = actionSetId;
        ReservedActionSetEntryId = entryId;
        ReservedActionSetOption = option;
        reservedActionSkillCostPayType = payType;
    }

    public void ClearActionSetRequests() => sets.ClearRequests();

    protected void SetPause(bool paused) => sets.SetPause(paused);

    /// <summary>The step of a frame.</summary>
    /// <param name="actionPause">Its actions stand still: only some conditions are asked.</param>
    public void UpdateAction(float deltaTime, bool actionPause)
    {
        sets.Update(deltaTime, actionPause);
        while (instantSolveActionSetRequest is { } instant)
        {
            instantSolveActionSetRequest = null;
            sets.Execute(instant);
        }
    }

    protected void Execute(in ActionSetRequest request) => sets.Execute(request);

    /// <inheritdoc cref="ActionSetMachine.DoAction"/>
    public bool DoAction(in ActionPlayData play) => sets.DoAction(play);
}
