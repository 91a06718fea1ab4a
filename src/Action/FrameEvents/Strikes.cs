/*
 * Turns an attack key of a clip into a blow: the numbers that it carries and the volume that deals
 * it. Happen has CreateAttackData fill the data, first from the key, then from the character or
 * bullet that strikes, and last with fear. The result goes either to the bullet itself or to the
 * collision manager as a timed volume. With ClearHitAttack a character's volume is also held by a
 * management slot, whose Stop asks for its deletion. The slot remembers handle and serial
 * together, since the handle alone doesn't tell whether it still stands for the same volume.
 */
using System.Numerics;
using GwSystem.GwTool;
using static Qov.AttackData;

namespace Qov;

/// <summary>A volume that ends when its striker begins another clip.</summary>
sealed class ManagementSlotAttackHit : ManagementSlotOfClip
{
    /// <summary>
    /// Below 0 it holds nothing. Stop puts it back to -1, so a second Stop asks for no deletion.
    /// </summary>
    public int CollisionHandle { get; private set; } = -1;
    public override bool ServesAgain => true;
    int serial;

    public void Hold(int collisionHandle)
    {
        CollisionHandle = collisionHandle;
        // Noted at once, while the handle still stands for the volume just entered; OnFrame and
        // Stop compare or pass on this number.
        serial = AttackCollisionManager.Instance.GetSerial(collisionHandle);
    }

    public override bool OnFrame() => AttackCollisionManager.Instance.GetSerial(CollisionHandle) != serial;

    public override void Stop()
    {
        // The serial goes along so that the request names this volume and not just its handle. The
        // manager itself may be gone by the time a slot stops, hence the null check.
        if (CollisionHandle >= 0)
            AttackCollisionManager.Instance?.RequestDelete(CollisionHandle, serial);
        CollisionHandle = -1;
    }
}

/// <summary>A blow of the action battle: a volume that hits whom it touches. Bullets carry theirs with them.</summary>
static class Strikes
{
    /// <summary>
    /// Counts on for all strikers together, so that each held volume gets a slot number of its own.
    /// </summary>
    static int lastSlot;

    public static void Happen(FrameEventPlayer player, QovObject striker, FrameEventKeyATKHData key)
    {
        // Comes before the choice below because both ways need it. It isn't a mere reading: with
        // the Suicide option a character's HP is taken here, before his volume exists.
        var attack = CreateAttackData(striker, key);
        // Such a bullet gets no time span and no layer from here, and the key's times are not
        // used. With timeHit its volume is entered like anybody else's.
        if (striker is BulletObject bullet && !key.timeHit)
        {
            bullet.RegistAttackCollisionData(key.positionOffset, key.shapeScale, attack);
            return;
        }
        // A key that begins and ends at the same moment, say 0.5 and 0.5, still gets a duration
        // above zero.
        int handle = AttackCollisionManager.Instance.Entry(MathF.Max(float.Epsilon, key.endSec - key.beginSec), key.positionBone,
            key.positionOffset, key.shapeScale, LayerOf(striker, attack), striker.Handle, ref attack);
        if (handle >= 0 && striker is CharacterObject && attack.CheckOption(Option.ClearHitAttack))
            player.ManagementSlotController.Add<ManagementSlotAttackHit>(++lastSlot).Hold(handle);
    }

    static CollisionLayer LayerOf(QovObject striker, in AttackData attack)
    {
        // Asked first, so that a blow meant for friends leaves the layer of its owner's side,
        // whoever strikes.
        if (attack.FriendTargetAttack)
            return CollisionLayer.NoSideAtk;
        return striker is CharacterObject or BulletObject ? GameConst.GetAttackCollisionLayer(attack.ownerSide) : CollisionLayer.Normal;
    }

    /// <summary>All that a blow needs, as its striker is now.</summary>
    static AttackData CreateAttackData(QovObject striker, FrameEventKeyATKHData key)
    {
        var options = key.Options;
        // A crash is built whole by its own factory and returns here: skill, target and fear below
        // are not added to it.
        if ((options.Flags & Option.CharacterCrash) != 0)
            return AttackData.CreateCharacterCrashAttackData(striker.Handle, striker.Status?.GetOffensePower() ?? 0, key.reactionType,
                key.hitEffectType, key.hitBackPower, options.Flags | (striker is BulletObject ? Option.FromBullet : 0),
                key.defensePowerIgnoreType,
                BattleUtility.GetObjectCharacterSide(striker.Handle, CharacterSide.Player));
        // The key's data must come first: the steps below overwrite its skill defaults, add to its
        // options and ask for them.
        var attack = FromKey(key);
        attack.offensePower = striker.Status?.GetOffensePower() ?? 0;
        if (striker is CharacterObject character)
            AddStriker(ref attack, character, key);
        else if (striker is BulletObject bullet)
            AddBullet(ref attack, bullet, key);
        AddFear(ref attack, BattleUtility.GetBulletThrower(striker), key);
        return attack;
    }

