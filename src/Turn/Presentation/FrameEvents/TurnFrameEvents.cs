/*
 * Ties frame event keys to the turn battle: the constructor registers a handler per key type, and
 * the overrides answer questions about an owner's state. Handlers find the character's proxy
 * through ProxyOf and do nothing when there is none. An attack key goes through Hit, which lets
 * Describe build the blow's data and then hands it to a bullet or to the striking character's
 * proxy.
 */
using System.Numerics;
using GwSystem.GwTool;

namespace Qov.dtbattle;

/// <summary>What keys do where turns are taken.</summary>
sealed class TurnFrameEvents : FrameEventRules
{
    public static readonly TurnFrameEvents Instance = new();

    /// <summary>
    /// Goes up with each Describe, so one key that fires twice gives two different ids.
    /// </summary>
    static int attackHitId;

    TurnFrameEvents()
    {
        On<FrameEventKeyATKHData>(Hit);
        On<FrameEventKeyBLETData>(static (player, key) =>
        {
            if (key.launchAllEnemyInRange)
                ProxyOf(player.OwnerObject)?.LaunchBulletCurrentTargets(key.bulletId, key.bulletFSMEntryId);
            else
                ProxyOf(player.OwnerObject)?.LaunchBullet(key.bulletId, key.bulletFSMEntryId);
        });
        On<FrameEventKeyDITHData>(static (player, key) => ProxyOf(player.OwnerObject)?.SetDitherValue(key.Value, key.Time));
        On<FrameEventKeyTSKPData>(static (player, key) =>
        {
            if (player.OwnerObject is CharacterObject { Handle: var skipper })
                BattleProxy.SendEventToCharacterProxy(CharacterProxyEventType.TimeSkipMode,
                    new TimeSkipModeCommand { handle = skipper, enable = key.Enable });
        });
        On<FrameEventKeyBGDRData>(static (_, key) =>
            BattleProxy.BattleManager?.ShowHud(key.Draw ? BattleUIEventType.ShowMap : BattleUIEventType.HideMap));
    }

    public override bool IsTimeStopped => BattleProxy.BattleManager is { timeStopManager.TimeStopRunning: true };
    public override bool IsActor(BaseObject owner) => owner is CharacterObject { SpecialSkillSceneCharacter: true };
    /// <summary>
    /// An owner without a proxy, such as a bullet, doesn't match the pattern and so stands still.
    /// </summary>
    public override bool GoesOnInStoppedTime(BaseObject owner) => ProxyOf(owner) is { PauseTimeStop: false };
    public override bool IsFaded(BaseObject owner) => owner is CharacterObject { IsFaded: true };

    static CharacterProxy? ProxyOf(BaseObject? owner) =>
        owner is CharacterObject model ? CharacterProxyManager.Instance.GetCharacterProxy(model.Handle) : null;

    /// <summary>The engine knows what a blow hurts: the key says when that is seen.</summary>
    static void Hit(FrameEventPlayer player, FrameEventKeyATKHData key)
    {
        // A bullet only stores the description here, for its own collision.
        if (player.OwnerObject is BulletObject bullet)
            bullet.RegistAttackCollisionData(Describe(key));
        if (ProxyOf(player.OwnerObject) is not { } proxy)
            return;
        // A paired figure strikes for its main character.
        if ((proxy.Attribute == CharacterAttribute.Stand
            ? CharacterProxyManager.Instance.GetCharacterProxy(proxy.CurrentActionSetPairHandle) : proxy) is not { } striker)
            return;
        // For a paired figure, handle is its main character and hitHandle the figure itself;
        // otherwise both are the same. objectType isn't set and so stays Character, the enum's
        // zero value.
        striker.OnAttackHitEvent(Describe(key) with
        {
            sourceActionSetId = striker.CurrentActionSetId,
            handle = striker.Handle,
            hitHandle = proxy.Handle,
        });
    }

    static AttackHitEventInfo Describe(FrameEventKeyATKHData key)
    {
        // An end before the beginning counts as 0 seconds. One second at an interval of 0.3 gives
        // 3 hits, at an interval of 2 still 1; an interval of 0 gives 1 without a division.
        float seconds = MathF.Max(0, key.endSec - key.beginSec);
        return new()
        {
            attackId = attackHitId++,
            reactionType = key.reactionType,
            hitEffectType = key.hitEffectType,
            exHitEffectType = key.extHitEffectType,
            hitBackPower = key.hitBackPower,
            hitStopSec = AttackHit.HitStopSec(key.hitStopType, key.hitEffectType),
            hitCount = key.hitInterval <= 0 ? 1 : Math.Max(1, (int)(seconds / key.hitInterval)),
            hitDurationSec = seconds,
            hitIntervalSec = key.hitInterval,
            hitEffectAddRotation = Quaternion.Identity,
            hitTimelines = key.HitTimelines,
            burretId = -1,
            hitType = key.dtHitType,
        };
    }
}
