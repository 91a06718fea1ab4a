using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Qov;

namespace GwSystem.GwTool;

/// <summary>Lets happen what belongs to a clip or timeline when its time comes. What it has begun and may have to end lies in its
/// slots.</summary>
public class FrameEventPlayer
{
    readonly ManagementSlotController own = new();
    bool isOwned;
    ManagementSlotController slots;
    FrameEventRules? rules;
    FrameEventData? data;
    float previousSec = -1;
    int loopTime;

    /// <param name="slots">Shared with others; its own unless given.</param>
    /// <param name="keepsSlots">What it has begun goes on after its end.</param>
    public FrameEventPlayer(BaseObject? owner, ManagementSlotController? slots = null, bool keepsSlots = false) =>
        Begin(owner, slots, keepsSlots);

    /// <summary>As if it were new.</summary>
    [MemberNotNull(nameof(slots))]
    protected void Begin(BaseObject? owner, ManagementSlotController? slots, bool keepsSlots)
    {
        Forget();
        OwnerObject = owner;
        isOwned = owner is not null;
        this.slots = slots ?? own;
        ManagementSlotStopAtDispose = !keepsSlots;
        FrameEventManager.Instance.AddFrameEventPlayer(this);
    }

    /// <summary>Nothing that it has played for is kept alive by it.</summary>
    [MemberNotNull(nameof(slots))]
    protected void Forget()
    {
        OwnerObject = null;
        own.LetGo();
        slots = own;
        rules = null;
        data = null;
        previousSec = -1;
        loopTime = 0;
        ActionStage = 0;
        Paused = false;
        ExternalPosition = default;
        ExternalRotation = default;
    }

    public BaseObject? OwnerObject { get; private set; }
    public bool OwnerObjectDeleted => isOwned && !OwnerObject.Exists();
    public ManagementSlotController ManagementSlotController => slots;
    public bool ManagementSlotStopAtDispose { get; private set; }
    public float CurrentSec { get; protected set; }
    public float MaxSec { get; protected set; }

    /// <summary>A place from outside, for keys that want it.</summary>
    public Vector3 ExternalPosition { get; set; }
    public Quaternion ExternalRotation { get; set; }

    /// <summary>Keys may belong to some stages of an action only.</summary>
    public int ActionStage { get; set; }

    /// <summary>Those of its owner's battle.</summary>
    internal FrameEventRules Rules => rules ??= FrameEventRules.Of(OwnerObject);

    internal bool IsOfActor => OwnerObject is not null && Rules.IsActor(OwnerObject);

    public bool Paused { get; private set; }
    public virtual bool Finished => CurrentSec >= MaxSec;
    public virtual bool Running => !Finished;

    /// <summary>Begins anew with what happens in the clip or timeline of this name's hash.</summary>
    public void ChangeFrameEvent(int id)
    {
        previousSec = -1;
        loopTime = 0;
        data = FrameEventManager.Instance.SearchGetFrameEventData(id);
        MaxSec = data?.MaxSec ?? MaxSec;
    }

    /// <summary>One step: whatever begins in it happens.</summary>
    public virtual void Update()
    {
        UpdateFrameEvent();
        slots.OnFrame();
    }

    public void LateUpdate() => slots.OnFrameEnd();

    protected void UpdateFrameEvent()
    {
        if (data is not { } playing)
            return;
        if (CurrentSec < previousSec)
        {
            previousSec = -1;
            loopTime++;
        }
        for (int i = 0; i < playing.Keys.Count; i++)
            if (playing.Keys[i] is var key && key.beginSec > previousSec && key.beginSec <= CurrentSec
                && (key.conditionsFlag == 0 || (key.conditionsFlag >> ActionStage & 1) != 0) && (loopTime == 0 || key.RepeatsInLoops))
                Happen(key);
        previousSec = CurrentSec;
    }

    /// <summary>A key that fails is told of, and all others happen.</summary>
    void Happen(FrameEventKeyData key)
    {
        try
        {
            FrameEventHandlers.Happen(this, key);
        }
        catch (Exception error)
        {
            Log.Error($"{key.GetType().Name} at {key.beginSec} s of {key.animName}", error);
        }
    }

    public void SetPause(bool paused)
    {
        Paused = paused;
        slots.SetPause<ManagementSlot>(paused);
    }

    /// <summary>The owner does something else now: what has a name ends, the rest plays out.</summary>
    public virtual void NotifyActionSetChanged() => ManagementSlotController.StopAll(withoutZeroIdSlot: true);

    /// <summary>Sounds play out all the same.</summary>
    public void NotifyStopMotionFrameEvent()
    {
        ManagementSlotController.StopAll<ManagementSlotEffect>();
        ManagementSlotController.StopAll<ManagementSlotFrameEvent>();
    }

    public void OnDispose()
    {
        if (ManagementSlotStopAtDispose)
            slots.StopAll();
        FrameEventManager.Instance?.RemoveFrameEventPlayer(this);
    }
}

/// <summary>Follows the clips of a figure.</summary>
public sealed class MotionFrameEventPlayer(BaseObject owner) : FrameEventPlayer(owner)
{
    string previousClip = "";
    bool restarts, isFirstOfSet, runOut;

    /// <summary>Each clip begins anew, also when it is the same again.</summary>
    public bool FrameEventRestartOnEveryAnimationBegin { get; set; }

    AnimationData? Clip => OwnerObject.Exists() ? OwnerObject.Get<AnimatorController>()?.Current : null;

    public override void Update()
    {
        string name = Clip?.clipName ?? "";
        if (name != "" && (name != previousClip || restarts))
        {
            if (Rules.LosesNoKey)
                EndClip();
            ChangeFrameEvent(HashString.Hash(name));
            restarts = false;
        }
        previousClip = name;
        if (!runOut)
            CurrentSec = MathF.Min(Clip?.playedSec ?? 0, MaxSec);
        base.Update();
    }

    /// <summary>What would have happened in this very step still does: no blow is lost because the next clip came early.</summary>
    void EndClip()
    {
        CurrentSec = MathF.Min(CurrentSec + Clock.FixedDelta, MaxSec);
        UpdateFrameEvent();
    }

    public override void NotifyActionSetChanged()
    {
        base.NotifyActionSetChanged();
        isFirstOfSet = true;
    }

    public void NotifyAnimationBegin()
    {
        runOut = false;
        restarts |= FrameEventRestartOnEveryAnimationBegin || isFirstOfSet;
        isFirstOfSet = false;
    }

    /// <summary>The clip has ended: what would have happened up to its end happens now.</summary>
    public void NotifyAnimationRunOut()
    {
        if (runOut)
            return;
        CurrentSec = MaxSec;
        UpdateFrameEvent();
        runOut = true;
    }
}
