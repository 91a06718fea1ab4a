/*
 * Sets how frame event keys behave for owners in the action battle. The constructor ties strikes,
 * bullets, camera shakes and glow to their handlers, and the overrides answer questions about
 * time, sound and the owner's state. The one shared Instance keeps nothing about an owner, so
 * handlers and answers draw on the player, the key and the managers.
 */
using GwSystem.GwTool;

namespace Qov;

/// <summary>What keys do in the battle by hand.</summary>
sealed class ActionFrameEvents : FrameEventRules
{
    public static readonly ActionFrameEvents Instance = new();

    ActionFrameEvents()
    {
        // A strike needs a QovObject as owner; one of another kind fails at the cast.
        On<FrameEventKeyATKHData>(static (player, key) => Strikes.Happen(player, (QovObject)player.OwnerObject!, key));
        On<FrameEventKeyBLETData>(BulletLaunch.Happen);
        On<FrameEventKeySHKEData>(static (player, key) =>
        {
            // Refused just for a character whose permission is false. Other owners, such as
            // bullets, shake the camera freely.
            if (player.OwnerObject is not CharacterObject { CameraShakePermission: false })
                FrameEventHandlers.Shake(key);
        });
        On<FrameEventKeyGLOWData>(static (player, key) =>
        {
            SetGlowEnable(player.OwnerObject as ModelObject, key.GlowEffectImpactRangeType, key.IsGlowEffect);
            FrameEventHandlers.Glow(key);
        });
    }

    public override bool LosesNoKey => false;
    /// <summary>
    /// Without a BattleManager the pattern doesn't match, and time counts as running.
    /// </summary>
    public override bool IsTimeStopped => BattleManager.Instance is { timeStopManager.TimeStopRunning: true };
    public override bool KeysHoldEffects => false;

    /// <summary>Elsewhere, as in stories, his sounds go on without him.</summary>
    public override bool IsSilentOutside => BattleManager.Instance is { mode: not BattleManager.Mode.None };

    public override bool IsActor(BaseObject owner) => owner is CharacterObject { SpecialSkillSceneCharacter: true };
    /// <summary>
    /// An owner without a Status is neither held nor gone.
    /// </summary>
    public override bool IsHeld(BaseObject owner) => owner is QovObject { Status: { } status } && status.IsTimeStop();
    public override bool IsGone(BaseObject owner) => owner is QovObject { Status: { } status } && status.IsDisappeared();

    /// <summary>Some are for the player's own fighters only, and who is hidden has none.</summary>
    public override bool Shows(BaseObject owner, FrameEventKeyEFCTData key)
    {
        // What is neither character nor bullet counts as the player's, so playerOnly doesn't keep
        // its effects away.
        var side = owner switch
        {
            CharacterObject character => character.Side,
            BulletObject bullet => bullet.Side,
            _ => CharacterSide.Player,
        };
        return owner.Object.ActiveInHierarchy && (side == CharacterSide.Player || !key.playerOnly);
    }

    /// <summary>The owner glows, or all do, or nobody.</summary>
    static void SetGlowEnable(ModelObject? owner, ImpactRangeType range, bool enable)
    {
        // Self touches the owner alone. All gives each normal object the key's value, and any
        // other range turns the glow off for all of them, even if the key says on.
        if (range == ImpactRangeType.Self)
            owner?.SetIsGlowMaterial(enable);
        else
            foreach (var item in GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Normal))
                (item as ModelObject)?.SetIsGlowMaterial(enable && range == ImpactRangeType.All);
    }
}
