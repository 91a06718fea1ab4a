using System.Numerics;

namespace Qov.dtbattle;

public enum ObjectType { Character, Bullet }

[Flags]
public enum DTBattleActionSetPlayOption { None = 0, Damage = 1 }

/// <summary>What a character is beside its team's place.</summary>
public enum CharacterSubAttribute { None, CreateSkill, Assist }

public enum DTBattleRangeType { Non, VeryNear, Near, Far, VeryFar }

public enum DTBattleMoveDirectType { Non, Front, Back, Left, Right }

public enum DTBattleTargetMoveType { Speed, TimeSec }

public enum DTBattleDirectType { Normal, Reverse }

/// <summary>Whom an action of a character means, seen from it.</summary>
public enum DTActionTargetType { NONE, TARGET, ENEMY_ALL, TEAM_ALL, TEAM_MINE, TEAM_OTHER_ALL, ALL }

public enum DtDamageType { Normal, Miss, Critical }

/// <summary>A blow that has landed: told by the attacker's clip or by a bullet.</summary>
public readonly record struct AttackHitEventInfo
{
    public int attackId { get; init; }
    public HashString sourceActionSetId { get; init; }

    /// <summary>Whose proxy queues the hit; for a bullet its owner.</summary>
    public ObjectHandle handle { get; init; }

    /// <summary>Who struck with his own body.</summary>
    public ObjectHandle hitHandle { get; init; }

    public ObjectType objectType { get; init; }
    public AttackReactionType reactionType { get; init; }
    public HitEffectType hitEffectType { get; init; }
    public ExHitEffectType exHitEffectType { get; init; }
    public float hitBackPower { get; init; }
    public float hitStopSec { get; init; }
    public int hitCount { get; init; }
    public float hitDurationSec { get; init; }
    public float hitIntervalSec { get; init; }
    public Quaternion hitEffectAddRotation { get; init; }
    public HitTimelines hitTimelines { get; init; }

    /// <summary>-1 for a blow of the body.</summary>
    public int burretId { get; init; }

    public DtHitType hitType { get; init; }
}
