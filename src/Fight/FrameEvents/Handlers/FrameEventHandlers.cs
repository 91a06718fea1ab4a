using GwSystem.GwTool;

namespace Qov;

/// <summary>What happens when the time of a key has come, by its kind.</summary>
static class FrameEventHandlers
{
    static readonly Dictionary<Type, Action<FrameEventPlayer, FrameEventKeyData>> handlers = [];

    static FrameEventHandlers()
    {
        On<FrameEventKeyATKHData>(AttackHit.Happen);
        On<FrameEventKeyEFCTData>(EffectPlay.Happen);
        On<FrameEventKeyBLETData>(BulletLaunch.Happen);
        On<FrameEventKeySUNDData>(SoundPlay.Happen);
        On<FrameEventKeyTMLNData>(static (player, key) => TimelinePlay.Happen(player, key));
        On<FrameEventKeyGEACData>(static (_, key) =>
            FrameEventManager.Instance.PushGeneralAction(key.GeneralActionName, key.arg1, key.arg2));
        On<FrameEventKeySHKEData>(static (player, key) =>
        {
            if (player.OwnerObject is not CharacterObject { CameraShakePermission: false })
                Cameras?.RequestShake(key.shakeLevel);
        });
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
            if (id != 0)
                player.ManagementSlotController.Stop<ManagementSlotRadialBlur>(id);
            if (!key.IsRadialBlur)
                return;
            Cameras?.ActivateRadialBlur(key.Distance, key.endBlurSec, key.endDistance);
            player.ManagementSlotController.Add<ManagementSlotRadialBlur>(id);
        });
        On<FrameEventKeyGLOWData>(static (player, key) =>
        {
            if (player.OwnerObject is QovObject)
                SetGlowEnable(player.OwnerObject as ModelObject, key.GlowEffectImpactRangeType, key.IsGlowEffect);
            if (key.IsGlowEffect)
                Cameras?.ActivateGlowEffect(key.blurSpread, key.glowStrength, key.endGlowSec, key.endBlurSpread, key.endGlowStrength);
            else
                Cameras?.DeactivateGlowEffect();
        });
        On<FrameEventKeyCCOLData>(static (player, key) =>
            (player.OwnerObject as VisibleObject)?.SetCharacterLightColor(key.CharacterLightColor, key.IsCharacterLightColor));
        On<FrameEventKeyDITHData>(static (player, key) => ProxyOf(player)?.SetDitherValue(key.Value, key.Time));
        On<FrameEventKeyTSKPData>(static (player, key) =>
        {
            if (player.OwnerObject is dtbattle.CharacterObject { Handle: var skipper })
                dtbattle.BattleProxy.SendEventToCharacterProxy(dtbattle.CharacterProxyEventType.TimeSkipMode,
                    new dtbattle.TimeSkipModeCommand { handle = skipper, enable = key.Enable });
        });
        On<FrameEventKeyBGDRData>(static (player, key) =>
        {
            if (player.OwnerObject is not QovObject)
                dtbattle.BattleProxy.BattleManager?.ShowHud(key.Draw ? dtbattle.BattleUIEventType.ShowMap
                    : dtbattle.BattleUIEventType.HideMap);
        });
    }

    /// <summary>The owner glows, or all do, or nobody.</summary>
    static void SetGlowEnable(ModelObject? owner, ImpactRangeType range, bool enable)
    {
        if (range == ImpactRangeType.Self)
            owner?.SetIsGlowMaterial(enable);
        else
            foreach (var item in GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Normal))
                (item as ModelObject)?.SetIsGlowMaterial(enable && range == ImpactRangeType.All);
    }

    static ICameraManager? Cameras => CameraManagerProxy.CurrentManager;

    /// <summary>Of a character of the turn battle.</summary>
    public static dtbattle.CharacterProxy? ProxyOf(FrameEventPlayer player) =>
        player.OwnerObject is dtbattle.CharacterObject model ? dtbattle.CharacterProxyManager.Instance.GetCharacterProxy(model.Handle)
            : null;

    /// <summary>It is there for the scene of a special skill only.</summary>
    public static bool IsActor(BaseObject? owner) => owner is CharacterObject { SpecialSkillSceneCharacter: true }
        or dtbattle.CharacterObject { SpecialSkillSceneCharacter: true };

    static void On<T>(Action<FrameEventPlayer, T> handler) where T : FrameEventKeyData =>
        handlers[typeof(T)] = (player, key) => handler(player, (T)key);

    /// <summary>Nothing happens for somebody who is gone.</summary>
    public static void Happen(FrameEventPlayer player, FrameEventKeyData key)
    {
        if (player.OwnerObjectDeleted)
            return;
        handlers.GetValueOrDefault(key.GetType())?.Invoke(player, key);
        FrameEventManager.Instance.Tell(player, key);
    }
}

/// <summary>The picture's blur for as long as what has asked for it lasts.</summary>
sealed class ManagementSlotRadialBlur : ManagementSlot
{
    public override void Stop() => CameraManagerProxy.CurrentManager?.ResetRadialBlur(force: false);
}

/// <summary>A timeline within a clip or another timeline.</summary>
static class TimelinePlay
{
    public static void Happen(FrameEventPlayer player, FrameEventKeyTMLNData key)
    {
        int id = HashString.Hash(key.manageId);
        if (key.timelineAction == TimelineAction.Stop)
        {
            if (id != 0)
                player.ManagementSlotController.Stop<ManagementSlotFrameEvent>(id);
            return;
        }
        var timeline = new TimelineFrameEventPlayer(player.OwnerObject)
        {
            LoopPlay = key.loopPlay,
            ExternalPosition = player.ExternalPosition,
            ExternalRotation = player.ExternalRotation,
            ActionStage = player.ActionStage,
        };
        timeline.ChangeFrameEvent(HashString.Hash(key.timelineId));
        player.ManagementSlotController.Add<ManagementSlotFrameEvent>(id).FrameEventPlayer = timeline;
    }
}
