/*
 * Starts, moves and stops the sounds that frame event keys ask for. SoundPlay.Happen picks the
 * owner, plays the cue, and lets Place put the sound at its first position and return the recipe
 * for later ones. A sound that must end with its slot or keep moving goes into a
 * ManagementSlotSound; the others are left to play by themselves. The slot then uses that recipe
 * in OnFrame to move the sound after its owner, and later keys reach it by the hash of their
 * manageId.
 */
using GwSystem.GwObject;
using GwSystem.GwSound;
using GwSystem.GwTool;
using static Qov.EffectPoseCalculator;

namespace Qov;

/// <summary>A sound that follows its owner, and ends with him if it hangs on him.</summary>
sealed class ManagementSlotSound : ManagementSlot
{
    BaseObject? owner;
    CalcData pose;
    bool hangsOnOwner;

    /// <summary>It ends with its slot; others play to their end.</summary>
    public bool EndsWithSlot { get; set; }

    public SoundPlayerInfo Sound { get; private set; }

    public override bool ServesAgain => true;
    /// <summary>
    /// Only the owner is dropped; Sound, pose and the flags keep their old values until Happen sets
    /// EndsWithSlot and calls Follow again.
    /// </summary>
    public override void Forget() => owner = null;

    /// <summary>
    /// Also serves an Update key, which passes the slot's own Sound back in, so the sound plays on
    /// and only its owner and recipe change.
    /// </summary>
    public void Follow(SoundPlayerInfo sound, BaseObject? whose, in CalcData recipe, bool hangs)
    {
        Sound = sound;
        owner = whose;
        pose = recipe;
        hangsOnOwner = hangs;
    }

    /// <summary>
    /// Returns true once the sound no longer plays, which tells that the slot is finished. A sound
    /// that hangs on its owner is stopped when he is gone, even if EndsWithSlot is false. The
    /// comparison relies on the order of TransformType: only values after PositionAndRotation are
    /// calculated anew each frame, and if Calc fails the sound stays where it was.
    /// </summary>
    public override bool OnFrame()
    {
        if (hangsOnOwner && (!owner.Exists() || FrameEventRules.Of(owner).IsGone(owner)))
            SoundPlayerManager.Instance.Stop(Sound, true);
        else if (pose.transformType > TransformType.PositionAndRotation
            && Calc(out var position, out _, owner, (owner as IBoneOwner)?.BoneTable, pose))
            SoundPlayerManager.Instance.SetPosition(Sound, position);
        return !SoundPlayerManager.Instance.IsPlaying(Sound);
    }

    public override void Stop()
    {
        if (EndsWithSlot)
            SoundPlayerManager.Instance.Stop(Sound, true);
    }

    public override void OnEnabled() => PauseOutside(false);
    public override void OnDisabled() => PauseOutside(true);

    /// <summary>
    /// Enabling and disabling the slot touches the sound only where the owner's rules ask for
    /// silence outside; elsewhere it plays on.
    /// </summary>
    void PauseOutside(bool pause)
    {
        if (FrameEventRules.Of(owner).IsSilentOutside)
            SetPause(pause);
    }

    public override void SetPause(bool pause)
    {
        // A sound that plays to its end ignores pauses too, whether they come from outside or
        // through PauseOutside.
        if (!EndsWithSlot)
            return;
        if (pause)
            SoundPlayerManager.Instance.Pause(Sound);
        else
            SoundPlayerManager.Instance.Resume(Sound);
    }
}

/// <summary>Sounds of battles, of a statue's moves, and its voice, from where they belong.</summary>
static class SoundPlay
{
    public static void Happen(FrameEventPlayer player, FrameEventKeySUNDData key)
    {
        // An id of 0 counts as unnamed: the sound is played with autoDispose, and Stop and Update
        // do nothing because no slot could be found by it.
        int id = HashString.Hash(key.manageId);
        var owner = key.playFromParentModel ? PartnerOf(player.OwnerObject) : player.OwnerObject;
        switch (key.action)
        {
            // The guard itself starts the sound, so Play runs exactly once here, and a sound that
            // isn't valid gets neither a place nor a slot.
            case SoundAction.Play when Play(owner, key, autoDispose: id == 0) is { Valid: true } sound:
                var recipe = Place(player, owner, key, sound, out bool hangs);
                // Whoever skips the scene of a special skill hears no more of it.
                bool endsWithSlot = id != 0 || (player is MotionFrameEventPlayer && player.IsOfActor);
                // Nothing is left to manage: it needn't be stopped with a slot and Place has
                // already put it where it stays.
                if (!endsWithSlot && recipe.transformType == TransformType.None)
                    break;
                var slot = player.ManagementSlotController.Add<ManagementSlotSound>(id);
                slot.EndsWithSlot = endsWithSlot;
                slot.Follow(sound, owner, recipe, hangs);
                break;
            case SoundAction.Stop when id != 0:
                player.ManagementSlotController.Stop<ManagementSlotSound>(id);
                break;
            // EndsWithSlot is left as the Play key set it; the sound is placed again at once and
            // then follows the new recipe.
            case SoundAction.Update when id != 0
                && player.ManagementSlotController.SearchGetSlot<ManagementSlotSound>(id) is { } held:
                held.Follow(held.Sound, owner, Place(player, owner, key, held.Sound, out hangs), hangs);
                break;
        }
    }

