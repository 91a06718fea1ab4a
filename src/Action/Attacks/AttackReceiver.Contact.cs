/*
 * Judges each contact between an attack volume and this character, and answers it with nothing, a
 * counter or a hit. OnAttackCollide asks IsThere, IsMeant and IsOutOfReach in turn, and the first
 * refusal ends the contact. Counter and Hit both enter the character in the volume's own list,
 * which is what turns away the next contacts of the same blow. A hit moves and hurts nobody yet:
 * it waits in receivedAttacks until ApplyAttackReaction takes it up.
 */
using System.Numerics;
using static Qov.AttackData;

namespace Qov;

// A volume touches it: told in every fixed step as long as it does.
public partial class AttackReceiver
{
    static readonly HashString vanish = HashString.Create("SKILL_CHARACTER_DISAPPEAR");

    public void OnAttackCollide(AttackCollision attack)
    {
        // The owner is looked up by handle and may be gone, so everything below has to cope with
        // null.
        var (data, owner) = (attack.AttackData, attack.OwnerObject);
        if (!IsThere(owner) || !IsMeant(attack, data, owner))
            return;
        // This must come before IsOutOfReach: a character already hit is refused there, and its
        // lasting effect would end while the volume still touches. An owner that is gone or frozen
        // doesn't keep the effect alive, since null is not false.
        if (owner?.Status?.IsTimeStop() == false)
            KeepLoopHit(data.collisionHandle);
        if (IsOutOfReach(attack, data, owner))
            return;
        // Frozen in a time stop that can be reversed, a character with this trait counters
        // whatever its ReceiveStatus says. The status is passed on as a local value; ReceiveStatus
        // itself stays as it is.
        var status = Character is { CharacteristicCounterEnable: true, Status: { } own } && own.IsTimeStop()
            && BattleManager.Instance.timeStopManager.ReversableTimeStopExist ? Status.CharacteristicCounter : ReceiveStatus;
        if (CheckCounterEnableAttack(owner, attack, status))
            Counter(attack, owner, status);
        else
            Hit(attack, owner);
    }

    /// <summary>Somebody who can be hit at all, in a battle that runs.</summary>
    bool IsThere(QovObject? owner)
    {
        // A missing status counts as not being there, so the later checks may rely on
        // Character.Status.
        if (BattleManager.Instance.mode != BattleManager.Mode.Battle || Character.Status is not { } status || status.IsDead()
            || status.IsReviveReserved() || Character.IsCharacterAttribute(CharacterAttribute.Support | CharacterAttribute.MapGimmick))
            return false;
        // Who was made to vanish by a blow can be hit by whoever did it.
        return Character.Visible || owner is null || Character.CheckVisibilityReason(CharacterVisibilityReason.HitStopVanish)
            || Character.CaughtHitStopCharacterHandle is { Valid: true } catcher && catcher == owner.Handle;
    }

    /// <summary>The attack is for such as it.</summary>
    bool IsMeant(AttackCollision attack, in AttackData data, QovObject? owner)
    {
        // HasHit is asked because a HitOnce volume is only marked for deletion when it hits, and
        // goes in a later step of its manager. Until then it could still touch a second character.
        if (data.CheckOption(Option.NotHitCharacter) || (data.CheckOption(Option.HitOnce) && attack.HasHit)
            || (data.CheckOption(Option.HitOnlyFriend) && Character.Side != attack.Side)
            || (data.CheckOption(Option.CharacterCrash) && !CanCrash(data, owner)))
            return false;
        // CheckHitAngleLimit answers true for a character outside the angle, hence the negation.
        return !(Character.IsCharacterAttribute(CharacterAttribute.SkillCharacter) && Character.ActionController?.CurrentActionId == vanish)
            && !CheckHitAngleLimit(attack) && !(data.CheckOption(Option.HitTargetOnly) && data.targetObjectHandle != Character.Handle);
    }

