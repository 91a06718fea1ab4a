using System.Numerics;
using GwSystem.GwMotora;

namespace Qov.dtbattle;

/// <summary>Hears what becomes of a figure's action sets.</summary>
public interface ICharacterActionObserver
{
    void OnActionSetBegin(HashString actionSetId, DTBattleActionSetPlayOption option);
    void OnActionSetEnd(HashString actionSetId);
    void OnActionStageChanged(int newStage);
}

/// <summary>A wish for another action set, and what it is about.</summary>
public readonly record struct ActionSetRequest(HashString actionSetId, int actionSetEntryId = 0, int priority = 0)
{
    public ObjectHandle pairHandle { get; init; }
    public List<ObjectHandle>? targetHandleList { get; init; }
    public float skillRange { get; init; }
    public DTBattleActionSetPlayOption actionSetOption { get; init; }
    public float hitBackPower { get; init; }
    public float hitStopTime { get; init; }
    public Vector3 targetPosition { get; init; }
    public int skillManageId { get; init; } = GameConst.InvalidSkillId;
}

/// <summary>
/// Runs the action sets of one figure: of all wishes of a frame the most urgent is granted, of equal ones the last. Whoever asked can see
/// when the set has done its work.
/// </summary>
public sealed class CharacterActionController(ICharacterActionObserver observer)
{
    const int ActionSetRequestMax = 8;

    /// <summary>A push fades to so much within a thirtieth of a second.</summary>
    const float HitBackFade = 0.8f, HitBackEnd = 0.1f;

    /// <summary>Who is struck gives way for so long before he stands still in the blow.</summary>
    const float GiveSec = 0.05f;

    readonly List<ActionSetRequest> actionSetRequests = new(ActionSetRequestMax);
    readonly Dictionary<int, AnimationData> animationDatas = [];
    CharacterObject? model;
    StateMachine? machine;
    AnimatorController? animatorController;
    string characterId = "";
    bool wexelCharacter, currentActionSetDone, applyRootmotionManually;
    float currentHitBackPower, currentHitStopTime, giveTime;
    DTBattleCoopActionEvent pairCoopActionEvent;
    DTBattleSkillCharacterActionEvent skillCharacterActionEvent;

    /// <summary>What the running set was asked for with.</summary>
    public ActionSetRequest Current { get; private set; }

    public bool CurrentActionSetIsSkill => Current is { actionSetId.Valid: true, skillManageId: >= 0 };
    public int ActionStage { get; private set; }

    /// <summary>A set that was asked for hasn't done its work yet.</summary>
    public bool RequestedActionSetRunning { get; private set; }

    public bool ActionPause { get; private set; }
    public bool TimeStopPause { get; set; }
    public bool SpSkillPause { get; set; }
    public float HitStopSec => currentHitStopTime;
    public bool InHitStop => currentHitStopTime > 0 && giveTime <= 0;

    public void Init(CharacterObject figure, string modelId, bool isWexel)
    {
        (model, characterId, wexelCharacter) = (figure, modelId, isWexel);
        machine = figure.Get<StateMachine>();
        animatorController = figure.Get<AnimatorController>();
        animatorController?.Setup();
        animatorController?.KeepsRest = true;
    }

    public void RequestChangeActionSet(in ActionSetRequest request)
    {
        if (actionSetRequests.Count == ActionSetRequestMax)
            return;
        actionSetRequests.Add(request);
        RequestedActionSetRunning = true;
    }

    /// <summary>At once, past the others.</summary>
    public void RequestChangeActionSetDirect(in ActionSetRequest request) => Execute(request);

    public void SetCurrentActionSetDone() => currentActionSetDone = true;

    public void SetActionDone() => RequestedActionSetRunning = currentActionSetDone = false;

    public void SetActionStage(int stage)
    {
        if (stage == ActionStage)
            return;
        ActionStage = stage;
        observer.OnActionStageChanged(stage);
    }

    public void SetHitStop(float seconds)
    {
        currentHitStopTime = seconds;
        giveTime = 0;
    }

    public void ReceiveCoopActionEvent(DTBattleCoopActionEvent happening) => pairCoopActionEvent |= happening;
    public bool CheckCoopActionEvent(DTBattleCoopActionEvent any) => (pairCoopActionEvent & any) != 0;
    public void ReceiveSkillCharacterActionEvent(DTBattleSkillCharacterActionEvent happening) => skillCharacterActionEvent |= happening;
    public bool IsSkillCharacterActionEvent(DTBattleSkillCharacterActionEvent any) => (skillCharacterActionEvent & any) != 0;

