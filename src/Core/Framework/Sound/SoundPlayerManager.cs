namespace GwSystem.GwSound;

public class SoundPlayerManager : HostedSingleton<SoundPlayerManager>;
