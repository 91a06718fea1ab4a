namespace Qov;

public class EventDataManager : BaseSingleton<EventDataManager>
{
    /// <summary>The event that the player looks at.</summary>
    public EventInfo? eventInfo { get; set; }

    public string eventBannerName { get; set; } = "";

    /// <summary>The event's home opens the stages of the chosen chapter at once.</summary>
    public bool openStageListOnTransitionEventHome { get; set; }
}
