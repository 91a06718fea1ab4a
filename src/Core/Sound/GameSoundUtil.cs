using GwSystem.GwSound;

namespace Qov;

/// <summary>The game's sounds in one line each: music, the interface, battles, and what statues do and say.</summary>
public static partial class GameSoundUtil
{
    /// <summary>The cue that means no sound.</summary>
    public const int InvalidCueId = -1;

    public static readonly HashString RESIDENT_SE_STR = HashString.Create("resident_se");
    public static readonly HashString BGM_STR = HashString.Create("bgm");
    public static readonly HashString BATTLE_SE_STR = HashString.Create("battle_se");
    public static readonly HashString STATUE_ACTION_SE_STR = HashString.Create("statue_action_se");
    public static readonly HashString STATUE_VOICE_STR = HashString.Create("statue_voice");

    static CueSheetInfo residentSoundCueSheetInfo, bgmSoundCueSheetInfo, battleSoundCueSheetInfo;
    static SoundPlayerInfo bgmPlayerInfo;

    /// <summary>Without the root component nothing is set up: then everything is silent.</summary>
    static SoundPlayerManager Players => SoundPlayerManager.CreateInstance();

    // Music: there is one player for it

    /// <summary>What was asked for last: it may not be there yet.</summary>
    static int wishedMusic;

    /// <summary>
    /// Changes the music. The cue that plays already goes on; so does any music at <see cref="InvalidCueId"/>. 0 is silence.
    /// </summary>
    public static SoundPlayerInfo PlayBGM(int cueId)
    {
        if (cueId == InvalidCueId)
            return SoundPlayerInfo.GetInvalidInfo();
        wishedMusic = cueId;
        if (!Players.GetPlayer(bgmPlayerInfo).Valid)
            bgmPlayerInfo = Players.CreateSoundPlayerInfo(bgmSoundCueSheetInfo, false);
        if (cueId == 0)
            StopBGM();
        else
            Players.Play(bgmPlayerInfo, cueId, null, -1, false, BGM_STR);
        return bgmPlayerInfo;
    }

    public static void StopBGM() => Players.Stop(bgmPlayerInfo, false);

    public static void StopWithoutReleaseTime() => Players.StopWithoutReleaseTime(bgmPlayerInfo, false);

    public static void FadeStopBGM(float seconds) => Players.FadeStop(bgmPlayerInfo, seconds, false);

    // Effects and voices

    /// <summary>Before the first download most of these cues are still missing: they are silent.</summary>
    public static SoundPlayerInfo PlayResidentSE(SoundCueSheet.sysresi cue, bool autoDispose = true) =>
        residentSoundCueSheetInfo == bgmSoundCueSheetInfo && Players.GetAcb(residentSoundCueSheetInfo)?.Find((int)cue) is null
            ? SoundPlayerInfo.GetInvalidInfo()
            : PlaySound(residentSoundCueSheetInfo, (int)cue, autoDispose, RESIDENT_SE_STR);

    /// <summary>By the cue's name, as animators have it.</summary>
    public static SoundPlayerInfo PlayResidentSE(string cueName)
    {
        if (FindResidentCue(cueName) is { } cue)
            return PlayResidentSE(cue);
        Log.Missing("cue", cueName);
        return SoundPlayerInfo.GetInvalidInfo();
    }

    /// <summary>"WinOpen" and "WIN_OPEN" are the same.</summary>
    public static SoundCueSheet.sysresi? FindResidentCue(string name)
    {
        foreach (var cue in Enum.GetValues<SoundCueSheet.sysresi>())
            if (cue.ToString().Replace("_", "").Equals(name.Replace("_", ""), StringComparison.OrdinalIgnoreCase))
                return cue;
        return null;
    }

    public static void StopResidentSE() => Players.Stop(residentSoundCueSheetInfo, true);

    public static SoundPlayerInfo PlayBattleSE(SoundCueSheet.battle cue, bool autoDispose = true) =>
        PlaySound(battleSoundCueSheetInfo, (int)cue, autoDispose, BATTLE_SE_STR);

    public static SoundPlayerInfo PlayStatueActionSE(StatueCueSheetKey key, int cueId, bool autoDispose = true) =>
        statueSoundCheSheetInfo.TryGetValue(key, out var sheets)
            ? PlaySound(sheets.actionCueSheetInfo, cueId, autoDispose, STATUE_ACTION_SE_STR)
            : SoundPlayerInfo.GetInvalidInfo();

    public static SoundPlayerInfo PlayStatueVoice(StatueCueSheetKey key, int cueId, bool autoDispose = true) =>
        statueSoundCheSheetInfo.TryGetValue(key, out var sheets)
            ? PlaySound(sheets.voiceCueSheetInfo, cueId, autoDispose, STATUE_VOICE_STR)
            : SoundPlayerInfo.GetInvalidInfo();

    /// <summary>Cue 0 stands for no sound in every sheet.</summary>
    public static SoundPlayerInfo PlaySound(CueSheetInfo cueSheetInfo, int cueId, bool autoDispose, HashString userInfo) =>
        cueId is InvalidCueId or 0 ? SoundPlayerInfo.GetInvalidInfo() : Players.Play(cueSheetInfo, cueId, autoDispose, userInfo);

    public static void Stop(SoundPlayerInfo info) => Players.Stop(info, true);

    /// <summary>Fades out what statues do and say; music, interface and battle go on.</summary>
    public static void FadeStopAllOnLoading(float seconds, bool onlyAutoDispose) =>
        Players.FadeStopAll(seconds, onlyAutoDispose, STATUE_ACTION_SE_STR, STATUE_VOICE_STR);

    // The player's switches

    public static void UpdateSaveDataVolume()
    {
        foreach (var category in Enum.GetValues<SaveDataSystem.SoundCategory>())
            Players.SetVolume(category.ToString(), WishedVolume(category));
    }

    /// <summary>The first film runs before the sounds are there that bring the categories with them.</summary>
    public static float GetVolume(SaveDataSystem.SoundCategory category) =>
        ownPack is { IsDone: false } ? WishedVolume(category) : Players.GetVolume(category.ToString());

    static float WishedVolume(SaveDataSystem.SoundCategory category) =>
        SaveDataManager.Instance.systemSettings.SoundSetting[(int)category] ? 1 : 0;
}
