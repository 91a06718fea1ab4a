/*
 * Turns a hit key of a timeline into an attack, in the form that the owner's kind of battle needs.
 * For a character in the action battle, Strike builds AttackData and enters a volume that finds
 * its victims by touch. For a proxy of the turn battle, or a bullet, Describe packs timing,
 * reaction and effects into an event without looking for a victim. Both ways share HitStopSec.
 */
using System.Numerics;
using GwSystem.GwTool;

namespace Qov;

/// <summary>A blow lands.</summary>
static class AttackHit
{
    /// <summary>Fixed steps for which both stand still, by how heavy the blow is.</summary>
    static readonly int[] hitStopSteps = [0, 2, 4, 6, 8, 10];

    /// <summary>
    /// Counts up with each Describe, so that events made from the same key differ.
    /// </summary>
    static int attackHitId;

    /// <summary>
    /// The first kind that matches wins; an owner of none of these kinds makes the key do nothing.
    /// </summary>
    public static void Happen(FrameEventPlayer player, FrameEventKeyATKHData key)
    {
        if (player.OwnerObject is CharacterObject striker)
            Strike(striker, key);
        else if (FrameEventHandlers.ProxyOf(player) is { } proxy)
            Happen(proxy, key);
        else if (player.OwnerObject is dtbattle.BulletObject bullet)
            bullet.RegistAttackCollisionData(Describe(key));
    }

    /// <summary>In the action battle a volume hits whom it touches.</summary>
    static void Strike(CharacterObject striker, FrameEventKeyATKHData key)
    {
        var attack = CreateAttackData(striker, key);
        var layer = attack.FriendTargetAttack ? CollisionLayer.NoSideAtk : GameConst.GetAttackCollisionLayer(striker.Side);
        // A key whose end isn't after its beginning still gets a duration just above zero.
        AttackCollisionManager.Instance.Entry(MathF.Max(float.Epsilon, key.endSec - key.beginSec), key.positionBone, key.positionOffset,
            key.shapeScale, layer, striker.Handle, ref attack);
    }

    /// <summary>All that a blow needs, as its striker is now.</summary>
    static AttackData CreateAttackData(CharacterObject striker, FrameEventKeyATKHData key)
    {
        var (status, controller) = (striker.Status, striker.ActionController);
        var slot = SkillSlotType.Attack;
        // Counts as a skill only if the running action set has a skill id and the status finds a
        // slot for it. Otherwise the blow is a plain attack with rate 100 and level 1. A true
        // value also proves that status isn't null, which the later uses rely on.
        bool isSkill = controller is { CurrentActionSetSkillId: >= 0 }
            && status?.SearchGetSkillSlotBySkillId(controller.CurrentActionSetSkillId, out slot) == true;
        // The type is an index into hitStopSteps, clamped to its ends: 3 gives 6 fixed steps, and
        // anything above 5 gives 10. Looping effects give 0.
        float hitStop = HitStopSec(key.hitStopType, key.hitEffectType);
        // The key holds the full angle, the attack half of it to either side: 90 becomes 45.
        // Damage is kept twice, as a rate (150 becomes 1.5) and unchanged as the base for fixed
        // damage.
        return new AttackData
        {
            option = OptionsOf(key),
            hitAngleLimit = key.hitAngleLimit / 2,
            hitInterval = key.hitInterval,
            reactionType = key.reactionType,
            reactionContinueTime = key.reactionContinueTime,
            hitEffect = key.hitEffectType,
            exHitEffect = key.extHitEffectType,
            hitBackPower = key.hitBackPower,
            hitStopSec = hitStop,
            damageDivisionRate = key.damage * 0.01f,
            offensePower = status?.GetOffensePower() ?? 0,
            skillSlot = slot,
            skillPowerRate = isSkill ? status!.GetSkillOffensePowerRate(slot) : 100,
            skillLevel = isSkill ? status!.GetSkillLevel(slot) : 1,
            skillName = isSkill ? HashString.Create(status!.GetSkillName(slot)) : default,
            absorbHpRate = isSkill && key.absorbByDamage ? status!.GetSkillParameter(slot, SkillParamIndex.RecoverPercent) * 0.01f : 0,
            defensePowerIgnoreRate = GameConst.GetDefensePowerIgnoreRate(key.defensePowerIgnoreType),
            abnormalStatusId = key.abnormalStatusId == "" ? default : HashString.Create(key.abnormalStatusId),
            fixedDamageBase = key.damage,
            targetObjectHandle = striker.TargetObjectHandle,
            ownerSide = striker.Side,
            actionSetExecId = controller?.CurrentActionSetExecId ?? 0,
            hitEffectAddRotation = Quaternion.Identity,
        };
    }

