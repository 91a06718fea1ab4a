namespace GwSystem.GwSound;

/// <summary>The number of one live player; 0 for none. Numbers are never used again in a run.</summary>
public readonly record struct SoundPlayerInfo(int id)
{
    static int createId;

    public bool Valid => id != 0;

    public static SoundPlayerInfo Create() => new(++createId);
    public static SoundPlayerInfo GetInvalidInfo() => default;
}
