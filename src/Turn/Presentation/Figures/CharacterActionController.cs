/*
 * Runs the action sets of one figure and moves its model by them. Requests go to an
 * ActionSetMachine, which calls back through IActionSetOwner for templates and clips and to say
 * that a set begins or ends; the observer is told in turn. Init must come first, since OnFrame
 * does nothing without a state machine and an animator. In each frame OnFrame settles the pause
 * and advances the sets, then OnFrameEnd moves the model and counts down the hit stop. What
 * belongs to one set, such as push, hit stop, stage and events, starts afresh in
 * NotifyActionSetChanged.
 */
using System.Numerics;
using GwSystem.GwMotora;

namespace Qov.dtbattle;

/// <summary>Hears what becomes of a figure's action sets.</summary>
public interface ICharacterActionObserver
{
    void OnActionSetBegin(HashString actionSetId, DTBattleActionSetPlayOption option);
    void OnActionSetEnd(HashString actionSetId);
    /// <summary>
    /// Heard only when the number changes. A new set goes back to stage 0 before OnActionSetBegin
    /// is called, so that change is heard first.
    /// </summary>
    void OnActionStageChanged(int newStage);
}

/// <summary>The action sets of one figure. Whoever asked for one can see when it has done its work.</summary>
public sealed class CharacterActionController : IActionSetOwner
{
    /// <summary>A push fades to so much within a thirtieth of a second.</summary>
    const float HitBackFade = 0.8f, HitBackEnd = 0.1f;

    /// <summary>Who is struck gives way for so long before he stands still in the blow.</summary>
    const float GiveSec = 0.05f;

    readonly ICharacterActionObserver observer;
    readonly ActionSetMachine sets;
    CharacterObject? model;
    StateMachine? machine;
    AnimatorController? animatorController;
    string characterId = "";
    bool wexelCharacter, currentActionSetDone, applyRootmotionManually;
    float currentHitBackPower, currentHitStopTime, giveTime;
    float carried = 1;
    DTBattleCoopActionEvent pairCoopActionEvent;
    DTBattleSkillCharacterActionEvent skillCharacterActionEvent;

    public CharacterActionController(ICharacterActionObserver observer)
    {
        this.observer = observer;
        sets = new(this);
    }

    string IActionSetOwner.CharacterId => characterId;
    StateMachine? IActionSetOwner.Machine => machine;
    AnimatorController? IActionSetOwner.Animator => animatorController;
    bool IActionSetOwner.LastWishCounts => true;
    bool IActionSetOwner.WishesWait => true;

    /// <summary>What the running set was asked for with.</summary>
    public ActionSetRequest Current => sets.Current;

    /// <summary>
    /// An id of 0 counts as a skill, too; CharacterProxy relies on this when it raises the id of a
    /// called character to at least 0.
    /// </summary>
    public bool CurrentActionSetIsSkill => Current is { actionSetId.Valid: true, skillManageId: >= 0 };
    public int ActionStage { get; private set; }

    /// <summary>A set that was asked for hasn't done its work yet.</summary>
    public bool RequestedActionSetRunning { get; private set; }

    public bool ActionPause => sets.ActionPause;
    public bool TimeStopPause { get; set; }
    public bool SpSkillPause { get; set; }
    public float HitStopSec => currentHitStopTime;
    public bool InHitStop => currentHitStopTime > 0 && giveTime <= 0;

    public void Init(CharacterObject figure, string modelId, bool isWexel)
    {
        model = figure;
        characterId = modelId;
        wexelCharacter = isWexel;
        machine = figure.Get<StateMachine>();
        animatorController = figure.Get<AnimatorController>();
        animatorController?.Setup();
        animatorController?.KeepsRest = true;
    }

    /// <summary>
    /// The flag is only ever added to here, so a request that is turned down doesn't end the wait
    /// for an earlier one. The direct way below leaves the flag alone.
    /// </summary>
    public void RequestChangeActionSet(in ActionSetRequest request) => RequestedActionSetRunning |= sets.Request(request);

    /// <summary>At once, past the others.</summary>
    public void RequestChangeActionSetDirect(in ActionSetRequest request) => sets.Execute(request);

    /// <summary>
    /// Only a mark: OnFrame ends the wait after the sets have been advanced.
    /// </summary>
    public void SetCurrentActionSetDone() => currentActionSetDone = true;

    public void SetActionDone() => RequestedActionSetRunning = currentActionSetDone = false;

    public void SetActionStage(int stage)
    {
        if (stage == ActionStage)
            return;
        ActionStage = stage;
        observer.OnActionStageChanged(stage);
    }

