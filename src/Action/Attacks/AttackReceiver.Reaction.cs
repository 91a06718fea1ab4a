/*
 * Turns the hits waiting in receivedAttacks into one damage message and one request for an action.
 * Feel leads the way: Take adds up each hit and shows its effect, DecideReactionReceiveAttackIndex
 * picks the one that counts, Hurt sends the damage, and Request asks the ActionController for the
 * answer. Death is asked about only after Hurt, because it changes which action is chosen. The
 * queue and slaveToMasterDamage are emptied at the end, so nothing is felt twice.
 */
using System.Numerics;
using GwSystem.GwMotora;
using static Qov.AttackData;

namespace Qov;

// Once a frame it feels what has hit it since the last one.
public partial class AttackReceiver
{
    const int ForceDownValueMax = 100;

    /// <summary>The damage is told in one sum, the worst blow decides how it moves.</summary>
    public void ApplyAttackReaction()
    {
        if (receivedAttacks.Count == 0)
            return;
        // Hits on somebody dead or waiting to be revived are thrown away unfelt.
        if (Character.Status is { } status && !status.IsDead() && !status.IsReviveReserved())
            Feel(status);
        receivedAttacks.Clear();
        slaveToMasterDamage = 0;
    }

    void Feel(BaseStatus status)
    {
        var sum = new HitSum();
        // The pattern with var matches null too, so a hit whose dealer is gone by now still
        // counts.
        foreach (var hit in receivedAttacks)
            if (GameObjectManager.Instance.GetObjectFromAllType(hit.attackDealerObjectHandle) is var dealer && !IsVoid(dealer))
                Take(hit, dealer, ref sum);
        if (sum.Count == 0)
            return;
        var chosen = receivedAttacks[DecideReactionReceiveAttackIndex()];
        // Others than main characters send no damage from here; they only react.
        if (Character.IsMainCharacter)
            Hurt(status, chosen, sum);
        // Only the living get into Feel, so if this is true it died in the meantime.
        bool isDead = status.IsDead() || status.IsReviveReserved();
        var (set, entry) = GetActionSetNameFromReactionType(chosen, isDead);
        if (!sum.CannotKill && Character is { IsMainCharacter: true, UsableStatue: false })
        {
            // The value grows over several calls. If it stands at 80 and a blow adds 30, it
            // reaches 110, and the blow throws it down whatever its own reaction is. A blow it
            // stands through adds to the value as well but can't throw it down, as its set is
            // invalid.
            ForceDownValue += GameConst.GetForceDownValue(chosen.attack.reactionType);
            if (!isDead && set.Valid && ForceDownValue >= ForceDownValueMax)
            {
                set = GameConst.BattleForceDownActionName;
                entry = NothingThrowsIt ? 1 : 0;
            }
        }
        if (chosen.attack.CheckOption(Option.ToReleseTimeStop))
            EndTimeStop();
        Character.ExpertStage?.OnAttackReceived(set, chosen.damageInfo);
        ShowStruck(chosen, sum, isDead);
        Request(chosen, sum.Attacker, set, entry, isDead);
    }

    /// <summary>Its bullet was struck down, or its striker stands in another's time stop.</summary>
    static bool IsVoid(QovObject? dealer) => dealer is BulletObject { ErasedByAttack: true } || dealer?.Status?.IsTimeStop() == true;

    /// <summary>
    /// Works hit by hit, for what can't be put in one sum: HP for the dealer, healing and the
    /// effect.
    /// </summary>
    void Take(in AttackReceiveInfo hit, QovObject? dealer, ref HitSum sum)
    {
        var damage = hit.damageInfo;
        // Slip damage leaves the last HP while it is in Through. One sparing hit is enough to make
        // the whole sum spare it.
        sum.Add(damage, dealer, spares: damage.cannotKill || (damage.slip && ReceiveStatus == Status.Through));
        if (damage.absorbHp > 0 && dealer is not null)
            ObjectMessage.SendMessage(ObjectMessage.Type.HpRecover, dealer.Object, new HpRecoverMessageData(damage.absorbHp, false, true));
        // The sum counts healing as 0, so it is sent on its own with the sign turned: a damage of
        // -50 gives back 50.
        if (damage.Recover)
            ObjectMessage.SendMessage(ObjectMessage.Type.HpRecover, Object, new HpRecoverMessageData(-damage.damage, false, false));
        if (damage.slip)
            return;
        // If the effect belongs on the attacker and he is gone, none is played.
        var feeler = hit.attack.CheckOption(Option.HitEffectPlayAttacker) ? dealer?.Get<AttackReceiver>() : this;
        feeler?.PlayHitEffect(dealer, hit);
    }

