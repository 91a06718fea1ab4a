using System.Numerics;
using static Qov.CharacterBoneList;

namespace Qov;

public enum AttackPriorityType { NotCompair, Low, Middle, High }
public enum AttackHitTargetType { Enemy, Friend, EnemyAndFriend }
public enum HitStopType { None, Minimum, Little, Medium, Large, Maximum }

/// <summary>A blow: a box on a bone, in which it hits as long as the key lasts.</summary>
[Authored]
public sealed partial class FrameEventKeyATKHData : FrameEventKeyData
{
    /// <summary>Empty or "BOX" for a plain box; otherwise names of options, such as "HitOnce,PutMagnetLevel_2".</summary>
    public string shapeName = "";

    public Vector3 shapeScale = Vector3.One;

    /// <summary>Hits only what stands within this angle before the attacker; 0 for all around.</summary>
    public float hitAngleLimit = 0;

    public Bone positionBone = Bone.NULL;
    public Vector3 positionOffset = default;
    public DamageCategory attributeType = DamageCategory.DM_CATE_NONE;
    public AttackPriorityType priorityType = AttackPriorityType.NotCompair;

    /// <summary>Seconds until it hits the same one again; 0 for never.</summary>
    public float hitInterval = 0;

    public AttackHitTargetType hitTargetType = AttackHitTargetType.Enemy;
    public AttackReactionType reactionType = AttackReactionType.None;

    /// <summary>Percent of what the skill deals.</summary>
    public int damage = 0;

    [Authored, Names("buff")] public string abnormalStatusId = "";
    public float hitBackPower = 0;
    public HitStopType hitStopType = HitStopType.None;
    public float reactionContinueTime = 0;
    public HitEffectType hitEffectType = HitEffectType.None;
    public ExHitEffectType extHitEffectType = ExHitEffectType.None;
    public string hitEffectFrameEventId = "";
    public bool cannotKill;
    public DefensePowerIgnoreType defensePowerIgnoreType = DefensePowerIgnoreType.None;
    public bool bulletErasable, absorbByDamage, hitTargetOnly, timeHit, pullWarp;
    public dtbattle.DtHitType dtHitType = dtbattle.DtHitType.Damage;

    public override bool RepeatsInLoops => invokeEveryLoop || !timeHit;

    /// <summary>What its shape's name asks for beside the box.</summary>
    public AttackOptionList Options => options ??= new(shapeName);

    /// <summary>The hashes of its own timelines: one name plays once, three begin, last and end.</summary>
    public HitTimelines HitTimelines => hitTimelines ??= Hashes();

    AttackOptionList? options;
    HitTimelines? hitTimelines;

    internal override void GetReady()
    {
        options = Options;
        hitTimelines = HitTimelines;
    }

    HitTimelines Hashes()
    {
        int[] hashes = [.. hitEffectFrameEventId.Split(',').Select(static name => name == "" ? 0 : HashString.Hash(name))];
        return hashes.Length == 1 ? new(hashes[0], 0, 0, 0) : new(0, hashes[0], hashes[1], hashes.ElementAtOrDefault(2));
    }
}

[Authored]
public sealed partial class FrameEventKeyBLETData : FrameEventKeyData
{
    [Authored, Names("bullet")] public int bulletId = 0;
    public int bulletFSMEntryId = 0;
    public bool launchAllEnemyInRange;
    public float enemyCheckRadius = 0, enemyCheckAngleLimit = 0;
    public int enemyCheckCountLimit = 0;
}