    /// <summary>
    /// Freezes at once, without the moment of giving way that a hit stop from a request has.
    /// </summary>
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
        // If no clip begins, the running one keeps its root motion and its shortening.
        if (!sets.DoAction(play))
            return;
        applyRootmotionManually = play.applyRootMotion;
        carried = 1;
    }

    /// <summary>The clip that has begun leads it no farther ahead than this.</summary>
    public void Shorten(float metres)
    {
        // Takes the way ahead that the whole clip would go: with 4 metres of its own, 3 allowed
        // give 0.75, 6 give 1, and a negative number gives 0, so it stays put. Clips that don't
        // lead ahead are left alone.
        if (animatorController?.Current is { } data && data.clip.WayAt(data.length).Z is > 0 and var own)
            carried = Math.Clamp(metres / own, 0, 1);
    }

    public void OnFrame(float deltaTime)
    {
        if (machine is null || animatorController is null)
            return;
        // Comes before the update, which reads ActionPause from the sets. While paused they are
        // still updated, but with no time passing.
        sets.SetPause(SpSkillPause || TimeStopPause || InHitStop);
        if (!sets.Update(ActionPause ? 0 : deltaTime, ActionPause))
            return;
        // Idling with nothing left to come also ends the wait, or a set that never said it was
        // done would hold up whoever waits for it.
        bool idles = !sets.HasRequests && GameConst.IsIdleActionSetId(Current.actionSetId);
        if (RequestedActionSetRunning && (currentActionSetDone || idles))
            SetActionDone();
    }

    /// <summary>Its clip leads it on, a blow pushes it back.</summary>
    public void OnFrameEnd(float deltaTime)
    {
        float seconds = ActionPause ? 0 : deltaTime;
        if (seconds > 0 && applyRootmotionManually && animatorController is not null && model.Exists())
        {
            // The clip's way is told as the figure sees it, so it is turned by the rotation from
            // before this frame's turn.
            model.Position += Vector3.Transform(animatorController.Way * carried, model.Rotation);
            model.Rotation *= Space.Rotation(animatorController.Turn);
        }
        if (seconds > 0 && currentHitBackPower != 0 && !InHitStop && model.Exists())
        {
            // The power is in metres a second against the way it faces. At 3, a thirtieth of a
            // second moves it 0.1 metres and leaves 2.4; two frames of half that length fade it
            // just as much, so the frame rate doesn't matter. After 16 such steps it is under
            // HitBackEnd and stops.
            model.Position -= Vector3.Transform(Vector3.UnitZ, model.Rotation) * currentHitBackPower * seconds;
            currentHitBackPower *= MathF.Pow(HitBackFade, seconds * 30);
            if (MathF.Abs(currentHitBackPower) <= HitBackEnd)
                currentHitBackPower = 0;
        }
        // At double speed a blow is felt as long as ever.
        float felt = deltaTime / MathF.Max(1, Clock.Scale);
        // Counts with deltaTime and not with seconds, which is 0 during a hit stop and would never
        // let it end. A stop of 0.2 begins to run down only when the 0.05 of giving way are over.
        if (giveTime > 0)
            giveTime -= deltaTime;
        else
            currentHitStopTime = MathF.Max(0, currentHitStopTime - felt);
    }

    MachineTemplate? IActionSetOwner.SearchGetActionSetFsm(HashString actionSetId) =>
        StatueActionResourceManager.Instance.SearchGetActionSetData(characterId, actionSetId);

    Clip? IActionSetOwner.SearchGetClip(HashString animationId) => StatueActionResourceManager.Instance.SearchGetAnimationData(
        characterId, animationId, CommonAnimationType.CB_TYPE_MEDIUM, wexelCharacter);

    HashString IActionSetOwner.IdlesAs(HashString wished) => GameConst.BattleIdleActionName;

    void IActionSetOwner.NotifyActionSetEnds() => observer.OnActionSetEnd(Current.actionSetId);

    void IActionSetOwner.NotifyActionSetChanged(in ActionSetRequest request)
    {
        // Overwrites what is left of the last set's push and stop, even with zero. All is reset
        // before the observer hears of the new set, so what it does in answer isn't wiped out.
        currentHitBackPower = request.hitBackPower;
        currentHitStopTime = request.hitStopTime;
        giveTime = request.hitStopTime > 0 ? GiveSec : 0;
        currentActionSetDone = false;
        pairCoopActionEvent = 0;
        skillCharacterActionEvent = 0;
        SetActionStage(0);
        observer.OnActionSetBegin(request.actionSetId, (DTBattleActionSetPlayOption)request.actionSetOption);
    }
}
