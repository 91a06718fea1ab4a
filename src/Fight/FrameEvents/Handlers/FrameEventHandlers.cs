/*
 * Gives each kind of key its common effect on picture, sound, slots or timelines. Happen asks the
 * rules of the player's battle first and falls back on the table here, then tells those who watch.
 * What lasts, such as a blur or an inner timeline, is put into the player's slots under the hash
 * of its manageId, so that a later key can end it. Camera effects go to whichever camera manager
 * is current, and are dropped if there is none.
 */
using GwSystem.GwTool;

namespace Qov;

/// <summary>What happens when the time of a key has come, by its kind. Each battle may do something else instead.</summary>
public static class FrameEventHandlers
{
    /// <summary>
    /// Looked up by the exact type of a key: a class derived from a listed kind needs an entry of
    /// its own.
    /// </summary>
    static readonly Dictionary<Type, Action<FrameEventPlayer, FrameEventKeyData>> handlers = [];

    /// <summary>
    /// Runs before the first use of this class, after the table above has been made.
    /// </summary>
    static FrameEventHandlers()
    {
        On<FrameEventKeyEFCTData>(EffectPlay.Happen);
        On<FrameEventKeySUNDData>(SoundPlay.Happen);
        On<FrameEventKeyTMLNData>(static (player, key) => TimelinePlay.Happen(player, key));
        On<FrameEventKeyGEACData>(static (_, key) =>
            FrameEventManager.Instance.PushGeneralAction(key.GeneralActionName, key.arg1, key.arg2));
        On<FrameEventKeySHKEData>(static (_, key) => Shake(key));
        // Without a camera manager the overlay and the wipe are left out, but the colour
        // correction is still set.
        On<FrameEventKeyIMEFData>(static (_, key) =>
        {
            Cameras?.SetScreenOverlay(key.ScreenOverlayType, key.ScreenOverlayTime);
            if (key.ColorCorrectionType != COLOR_CORRECTION_TYPE.NON)
                BattleColorCorrectionCurveManager.Instance.SetColor(key.ColorCorrectionType);
            Cameras?.SetProTransitions(key.ProTransitionWipeType);
        });
        On<FrameEventKeyBLURData>(static (player, key) =>
        {
            int id = HashString.Hash(key.manageId);
            // The old blur of this name must end before the new one starts: its slot resets the
            // picture's blur and would wipe out one just activated.
            if (id != 0)
                player.ManagementSlotController.Stop<ManagementSlotRadialBlur>(id);
            // Such a key only ends the named blur; without a name it does nothing.
            if (!key.IsRadialBlur)
                return;
            Cameras?.ActivateRadialBlur(key.Distance, key.endBlurSec, key.endDistance);
            player.ManagementSlotController.Add<ManagementSlotRadialBlur>(id);
        });
        On<FrameEventKeyGLOWData>(static (_, key) => Glow(key));
        // Does nothing if the owner is missing or isn't a VisibleObject.
        On<FrameEventKeyCCOLData>(static (player, key) =>
            (player.OwnerObject as VisibleObject)?.SetCharacterLightColor(key.CharacterLightColor, key.IsCharacterLightColor));
    }

    /// <summary>
    /// Read anew at each use, since the current manager may change between keys.
    /// </summary>
    static ICameraManager? Cameras => CameraManagerProxy.CurrentManager;

    /// <summary>
    /// Wraps the typed handler to fit the table. The cast can't fail, because the entry is found by
    /// that same type; a second entry for a type replaces the first.
    /// </summary>
    static void On<T>(Action<FrameEventPlayer, T> handler) where T : FrameEventKeyData =>
        handlers[typeof(T)] = (player, key) => handler(player, (T)key);

    /// <summary>Nothing happens for somebody who is gone.</summary>
    public static void Happen(FrameEventPlayer player, FrameEventKeyData key)
    {
        // Those who watch aren't told of such a key either.
        if (player.OwnerObjectDeleted)
            return;
        // A battle's handler replaces the common one, it doesn't add to it. To have both, it must
        // call the common one itself, as Shake and Glow allow.
        var handler = player.Rules.HandlerOf(key) ?? handlers.GetValueOrDefault(key.GetType());
        handler?.Invoke(player, key);
        // Told even if no handler was found, and only after the handler has run.
        FrameEventManager.Instance.Tell(player, key);
    }

    public static void Shake(FrameEventKeySHKEData key) => Cameras?.RequestShake(key.shakeLevel);

    /// <summary>The picture around bright things.</summary>
    public static void Glow(FrameEventKeyGLOWData key)
    {
        if (key.IsGlowEffect)
            Cameras?.ActivateGlowEffect(key.blurSpread, key.glowStrength, key.endGlowSec, key.endBlurSpread, key.endGlowStrength);
        else
            Cameras?.DeactivateGlowEffect();
    }
}

/// <summary>The picture's blur for as long as what has asked for it lasts.</summary>
sealed class ManagementSlotRadialBlur : ManagementSlot
{
    /// <summary>
    /// It has no fields of its own that a second use could find filled.
    /// </summary>
    public override bool ServesAgain => true;
    public override void Stop() => CameraManagerProxy.CurrentManager?.ResetRadialBlur(force: false);
}

/// <summary>A timeline within a clip or another timeline.</summary>
static class TimelinePlay
{
    public static void Happen(FrameEventPlayer player, FrameEventKeyTMLNData key)
    {
        int id = HashString.Hash(key.manageId);
        // A Stop key without a name ends nothing, and no Stop key goes on to start a timeline.
        if (key.timelineAction == TimelineAction.Stop)
        {
            if (id != 0)
                player.ManagementSlotController.Stop<ManagementSlotFrameEvent>(id);
            return;
        }
        // This may be a player that has ended another timeline, so loop, place and stage are set
        // each time, before the new timeline is chosen.
        var timeline = FrameEventManager.Instance.BeginTimeline(player.OwnerObject);
        timeline.LoopPlay = key.loopPlay;
        timeline.ExternalPosition = player.ExternalPosition;
        timeline.ExternalRotation = player.ExternalRotation;
        timeline.ActionStage = player.ActionStage;
        timeline.ChangeFrameEvent(HashString.Hash(key.timelineId));
        // The slot ties the inner timeline to its player and lets a Stop key with the same
        // manageId find it.
        player.ManagementSlotController.Add<ManagementSlotFrameEvent>(id).FrameEventPlayer = timeline;
    }
}
