/*
 * Turns the labels of stories into cue numbers, starts the sounds through GameSoundUtil and keeps
 * the players it gets back, so that a later command can stop or fade them. Music has one player
 * and at most one fader; effects and voices each have a dictionary from label to the players
 * started under it. Update belongs in each frame: it moves the fade on and gives up players whose
 * sound has ended.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using GwSystem.GwSound;

namespace Qov;

/// <summary>
/// Plays what stories ask for by label: music by its cue number, "sysresi_11" and "battle_50", "action_4000_12" for what a statue does,
/// "4000_251" for what it says. Volumes go from 0, which stops, to 100.
/// </summary>
public sealed partial class GameScriptSound
{
    /// <summary>
    /// One label may hold several players, because starting it again adds to its list instead of
    /// replacing what still sounds.
    /// </summary>
    readonly ListDictionary<string, List<SoundPlayerInfo>> sePlayerInfoDict = new(), voicePlayerInfoDict = new();
    SoundPlayerInfo bgmPlayerInfo;
    /// <summary>
    /// Null while no fade runs.
    /// </summary>
    VolumeFader? volumeFader;

    /// <summary>The music that fades. A screen may have put its own on the player since.</summary>
    int fadingCueId;

    /// <summary>
    /// ECMAScript limits \d to the digits 0 to 9, and \z refuses a line break at the end, which $
    /// would let through.
    /// </summary>
    [GeneratedRegex(@"^(sysresi|battle)_(\d+)\z", RegexOptions.ECMAScript)]
    private static partial Regex reSeArg1Id { get; }

    [GeneratedRegex(@"^(action)_(\d{4})_(\d+)\z", RegexOptions.ECMAScript)]
    private static partial Regex reSeArg2Id { get; }

    [GeneratedRegex(@"^(\d{4})_(\d+)\z", RegexOptions.ECMAScript)]
    private static partial Regex reVoiceId { get; }

    static SoundPlayerManager Players => SoundPlayerManager.Instance;

    /// <summary>Anything outside 0 to 100 is full volume.</summary>
    public static float ConvertVolume(int volume) => volume is >= 0 and <= 100 ? volume / 100f : 1;

    /// <summary>The music stays when the story ends.</summary>
    public void PlayBGM(string label, int volume, float fadeTime)
    {
        float loudness = ConvertVolume(volume);
        // Only a volume of exactly 0 gets here, since -5 or 120 converts to 1. The label plays no
        // part: what fades or stops is the current music.
        if (loudness == 0)
        {
            if (fadeTime > 0)
                Fade(fadeTime, Players.GetVolume(bgmPlayerInfo), 0);
            else
            {
                GameSoundUtil.StopBGM();
                volumeFader = null;
            }
            return;
        }
        // A label that is no whole number asks for cue 0.
        bgmPlayerInfo = GameSoundUtil.PlayBGM(int.TryParse(label, CultureInfo.InvariantCulture, out int cue) ? cue : 0);
        if (!bgmPlayerInfo.Valid)
            return;
        volumeFader = null;
        if (fadeTime > 0)
            Fade(fadeTime, 0, loudness);
        // A fade in has to begin silent here, because the fader first touches the volume in the
        // next Update.
        Players.SetVolume(bgmPlayerInfo, fadeTime > 0 ? 0 : loudness);
        PutAtCamera(bgmPlayerInfo);
    }

    /// <summary>
    /// Needs bgmPlayerInfo to be set already: it notes the cue on that player, and Update drops the
    /// fade as soon as another cue plays there.
    /// </summary>
    void Fade(float seconds, float begin, float end)
    {
        volumeFader = VolumeFader.Start(seconds, begin, end);
        fadingCueId = Players.GetPlayer(bgmPlayerInfo).playCueId;
    }

    public void PlaySE(string label, int volume)
    {
        if (ConvertVolume(volume) == 0)
            Stop(sePlayerInfoDict, label);
        else
            Keep(sePlayerInfoDict, label, volume, StartSE(label));
    }

    /// <summary>
    /// Tries the two forms in turn: "battle_50" gives battle cue 50, "action_4000_12" gives statue
    /// 4000 and act 12. A label of neither form, or with a number too large for an int, ends as an
    /// invalid player, which Keep ignores. With autoDispose off, the players stay ours until Stop,
    /// StopAll or Forget gives them up.
    /// </summary>
    static SoundPlayerInfo StartSE(string label)
    {
        if (reSeArg1Id.Match(label) is { Success: true } common && Number(common.Groups[2]) is { } cue)
            return common.Groups[1].Value == "battle"
                ? GameSoundUtil.PlayBattleSE((SoundCueSheet.battle)cue, autoDispose: false)
                : GameSoundUtil.PlayResidentSE((SoundCueSheet.sysresi)cue, autoDispose: false);
        if (reSeArg2Id.Match(label) is { Success: true } action && Number(action.Groups[2]) is { } statue
            && Number(action.Groups[3]) is { } act)
            return GameSoundUtil.PlayStatueActionSE(new(statue, SoundVoiceLimitGroup.VLG_PROGRESS_CHARA), act, autoDispose: false);
        return SoundPlayerInfo.GetInvalidInfo();
    }

    public void PlayVoice(string label, int volume)
    {
        // Volume 0 stops each voice kept under this label, before the label is even checked for
        // its form.
        if (ConvertVolume(volume) == 0)
            Stop(voicePlayerInfoDict, label);
        else if (reVoiceId.Match(label) is { Success: true } voice && Number(voice.Groups[1]) is { } statue
            && Number(voice.Groups[2]) is { } cue)
            Keep(voicePlayerInfoDict, label, volume, GameSoundUtil.PlayStatueVoice(new(statue, SoundVoiceLimitGroup.VLG_QUICK_PLAY_VOICE),
                cue));
    }

    public void StopBGM()
    {
        if (bgmPlayerInfo.Valid)
        {
            Players.SetVolume(bgmPlayerInfo, 1);
            Players.Stop(bgmPlayerInfo, false);
        }
        volumeFader = null;
        // Once invalid, the player is left alone by Update until PlayBGM gets a new one.
        bgmPlayerInfo = SoundPlayerInfo.GetInvalidInfo();
    }

    public void StopAllSE() => StopAll(sePlayerInfoDict);

    public void StopAllVoice() => StopAll(voicePlayerInfoDict);

    public void Update()
    {
        if (Players.GetPlayer(bgmPlayerInfo).playCueId != fadingCueId)
            volumeFader = null;
        if (volumeFader is not null && bgmPlayerInfo.Valid)
        {
            // The volume is set before the fader is dropped, so the end value is reached even if a
            // frame overshoots. From 0 to 0.8 in 2 seconds gives 0.4 after 1 second and 0.8 from
            // the end on.
            bool runs = volumeFader.Update();
            Players.SetVolume(bgmPlayerInfo, volumeFader.GetValue());
            if (!runs)
                volumeFader = null;
        }
        Forget(sePlayerInfoDict);
        Forget(voicePlayerInfoDict);
    }

    /// <summary>
    /// The patterns let only digits through, so null means that the number overflows an int.
    /// </summary>
    static int? Number(Group digits) => int.TryParse(digits.ValueSpan, CultureInfo.InvariantCulture, out int number) ? number : null;

    static void Keep(ListDictionary<string, List<SoundPlayerInfo>> sounds, string label, int volume, SoundPlayerInfo player)
    {
        if (!player.Valid)
            return;
        Players.SetVolume(player, ConvertVolume(volume));
        if (!sounds.TryGetValue(label, out var players))
            sounds.Add(label, players = []);
        players.Add(player);
        PutAtCamera(player);
    }

    static void Stop(ListDictionary<string, List<SoundPlayerInfo>> sounds, string label)
    {
        if (!sounds.TryGetValue(label, out var players))
            return;
        players.ForEach(GameSoundUtil.Stop);
        // The label stays with an empty list, which Keep fills again.
        players.Clear();
    }

    static void StopAll(ListDictionary<string, List<SoundPlayerInfo>> sounds)
    {
        foreach (var players in sounds.valueList)
            players.ForEach(GameSoundUtil.Stop);
        sounds.Clear();
    }

    /// <summary>Gives up the players of what has ended.</summary>
    static void Forget(ListDictionary<string, List<SoundPlayerInfo>> sounds)
    {
        for (int label = 0; label < sounds.Count; label++)
        {
            var players = sounds.valueList[label];
            // Runs backwards, so that RemoveAt doesn't shift players that are still to be checked.
            for (int i = players.Count - 1; i >= 0; i--)
                if (!Players.IsPlaying(players[i]))
                {
                    GameSoundUtil.Stop(players[i]);
                    players.RemoveAt(i);
                }
        }
    }

    /// <summary>
    /// Puts the sound where the main camera is at this moment; it doesn't follow later. Without a
    /// camera the position stays unset.
    /// </summary>
    static void PutAtCamera(SoundPlayerInfo player)
    {
        if (Camera.Main is { } camera)
            Players.SetPosition(player, camera.Object.Position);
    }
}
