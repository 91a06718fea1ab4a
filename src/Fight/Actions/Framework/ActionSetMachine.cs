using Qov;

namespace GwSystem.GwMotora;

/// <summary>Whose action sets they are. What the battles do differently about them stands here.</summary>
public interface IActionSetOwner
{
    /// <summary>Its model; empty before it is somebody.</summary>
    string CharacterId { get; }

    StateMachine? Machine { get; }
    AnimatorController? Animator { get; }

    /// <summary>Of equally urgent wishes the last is granted, not the first.</summary>
    bool LastWishCounts => false;

    /// <summary>While not even idling is there, wishes wait for it instead of being forgotten.</summary>
    bool WishesWait => false;

    MachineTemplate? SearchGetActionSetFsm(HashString actionSetId);
    Clip? SearchGetClip(HashString animationId);

    /// <summary>As what it idles if there is no such set.</summary>
    HashString IdlesAs(HashString wished) => wished;

    void NotifyActionSetEnds() { }

    /// <summary>The set has changed; its state machine doesn't run yet.</summary>
    void NotifyActionSetChanged(in ActionSetRequest request);
}

/// <summary>
/// Runs the action sets of a figure, in either battle. All that want another set ask here; once a frame the most urgent wish is granted:
/// its state machine is installed and begins at the entry that was asked for.
/// </summary>
public sealed class ActionSetMachine(IActionSetOwner owner)
{
    const int ActionSetRequestMax = 8;

    static readonly HashString defaultActionSetId = GameConst.BattleIdleActionName;

    readonly ActionSetRequest[] actionSetRequests = new ActionSetRequest[ActionSetRequestMax];

    /// <summary>The clips that were played last, the present one among them.</summary>
    readonly AnimationData[] played = [.. Enumerable.Range(0, 4).Select(static _ => new AnimationData(null!))];
    int last;

    int actionSetRequestCount;

    /// <summary>What the running set was asked for with.</summary>
    public ActionSetRequest Current { get; set; }

    public bool HasRequests => actionSetRequestCount > 0;

    /// <summary>Clip and actions stand still; only some conditions are asked.</summary>
    public bool ActionPause { get; private set; }

    /// <returns>False if too many have asked already in this frame.</returns>
    public bool Request(in ActionSetRequest request)
    {
        if (!request.actionSetId.Valid || actionSetRequestCount == ActionSetRequestMax)
            return false;
        actionSetRequests[actionSetRequestCount++] = request;
        return true;
    }

    public void ClearRequests() => actionSetRequestCount = 0;

    /// <summary>Asked each frame. After a pause the clip goes on as fast as before.</summary>
    public void SetPause(bool paused)
    {
        bool wasPaused = ActionPause;
        ActionPause = paused;
        if (paused && !wasPaused)
            owner.Animator?.StoreSpeed();
        if (paused)
            owner.Animator?.Speed = 0;
        else if (wasPaused)
            owner.Animator?.RestoreSpeed();
    }

    /// <summary>The step of a frame.</summary>
    /// <returns>False if it began with another set: then the clip doesn't advance, and no condition is asked.</returns>
    public bool Update(float deltaTime, bool actionPause)
    {
        if (Grant())
            return false;
        owner.Animator?.UpdateAnimation(deltaTime);
        if (owner.Machine is { } machine)
            FsmEventFireAction.Sweep(machine, actionPause);
        Grant();
        return true;
    }

    bool Grant()
    {
        if (!HasRequests)
            return false;
        int best = 0;
        for (int i = 1; i < actionSetRequestCount; i++)
        {
            int lead = actionSetRequests[i].priority - actionSetRequests[best].priority;
            if (lead > 0 || (lead == 0 && owner.LastWishCounts))
                best = i;
        }
        Execute(actionSetRequests[best]);
        return true;
    }

    /// <summary>At once, past all wishes.</summary>
    public void Execute(ActionSetRequest request)
    {
        if (!request.actionSetId.Valid || owner.Machine is not { } machine)
        {
            ClearRequests();
            return;
        }
        var template = owner.SearchGetActionSetFsm(request.actionSetId);
        if (template is null)
        {
            request = request with { actionSetId = owner.IdlesAs(request.actionSetId), actionSetEntryId = 0 };
            template = owner.SearchGetActionSetFsm(defaultActionSetId);
        }
        if (template is null)
        {
            if (!owner.WishesWait)
                ClearRequests();
            return;
        }
        owner.NotifyActionSetEnds();
        Current = request;
        owner.NotifyActionSetChanged(request);
        ClearRequests();
        machine.Runs = true; // also out of a pause
        machine.Install(template);
        machine.SendEvent(GameConst.GetActionSetEntryEventName(request.actionSetEntryId));
    }

    /// <summary>Plays a clip.</summary>
    /// <returns>False if the figure has none of that name: then all stays as it is.</returns>
    public bool DoAction(in ActionPlayData play)
    {
        if (SearchGetAnimationData(HashString.Create(play.actionId)) is not { } data)
        {
            if (owner.CharacterId.Length > 0)
                Log.Missing("clip", $"{owner.CharacterId}/{play.actionId}");
            return false;
        }
        data.loop = play.loop;
        data.speed = play.playSpeed;
        owner.Animator?.Play(data, play.transitionSec);
        if (ActionPause) // it stands still until the pause ends, and then has its own speed, not that of the clip before
            owner.Animator?.StoreSpeed();
        return true;
    }

    AnimationData? SearchGetAnimationData(HashString animationId)
    {
        if (owner.SearchGetClip(animationId) is not { } clip)
            return null;
        foreach (var data in played)
            if (data.clip == clip)
                return data;
        last = (last + 1) % played.Length;
        played[last].clip = clip;
        return played[last];
    }
}
