/*
 * Turns touches of attack volumes and slip damage into queued hits, then into HP messages and a
 * reaction. OnAttackCollide filters a touch, lets a counter swallow it, or computes its damage and
 * queues it here and on the paired figure. ApplyAttackReaction later adds up the queue, sends one
 * DealDamage for the main character, requests one action for the strongest reaction and empties
 * the queue. ReceiveStatus and the invincibility timer steer both stages, and a change of action
 * set resets the status.
 */
using System.Numerics;
using static Qov.AttackData;

namespace Qov;

/// <summary>Takes the hits of a character: filters them, and once a frame lets them be felt.</summary>
public partial class AttackReceiver : Component, ObjectMessageReceiver
{
    /// <summary>How hits find the character.</summary>
    public enum Status { Default, Armor, Through, Counter, ArmorType2, CounterType2, CharacteristicCounter }

    const int AttackReceiveMax = 8, ForceDownValueMax = 100;

    static readonly HashString forceDown = GameConst.BattleForceDownActionName, vanish = HashString.Create("SKILL_CHARACTER_DISAPPEAR");

    readonly List<AttackReceiveInfo> attackReceiveInfos = new(AttackReceiveMax);
    CharacterObject? character;
    /// <summary>
    /// Seconds left, never below zero; hits are refused while it is above zero.
    /// </summary>
    float timerInvincibleSecLeft;

    public Status ReceiveStatus { get; set; }

    /// <summary>Many small blows bring it down in the end.</summary>
    public int ForceDownValue { get; set; }
    public bool CounterSucceed { get; set; }
    /// <summary>
    /// Written by Counter, which may run on the paired figure's receiver but stores the position on
    /// the main character's.
    /// </summary>
    public Vector3 LastCounterSucceedAttackOwnerPosition { get; private set; }

    CharacterObject Character => character ??= Get<CharacterObject>()!;

    /// <summary>
    /// Replaces the time that is left, even by a shorter one.
    /// </summary>
    public void StartTimerInvincible(float sec) => timerInvincibleSecLeft = sec;

    protected override void OnFrame()
    {
        timerInvincibleSecLeft = MathF.Max(0, timerInvincibleSecLeft - Clock.Delta);
        loopHitTimelinePlayer.Update();
    }

    protected override void OnDisabled() => loopHitTimelinePlayer.Kill();

    // A volume touches it, in every fixed step

    public void OnAttackCollide(AttackCollision attack)
    {
        var (data, owner) = (attack.AttackData, attack.OwnerObject);
        // Comes before the filter, so a lasting effect goes on even while CanBeHit refuses the
        // repeated touches of the same volume.
        KeepLoopHit(data.collisionHandle);
        if (!CanBeHit(attack, data, owner))
            return;
        // A countered attack ends here: no damage is computed and nothing is queued.
        if (CheckCounterEnableAttack(owner, attack, ReceiveStatus))
        {
            Counter(attack, owner);
            return;
        }
        var damage = AttackDamageCalculator.CalculateDamage(attack, Character);
        bool isHeal = damage.damage < 0;
        // Negative damage is healing and passes the barrier. Anything else costs the barrier one
        // use and is queued with 0 damage, so the reaction and the effect still follow.
        if (!isHeal && Character.Affect.HasBaseAffect(BaseAffectType.BASE_BARRIER, false))
        {
            Character.Affect.ReduceBaseAffectUsableCount(BaseAffectType.BASE_BARRIER, false, 1, false);
            damage = damage with { damage = 0, barrierAffectUsed = true };
        }
        // The status is fixed at the moment of the touch, since the queue is worked off later,
        // when an action may have changed it.
        var info = new AttackReceiveInfo(attack.OwnerObjectHandle, data, damage, GetAffectedReceiveStatus(ReceiveStatus));
        AttackReceive(info);
        if (owner is not null)
            ObjectMessage.SendMessage(ObjectMessage.Type.AttackDealt, owner.Object, new AttackDealtMessageData(Character, attack));
        ObjectMessage.SendMessage(ObjectMessage.Type.AttackReceived, Object,
            new AttackReceivedMessageData(owner, attack, info.receiveStatus, damage.barrierAffectUsed));
        // The paired figure gets the same hit so that both react. HP isn't lost twice, because
        // only the main character sends DealDamage in Apply. Healing isn't passed on.
        if (!isHeal && Character.PairCharacter is { Visible: true } pair)
            pair.Get<AttackReceiver>()?.AttackReceive(info with { fromPair = true });
        // Recorded only for hits that got through, so a touch refused by CanBeHit doesn't use up a
        // HitOnce attack.
        attack.AddHitObject(Character.Handle);
    }