    /// <summary>
    /// The message mixes two sources: total and attribute come from all hits, while abnormal
    /// status, magnet force, slot and dealer come from the chosen one. Hits of 30 and 50 with a
    /// healing of -20 send 80.
    /// </summary>
    void Hurt(BaseStatus status, in AttackReceiveInfo chosen, in HitSum sum)
    {
        var attribute = sum.Attribute;
        // CheckReviveReserve comes last and isn't called if one of the others already spares it.
        if (sum.CannotKill || Character.TutorialMode || CheckReviveReserve(status, sum))
            attribute |= DamageAttribute.CannotKill;
        if (sum.IsAllSlip)
            attribute |= DamageAttribute.AllSlipDamage;
        if (chosen.attack.CheckOption(Option.BodyBomb))
            attribute |= DamageAttribute.BodyBomb;
        if (chosen.attack.FriendTargetAttack)
            attribute |= DamageAttribute.FriendTargetDamage;
        ObjectMessage.SendMessage(ObjectMessage.Type.DealDamage, Object, new DealDamageMessageData(sum.Total, attribute,
            chosen.attack.abnormalStatusId, chosen.attack.skillLevel, Character.Handle, chosen.attackDealerObjectHandle,
            chosen.attack.giveMagnetForce, slaveToMasterDamage, chosen.damageInfo.skillSlot, chosen.attack.ownerSide));
    }

    /// <summary>Of a main character rather its own hits, of the figure beside it rather the other one's; then the worst, then the
    /// first.</summary>
    public int DecideReactionReceiveAttackIndex()
    {
        // The result is -1 only for an empty queue, which ApplyAttackReaction rules out before
        // Feel uses it as an index.
        var (chosen, best) = (-1, int.MinValue);
        for (int i = 0; i < receivedAttacks.Count; i++)
        {
            var hit = receivedAttacks[i];
            // The two differ for a main character's own hit (false, true) and for a passed-on hit
            // on another figure (true, false); these get the extra priority.
            int priority = GameConst.GetAttackReactionPriorityBase(hit.attack.reactionType)
                + (hit.fromPair != Character.IsMainCharacter ? GameConst.AttackReactionPriorityConfigFromPair : 0);
            // Strictly greater, so that of equals the first stays.
            if (priority > best)
            {
                chosen = i;
                best = priority;
            }
        }
        return chosen;
    }

    /// <summary>The set with which it answers, and its entry; an invalid one if it stands.</summary>
    (HashString set, int entry) GetActionSetNameFromReactionType(in AttackReceiveInfo hit, bool isDead)
    {
        // The order matters: death is decided before the stun, or a stunned character would die
        // without its action.
        var (reaction, attack) = (hit.attack.reactionType, hit.attack);
        if (Character.UsableStatue)
            return default;
        if (isDead)
            return (GameConst.BattleDieActionName, DeathEntry(reaction, hit.damageInfo.slip));
        bool isStunned = Character.Affect.HasBaseAffect(BaseAffectType.BASE_STN_BIRI)
            || Character.Affect.HasBaseAffect(BaseAffectType.BASE_STN_BOND);
        // A stun holds it in place; only being drawn or made to vanish, or a slump, gets through.
        if (isStunned && !attack.CheckOption(Option.HitStopVanish | Option.HitStopDraw) && !EnumUtil.IsSlumpReaction(reaction))
            return default;
        // A passed-on hit is judged by the status of the one who was struck, its own by the status
        // it has now.
        var status = GetAffectedReceiveStatus(hit.fromPair ? hit.receiveStatus : ReceiveStatus);
        // No row in the table means that it stands.
        if (ReactionTable.GetReactionParam(ReactionType, status, reaction) is not { } answer)
            return default;
        return answer.wexelVanish && !Character.IsMainCharacter ? (GameConst.BattleDamageVanishActionName, 0)
            : (HashString.Create(answer.actionSetName), answer.actionSetEntryId);
    }

