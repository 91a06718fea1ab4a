using System.Numerics;

namespace Qov;

public partial class CommonUIManager
{
    const int controllFrameEventId = 1;

    ITimelineFrameEventController? timelineFrameEventController;

    /// <summary>Adds the player of timelines to this manager's object. Without one, an effect is over at once.</summary>
    public static Func<SceneObject, ITimelineFrameEventController>? Timelines { get; set; }

    /// <summary>One effect at a time plays over the screen, such as a wipe.</summary>
    public bool IsFrameEventRunning => timelineFrameEventController?.IsFrameEventPlayFinished(controllFrameEventId) == false;

    public void StartFrameEvent(string frameEventName, bool loopPlay, bool notPlayerDisposeOnPlayFinish, Vector3 startPosition = default)
    {
        StopFrameEvent();
        timelineFrameEventController?.PlayTimeline(HashString.Hash(frameEventName), controllFrameEventId, loopPlay,
            notPlayerDisposeOnPlayFinish, startPosition);
    }

    public void StopFrameEvent() => timelineFrameEventController?.StopTimeline(controllFrameEventId);

    protected override void SetComponent(SceneObject parentObj) => timelineFrameEventController = Timelines?.Invoke(parentObj);
}
