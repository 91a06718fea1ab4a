namespace Qov;

/// <summary>The game's sounds in one line each.</summary>
public static class GameSoundUtil
{
    /// <summary>The cue that means no sound.</summary>
    public const int InvalidCueId = -1;

    /// <summary>Changes the music; the cue that plays already goes on.</summary>
    public static void PlayBGM(int cueId) { }

    /// <summary>Sets the volumes to the player's switches.</summary>
    public static void UpdateSaveDataVolume() { }

    public static void PlayResidentSE(SoundCueSheet.sysresi cue, bool autoDispose = true) { }

    /// <summary>Fades out what statues sing and say; music and the interface go on.</summary>
    public static void FadeStopAllOnLoading(float seconds, bool onlyAutoDispose) { }
}