    bool CanBeHit(AttackCollision attack, in AttackData data, QovObject? owner)
    {
        var status = Character.Status;
        if (BattleManager.Instance.mode != BattleManager.Mode.Battle
            || Character.IsCharacterAttribute(CharacterAttribute.Support | CharacterAttribute.MapGimmick)
            || status is null || status.IsDead() || status.IsReviveReserved() || !Character.Visible)
            return false;
        // HitOnce allows one victim for the whole volume, while IsAlreadyHitObject asks about this
        // character alone. A CharacterCrash attack spares its owner and the owner's pair.
        if (data.CheckOption(Option.NotHitCharacter) || (data.CheckOption(Option.HitOnce) && attack.HasHit)
            || attack.IsAlreadyHitObject(Character.Handle)
            || (data.CheckOption(Option.HitOnlyFriend) && Character.Side != attack.Side)
            || (data.CheckOption(Option.HitTargetOnly) && data.targetObjectHandle != Character.Handle)
            || (data.CheckOption(Option.CharacterCrash) && (owner == Character || Character.IsPairCharacter(owner))))
            return false;
        var set = Character.ActionController?.CurrentActionId ?? default;
        // Through refuses hits, except during a step while the character's status reports a time
        // stop.
        return set != vanish && timerInvincibleSecLeft <= 0 && !IsOutsideAngle(data, owner)
            && (ReceiveStatus != Status.Through || (status.IsTimeStop() && set == GameConst.BattleStepActionName));
    }

