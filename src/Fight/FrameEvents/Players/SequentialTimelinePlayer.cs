/*
 * Plays up to three timelines one after another through a TimelineFrameEventController. Setup
 * comes first, then Play or PlayLoop; Update moves on once the timeline under managementId has
 * finished. A loop never finishes by itself, so it lasts until Stop or Kill. The timelines share
 * one slot controller, so what the first has begun can last into the next.
 */
using System.Numerics;
using Qov;

namespace GwSystem.GwTool;

/// <summary>A look that comes, lasts and goes: three timelines in turn, any of which may be missing.</summary>
public sealed class SequentialTimelinePlayer
{
    /// <summary>
    /// The order matters: SetNextStep counts upwards through it, and the numbers of In, Loop and
    /// Out are places in ids.
    /// </summary>
    enum Step { Ready, In, Loop, Out, Finished }

    readonly int[] ids = new int[5];
    TimelineFrameEventController? controller;
    int managementId;
    bool burstsIn;
    Step step;

    public ManagementSlotController ManagementSlotController { get; } = new();
    public Vector3 ExternalPosition { get; set; }
    public Quaternion ExternalRotation { get; set; }

    /// <summary>For which of an action's stages it plays.</summary>
    public int ActionStage { get; set; }

    /// <summary>
    /// False during Out, so Stop and Kill leave an ending that has begun to play out.
    /// </summary>
    public bool Playing => step is Step.In or Step.Loop;
    public bool IsLoopPlay => ids[(int)Step.Loop] != GameConst.InvalidFrameEventId;

    /// <param name="burstPlayIn">The loop begins together with the first one.</param>
    public void Setup(TimelineFrameEventController controller, int managementId, int inId, int loopId, int outId, bool burstPlayIn = true)
    {
        this.controller = controller;
        this.managementId = managementId;
        burstsIn = burstPlayIn;
        step = Step.Ready;
        ids[(int)Step.In] = inId;
        ids[(int)Step.Loop] = loopId;
        ids[(int)Step.Out] = outId;
    }

    /// <summary>Another end, whatever is being played.</summary>
    public void SetOutTimelineId(int id) => ids[(int)Step.Out] = id;

    public void Play()
    {
        Kill();
        SetNextStep();
    }

    /// <summary>Without its beginning.</summary>
    public void PlayLoop()
    {
        Kill();
        // As if the beginning were over: the next step is Loop, or Out if there is no loop.
        step = Step.In;
        SetNextStep();
    }

    /// <summary>Ends it with its last timeline.</summary>
    public void Stop()
    {
        if (Playing && controller.Exists())
        {
            controller.StopTimeline(managementId);
            // The timeline just stopped has left its slots running, so without an ending they must
            // be ended here.
            if (ids[(int)Step.Out] == GameConst.InvalidFrameEventId)
                ManagementSlotController.StopAll(withoutZeroIdSlot: true);
            else
                Start(Step.Out, managementId);
        }
        step = Step.Ready;
    }

    /// <summary>Ends it at once.</summary>
    public void Kill()
    {
        if (Playing)
        {
            if (controller.Exists())
                controller.StopTimeline(managementId);
            ManagementSlotController.StopAll(withoutZeroIdSlot: true);
        }
        step = Step.Ready;
    }

    /// <summary>Its owner calls it each frame.</summary>
    public void Update()
    {
        if (step is Step.In or Step.Loop or Step.Out && controller.Exists() && controller.IsFrameEventPlayFinished(managementId))
            SetNextStep();
    }

    void SetNextStep()
    {
        bool goesOn = true;
        while (goesOn && step < Step.Finished)
        {
            do
                step++;
            while (step < Step.Finished && ids[(int)step] == GameConst.InvalidFrameEventId);
            // With burstsIn, In starts under 0 and the round goes on at once, so Loop starts in
            // the same call under managementId and is the one that Update and Stop find.
            goesOn = step == Step.In && burstsIn;
            if (step < Step.Finished)
                Start(step, goesOn || step == Step.Out ? 0 : managementId);
        }
    }

    void Start(Step which, int id)
    {
        // Only the ending clears the shared slots when it is disposed of; In and Loop leave theirs
        // for what follows.
        if (controller?.PlayTimeline(ids[(int)which], id, loopPlay: which == Step.Loop, keepsSlots: which != Step.Out,
            ManagementSlotController) is { } player)
        {
            // In time for its keys, which happen only in the player's Update. Later changes to
            // these properties don't reach a timeline that already plays.
            player.ExternalPosition = ExternalPosition;
            player.ExternalRotation = ExternalRotation;
            player.ActionStage = ActionStage;
        }
    }
}
