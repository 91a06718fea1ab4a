/*
 * Maps handles to players, each on a source borrowed from an object pool. InitPlayer must make the
 * pool first; CreateSoundPlayerInfo then borrows a source, and Play starts a cue on it if the
 * player's sheet is in cueSheetTable. OnFrame moves fades on and clears out players that lost
 * their source, or that fell silent with autoDispose set. A player leaves the table through
 * Remove, which gives its source back and keeps the player object in spare, or through Returned,
 * when the pool takes the source away.
 */
using System.Numerics;
using Qov;

namespace GwSystem.GwSound;

/// <summary>
/// All sound players of the game, on a pool of sound sources, and the cue sheets that they play from. A player is known by
/// its handle; whatever is asked of one that is gone does nothing.
/// </summary>
public partial class SoundPlayerManager : HostedSingleton<SoundPlayerManager>
{
    /// <summary>What happens when all players are in use.</summary>
    public enum NotEnoughMode { NotPlay, Increase, ReleaseMostOld }

    /// <summary>
    /// The answer of Find for a handle that is not in the table. It has no source, so Valid is
    /// false and its Play, Pause and Resume do nothing.
    /// </summary>
    static readonly SoundPlayer nobody = new();

    /// <summary>They have ended, and play again: a fight makes many sounds.</summary>
    readonly Stack<SoundPlayer> spare = [];

    readonly Dictionary<CueSheetInfo, CueSheet> cueSheetTable = [];
    readonly ListDictionary<SoundPlayerInfo, SoundPlayer> playerTable = new();
    /// <summary>
    /// Handles to end in this frame, empty again afterwards. As a field it keeps its memory from
    /// frame to frame.
    /// </summary>
    readonly List<SoundPlayerInfo> removeAutoDisposePlayerList = [];
    /// <summary>
    /// Null before InitPlayer and after Destroy; no player can be created then.
    /// </summary>
    ObjectPoolManager<SceneObject>? playerPool;

    public override void Init()
    {
        base.Init();
        Animator.PlaySound = static (_, cueName) => GameSoundUtil.PlayResidentSE(cueName);
    }

    public override void Destroy()
    {
        playerPool?.Close();
        playerPool = null;
        base.Destroy();
    }

    public override void OnFrame() => UpdateAutoDispose();

    /// <summary>Makes the players. Until then every play fails.</summary>
    public void InitPlayer(int playerMaxNum, NotEnoughMode notEnoughMode)
    {
        playerPool = new ObjectPoolManager<SceneObject>();
        int number = 0;
        playerPool.Init(playerMaxNum, notEnoughMode switch
        {
            NotEnoughMode.Increase => GwFrameWork.NotEnoughMode.AutoIncreate,
            NotEnoughMode.ReleaseMostOld => GwFrameWork.NotEnoughMode.UseMostOldObject,
            _ => GwFrameWork.NotEnoughMode.None,
        }, () => new SceneObject($"player_{number++}", HostObject), onCreate: static item =>
        {
            item.Add<SoundSource>();
            item.Active = false;
        }, onBorrow: static item => item.Active = true, onReturn: Returned);
        // These capacities only reserve memory and set no limit: in Increase mode the pool may
        // grow past playerMaxNum.
        playerTable.EnsureCapacity(playerMaxNum * 2);
        removeAutoDisposePlayerList.EnsureCapacity(playerMaxNum);
        spare.EnsureCapacity(playerMaxNum * 2);
    }

    /// <summary>Before a fight: so many sounds can begin without more memory.</summary>
    public void Prepare(int sounds)
    {
        // Without a pool the comparison is null < sounds, which is false, so the loop is skipped.
        while (playerPool?.GetUnusedObjectNum() < sounds)
            playerPool.CreateNewObject();
        while (spare.Count < sounds)
            spare.Push(new SoundPlayer(HostObject));
        playerTable.EnsureCapacity(sounds * 2);
        removeAutoDisposePlayerList.EnsureCapacity(sounds * 2);
        spare.EnsureCapacity(sounds * 2);
        Sounds.GetReady();
    }

    // Players