    /// <summary>Plays a clip; nothing if the figure has none of that name.</summary>
    public void DoAction(in ActionPlayData play)
    {
        var id = HashString.Create(play.actionId);
        if (!animationDatas.TryGetValue(id.hash, out var data))
        {
            var clips = StatueActionResourceManager.Instance;
            if (clips.SearchGetAnimationData(characterId, id, CommonAnimationType.CB_TYPE_MEDIUM, wexelCharacter) is not { } clip)
                return;
            animationDatas.Add(id.hash, data = new AnimationData(clip));
        }
        (data.loop, data.speed) = (play.loop, play.playSpeed);
        animatorController?.Play(data, play.transitionSec);
        if (ActionPause)
            animatorController?.StoreSpeed(); // it goes on at its own, not at that of the clip before it
        applyRootmotionManually = play.applyRootMotion;
    }

    public void OnFrame(float deltaTime)
    {
        if (machine is null || animatorController is null)
            return;
        UpdatePause(animatorController);
        if (Grant())
            return;
        animatorController.UpdateAnimation(ActionPause ? 0 : deltaTime);
        FsmEventFireAction.Sweep(machine, ActionPause);
        Grant();
        bool idles = actionSetRequests.Count == 0 && GameConst.IsIdleActionSetId(Current.actionSetId);
        if (RequestedActionSetRunning && (currentActionSetDone || idles))
            SetActionDone();
    }

    /// <summary>Its clip leads it on, a blow pushes it back.</summary>
    public void OnFrameEnd(float deltaTime)
    {
        float seconds = ActionPause ? 0 : deltaTime;
        if (seconds > 0 && applyRootmotionManually && animatorController is not null && model.Exists())
        {
            model.Position += Vector3.Transform(animatorController.Way, model.Rotation);
            model.Rotation *= Space.Rotation(animatorController.Turn);
        }
        if (seconds > 0 && currentHitBackPower != 0 && !InHitStop && model.Exists())
        {
            model.Position -= Vector3.Transform(Vector3.UnitZ, model.Rotation) * currentHitBackPower * seconds;
            currentHitBackPower *= MathF.Pow(HitBackFade, seconds * 30);
            if (MathF.Abs(currentHitBackPower) <= HitBackEnd)
                currentHitBackPower = 0;
        }
        // At double speed a blow is felt as long as ever.
        float felt = deltaTime / MathF.Max(1, Clock.Scale);
        if (giveTime > 0)
            giveTime -= deltaTime;
        else
            currentHitStopTime = MathF.Max(0, currentHitStopTime - felt);
    }

    void UpdatePause(AnimatorController animator)
    {
        bool isPaused = SpSkillPause || TimeStopPause || InHitStop;
        if (isPaused == ActionPause)
            return;
        ActionPause = isPaused;
        if (isPaused)
        {
            animator.StoreSpeed();
            animator.Speed = 0;
        }
        else
            animator.RestoreSpeed();
    }

    bool Grant()
    {
        if (actionSetRequests.Count == 0)
            return false;
        var best = actionSetRequests[0];
        foreach (var request in actionSetRequests)
            if (request.priority >= best.priority)
                best = request;
        Execute(best);
        return true;
    }

    void Execute(ActionSetRequest request)
    {
        if (!request.actionSetId.Valid || machine is null)
        {
            actionSetRequests.Clear();
            return;
        }
        var resources = StatueActionResourceManager.Instance;
        var template = resources.SearchGetActionSetData(characterId, request.actionSetId);
        if (template is null)
        {
            request = request with { actionSetId = GameConst.BattleIdleActionName, actionSetEntryId = 0 };
            if ((template = resources.SearchGetActionSetData(characterId, request.actionSetId)) is null)
                return;
        }
        observer.OnActionSetEnd(Current.actionSetId);
        Current = request;
        currentHitBackPower = request.hitBackPower;
        currentHitStopTime = request.hitStopTime;
        giveTime = request.hitStopTime > 0 ? GiveSec : 0;
        currentActionSetDone = false;
        (pairCoopActionEvent, skillCharacterActionEvent) = (0, 0);
        SetActionStage(0);
        observer.OnActionSetBegin(request.actionSetId, request.actionSetOption);
        actionSetRequests.Clear();
        machine.Install(template);
        machine.SendEvent(GameConst.GetActionSetEntryEventName(request.actionSetEntryId));
    }
}