    /// <summary>
    /// Down, slip damage or a body that nothing throws gives 0, whatever the strength; otherwise a
    /// big reaction gives 2 and the rest 1.
    /// </summary>
    int DeathEntry(AttackReactionType reaction, bool isSlip)
    {
        if (reaction == AttackReactionType.Down || isSlip || NothingThrowsIt)
            return 0;
        return EnumUtil.IsBigReaction(reaction) ? 2 : 1;
    }

    /// <summary>
    /// Either of a pair may be the one who holds the time stop.
    /// </summary>
    void EndTimeStop()
    {
        var timeStop = BattleManager.Instance.timeStopManager;
        if (timeStop.IsTimeStopperCharacter(Character))
            timeStop.TryEndTimeStop(Character);
        if (Character.PairCharacter is { } pair && timeStop.IsTimeStopperCharacter(pair))
            timeStop.TryEndTimeStop(pair);
    }

    /// <summary>
    /// The request goes out even with an invalid set, then without the Damage option, and still
    /// carries the hit stop.
    /// </summary>
    void Request(in AttackReceiveInfo hit, QovObject? attacker, HashString set, int entry, bool isDead)
    {
        var attack = hit.attack;
        bool isPulled = attack.CheckOption(Option.PullWarp | Option.PullMove);
        var option = (set.Valid ? ActionSetOption.Damage : 0) | (hit.damageInfo.ForbidReversal ? ActionSetOption.ForbidReversal : 0);
        float hitStop = attack.hitStopSec;
        // Only a blow from the other side may pull, draw or make vanish. Who is no main character
        // isn't drawn and gets no hit stop from such a blow. From its own side, one with an
        // abnormal status gives a small damage action in place of paralysis or bind.
        if (Character.Side != attack.ownerSide)
        {
            option |= (attack.CheckOption(Option.PullWarp) ? ActionSetOption.PullWarp : 0)
                | (attack.CheckOption(Option.PullMove) ? ActionSetOption.PullMove : 0)
                | (attack.CheckOption(Option.HitStopVanish) ? ActionSetOption.HitStopVanish : 0);
            if (attack.CheckOption(Option.HitStopDraw) && Character.IsMainCharacter)
                option |= ActionSetOption.HitStopDraw;
            else if (attack.CheckOption(Option.HitStopDraw))
                hitStop = 0;
        }
        else if (attack.CheckOption(Option.PullWarp | Option.PullMove | Option.HitStopVanish | Option.HitStopDraw)
            && attack.abnormalStatusId.Valid && (set == GameConst.BattleParalysisActionName || set == GameConst.BattleBindActionName))
            set = GameConst.BattleSmallDamageActionName;
        // For a pull the hitBackPower is sent as 0, because PullTarget has already used it as a
        // distance.
        Character.ActionController?.RequestChangeActionSet(new ActionSetRequest(set, entry,
            (int)(isDead ? ActionSetPriority.Die : ActionSetPriority.Damage), (int)option)
        {
            hitBackPower = isPulled ? 0 : attack.hitBackPower,
            reactionContinueTime = attack.reactionContinueTime,
            hitStopTime = hitStop,
            pullTargetPosition = isPulled ? PullTarget(attack, attacker) : Character.Position,
            offensePower = hit.damageInfo.offensePower,
            attackerObjectHandle = hit.attackDealerObjectHandle,
        });
    }

    /// <summary>Some blows draw it to their striker, or put it before him.</summary>
    Vector3 PullTarget(in AttackData attack, QovObject? attacker)
    {
        // Without a puller it stays where it is.
        if (BattleUtility.GetBulletThrower(attacker) is not { } puller)
            return Character.Position;
        var way = Character.Position - puller.Position;
        // Here hitBackPower is the distance left between them: 5 away with a power of 2, it ends 2
        // before the puller, on the line between both.
        if (attack.CheckOption(Option.PullMove))
            return way == default ? puller.Position : puller.Position + Vector3.Normalize(way) * attack.hitBackPower;
        const float Before = 1.5f;
        // Here it is the longest way it is moved, along the puller's view. At 5 ahead, a power of
        // 10 moves it by 3.5 to 1.5 before him, a power of 2 only to 3. At 1 ahead the result is
        // -0.5, which pushes it out to 1.5. What it stands to the side stays.
        return Character.Position - puller.Forward * MathF.Min(Vector3.Dot(way, puller.Forward) - Before, attack.hitBackPower);
    }
}