    public SoundPlayerInfo CreateSoundPlayerInfo(CueSheetInfo cueSheetInfo, bool autoDispose)
    {
        // Fails if there is no pool yet or the pool has nothing to lend. With ReleaseMostOld,
        // borrowing may take the source of a live player, which Returned then clears away.
        if (playerPool?.BorrowObject()?.Get<SoundSource>() is not { } source)
            return SoundPlayerInfo.GetInvalidInfo();
        source.Volume = 1;
        var info = SoundPlayerInfo.Create();
        // A used player still holds its old values until Begin overwrites them.
        var player = spare.TryPop(out var used) ? used : new SoundPlayer(HostObject);
        player.Begin(cueSheetInfo, source, autoDispose);
        playerTable.Add(info, player);
        return info;
    }

    /// <summary>
    /// Gives the shared nobody for a handle that is gone, so check Valid before changing any field
    /// of the result.
    /// </summary>
    public SoundPlayer GetPlayer(SoundPlayerInfo info) => Find(info);

    /// <summary>Plays a cue on a new player.</summary>
    public SoundPlayerInfo Play(CueSheetInfo cueSheetInfo, int cueId, bool autoDispose, HashString userInfo)
    {
        // Checked before a player is made, so that an unknown sheet takes no source from the pool.
        if (!cueSheetTable.ContainsKey(cueSheetInfo))
            return SoundPlayerInfo.GetInvalidInfo();
        var info = CreateSoundPlayerInfo(cueSheetInfo, autoDispose);
        // If no player could be had, info is invalid; this call then finds nobody and does
        // nothing.
        Play(info, cueId, cueSheetInfo.category, cueSheetInfo.voiceLimitGroup, autoDispose, userInfo);
        return info;
    }

    /// <summary>The cue that the player is on already goes on as it is, even while it fades.</summary>
    public void Play(SoundPlayerInfo info, int cueId, string? category, int voiceLimitGroup, bool autoDispose, HashString userInfo)
    {
        var player = Find(info);
        if (!player.Valid)
            return;
        // Taken over even if the cue is the same and nothing is started.
        player.autoDispose = autoDispose;
        // While cue 5 is on, asking for 5 changes nothing. After Stop playCueId is 0, so 5 starts
        // again. The sheet is the one given at creation.
        if (cueId != player.playCueId && cueSheetTable.TryGetValue(player.cueSheetInfo, out var cueSheet))
            player.Play(cueSheet, cueId, category, voiceLimitGroup, userInfo);
    }

    /// <param name="remove">Gives the player up; else it keeps its place and can play again.</param>
    public bool Stop(SoundPlayerInfo info, bool remove)
    {
        // Looks in the table itself rather than testing Valid: a player whose source has died must
        // still be found here to be removed.
        if (!playerTable.TryGetValue(info, out var player))
            return false;
        player.Stop();
        if (remove)
            Remove(info, player);
        return true;
    }

    public void Stop(CueSheetInfo cueSheetInfo, bool remove)
    {
        // Runs backwards because Stop may take out the entry at i, which leaves the lower indexes
        // as they were.
        for (int i = playerTable.Count - 1; i >= 0; i--)
            if (playerTable.valueList[i].cueSheetInfo == cueSheetInfo)
                Stop(playerTable.keyList[i], remove);
    }

    public void StopAll()
    {
        while (playerTable.Count > 0)
            Stop(playerTable.keyList[^1], true);
    }

    /// <summary>Cuts the sound off. The player still counts as playing its cue.</summary>
    public void StopWithoutReleaseTime(SoundPlayerInfo info, bool remove)
    {
        var player = Find(info);
        if (!player.Valid)
            return;
        player.player!.StopNow();
        if (remove)
            Remove(info, player);
    }

    public void FadeStop(SoundPlayerInfo info, float seconds, bool remove)
    {
        // Only marks the fade; UpdateAutoDispose lowers the volume frame by frame. With remove
        // set, the player gets autoDispose when the fade ends and is then cleared out.
        if (playerTable.TryGetValue(info, out var player))
            player.FadeOut(seconds, remove);
    }

