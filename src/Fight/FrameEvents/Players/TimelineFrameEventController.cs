using System.Numerics;
using Qov;

namespace GwSystem.GwTool;

/// <summary>A timeline: it has a time of its own.</summary>
public sealed class TimelineFrameEventPlayer : FrameEventPlayer
{
    public TimelineFrameEventPlayer(BaseObject? owner, ManagementSlotController? slots = null, bool keepsSlots = false)
        : base(owner, slots, keepsSlots) => Rewind();

    /// <summary>Where it can be found and ended.</summary>
    internal ManagementSlotFrameEvent? Slot { private get; set; }

    public bool LoopPlay { get; set; }
    public bool DisposeOnPlayFinish { get; set; } = true;
    public override bool Finished => !LoopPlay && CurrentSec >= MaxSec;
    public override bool Running => !Finished || !DisposeOnPlayFinish;

    void Rewind()
    {
        MaxSec = float.Epsilon;
        CurrentSec = -1;
    }

    /// <summary>After its end it plays another timeline.</summary>
    internal void BeginAgain(BaseObject? owner, ManagementSlotController? slots, bool keepsSlots)
    {
        Begin(owner, slots, keepsSlots);
        Rewind();
        LoopPlay = false;
        DisposeOnPlayFinish = true;
    }

    /// <summary>It has ended: whoever could find it finds it no more.</summary>
    internal void LetGo()
    {
        if (Slot?.FrameEventPlayer == this) // else it holds another by now
            Slot.FrameEventPlayer = null;
        Slot = null;
        Forget();
    }

    public override void Update()
    {
        if (CurrentSec < 0)
            CurrentSec = 0;
        else if (CurrentSec < MaxSec)
            Advance(CurrentSec + Clock.FixedDelta);
        base.Update();
        if (!Running)
            OnDispose();
    }

    void Advance(float next)
    {
        CurrentSec = next;
        if (!LoopPlay || next < MaxSec)
            return;
        if (Rules.LosesNoKey)
            UpdateFrameEvent();
        CurrentSec = Rules.LosesNoKey ? next % MaxSec : 0;
    }
}

/// <summary>Holds a timeline that can be found and ended.</summary>
public sealed class ManagementSlotFrameEvent : ManagementSlot
{
    public TimelineFrameEventPlayer? FrameEventPlayer
    {
        get;
        set
        {
            field = value;
            value?.Slot = this;
        }
    }

    public override bool ServesAgain => true;
    public override void Forget() => FrameEventPlayer = null;
    public override void OnEnabled() => FrameEventPlayer?.ManagementSlotController.OnEnabled();
    public override void OnDisabled() => FrameEventPlayer?.ManagementSlotController.OnDisabled();
    public override bool OnFrame() => FrameEventPlayer is not { Running: true };
    public override void SetPause(bool pause) => FrameEventPlayer?.SetPause(pause);

    public override void Stop()
    {
        FrameEventPlayer?.OnDispose();
        FrameEventPlayer = null;
    }
}

/// <summary>Plays timelines on an object. One with a number ends the one that ran under it.</summary>
[Order(40)]
public partial class TimelineFrameEventController : Component, ITimelineFrameEventController
{
    public ManagementSlotController ManagementSlotController { get; } = new();

    protected override void OnEnabled() => ManagementSlotController.OnEnabled();
    protected override void OnDisabled() => ManagementSlotController.OnDisabled();
    protected override void OnFrame() => ManagementSlotController.OnFrame();
    protected override void OnDestroyed() => ManagementSlotController.StopAll();

    /// <param name="frameEventId">The hash of its name.</param>
    /// <param name="managementId">0: nobody is to find it again.</param>
    /// <param name="keepsSlots">What it has begun goes on after its end.</param>
    /// <returns>Not to be kept: after its end it plays for others.</returns>
    public FrameEventPlayer PlayTimeline(int frameEventId, int managementId = 0, bool loopPlay = false, bool keepsSlots = false,
        ManagementSlotController? slots = null)
    {
        var player = FrameEventManager.Instance.BeginTimeline(Get<BaseObject>(), slots, keepsSlots);
        player.LoopPlay = loopPlay;
        player.ChangeFrameEvent(frameEventId);
        if (managementId != 0)
            ManagementSlotController.Add<ManagementSlotFrameEvent>(managementId).FrameEventPlayer = player;
        return player;
    }

    void ITimelineFrameEventController.PlayTimeline(int frameEventId, int managementId, bool loopPlay, bool notPlayerDisposeOnPlayFinish,
        Vector3 position)
    {
        var player = FrameEventManager.Instance.BeginTimeline(null);
        player.LoopPlay = loopPlay;
        player.DisposeOnPlayFinish = !notPlayerDisposeOnPlayFinish;
        player.ExternalPosition = position;
        player.ChangeFrameEvent(frameEventId);
        ManagementSlotController.Add<ManagementSlotFrameEvent>(managementId).FrameEventPlayer = player;
    }

    public void StopTimeline(int managementId) => ManagementSlotController.Stop<ManagementSlotFrameEvent>(managementId);

    public bool IsFrameEventPlayFinished(int managementId) =>
        ManagementSlotController.SearchGetSlot<ManagementSlotFrameEvent>(managementId)?.FrameEventPlayer?.Finished ?? true;
}
