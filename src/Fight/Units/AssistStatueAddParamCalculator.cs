/*
 * Sums the HP, attack and defence that assists add to a statue, with one formula for the action
 * battle and another for the turn-based one. CalcAddParam takes its rates from the system config;
 * DTCalcAddParam takes them from the tuning of the battle mode and also heeds rarity and matching
 * types. Both cut each assist's share to whole numbers before adding it, so the order of rounding
 * and summing matters.
 */
using Qov.dtbattle;
using DamageParam = Qov.dtbattle.DtBattleDamageParam.Param;

namespace Qov;

/// <summary>What a statue gains from those who assist it. Rates are thousandths.</summary>
public static partial class AssistStatueAddParamCalculator
{
    /// <summary>
    /// A float, so that dividing whole thousandths by it keeps the fraction.
    /// </summary>
    const float parts = 1000;

    public readonly record struct AddParam(int hp, int atk, int def)
    {
        public static AddParam operator +(AddParam one, AddParam two) => new(one.hp + two.hp, one.atk + two.atk, one.def + two.def);
    }

    // In the action battle

    public static AddParam CalcAddParam(IEnumerable<StatueInfo?>? assistStatueInfoList)
    {
        var sum = new AddParam();
        foreach (var assist in assistStatueInfoList ?? [])
            sum += CalcBonusParam(assist);
        return sum;
    }

    public static AddParam CalcBonusParam(StatueInfo? statue)
    {
        // A missing statue or config adds nothing.
        if (statue is null || SystemConfigManager.Instance.SystemConfig is not { } config)
            return default;
        float magnification = CalcMagnification(statue.convergence, config.assistStatusAddPercent, config.assistStatusConvergenceCount,
            config.assistStatusConvergencePercent, config.assistStatusConvergenceLimitCount);
        return new(Share(statue.hp), Share(statue.atk), Share(statue.def));

        // With a magnification of 0.14, 1005 HP give 140.7 and so 140.
        int Share(long value) => (int)MathF.Floor(value * magnification);
    }

    /// <summary>Every few awakenings it rises by a step, up to a number of steps.</summary>
    public static float CalcMagnification(int convergence, int addPercent, int convergenceCount, int convergencePercent, int limit)
    {
        // Whole steps only, and none where the count is below 1, which also avoids dividing by 0.
        // With 7 awakenings, 3 to a step, a base of 100, 20 a step and a limit of 5 there are 2
        // steps: 140 thousandths, or 0.14.
        int steps = convergenceCount < 1 ? 0 : convergence / convergenceCount;
        return (addPercent + convergencePercent * Math.Min(steps, limit)) / parts;
    }

    // In the turn-based battle

    /// <summary>By the rules that hold where the player is: against the game or against players.</summary>
    public static AddParam DTCalcAddParam(IEnumerable<StatueInfo?>? assistStatueInfoList, StatueType parrentStatueType, BattleMode mode) =>
        DTCalcAddParam(assistStatueInfoList, parrentStatueType, DtBattleDamageParam.GetParametor(mode));

    public static AddParam DTCalcAddParam(IEnumerable<StatueInfo?>? assistStatueInfoList, StatueType parrentStatueType, DamageParam? tuning)
    {
        // Without tuning the sum stays zero.
        var sum = new AddParam();
        if (tuning is not null)
            foreach (var assist in assistStatueInfoList ?? [])
                if (assist is not null)
                    sum += DTCalcBonusParam(assist, parrentStatueType, tuning);
        return sum;
    }

    static AddParam DTCalcBonusParam(StatueInfo statue, StatueType parrentStatueType, DamageParam tuning)
    {
        // A rarity outside 3 to 6 gets a limit of 0, which leaves it the base rate alone.
        var (limit, most) = statue.rare switch
        {
            3 => (tuning.limitRarity3AssistStatueAmplification, tuning.limitAddBonusRarity3AssistStatueAmplification),
            4 => (tuning.limitRarity4AssistStatueAmplification, tuning.limitAddBonusRarity4AssistStatueAmplification),
            5 => (tuning.limitRarity5AssistStatueAmplification, tuning.limitAddBonusRarity5AssistStatueAmplification),
            6 => (tuning.limitRarity6AssistStatueAmplification, tuning.limitAddBonusRarity6AssistStatueAmplification),
            _ => (0, 0),
        };
        double rate = DTCalcAmplificationBonusRate(tuning.baseAssistBonusRate, statue.convergence, limit, most);
        double typeRate = (statue.statueType == parrentStatueType ? tuning.sameTypeAssistBonusRate
            : tuning.differentTypeAssistBonusRate) / parts;
        // The casts cut the fraction off. A rate of 0.2 on 1000 HP with a type rate of 1.5 gives
        // 300.
        return new((int)(rate * statue.hp * typeRate), (int)(rate * statue.atk * typeRate), (int)(rate * statue.def * typeRate));
    }

    /// <summary>Rises with every awakening up to the limit of the rarity.</summary>
    static double DTCalcAmplificationBonusRate(int baseRate, int convergence, int limitAmplification, int limitAddBonusAmplification)
    {
        double rate = baseRate / parts;
        // Without this, 0 awakenings over a limit of 0 would give NaN.
        if (limitAmplification == 0)
            return rate;
        // The cast comes before the division, which would otherwise drop the fraction. With 3
        // awakenings of 6, a bonus limit of 200 and a base of 100 it is 0.5 * 0.2 + 0.1 = 0.2.
        return (double)Math.Min(convergence, limitAmplification) / limitAmplification * (limitAddBonusAmplification / parts) + rate;
    }
}
