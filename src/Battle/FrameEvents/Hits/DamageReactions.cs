/*
 * Maps a hit's reaction type and the receiver's status to the name of the action set to play. Find
 * reads the open column for the default and both counter statuses, and the armour column for
 * Armor; any other status gives the default hash.
 */
using static Qov.AttackReactionType;

namespace Qov;

/// <summary>Which action set a hit leads to: openly, under armour, under heavy armour.</summary>
static class DamageReactions
{
    /// <summary>
    /// Armour softens a hit: DamageHeavy plays the small reaction and DamageBlow the big one. A
    /// default entry, like a type that is not listed, means no action set.
    /// </summary>
    static readonly Dictionary<AttackReactionType, (HashString open, HashString armor)> reactions = new()
    {
        [DamageSmall] = (GameConst.BattleSmallDamageActionName, default),
        [DamageBig] = (GameConst.BattleBigDamageActionName, default),
        [DamageHeavy] = (GameConst.BattleHeavyDamageActionName, GameConst.BattleSmallDamageActionName),
        [DamageBlow] = (GameConst.BattleDamageBlowActionName, GameConst.BattleBigDamageActionName),
        [DamageBind] = (GameConst.BattleBindActionName, default),
        [DamageParalysis] = (GameConst.BattleParalysisActionName, default),
        [Down] = (GameConst.BattleDownActionName, default),
        [DamageBindDown] = (GameConst.BattleBindActionName, default),
        [DamageParalysisDown] = (GameConst.BattleParalysisActionName, default),
    };

    /// <summary>None for whom nothing moves.</summary>
    public static HashString Find(AttackReactionType type, AttackReceiver.Status status) => status switch
    {
        AttackReceiver.Status.Default or AttackReceiver.Status.Counter or AttackReceiver.Status.CounterType2 =>
            reactions.GetValueOrDefault(type).open,
        AttackReceiver.Status.Armor => reactions.GetValueOrDefault(type).armor,
        _ => default,
    };
}
