using static Qov.SoundCueSheet;

namespace Qov;

/// <summary>The sounds of a toggle.</summary>
public partial class ToggleGameEvent : Component
{
    [Authored(Optional = true)] public Toggle? toggle;
    [Authored] public sysresi OnSoundCue = sysresi.NOTUSE, OffSoundCue = sysresi.NOTUSE;

    protected override void OnFirstFrame()
    {
        toggle ??= Get<Toggle>();
        toggle?.Changed += Play;
    }

    protected override void OnDestroyed()
    {
        if (toggle.Exists())
            toggle.Changed -= Play;
    }

    void Play(bool on) => GameSoundUtil.PlayResidentSE(on ? OnSoundCue : OffSoundCue);
}
