namespace Qov;

public class EventDataManager : BaseSingleton<EventDataManager>
{
    /// <summary>The event that the player looks at.</summary>
    public EventInfo? eventInfo { get; set; }

    /// <summary>The archive of its picture; empty without one.</summary>
    public string eventBannerName => eventInfo is { banner: not "" } ? eventInfo.banner + "_large" : "";

    /// <summary>The event's home opens the stages of the chosen chapter at once.</summary>
    public bool openStageListOnTransitionEventHome { get; set; }
}
