/*
 * Turns a collision between an attack and its receiver into the damage to apply, negative when it
 * heals. CalculateDamage gathers dealer, receiver, tuning and kind of battle in a Blow and hands
 * it to the helpers: Power weighs strength against defence, a chain of factors scales the result,
 * and Limit sets its bounds. The critical lot and the random spread draw from the same Dice, so
 * playing a run again needs the same draws in the same order.
 */
namespace Qov;

/// <summary>What a blow of the action battle costs. The order of the steps decides how it is rounded.</summary>
public static partial class AttackDamageCalculator
{
    /// <summary>What effects take from a blow, at most.</summary>
    const float MostReduction = 0.9f;

    /// <summary>Its own, so that one can play the same dice again.</summary>
    public static Random Dice { get; } = Random.OfRun();

    /// <summary>One blow with all that counts for it.</summary>
    /// <param name="Kind">0 in quests, 1 against players, 2 where minds alone fight against players.</param>
    readonly record struct Blow(AttackData Data, QovObject? Dealer, CharacterObject Receiver, BaseStatus Receiving,
        BattleDamageParam.Param Tuning, int Kind)
    {
        public BaseStatus? Dealing => Dealer?.Status;
        /// <summary>
        /// Without a dealer this is 0: his effects drop out, while the receiver's still count.
        /// </summary>
        public int Dealt(DamageCalcConfigType type, int value) => Dealing?.GetDamageCalcConfigValue(type, value) ?? 0;
        public int Received(DamageCalcConfigType type, int value) => Receiving.GetDamageCalcConfigValue(type, value);
    }

    public static AttackDamageInfo CalculateDamage(AttackCollision? attack, QovObject? receiver)
    {
        if (attack is null || receiver is null)
            return new(0, SkillSlotType.Attack);
        var data = attack.AttackData;
        int kind = BattleKind;
        // A receiver without a status, or a battle without a tuning table, gets the bare
        // offensePower: no defence, dice or limits.
        if (receiver is not CharacterObject { Status: { } receiving } character || BattleDamageParam.GetParameter(kind) is not { } tuning)
            return new(data.offensePower, data.skillSlot);
        var blow = new Blow(data, attack.OwnerObject, character, receiving, tuning, kind);

        var (affinity, percent) = Affinity(blow);
        bool isCritical = DrawCriticalDamageLots(CriticalProbability(blow));
        float factor = (float)(percent * 0.01);
        factor *= isCritical ? CriticalFactor(blow) : 1;
        factor *= CalcDamageCategoryRevisionRate(character, data.attributeType);
        factor *= CalcModelRevisionRate(character, data.attributeType);
        factor *= CalcKivakiDamageRevisionRate(blow.Dealer, character);
        factor *= MagnetFactor(blow.Dealer);
        factor *= ComboFactor(blow);
        // Below 1 percent no dice are drawn here. With 5 the factor stays between 0.95 and 1.05.
        factor *= tuning.RandomDamagePercent < 1 ? 1 : 1 + Dice.Range(-tuning.RandomDamagePercent, tuning.RandomDamagePercent) * 0.01f;
        factor *= LearnedFactor(blow);

        // The fraction is dropped before the factors and again after them: a Power of 123.7 at a
        // division rate of 0.5 counts as 61, and a factor of 1.5 makes that 91. HpDamageMax caps
        // the long before the cast, so a huge product can't overflow the int.
        long whole = (long)((double)Power(blow) * data.damageDivisionRate);
        int damage = (int)Math.Min((long)(whole * (double)factor), GameConst.HpDamageMax);
        damage = Limit(blow, Characteristic(blow) * Sum(blow, damage));
        return new(damage, data.skillSlot)
        {
            absorbHp = data.CheckOption(AttackData.Option.Absorb) ? (int)(data.absorbHpRate * damage) : 0,
            statueTypeAffinity = affinity,
            critical = isCritical,
            cannotKill = data.CheckOption(AttackData.Option.CannotKill),
            offensePower = data.offensePower,
            skillName = data.skillName,
            forbidReversal = data.CheckOption(AttackData.Option.ForbidReversal),
        };
    }