    static AttackData FromKey(FrameEventKeyATKHData key)
    {
        var options = key.Options;
        // Goes into both hit stop fields. The options further down replace only hitStopSec, so
        // hitStopSecBase keeps this value.
        float hitStop = AttackHit.HitStopSec(key.hitStopType, key.hitEffectType);
        // Percentages become factors here: a damage of 150 gives a damageDivisionRate of 1.5. The
        // skill rate of 100 and the level of 1 are what a character's blow keeps if no skill is
        // found for it. A priorityType of value 3 gives 300, while NotCompair gives -1, below them
        // all.
        var attack = new AttackData
        {
            option = OptionsOf(key) | options.Flags,
            hitAngleLimit = key.hitAngleLimit / 2,
            attributeType = key.attributeType,
            priority = key.priorityType == AttackPriorityType.NotCompair ? -1 : 100 * (int)key.priorityType,
            hitInterval = key.hitInterval,
            reactionType = key.reactionType,
            reactionContinueTime = key.reactionContinueTime,
            hitEffect = key.hitEffectType,
            exHitEffect = key.extHitEffectType,
            hitTimelines = key.HitTimelines,
            hitEffectAddRotation = Rotation(options.NumberOf(Option.HitEffectRotation, 0)),
            hitBackPower = key.hitBackPower,
            hitStopSec = hitStop,
            hitStopSecBase = hitStop,
            damageDivisionRate = key.damage * 0.01f,
            skillPowerRate = 100,
            skillLevel = 1,
            defensePowerIgnoreRate = GameConst.GetDefensePowerIgnoreRate(key.defensePowerIgnoreType),
            abnormalStatusId = key.abnormalStatusId == "" ? default : HashString.Create(key.abnormalStatusId),
            putBulletId = options.NumberOf(Option.PutBullet, 0),
            giveMagnetForce = Gives(Option.PutMagnetLevel) ? options.NumberOf(Option.PutMagnetLevel, 1) : 0,
        };
        // Here the same number is taken as it is, not as a percentage: 150 means 150 points.
        if (attack.FixedDamage)
            attack.fixedDamageBase = key.damage;
        // The number counts sixtieths of a second, so 30 gives 0.5. If both options are set,
        // HitStopDraw wins because it comes later.
        foreach (var stop in (ReadOnlySpan<Option>)[Option.HitStopVanish, Option.HitStopDraw])
            if (Gives(stop))
                attack.hitStopSec = options.NumberOf(stop, 0) / 60f;
        return attack;

        bool Gives(Option option) => (options.Flags & option) != 0;
    }

    static Option OptionsOf(FrameEventKeyATKHData key)
    {
        // Target types without a case of their own add no flag. FromKey joins the result with the
        // key's own flags, so an option counts if either source sets it.
        var options = key.hitTargetType switch
        {
            AttackHitTargetType.Friend => Option.HitOnlyFriend,
            AttackHitTargetType.EnemyAndFriend => Option.HitNoSide,
            _ => Option.None,
        };
        options |= key.cannotKill ? Option.CannotKill : 0;
        options |= key.bulletErasable ? Option.BulletErasable : 0;
        options |= key.absorbByDamage ? Option.Absorb : 0;
        options |= key.hitTargetOnly ? Option.HitTargetOnly : 0;
        options |= key.pullWarp ? Option.PullWarp : 0;
        return options;
    }

    /// <summary>With the skill that he is using.</summary>
    static void AddStriker(ref AttackData attack, CharacterObject striker, FrameEventKeyATKHData key)
    {
        // A character must have a Status here, but may lack an ActionController: then no skill is
        // looked up, and cancel step and exec id become 0.
        var (status, controller) = (striker.Status!, striker.ActionController);
        // Attack remains only if no skill id is there to search for. Once the search runs, the
        // slot is what it has written, even if it returns false.
        var slot = SkillSlotType.Attack;
        if (controller is { CurrentActionSetSkillId: >= 0 and var skill } && status.SearchGetSkillSlotBySkillId(skill, out slot))
        {
            attack.skillPowerRate = status.GetSkillOffensePowerRate(slot);
            attack.skillLevel = status.GetSkillLevel(slot);
            if (key.absorbByDamage)
                attack.absorbHpRate = status.GetSkillParameter(slot, SkillParamIndex.RecoverPercent) * 0.01f;
        }
        attack.skillName = HashString.Create(status.GetSkillName(slot));
        attack.skillSlot = slot;
        // Must follow the lines above, as it may replace the slot. The skill name stays that of
        // the summon's own slot.
        if (striker.IsCharacterAttribute(CharacterAttribute.SkillCharacter))
            CountForSummoner(ref attack, striker);
        attack.targetObjectHandle = striker.TargetObjectHandle;
        attack.ownerSide = striker.Side;
        attack.normalAttackCancelStep = controller?.CurrentActionCancelAttackStep ?? 0;
        attack.actionSetExecId = controller?.CurrentActionSetExecId ?? 0;
        // Last, so that power, skill and target are read while he still lives.
        if (attack.CheckOption(Option.Suicide))
            Die(striker);
    }

