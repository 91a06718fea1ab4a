using GwSystem.GwSound;

namespace Qov;

/// <summary>How many sounds play at once, as set in the scene "Manager".</summary>
public sealed class SoundManagerSettings
{
    public int soundPlayerMaxNum = 32;
    public SoundPlayerManager.NotEnoughMode soundPlayerNotEnoughMode = SoundPlayerManager.NotEnoughMode.Increase;

    public void Apply() => SoundPlayerManager.Instance.InitPlayer(soundPlayerMaxNum, soundPlayerNotEnoughMode);
}