    static AttackData.Option OptionsOf(FrameEventKeyATKHData key)
    {
        var options = AttackData.Option.None;
        foreach (var (isOn, option) in (ReadOnlySpan<(bool, AttackData.Option)>)
        [
            (key.cannotKill, AttackData.Option.CannotKill), (key.bulletErasable, AttackData.Option.BulletErasable),
            (key.absorbByDamage, AttackData.Option.Absorb),
            (key.hitTargetOnly, AttackData.Option.HitTargetOnly), (key.pullWarp, AttackData.Option.PullWarp),
            (key.hitTargetType == AttackHitTargetType.EnemyAndFriend, AttackData.Option.HitNoSide),
            (key.hitTargetType == AttackHitTargetType.Friend, AttackData.Option.HitOnlyFriend),
        ])
            options |= isOn ? option : 0;
        // Further options may stand as words in the shape name. Only the part before '=' is read,
        // its case must match, and words that name no option are passed over.
        foreach (string word in key.shapeName.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (Enum.TryParse<AttackData.Option>(word.Split('=')[0], out var option))
                options |= option;
        return options;
    }

    /// <summary>In the turn battle the engine knows what it hurts: the key says when that is seen.</summary>
    static void Happen(dtbattle.CharacterProxy proxy, FrameEventKeyATKHData key)
    {
        // A paired figure strikes for its main character.
        if ((proxy.Attribute == dtbattle.CharacterAttribute.Stand
            ? dtbattle.CharacterProxyManager.Instance.GetCharacterProxy(proxy.CurrentActionSetPairHandle) : proxy) is not { } striker)
            return;
        // The event goes to the main character under its own handle, while hitHandle keeps the
        // figure whose timeline held the key.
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
        // Split gives at least one entry, so effects[0] exists. One name is a single effect; with
        // "a,b,c" they become the in, loop and out parts, and a missing third leaves out at 0.
        int[] effects = [.. key.hitEffectFrameEventId.Split(',', StringSplitOptions.TrimEntries).Select(static name => HashString.Hash(name))];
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
            hitEffectFrameEventId = effects.Length == 1 ? effects[0] : 0,
            hitEffectFrameEventIdSeqIn = effects.Length > 1 ? effects[0] : 0,
            hitEffectFrameEventIdSeqLoop = effects.Length > 1 ? effects[1] : 0,
            hitEffectFrameEventIdSeqOut = effects.ElementAtOrDefault(2),
            burretId = -1,
            hitType = key.dtHitType,
        };
    }

    /// <summary>None where blow follows blow.</summary>
    public static float HitStopSec(HitStopType type, HitEffectType effect) =>
        effect is >= HitEffectType.KnockS_Loop and <= HitEffectType.Shave_Loop ? 0
            : hitStopSteps[Math.Clamp((int)type, 0, hitStopSteps.Length - 1)] * Clock.FixedDelta;

    /// <summary>
    /// Rounds down but never below one: 0.5 seconds at an interval of 0.2 give 2 hits, and 0.1
    /// seconds give 1. An interval of zero or less means a single hit and avoids the division.
    /// </summary>
    public static int HitCount(float seconds, float interval) => interval <= 0 ? 1 : Math.Max(1, (int)(seconds / interval));
}