    /// <summary>Who is thrown against others hurts neither himself nor whoever threw him.</summary>
    bool CanCrash(in AttackData data, QovObject? owner)
    {
        // The thrower may be a bullet, so whoever threw that is asked too. One who is gone blocks
        // nothing, as IsOwn is false for null. Who is already in the blow action isn't struck
        // again.
        var thrower = GameObjectManager.Instance.GetObjectFromAllType(data.characterCrashDealObjectHandle);
        return !IsOwn(owner) && !IsOwn(thrower) && !IsOwn(BattleUtility.GetBulletThrower(thrower))
            && Character.ActionController?.CurrentActionId != GameConst.BattleDamageBlowActionName;

        bool IsOwn(QovObject? other) => other is not null && (other == Character || Character.IsPairCharacter(other));
    }

    /// <summary>Some blows only reach what stands before the attacker.</summary>
    public bool CheckHitAngleLimit(AttackCollision attack)
    {
        // True means out of the angle. A limit of 0 or less, or an owner that is gone, sets no
        // limit.
        if (attack.AttackData.hitAngleLimit <= 0 || attack.OwnerObject is not { } owner)
            return false;
        var ahead = Vector3.Transform(Vector3.UnitZ, owner.Rotation) with { Y = 0 };
        var way = (Character.Position - owner.Position) with { Y = 0 };
        // On the same spot there is no direction, and normalizing a zero vector would give NaN; it
        // counts as within the angle.
        if (way == default)
            return false;
        // The angle is measured on the ground, to either side of the attacker's view. With a limit
        // of 90 and an attacker at the origin looking along +Z, a character at (1, 0, 1) is at 45
        // degrees and can be hit; one at (0, 0, -2) is at 180 and can't. The clamp keeps rounding
        // from pushing the cosine past 1, where Acos gives NaN.
        float cosine = Vector3.Dot(Vector3.Normalize(ahead), Vector3.Normalize(way));
        return MathF.Acos(Math.Clamp(cosine, -1, 1)) * 180 / MathF.PI > attack.AttackData.hitAngleLimit + 0.01f;
    }

    /// <summary>It goes through it now, or has hit it already.</summary>
    bool IsOutOfReach(AttackCollision attack, in AttackData data, QovObject? owner)
    {
        // In Through all attacks pass, except while it is frozen in the middle of its step action.
        if (ReceiveStatus == Status.Through && !(Character.Status!.IsTimeStop()
            && Character.ActionController?.CurrentActionId == GameConst.BattleStepActionName))
            return true;
        if (timerInvincibleSecLeft > 0 || IsReversingTimeStop || attack.IsAlreadyHitObject(Character.Handle)
            || (data.IsHeal && Character.IsCharacterAttribute(CharacterAttribute.Sub | CharacterAttribute.SkillCharacter)))
            return true;
        // While time stands still, only those strike for whom it doesn't.
        var timeStop = BattleManager.Instance.timeStopManager;
        // An owner that is gone or is no CharacterObject can't strike while time stands still.
        return timeStop.TimeStopRunning && !(owner is CharacterObject striker && (timeStop.IsTimeStopperCharacter(striker)
            || striker.ActionController?.CheckCurrentActionSetOption(ActionSetOption.ReverseTimeStop) == true));
    }

    // It is countered

    public bool CheckCounterEnableAttack(QovObject? attackOwner, AttackCollision attack, Status status)
    {
        // A frozen character can't counter, unless it is the trait chosen in OnAttackCollide that
        // does it.
        bool isFrozen = Character.Status?.IsTimeStop() == true && status != Status.CharacteristicCounter;
        if (isFrozen || attack.AttackData.ownerSide == Character.Side || !attack.IsHarmful())
            return false;
        // A plain Counter works only against a character in front. Looking along +Z at the origin
        // with the attacker at (0, 0, 2), the difference is (0, 0, -2) and the product -2, so it
        // counters; exactly beside it the product is 0 and it doesn't.
        return status switch
        {
            Status.CounterType2 or Status.CharacteristicCounter => true,
            Status.Counter => attackOwner is CharacterObject
                && Vector3.Dot(Character.Forward, Character.Position - attackOwner.Position) < 0,
            _ => false,
        };
    }

