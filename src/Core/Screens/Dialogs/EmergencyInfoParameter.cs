namespace Qov;

/// <summary>The server has a notice for everybody.</summary>
public sealed class EmergencyInfoParameter(EmergencyInfo emergencyInfo) : CommonUIManager.EventParameter(UIEventType.EmergencyInfoUpdate)
{
    public EmergencyInfo emergencyInfo { get; } = emergencyInfo;
}