    /// <summary>Some blows only reach what stands before the attacker.</summary>
    bool IsOutsideAngle(in AttackData data, QovObject? owner)
    {
        // The limit is degrees to either side of the owner's forward direction. Zero or less, or
        // no owner, means no limit.
        if (data.hitAngleLimit <= 0 || owner is null)
            return false;
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, owner.Rotation) with { Y = 0 }, way =
            (Character.Position - owner.Position) with { Y = 0 };
        // Compares cosines, which shrink as the angle grows. With a limit of 45 the bound is about
        // 0.71, so a target 60 degrees aside, with 0.5, is outside. A target at the owner's own
        // spot has no direction and counts as inside.
        return way != default
            && Vector3.Dot(Vector3.Normalize(ahead), Vector3.Normalize(way)) < MathF.Cos(data.hitAngleLimit * MathF.PI / 180);
    }

    bool CheckCounterEnableAttack(QovObject? owner, AttackCollision attack, Status status)
    {
        if (attack.AttackData.ownerSide == Character.Side || !attack.IsHarmful() || Character.Status?.IsTimeStop() == true)
            return false;
        // CounterType2 works from any side and against any owner. Counter needs a character in
        // front: facing +Z at the origin with the attacker at z = 2, the difference is -2 and the
        // product negative, so it counters; at z = -2 it doesn't.
        return status == Status.CounterType2 || (status == Status.Counter && owner is CharacterObject
            && Vector3.Dot(Vector3.Transform(Vector3.UnitZ, Character.Rotation), Character.Position - owner.Position) < 0);
    }

    void Counter(AttackCollision attack, QovObject? owner)
    {
        CounterSucceed = true;
        // Marks the volume as having hit this character, so that its next touch isn't countered
        // again.
        attack.AddHitObject(Character.Handle);
        ObjectMessage.SendMessage(ObjectMessage.Type.CounterSucceed, Object, new CounterSuccessMessageData(ReceiveStatus, attack));
        BattleUtility.GetStatueMainCharacter(Character)?.Get<AttackReceiver>()?.LastCounterSucceedAttackOwnerPosition = owner?.Position
            ?? default;
    }

    public Status GetAffectedReceiveStatus(Status status)
    {
        // Order matters: invincibility outranks everything, then super armour lifts Default and
        // Armor to ArmorType2, then plain armour lifts Default to Armor. Counter and Through stay
        // as they are.
        if (timerInvincibleSecLeft > 0)
            return Status.Through;
        if (status is Status.Default or Status.Armor && Character.Affect.HasBaseAffect(BaseAffectType.BASE_SUPER_ARMOR, false))
            return Status.ArmorType2;
        return status == Status.Default && Character.Affect.HasBaseAffect(BaseAffectType.BASE_ARMOR, false) ? Status.Armor : status;
    }

    /// <summary>More than these in one frame nobody feels.</summary>
    public void AttackReceive(in AttackReceiveInfo info)
    {
        // A ninth hit is dropped without notice, though OnAttackCollide still sends its messages
        // and marks the volume.
        if (attackReceiveInfos.Count < AttackReceiveMax)
            attackReceiveInfos.Add(info);
    }

    // Once a frame

    /// <summary>Adds up what has hit it since the last frame, and reacts to the worst.</summary>
    public void ApplyAttackReaction()
    {
        if (attackReceiveInfos.Count == 0)
            return;
        // Hits that waited while the character died or was about to revive are thrown away, not
        // kept for later.
        if (Character.Status is { } status && !status.IsDead() && !status.IsReviveReserved())
            Apply(status);
        attackReceiveInfos.Clear();
    }

    void Apply(BaseStatus status)
    {
        // The sum is a long so that adding can't overflow before the cap is applied. The lowest
        // int in best means that no hit has counted yet.
        var (total, best, isAllSlip) = (0L, int.MinValue, true);
        var attribute = default(DamageAttribute);
        bool cannotKill = false;
        foreach (var info in attackReceiveInfos)
        {
            var damage = info.damageInfo;
            var dealer = GameObjectManager.Instance.GetObjectFromAllType(info.attackDealerObjectHandle);
            // Hits whose dealer is in a time stop add nothing, and since the queue is cleared
            // afterwards they are lost.
            if (dealer?.Status?.IsTimeStop() == true)
                continue;
            total = Math.Min(total + damage.damage, GameConst.HpDamageMax);
            // The attribute comes from one hit, not from a mix. Winning affinity with a critical
            // gives 10 | 1 = 11 and beats a plain win with 10 or a neutral critical with 1; on a
            // tie the earlier hit stays.
            if (damage.Priority > best)
                (best, attribute) = (damage.Priority, damage.Attribute);
            // One such hit makes the whole sum unable to kill. Slip damage counts as such while
            // the status is Through.
            cannotKill |= damage.cannotKill || (damage.slip && ReceiveStatus == Status.Through);
            isAllSlip &= damage.slip;
            if (damage.absorbHp > 0 && dealer is not null)
                ObjectMessage.SendMessage(ObjectMessage.Type.HpRecover, dealer.Object,
                    new HpRecoverMessageData(damage.absorbHp, false, true));
            if (damage.damage < 0)
                ObjectMessage.SendMessage(ObjectMessage.Type.HpRecover, Object, new HpRecoverMessageData(-damage.damage, false, false));
            if (!damage.slip)
                PlayHitEffect(dealer, info);
        }
        // Every hit was skipped, so there is neither damage nor reaction.
        if (best == int.MinValue)
            return;
        var chosen = ChooseReaction();
        if (cannotKill || Character.TutorialMode)
            attribute |= DamageAttribute.CannotKill;
        if (isAllSlip)
            attribute |= DamageAttribute.AllSlipDamage;
        if (chosen.attack.FriendTargetAttack)
            attribute |= DamageAttribute.FriendTargetDamage;
        // The paired figure goes on to React but sends no damage of its own.
        if (Character.IsMainCharacter)
            ObjectMessage.SendMessage(ObjectMessage.Type.DealDamage, Object, new DealDamageMessageData((int)total, attribute,
                chosen.attack.abnormalStatusId, chosen.attack.skillLevel, Character.Handle, chosen.attackDealerObjectHandle, 0, 0,
                chosen.damageInfo.skillSlot, chosen.attack.ownerSide));
        React(status, chosen, countsDown: !cannotKill);
    }

    AttackReceiveInfo ChooseReaction()
    {
        var (chosen, best) = (attackReceiveInfos[0], int.MinValue);
        foreach (var info in attackReceiveInfos)
        {
            // Adds the bonus to hits that struck the main character itself: on the main character
            // those without fromPair, on its partner those with it. So both figures weigh the same
            // hits alike. On a tie the first hit stays.
            int priority = GameConst.GetAttackReactionPriorityBase(info.attack.reactionType)
                + (info.fromPair != Character.IsMainCharacter ? GameConst.AttackReactionPriorityConfigFromPair : 0);
            if (priority > best)
                (chosen, best) = (info, priority);
        }
        return chosen;
    }

    void React(BaseStatus status, in AttackReceiveInfo hit, bool countsDown)
    {
        // Asked after DealDamage was sent. ApplyAttackReaction has already turned away the dead,
        // so true here means that this very damage killed it.
        bool isDead = status.IsDead();
        var reaction = hit.attack.reactionType;
        // A hit handed over by the pair keeps the status found on the figure that was struck; a
        // direct one uses the present status.
        var (set, entry) = isDead ? (GameConst.BattleDieActionName, DeathEntry(reaction, hit.damageInfo.slip))
            : (DamageReactions.Find(reaction, GetAffectedReceiveStatus(hit.fromPair ? hit.receiveStatus : ReceiveStatus)), 0);
        if (countsDown && Character is { IsMainCharacter: true, UsableStatue: false })
        {
            ForceDownValue += GameConst.GetForceDownValue(reaction);
            // At 95, a blow worth 10 gives 105, which swaps the reaction for the forced fall and
            // starts again from 0. A blow that causes no reaction, through armour for instance,
            // still adds its value, and the fall then waits for one that does.
            if (!isDead && set.Valid && ForceDownValue >= ForceDownValueMax)
                (set, entry, ForceDownValue) = (forceDown, 0, 0);
        }
        // No reaction fits the status; the damage has been sent all the same.
        if (!set.Valid)
            return;
        Character.ActionController?.RequestChangeActionSet(new GwSystem.GwMotora.ActionSetRequest(set, entry,
            (int)(isDead ? ActionSetPriority.Die : ActionSetPriority.Damage), (int)ActionSetOption.Damage)
        {
            hitBackPower = hit.attack.hitBackPower,
            hitStopTime = hit.attack.hitStopSec,
            reactionContinueTime = hit.attack.reactionContinueTime,
            offensePower = hit.damageInfo.offensePower,
            attackerObjectHandle = hit.attackDealerObjectHandle,
        });
    }

    /// <summary>
    /// Picks the entry of the death action: 0 for a figure knocked down or killed by slip damage, 2
    /// after a big reaction, 1 otherwise.
    /// </summary>
    static int DeathEntry(AttackReactionType reaction, bool isSlip)
    {
        if (reaction == AttackReactionType.Down || isSlip)
            return 0;
        return EnumUtil.IsBigReaction(reaction) ? 2 : 1;
    }

    public void OnMessageRecieve<T>(ObjectMessage.Type messageType, T data)
    {
        switch (messageType)
        {
            case ObjectMessage.Type.ActionSetChanged:
                // A status lasts only as long as its action set, so a new action must set its own
                // after this message.
                ReceiveStatus = Status.Default;
                if (data is GwSystem.GwMotora.ActionSetRequest { actionSetId: var set }
                    && GameConst.ActionSetAfterInvincibleSecTable.TryGetValue(set, out float seconds))
                    StartTimerInvincible(seconds);
                break;
            case ObjectMessage.Type.AnimationChanged: CounterSucceed = false; break;
            case ObjectMessage.Type.EndUnderPlayerContorl: attackReceiveInfos.Clear(); break;
            case ObjectMessage.Type.SlipDamage when data is SlipDamageMessageData slip:
                var otherSide = Character.Side == CharacterSide.Player ? CharacterSide.Enemy : CharacterSide.Player;
                var attack = new AttackData { ownerSide = BattleUtility.GetObjectCharacterSide(slip.dealerObjectHandle, otherSide) };
                // Goes straight into the queue, past CanBeHit, so neither invincibility nor
                // Through stops it. It still takes one of the 8 places.
                AttackReceive(new(slip.dealerObjectHandle, attack,
                    new(slip.damage, slip.skillSlot) { absorbHp = slip.absorbHp, slip = true }, ReceiveStatus));
                break;
        }
    }
}
