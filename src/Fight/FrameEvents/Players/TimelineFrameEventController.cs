using System.Numerics;
using Qov;

namespace GwSystem.GwTool;

/// <summary>A timeline: it has a time of its own.</summary>
public sealed class TimelineFrameEventPlayer : FrameEventPlayer
{
    public TimelineFrameEventPlayer(BaseObject? owner, ManagementSlotController? slots = null, bool keepsSlots = false)
        : base(owner, slots, keepsSlots)
    {
        MaxSec = float.Epsilon;
        CurrentSec = -1;
    }

    public bool LoopPlay { get; init; }
    public bool DisposeOnPlayFinish { get; init; } = true;
    public override bool Finished => !LoopPlay && CurrentSec >= MaxSec;
    public override bool Running => !Finished || !DisposeOnPlayFinish;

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
    public FrameEventPlayer? FrameEventPlayer { get; set; }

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
    public FrameEventPlayer PlayTimeline(int frameEventId, int managementId = 0, bool loopPlay = false, bool keepsSlots = false,
        ManagementSlotController? slots = null)
    {
        var player = new TimelineFrameEventPlayer(Get<BaseObject>(), slots, keepsSlots) { LoopPlay = loopPlay };
        player.ChangeFrameEvent(frameEventId);
        if (managementId != 0)
            ManagementSlotController.Add<ManagementSlotFrameEvent>(managementId).FrameEventPlayer = player;
        return player;
    }

    void ITimelineFrameEventController.PlayTimeline(int frameEventId, int managementId, bool loopPlay, bool notPlayerDisposeOnPlayFinish,
        Vector3 position)
    {
        var player = new TimelineFrameEventPlayer(null)
        {
            LoopPlay = loopPlay, DisposeOnPlayFinish = !notPlayerDisposeOnPlayFinish, ExternalPosition = position,
        };
        player.ChangeFrameEvent(frameEventId);
        ManagementSlotController.Add<ManagementSlotFrameEvent>(managementId).FrameEventPlayer = player;
    }

    public void StopTimeline(int managementId) => ManagementSlotController.Stop<ManagementSlotFrameEvent>(managementId);

    public bool IsFrameEventPlayFinished(int managementId) =>
        ManagementSlotController.SearchGetSlot<ManagementSlotFrameEvent>(managementId)?.FrameEventPlayer?.Finished ?? true;
}
