/*
 * Plays a bullet's timelines for in, loop and out through a SequentialTimelinePlayer. Effects live
 * in two sets of slots, the component's own and the sequence's, so ending, pausing and IsOver have
 * to deal with both. BulletObject calls Setup before Play, and later either StopTimeline or
 * KillTimeline.
 */
using GwSystem.GwGraphics;
using GwSystem.GwTool;

namespace Qov;

/// <summary>What a bullet looks and sounds like: as it is thrown, while it flies, as it ends.</summary>
public sealed partial class BulletTimelineController : TimelineFrameEventController, ObjectMessageReceiver
{
    const int ManagementId = 12345678;

    readonly SequentialTimelinePlayer sequence = new();

    public bool IsPlayingSequentialTimeline => sequence.Playing;

    /// <summary>Nothing is left of it, neither light nor sound.</summary>
    public bool IsOver => ManagementSlotController.Empty && sequence.ManagementSlotController.Empty;

    /// <summary>Before its first action, which may choose another end.</summary>
    public void Setup(BulletParameter.Param row) => sequence.Setup(this, ManagementId, row.frameEventIdIn, row.frameEventIdLoop,
        row.frameEventIdOut, burstPlayIn: !row.waitInFrameEventEnd);

    public void Play(int actionStage)
    {
        // Set before playing starts, so the sequence begins with the stage of this throw.
        sequence.ActionStage = actionStage;
        sequence.Play();
    }

    public void SetOutTimelineId(int timelineId) => sequence.SetOutTimelineId(timelineId);

    /// <summary>
    /// Leaves the slots alone: BulletObject then waits for IsOver. KillTimeline empties them at
    /// once.
    /// </summary>
    public void StopTimeline() => sequence.Stop();

    public void KillTimeline()
    {
        sequence.Kill();
        sequence.ManagementSlotController.StopAll();
        ManagementSlotController.StopAll();
    }

    /// <summary>Its lights go on without it being seen to move.</summary>
    public void SetDraw(bool isDrawn)
    {
        // ProcessAllSlot hands plain numbers on to the callback, so the flag travels as 1 for
        // hidden and 0 for shown.
        sequence.ManagementSlotController.ProcessAllSlot<ManagementSlotEffect>(Hide, isDrawn ? 0 : 1, 0);

        static void Hide(ManagementSlot slot, float hides, float second) =>
            ((ManagementSlotEffect)slot).SetInvisibleReason(ManagementSlotEffect.InvisibleReason.OwnerInvisible, hides > 0);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // The sequence is a plain field and no component, so it and its slots are driven by hand
        // here.
        sequence.Update();
        sequence.ManagementSlotController.OnFrame();
    }

    protected override void OnDestroyed()
    {
        KillTimeline();
        base.OnDestroyed();
    }

    public void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data)
    {
        switch (messageType)
        {
            case ObjectMessage.Type.StopMotionFrameEvent:
                ManagementSlotController.StopAll();
                sequence.ManagementSlotController.StopAll();
                break;
            // BulletObject.IsHeld sends one of these when the time stop begins or ends; the same
            // code holds both sets and lets them go.
            case ObjectMessage.Type.TimeStopStatusReceived or ObjectMessage.Type.TimeStopStatusRemoved:
                bool isHeld = messageType == ObjectMessage.Type.TimeStopStatusReceived;
                ManagementSlotController.SetPause<ManagementSlot>(isHeld);
                sequence.ManagementSlotController.SetPause<ManagementSlot>(isHeld);
                break;
        }
    }
}
