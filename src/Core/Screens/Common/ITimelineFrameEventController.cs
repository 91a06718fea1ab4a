using System.Numerics;

namespace Qov;

/// <summary>
/// Plays timelines of effects for the object that it sits on. The layer that has timelines tells <see cref="CommonUIManager"/> how to add
/// one.
/// </summary>
public interface ITimelineFrameEventController
{
    /// <param name="frameEventId">The hash of the timeline's name.</param>
    /// <param name="managementId">Takes the place of what plays under this number.</param>
    /// <param name="notPlayerDisposeOnPlayFinish">What it shows stays when it is over.</param>
    void PlayTimeline(int frameEventId, int managementId, bool loopPlay, bool notPlayerDisposeOnPlayFinish, Vector3 position);

    void StopTimeline(int managementId);

    /// <summary>True also when nothing was played under this number.</summary>
    bool IsFrameEventPlayFinished(int managementId);
}
