using System.Numerics;

namespace Qov;

/// <summary>Timelines that a blow brings for its hit: one that plays once, or three for a look that lasts.</summary>
public readonly record struct HitTimelines(int Once, int In, int Loop, int Out);

/// <summary>An attack as it flies: everything that its receiver needs, whatever becomes of the attacker.</summary>
public record struct AttackData
{
    [Flags]
    public enum Option : long
    {
        None = 0, FromBullet = 1, CannotKill = 2, BulletErasable = 4, Absorb = 8, HitTargetOnly = 16, PullWarp = 32, NotHitCharacter = 64,
        CharacterCrash = 128,
        OverrideStatueType = 256, BindBoneRotation = 512, PullMove = 1024, FixedDamage = 2048, FixedDamageNowHp = 4096,
        HitStopVanish = 8192, PutBullet = 16384,
        PutMagnetLevel = 32768, ChangeTarget = 65536, Suicide = 131072, HitEffectPlayAttacker = 262144, GetFamiliarPoint = 524288,
        ForbidReversal = 1048576,
        HitEffectRotation = 2097152, BomberAttack = 4194304, HitNoSide = 8388608, ClearAllBuff = 16777216, GetFearPoint = 33554432,
        HitStopDraw = 67108864,
        FixedDamageAbsolute = 134217728, HitOnlyFriend = 268435456, NotCountAttackHit = 536870912, BodyBomb = 1073741824,
        HitOnce = 2147483648,
        ToReleseTimeStop = 4294967296, PauseInHitStop = 8589934592, ClearHitAttack = 17179869184,
        ManageWallBulletCollisionTime = 34359738368,
    }

    public Option option { get; set; }
    public DamageCategory attributeType { get; set; }
    public int priority { get; set; }
    public AttackReactionType reactionType { get; set; }
    public float reactionContinueTime { get; set; }

    // Whose it is, and which skill

    public CharacterSide ownerSide { get; set; }
    public ObjectHandle targetObjectHandle { get; set; }
    public int actionSetExecId { get; set; }
    public int normalAttackCancelStep { get; set; }
    public SkillSlotType skillSlot { get; set; }
    public HashString skillName { get; set; }
    public int skillLevel { get; set; }

    /// <summary>Counts instead of the attacker's own type.</summary>
    public StatueType overrideStatueType { get; set; }

    /// <summary>Who has thrown one character against another.</summary>
    public ObjectHandle characterCrashDealObjectHandle { get; set; }

    // How much it hurts

    public int offensePower { get; set; }

    /// <summary>Percent; below 0 it heals.</summary>
    public int skillPowerRate { get; set; }

    /// <summary>The share of the skill's damage that this hit deals.</summary>
    public float damageDivisionRate { get; set; }
    public float defensePowerIgnoreRate { get; set; }
    public float absorbHpRate { get; set; }
    public int fixedDamageBase { get; set; }
    public HashString abnormalStatusId { get; set; }

    // Whom it hits

    /// <summary>Degrees to either side; 0 for all around.</summary>
    public float hitAngleLimit { get; set; }

    /// <summary>Seconds until it hits the same one again; 0 for never.</summary>
    public float hitInterval { get; set; }

    /// <summary>Of the volume that carries it.</summary>
    public int collisionHandle { get; set; }

    // What one feels and sees of it

    public float hitBackPower { get; set; }

    /// <summary>Of the one who is hit; of the attacker, who may stand still for less.</summary>
    public float hitStopSec { get; set; }
    public float hitStopSecBase { get; set; }
    public HitEffectType hitEffect { get; set; }
    public ExHitEffectType exHitEffect { get; set; }

    /// <summary>Of its own, beside those of its kind.</summary>
    public HitTimelines hitTimelines { get; set; }
    public Quaternion hitEffectAddRotation { get; set; }

    // What else it brings

    public int putBulletId { get; set; }
    public int giveMagnetForce { get; set; }
    public int fearPoint { get; set; }
    public int fearPointType { get; set; }

    public readonly bool CheckOption(Option any) => (option & any) != 0;
    public readonly bool FixedDamage => CheckOption(Option.FixedDamage | Option.FixedDamageNowHp | Option.FixedDamageAbsolute);
    public readonly bool FriendTargetAttack => CheckOption(Option.HitNoSide | Option.HitOnlyFriend);

    /// <summary>It gives a fixed number of HP instead of taking them.</summary>
    public readonly bool IsHeal => FixedDamage && fixedDamageBase < 0;

    /// <summary>The effect lasts as long as the attack touches.</summary>
    public static bool LoopHitEffectType(HitEffectType type) =>
        type is >= HitEffectType.KnockS_Loop and <= HitEffectType.Shave_Loop or HitEffectType.Armor_Loop;
}