    /// <summary>Some frighten with their blows, and with what they throw.</summary>
    static void AddFear(ref AttackData attack, CharacterObject? striker, FrameEventKeyATKHData key)
    {
        // The number given with the option is the kind of fear. It also picks the points, together
        // with how often the striker has already completed fear.
        if (!key.Options.TryGetNumber(Option.GetFearPoint, out int kind) || striker?.FearStage is not { } fear)
            return;
        attack.fearPointType = kind;
        attack.fearPoint = CharacteristicSkillParameter.GetFearPoint(fear.FearPointPatternIndex, kind);
    }

    /// <summary>As its thrower was when it left his hand.</summary>
    static void AddBullet(ref AttackData attack, BulletObject bullet, FrameEventKeyATKHData key)
    {
        // The bullet's Status must be a BulletStatus, or the cast throws. The thrower may be
        // missing or no character; he is then null, and the steps that need him are skipped.
        var (status, thrower) = ((BulletStatus)bullet.Status, bullet.Thrower as CharacterObject);
        attack.option |= Option.FromBullet;
        attack.skillPowerRate = status.GetSkillOffensePowerRate(bullet.SkillSlot);
        attack.skillLevel = status.GetSkillLevel(bullet.SkillSlot);
        attack.skillName = status.SkillName;
        attack.skillSlot = bullet.SkillSlot;
        // For a summon that is no slave, skill bullets count for the slot that created him;
        // bullets of his normal attacks keep their own slot.
        if (thrower is not null && thrower.IsCharacterAttribute(CharacterAttribute.SkillCharacter)
            && !thrower.IsCharacterAttribute(CharacterAttribute.SlaveCharacter)
            && (EnumUtil.IsSkill(bullet.SkillSlot) || EnumUtil.IsSpecialSkill(bullet.SkillSlot)))
            attack.skillSlot = thrower.SkillCharacterCreateSkillSlot;
        // Unlike the power rate and level above, this is read from the thrower's status at the
        // moment of the blow. Without him the rate stays unset.
        if (key.absorbByDamage && thrower?.Status is { } owner)
            attack.absorbHpRate = owner.GetSkillParameter(bullet.SkillSlot, SkillParamIndex.RecoverPercent) * 0.01f;
        attack.targetObjectHandle = bullet.TargetObjectHandle;
        attack.ownerSide = bullet.Side;
        attack.normalAttackCancelStep = bullet.CancelAttackStep;
        attack.actionSetExecId = bullet.LaunchActionSetExecId;
    }

    /// <summary>What a summon does is a deed of the skill that has called it.</summary>
    static void CountForSummoner(ref AttackData attack, CharacterObject summon)
    {
        if (!summon.IsCharacterAttribute(CharacterAttribute.SlaveCharacter) && summon.ActionController is { CurrentActionIsSkill: true })
            attack.skillSlot = summon.SkillCharacterCreateSkillSlot;
        // Independent of the check above, so it holds for slaves too.
        if (summon.SkillCharacterCreateSkillSlot == SkillSlotType.Special2
            && summon.ActionController?.CheckCurrentActionSetOption(ActionSetOption.SkillCreateCharacterFirstAction) == true)
            attack.option |= Option.ForbidReversal;
    }

    /// <summary>The last of a team is gone at once: nobody is left to take his place.</summary>
    static void Die(CharacterObject striker)
    {
        if (striker.IsSolitary)
            striker.Status!.ForceKill();
        else
            striker.Status!.SetHp(0);
    }

    /// <summary>Ones tip the effect, tens turn it as they lie on a number pad.</summary>
    public static Quaternion Rotation(int code)
    {
        // Code 73 reads as tip 3 and turn 7: 100 - 20 * 3 = 40, and turns[7] = -45. A tip of 5
        // gives 0 as well, and hundreds are ignored. The code must not be negative: -10 would ask
        // for turns[-1] and throw.
        ReadOnlySpan<float> turns = [0, -135, -180, 135, -90, 0, 90, -45, 0, 45];
        int tip = code % 10;
        return Space.Rotation(new Vector3(tip == 0 ? 0 : 100 - 20 * tip, turns[code / 10 % 10], 0));
    }
}