    static int BattleKind
    {
        get
        {
            if (BattleManager.Instance.battleMode != BattleManager.BattleMode.PVP)
                return 0;
            return VSBattleManager.Instance.AIArenaMode ? 2 : 1;
        }
    }

    /// <summary>Strength against defence.</summary>
    static float Power(in Blow blow)
    {
        var (data, tuning) = (blow.Data, blow.Tuning);
        int defense = blow.Receiving.GetDefensePower();
        // Weakened defence stops at 0. The ignored share comes off what is left: 200 at a rate of
        // 0.25 counts as 150.
        defense = Math.Max(0, defense + blow.Dealt(DamageCalcConfigType.DefenceWeaken, defense));
        if (data.defensePowerIgnoreRate > 0)
            defense -= (int)(data.defensePowerIgnoreRate * defense);
        long offense = (long)data.offensePower * tuning.OffensePowerCoeff;
        // Against players DefensePowerCoeff multiplies the defence; in quests it is added to it.
        // In a quest, strength 500 with coefficient 2 and skill rate 150 gives 1500; defence 200
        // plus 100 divides that to 5, and a guarantee of 0.01 adds another 5.
        if (blow.Kind > 0)
            return offense / MathF.Max((float)((long)defense * tuning.DefensePowerCoeff) + tuning.DefensePowerIgnoreCounterCoeff, 1)
                * data.skillPowerRate / 100f;
        return offense * data.skillPowerRate / 100 / MathF.Max(defense + tuning.DefensePowerCoeff, 1)
            + tuning.MinimumDamageGuarantee * data.offensePower;
    }

    /// <summary>
    /// A probability of 0 never wins, as the lowest roll is 1; 100 or more always does.
    /// </summary>
    public static bool DrawCriticalDamageLots(int probability) => probability >= Dice.Range(1, 100);

    /// <summary>
    /// Both effects are reckoned from the same base and added up, so neither enlarges the other.
    /// </summary>
    static int CriticalProbability(in Blow blow) => Math.Max(0, GameConst.CriticalProbability
        + blow.Dealt(DamageCalcConfigType.CriticalProbability, GameConst.CriticalProbability)
        + blow.Received(DamageCalcConfigType.ReceiveCriticalProbability, GameConst.CriticalProbability));

    static float CriticalFactor(in Blow blow)
    {
        int percent = blow.Tuning.CriticalDamagePercent;
        return Math.Max(0, percent + blow.Dealt(DamageCalcConfigType.DealCritical, percent)
            + blow.Received(DamageCalcConfigType.ReceiveCritical, percent)) * 0.01f;
    }

    /// <summary>Some learn the skills that hit them.</summary>
    static float LearnedFactor(in Blow blow) => blow.Receiver.ExpertStage?.IsMemorizedSkill(blow.Data.skillName) == true
        && CharacteristicSkillParameter.GetExpertStageParam() is { } expert ? expert.rememberedSkillDamageReducePercent * 0.01f : 1;

    /// <summary>A blow always hurts, help never does.</summary>
    static int Limit(in Blow blow, double value)
    {
        bool heals = (blow.Data.FixedDamage ? blow.Data.fixedDamageBase : blow.Data.skillPowerRate) < 0;
        // The cast drops the fraction: 0.7 becomes 0, which the last line lifts to 1. That line
        // also outranks the cap on received damage.
        int damage = (int)Math.Clamp(value, -GameConst.HpDamageMax, GameConst.HpDamageMax);
        if (heals)
            return Math.Min(0, damage);
        if (blow.Receiver.Affect.HasBaseAffect(BaseAffectType.BASE_DMG_UPPER))
            damage = Math.Min(damage, blow.Received(DamageCalcConfigType.ReceiveDamageUpper, damage));
        return Math.Max(1, damage);
    }
}
