using GwSystem.GwTool;

namespace Qov;

/// <summary>Whose timeline it is: everybody's, or the character's own.</summary>
public enum TimelineDataType { Resident, Character }

/// <summary>Timelines are called "tl_res_03", or "tl_4000_03" if they are a character's own.</summary>
public abstract partial class NamedTimelineAction : InstantAction
{
    [Authored] public TimelineDataType dataType = TimelineDataType.Resident;

    public int IdOf(int number)
    {
        string? owner = dataType == TimelineDataType.Resident ? "res" : Fighter?.PersonalId;
        return number < 0 || owner is null ? GameConst.InvalidFrameEventId : HashString.Hash($"tl_{owner}_{number:00}");
    }
}

/// <summary>Plays a timeline once. It goes on when the state is over.</summary>
public sealed partial class DoPlayTimeline : NamedTimelineAction
{
    [Authored] public int timelineNumber;
}

/// <summary>One that begins, goes on as long as the set does, and ends. Without a number that part is left out.</summary>
public sealed partial class DoPlaySequentialTimeline : NamedTimelineAction
{
    public enum ActionType { Play, Stop }

    [Authored] public ActionType actionType = ActionType.Play;
    [Authored] public int timelineNumberIn = -1, timelineNumberLoop = -1, timelineNumberOut = -1;
}
