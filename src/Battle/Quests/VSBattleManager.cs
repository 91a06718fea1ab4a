namespace Qov;

public class VSBattleManager : BaseSingleton<VSBattleManager>
{
    readonly Timer feverTimer = new(TimeMode.SystemTime);

    /// <summary>The campaign that the PvP home opens for.</summary>
    public EventListResponse.EventCampaignInfo? pvpEventCampaignInfo { get; set; }

    public void Clear()
    {
        pvpEventCampaignInfo = null;
        feverTimer.Reset();
    }

    /// <summary>Starts the countdown of the fever; an end that has passed makes it 0.</summary>
    public void InitFeverTimeLeftSec(DateTime now, DateTime end, bool extended) => feverTimer.SetTimer(Math.Max(0, (end - now).TotalSeconds));

    public double GetFeverTimeLeftSec() => feverTimer.GetRestTimeSec();
}
