/*
 * Works out the damage of one hit from the attack's data and the status of both sides.
 * CalculateDamage weighs strength against defence, applies the critical roll and a small random
 * spread, then adds what the effects of dealer and receiver give or take. Attacks marked as fixed
 * damage take their sum from Fixed instead. Effect values are amounts to add, read through Config.
 */
namespace Qov;

/// <summary>What a blow of the action battle costs.</summary>
public static class AttackDamageCalculator
{
    /// <summary>How much of the attacker's strength counts, what every defence has, and what no defence takes away.</summary>
    const int OffensePowerCoeff = 400, DefensePowerCoeff = 300;
    const float MinimumDamageGuarantee = 0.05f;

    /// <summary>Percent.</summary>
    const int CriticalDamagePercent = 150, RandomDamagePercent = 5;

    /// <summary>What an effect takes from a blow, at most.</summary>
    const float MostReduction = 0.9f;

    public static AttackDamageInfo CalculateDamage(AttackCollision attack, CharacterObject receiver)
    {
        var data = attack.AttackData;
        // A receiver without a status takes the bare offensePower: no defence, no critical, no
        // spread.
        if (receiver.Status is not { } receiving)
            return new(data.offensePower, data.skillSlot);
        var dealing = attack.OwnerObject?.Status;
        // Below 0 means help, and the final clamp keeps the result on that side of zero.
        int sign = data.FixedDamage ? data.fixedDamageBase : data.skillPowerRate;

        int defense = receiving.GetDefensePower();
        // Weakening comes before the ignored share: 700 with -200 gives 500, and an ignore rate of
        // 0.5 leaves 250.
        defense = Math.Max(0, defense + Config(dealing, DamageCalcConfigType.DefenceWeaken, defense));
        defense -= (int)(data.defensePowerIgnoreRate * defense);
        // The product is a long because it can exceed an int. Strength 1000 at rate 100 against
        // defence 700 gives 400000 / 1000 = 400, plus the guaranteed 50.
        float power = (float)((long)data.offensePower * OffensePowerCoeff * data.skillPowerRate / 100) / Math.Max(defense + DefensePowerCoeff, 1)
            + MinimumDamageGuarantee * data.offensePower;

        int chance = Math.Max(0,
            GameConst.CriticalProbability + Config(dealing, DamageCalcConfigType.CriticalProbability, GameConst.CriticalProbability)
            + Config(receiving, DamageCalcConfigType.ReceiveCriticalProbability, GameConst.CriticalProbability));
        bool isCritical = chance >= Random.Shared.Range(1, 100);
        float factor = 1 + Random.Shared.Range(-RandomDamagePercent, RandomDamagePercent) * 0.01f;
        // Percentages are added before they multiply: 150 + 20 - 10 makes 1.6 times.
        if (isCritical)
            factor *= Math.Max(0, CriticalDamagePercent + Config(dealing, DamageCalcConfigType.DealCritical, CriticalDamagePercent)
                + Config(receiving, DamageCalcConfigType.ReceiveCritical, CriticalDamagePercent)) * 0.01f;

        // Capped while still a long, so the cast to int cannot overflow upwards.
        int whole = (int)Math.Min((long)(power * data.damageDivisionRate * factor), GameConst.HpDamageMax);
        int received = Config(receiving, DamageCalcConfigType.ReceiveDamage, whole);
        // Of a blow of 1000 the receiver's effects take 900 at most; help has no such limit.
        if (whole > 0)
            received = Math.Max(received, (int)MathF.Round(-whole * MostReduction));
        int sum = data.FixedDamage ? Fixed(data, dealing) : whole + Config(dealing, DamageCalcConfigType.DealDamage, whole) + received;

        // A blow always hurts, help never does.
        int damage = Math.Min(sign < 0 ? Math.Min(0, sum) : Math.Max(1, sum), GameConst.HpDamageMax);
        return new(damage, data.skillSlot)
        {
            absorbHp = data.CheckOption(AttackData.Option.Absorb) ? (int)(data.absorbHpRate * damage) : 0,
            statueTypeAffinity = StatueTypeAffinity.Even,
            critical = isCritical,
            cannotKill = data.CheckOption(AttackData.Option.CannotKill),
            offensePower = data.offensePower,
            skillName = data.skillName,
            forbidReversal = data.CheckOption(AttackData.Option.ForbidReversal),
        };
    }

    /// <summary>
    /// No status or no value counts as 0, so an attack without an owner still works.
    /// </summary>
    static int Config(BaseStatus? status, DamageCalcConfigType type, int value) => status?.GetDamageCalcConfigValue(type, value) ?? 0;

    /// <summary>Shares of the attacker's own HP.</summary>
    static int Fixed(in AttackData data, BaseStatus? dealing)
    {
        // Maximum HP wins if both options are set.
        int hp = data.CheckOption(AttackData.Option.FixedDamage) ? dealing?.GetHpMax() ?? 0
            : data.CheckOption(AttackData.Option.FixedDamageNowHp) ? dealing?.GetHp() ?? 0 : 0;
        int share = (int)((long)hp * data.skillPowerRate / 100);
        // The share follows the sign of the base: with 2000 HP at rate 50, a base of -100 gives
        // -1100.
        return data.fixedDamageBase + (data.fixedDamageBase < 0 ? -share : share);
    }
}