    /// <param name="userInfoList">Only players of these kinds; empty for all.</param>
    public void FadeStopAll(float seconds, bool onlyAutoDispose, params ReadOnlySpan<HashString> userInfoList)
    {
        foreach (var player in playerTable.valueList)
            if ((player.autoDispose || !onlyAutoDispose) && (userInfoList.IsEmpty || userInfoList.Contains(player.userInfo)))
                player.FadeOut(seconds, player.autoDispose);
    }

    public void Pause(SoundPlayerInfo info) => Find(info).Pause();
    public void Resume(SoundPlayerInfo info) => Find(info).Resume();

    public bool IsPlaying(SoundPlayerInfo info) => Find(info) is { Valid: true, player.IsPlaying: true };

    /// <summary>Ends a fade too.</summary>
    public void SetVolume(SoundPlayerInfo info, float volume)
    {
        var player = Find(info);
        if (!player.Valid)
            return;
        player.player!.Volume = volume;
        // Otherwise the next frame of a fade would overwrite the volume.
        player.fadeState = SoundPlayer.FadeState.NoFade;
    }

    public float GetVolume(SoundPlayerInfo info) => Find(info) is { Valid: true } player ? player.player!.Volume : 0;

    // Places

    public void Add3DListener(SceneObject camera) => camera.Need<SoundListener>();

    /// <summary>
    /// Call this after Play: starting a cue, like stopping, puts the source back under the host
    /// object at its origin. The same goes for the positions and rotations below.
    /// </summary>
    public void SetParentTransform(SoundPlayerInfo info, SceneObject parent) => Place(info)?.SetParent(parent);

    public void SetPosition(SoundPlayerInfo info, Vector3 position)
    {
        if (Place(info) is { } place)
            place.Position = position;
    }

    public void SetLocalPosition(SoundPlayerInfo info, Vector3 position)
    {
        if (Place(info) is { } place)
            place.LocalPosition = position;
    }

    /// <param name="angles">Degrees about x, y and z.</param>
    public void SetRotation(SoundPlayerInfo info, Vector3 angles)
    {
        if (Place(info) is { } place)
            place.Rotation = Space.Rotation(angles);
    }

    public void SetLocalRotation(SoundPlayerInfo info, Vector3 angles)
    {
        if (Place(info) is { } place)
            place.LocalAngles = angles;
    }

    SoundPlayer Find(SoundPlayerInfo info) => playerTable.TryGetValue(info, out var player) ? player : nobody;

    SceneObject? Place(SoundPlayerInfo info) => Find(info) is { Valid: true } player ? player.player!.Object : null;

    void Remove(SoundPlayerInfo info, SoundPlayer player)
    {
        // Out of the table first: giving the object back calls Returned, which would otherwise
        // find this player and stop and remove it a second time.
        playerTable.Remove(info);
        if (player.Valid)
            playerPool?.ReturnObject(player.player!.Object);
        player.player = null;
        spare.Push(player);
    }

    /// <summary>The pool may have taken it from a player that still sounds.</summary>
    void Returned(SceneObject item)
    {
        // After Remove no entry matches. If the pool took the source from a live player, its entry
        // must go, or the old handle would steer the next player's sound.
        for (int i = playerTable.Count - 1; i >= 0; i--)
            if (playerTable.valueList[i] is { Valid: true } player && player.player!.Object == item)
            {
                player.Stop();
                playerTable.RemoveIndex(i);
            }
        item.Active = false;
    }

    void UpdateAutoDispose()
    {
        for (int i = 0; i < playerTable.Count; i++)
        {
            var player = playerTable.valueList[i];
            // Fading comes before the check below, because a fade that ends now may set
            // autoDispose.
            if (player.Valid)
                player.Fade(Clock.Delta);
            // A player without a source goes even if autoDispose is false, since it can't play
            // again.
            if (!player.Valid || (player.autoDispose && !player.player!.IsPlaying))
                removeAutoDisposePlayerList.Add(playerTable.keyList[i]);
        }
        // Done after the loop, because Stop removes entries from the table that the loop walks
        // through.
        foreach (var info in removeAutoDisposePlayerList)
            Stop(info, true);
        removeAutoDisposePlayerList.Clear();
    }
}