    /// <summary>Two who fight as one: the second one's sounds may come from the first.</summary>
    static BaseObject? PartnerOf(BaseObject? owner) =>
        FighterOf(owner) is { IsBesideAnother: true, Partner.Figure: { } partner } ? partner : owner;

    static IFighter? FighterOf(BaseObject? owner) => (owner as IFigure)?.Fighter;

    /// <summary>
    /// The type decides which sheet CueId is looked up in, so the same number means different cues.
    /// The owner matters only for ActionSE and Voice.
    /// </summary>
    static SoundPlayerInfo Play(BaseObject? owner, FrameEventKeySUNDData key, bool autoDispose) => key.SoundPlayType switch
    {
        SOUND_PLAY_TYPE.ResidentSE => GameSoundUtil.PlayResidentSE((SoundCueSheet.sysresi)key.CueId, autoDispose),
        SOUND_PLAY_TYPE.BattleResidentSE => GameSoundUtil.PlayBattleSE((SoundCueSheet.battle)key.CueId, autoDispose),
        SOUND_PLAY_TYPE.ActionSE => GameSoundUtil.PlayStatueActionSE(VoiceOf(owner, key), key.CueId, autoDispose),
        SOUND_PLAY_TYPE.Voice => GameSoundUtil.PlayStatueVoice(VoiceOf(owner, key), key.CueId, autoDispose),
        _ => default,
    };

    /// <summary>His own, unless the key names somebody else.</summary>
    static StatueCueSheetKey VoiceOf(BaseObject? owner, FrameEventKeySUNDData key)
    {
        // With a fighter whose id is 7, a key with 0 or 7 takes his own voice, while 12 builds a
        // key for 12. Without a fighter, 0 becomes -1.
        if (FighterOf(owner) is { } fighter && (key.PersonalSituationID <= 0 || key.PersonalSituationID == fighter.PersonalIdValue))
            return fighter.Voice;
        return new(key.PersonalSituationID > 0 ? key.PersonalSituationID : -1, SoundVoiceLimitGroup.VLG_PROGRESS_CHARA);
    }

    /// <summary>Puts it where it belongs now, and answers where it belongs later.</summary>
    static CalcData Place(FrameEventPlayer player, BaseObject? owner, FrameEventKeySUNDData key, SoundPlayerInfo sound, out bool hangs)
    {
        var (sounds, bones) = (SoundPlayerManager.Instance, (owner as IBoneOwner)?.BoneTable);
        // The recipe starts with transformBegin, for the first position only; its type is replaced
        // before it is returned.
        var recipe = new CalcData
        {
            positionRefBone = key.positionRefBone,
            rotationRefBone = key.rotationRefBone,
            transformType = key.transformBegin,
            positionCalcCoord = key.calcCoordPosition,
            rotationCalcCoord = key.calcCoordRotate,
            localPosition = key.position,
            localRotation = Space.Rotation(key.rotation),
            externalPosition = player.ExternalPosition,
            externalRotation = player.ExternalRotation,
        };
        // An unnamed key's bind is exchanged before the test for a parent, so the exchanged type
        // decides both the parenting and the later following.
        var bind = key.manageId == "" ? ExchangeNoParentTransformType(key.transformBind) : key.transformBind;
        var parent = key.positionRefBone == CharacterBoneList.Bone.NULL ? owner?.Object : bones?.GetBoneTransform(key.positionRefBone);
        if (key.ScreenMode)
            parent = CameraManagerProxy.CurrentManager?.GetScreenCameraComponent()?.Object;
        else if (!IsAttachParentTransformType(bind))
            parent = null;
        // A sound on the screen's camera has a parent but doesn't hang on the owner, so his end
        // doesn't stop it.
        hangs = parent is not null && !key.ScreenMode;
        if (parent is not null)
        {
            // With a parent, the key's position is local to it and Calc isn't needed. Without one,
            // even where a bone or camera was wanted but not found, the place is calculated in the
            // world, or taken from the player if there is no owner.
            sounds.SetParentTransform(sound, parent);
            sounds.SetLocalPosition(sound, key.position);
        }
        else if (owner is null)
            sounds.SetPosition(sound, player.ExternalPosition);
        else if (Calc(out var position, out _, owner, bones, recipe))
            sounds.SetPosition(sound, position);
        // Screen sounds get None, so OnFrame never moves them away from the camera.
        recipe.transformType = key.ScreenMode ? TransformType.None : bind;
        return recipe;
    }
}
