using System.Numerics;
using GwSystem.GwTool;

namespace Qov;

/// <summary>A blow lands.</summary>
static class AttackHit
{
    /// <summary>Fixed steps for which both stand still, by how heavy the blow is.</summary>
    static readonly int[] hitStopSteps = [0, 2, 4, 6, 8, 10];

    static int attackHitId;

    public static void Happen(FrameEventPlayer player, FrameEventKeyATKHData key)
    {
        if (player.OwnerObject is QovObject striker)
            Strikes.Happen(player, striker, key);
        else if (FrameEventHandlers.ProxyOf(player) is { } proxy)
            Happen(proxy, key);
        else if (player.OwnerObject is dtbattle.BulletObject bullet)
            bullet.RegistAttackCollisionData(Describe(key));
    }

    /// <summary>In the turn battle the engine knows what it hurts: the key says when that is seen.</summary>
    static void Happen(dtbattle.CharacterProxy proxy, FrameEventKeyATKHData key)
    {
        // A paired figure strikes for its main character.
        if ((proxy.Attribute == dtbattle.CharacterAttribute.Stand
            ? dtbattle.CharacterProxyManager.Instance.GetCharacterProxy(proxy.CurrentActionSetPairHandle) : proxy) is not { } striker)
            return;
        striker.OnAttackHitEvent(Describe(key) with
        {
            sourceActionSetId = striker.CurrentActionSetId,
            handle = striker.Handle,
            hitHandle = proxy.Handle,
        });
    }

    static dtbattle.AttackHitEventInfo Describe(FrameEventKeyATKHData key)
    {
        float seconds = MathF.Max(0, key.endSec - key.beginSec);
        return new()
        {
            attackId = attackHitId++,
            reactionType = key.reactionType,
            hitEffectType = key.hitEffectType,
            exHitEffectType = key.extHitEffectType,
            hitBackPower = key.hitBackPower,
            hitStopSec = HitStopSec(key.hitStopType, key.hitEffectType),
            hitCount = HitCount(seconds, key.hitInterval),
            hitDurationSec = seconds,
            hitIntervalSec = key.hitInterval,
            hitEffectAddRotation = Quaternion.Identity,
            hitTimelines = key.HitTimelines,
            burretId = -1,
            hitType = key.dtHitType,
        };
    }

    /// <summary>None where blow follows blow.</summary>
    public static float HitStopSec(HitStopType type, HitEffectType effect) =>
        effect is >= HitEffectType.KnockS_Loop and <= HitEffectType.Shave_Loop ? 0
            : hitStopSteps[Math.Clamp((int)type, 0, hitStopSteps.Length - 1)] * Clock.FixedDelta;

    public static int HitCount(float seconds, float interval) => interval <= 0 ? 1 : Math.Max(1, (int)(seconds / interval));
}
