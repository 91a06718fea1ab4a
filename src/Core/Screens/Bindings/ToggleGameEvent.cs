using static Qov.SoundCueSheet;

namespace Qov;

/// <summary>The sounds of a toggle under the player's finger. A screen that sets its toggles itself makes no noise.</summary>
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

    void Play(bool on)
    {
        if (Input.Touches.Count > 0)
            GameSoundUtil.PlayResidentSE(on ? OnSoundCue : OffSoundCue);
    }
}
