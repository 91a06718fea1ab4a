/*
 * Names a bullet's target, what a hit shows and two heights.
 */
using System.Numerics;

namespace Qov.dtbattle;

public enum DTBattleBulletTargetType { Self, Target }

/// <summary>What a hit shows.</summary>
public enum DtHitType { Damage, Buff, Heal, Erace, Recovery, Non }

public enum DTBattleHeightType { Normal, Small }
