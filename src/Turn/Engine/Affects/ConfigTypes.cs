namespace Qov.dtbattle;

// What effects add to in the turn battle.

public enum DTCharacterStatusConfigType { HpPower, OffensePower, DefensePower, HpRecover, KivCharge, SpeedPower }
public enum DTDamageCalcConfigType
{
    DealDamage, ReceiveDamage, DealStatueTypeWin, ReceiveStatueTypeLose, DealCritical, ReceiveCritical, CriticalProbability,
    ReceiveCriticalProbability,
    DefenceWeaken, ReceiveDamageUpper, MultiDealDamage,
}
public enum DTAccuracyCalcConfigType { Hit, Evasion }

/// <summary>The two ends of what hurts; kept for each type, attribute, class or effect that it depends on.</summary>
public enum DamageSide { DealDamage, ReceiveDamage }
