/*
 * Maps the kind of reaction to a blow to the action set that shows it.
 */
using static Qov.AttackReactionType;

namespace Qov.dtbattle;

/// <summary>The action set with which a figure answers a blow.</summary>
static class ReactionTable
{
    /// <summary>
    /// Down shares its set with DamageBlow.
    /// </summary>
    static readonly Dictionary<AttackReactionType, HashString> sets = new()
    {
        [DamageBig] = GameConst.BattleBigDamageActionName,
        [DamageHeavy] = GameConst.BattleHeavyDamageActionName,
        [DamageBlow] = GameConst.BattleDamageBlowActionName,
        [Down] = GameConst.BattleDamageBlowActionName,
        [DIE] = GameConst.BattleDieActionName,
        [DIE_DOWN] = GameConst.BattleDieDownActionName,
    };

    /// <summary>
    /// A type without a row, such as None or DamageSmall, gets the small damage set, so the lookup
    /// doesn't throw.
    /// </summary>
    public static HashString Find(AttackReactionType type) => sets.GetValueOrDefault(type, GameConst.BattleSmallDamageActionName);
}
