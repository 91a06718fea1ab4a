namespace GwSystem.GwSound;

public class SoundPlayerManager : HostedSingleton<SoundPlayerManager>
{
    /// <summary>No sound pack is still being bound.</summary>
    public bool IsBindDone => true;
}
