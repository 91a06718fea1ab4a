/*
 * Starts and ends sounds for a frame event's sound key. Happen hashes the key's manageId; for a
 * play key it lets Play choose the sound by type and, when the id is not 0, keeps it in the
 * player's slot controller as a ManagementSlotSound. A later stop key with the same id ends it
 * through that slot.
 */
using GwSystem.GwSound;
using GwSystem.GwTool;

namespace Qov;

/// <summary>A sound that its owner may have to end.</summary>
sealed class ManagementSlotSound : ManagementSlot
{
    public SoundPlayerInfo Sound { get; set; }

    public override bool OnFrame() => !SoundPlayerManager.Instance.IsPlaying(Sound);
    public override void Stop() => SoundPlayerManager.Instance.Stop(Sound, true);

    public override void SetPause(bool pause)
    {
        if (pause)
            SoundPlayerManager.Instance.Pause(Sound);
        else
            SoundPlayerManager.Instance.Resume(Sound);
    }
}

/// <summary>Sounds of battles, of a statue's moves, and its voice.</summary>
static class SoundPlay
{
    public static void Happen(FrameEventPlayer player, FrameEventKeySUNDData key)
    {
        int id = HashString.Hash(key.manageId);
        if (key.action == SoundAction.Stop && id != 0)
            player.ManagementSlotController.Stop<ManagementSlotSound>(id);
        // Play runs even when the id is 0: such a sound is started with autoDispose and gets no
        // slot, so no stop key can reach it. An invalid sound gets none either.
        if (key.action != SoundAction.Play || Play(player, key, autoDispose: id == 0) is not { Valid: true } sound || id == 0)
            return;
        player.ManagementSlotController.Add<ManagementSlotSound>(id).Sound = sound;
    }

    static SoundPlayerInfo Play(FrameEventPlayer player, FrameEventKeySUNDData key, bool autoDispose)
    {
        // The owner's own key comes first, then its proxy's.
        var voice = (player.OwnerObject as CharacterObject)?.statueCueSheetKey ?? FrameEventHandlers.ProxyOf(player)?.StatueCueSheetKey
            ?? default;
        return key.SoundPlayType switch
        {
            SOUND_PLAY_TYPE.ResidentSE => GameSoundUtil.PlayResidentSE((SoundCueSheet.sysresi)key.CueId, autoDispose),
            SOUND_PLAY_TYPE.BattleResidentSE => GameSoundUtil.PlayBattleSE((SoundCueSheet.battle)key.CueId, autoDispose),
            SOUND_PLAY_TYPE.ActionSE => GameSoundUtil.PlayStatueActionSE(voice, key.CueId, autoDispose),
            SOUND_PLAY_TYPE.Voice => GameSoundUtil.PlayStatueVoice(voice, key.CueId, autoDispose),
            _ => default,
        };
    }
}