    /// <summary>
    /// Nothing goes into receivedAttacks here, so a countered contact brings neither damage nor
    /// reaction.
    /// </summary>
    void Counter(AttackCollision attack, QovObject? owner, Status status)
    {
        CounterSucceed = true;
        // Without this the same blow would be countered again in each step it touches. It also
        // sets HasHit, so the volume doesn't report a miss when it ends.
        attack.AddHitObject(Character.Handle);
        ObjectMessage.SendMessage(ObjectMessage.Type.CounterSucceed, Object, new CounterSuccessMessageData(status, attack));
        BattleUtility.GetStatueMainCharacter(Character)?.Get<AttackReceiver>()?.LastCounterSucceedAttackOwnerPosition = owner?.Position
            ?? default;
        Character.ExpertStage?.CanMemorizeSkill(attack.AttackData.skillName, slip: false, attack.AttackData.skillSlot);
    }

    // It is hit

    void Hit(AttackCollision attack, QovObject? owner)
    {
        // The damage is worked out now, at contact, and not when the hit is felt.
        var info = CreateAttackReceiveInfo(attack, owner);
        AttackReceive(info);
        if (owner is not null)
            ObjectMessage.SendMessage(ObjectMessage.Type.AttackDealt, owner.Object, new AttackDealtMessageData(Character, attack));
        ObjectMessage.SendMessage(ObjectMessage.Type.AttackReceived, Object,
            new AttackReceivedMessageData(owner, attack, GetAffectedReceiveStatus(ReceiveStatus), info.damageInfo.barrierAffectUsed));
        // Healing stays with the one it touched.
        if (!attack.AttackData.IsHeal)
            PassOn(info);
        // This happens even if AttackReceive had no room for the hit; the blow is spent either
        // way.
        attack.AddHitObject(Character.Handle);
    }

    /// <summary>The figure beside it feels it too, and so do its master and whoever obeys it.</summary>
    void PassOn(in AttackReceiveInfo info)
    {
        // The others get the hit directly in their queue: none of the checks above are made for
        // them, and the damage is the one calculated for this character.
        if (Character.PairCharacter is { Visible: true } pair)
            pair.Get<AttackReceiver>()?.AttackReceive(info with { fromPair = true });
        if (Character.MasterSlaveRelationshipCharacter is not { Visible: true } related)
            return;
        // An inactive partner gets no hit in its queue. If this character is the slave, the damage
        // is gathered instead, and Hurt sends it along with its own message.
        if (related.Object.Active)
            related.Get<AttackReceiver>()?.AttackReceive(info with { fromPair = true });
        else if (Character.IsCharacterAttribute(CharacterAttribute.SlaveCharacter))
            slaveToMasterDamage += info.damageInfo.damage;
    }

    /// <summary>
    /// Changes are made to copies, so the volume keeps its data unchanged for the next one it
    /// touches.
    /// </summary>
    AttackReceiveInfo CreateAttackReceiveInfo(AttackCollision attack, QovObject? owner)
    {
        var data = attack.AttackData;
        var damage = AttackDamageCalculator.CalculateDamage(attack, Character);
        if (Character.UsableStatue) // it comes for one action, and nothing keeps it from that
            data = data with
            {
                option = data.option & ~(Option.HitStopVanish | Option.HitStopDraw),
                abnormalStatusId = default,
                reactionType = AttackReactionType.None,
                giveMagnetForce = 0,
                hitBackPower = 0,
                hitStopSec = 0,
                reactionContinueTime = 0,
            };
        else if (data.CheckOption(Option.HitStopDraw) && owner is CharacterObject { TargetObjectHandle: var target }
            && target != Character.Handle && !Character.IsPairCharacter(target))
            data = data with { option = data.option & ~Option.HitStopDraw, hitStopSec = data.hitStopSecBase };
        // A blow of 0 damage uses up the barrier too; only healing, which is below 0, passes it
        // by.
        if (damage.damage >= 0 && Character.Affect.HasBaseAffect(BaseAffectType.BASE_BARRIER))
        {
            Character.Affect.ReduceBaseAffectUsableCount(BaseAffectType.BASE_BARRIER, false, 1, false);
            damage = damage with { damage = 0, barrierAffectUsed = true };
        }
        return new(attack.OwnerObjectHandle, data, damage, GetAffectedReceiveStatus(ReceiveStatus));
    }

    /// <summary>More than these in one frame nobody feels.</summary>
    public void AttackReceive(in AttackReceiveInfo info)
    {
        // What is too much is dropped silently; the caller isn't told.
        if (receivedAttacks.Count < AttackReceiveMax)
            receivedAttacks.Add(info);
    }
}
