/*
 * Sums the hp, atk and def that assisting statues lend to a parent statue. DTCalcAddParam passes
 * over empty slots and gives zeros without tuning or a list. For each statue DTCalcBonusParam
 * multiplies its own values by a rate from rarity and awakening, and by another for a matching or
 * different type.
 */
using DamageParam = Qov.dtbattle.DtBattleDamageParam.Param;

namespace Qov;

/// <summary>What a statue gains from those who assist it.</summary>
public static partial class AssistStatueAddParamCalculator
{
    public readonly record struct AddParam(int hp, int atk, int def)
    {
        public static AddParam operator +(AddParam one, AddParam two) => new(one.hp + two.hp, one.atk + two.atk, one.def + two.def);
    }

    /// <summary>In the turn-based battle.</summary>
    public static AddParam DTCalcAddParam(IEnumerable<StatueInfo?>? assistStatueInfoList, StatueType parrentStatueType, DamageParam? tuning)
    {
        var sum = new AddParam();
        if (tuning is not null)
            foreach (var assist in assistStatueInfoList ?? [])
                if (assist is not null)
                    sum += DTCalcBonusParam(assist, parrentStatueType, tuning);
        return sum;
    }

    static AddParam DTCalcBonusParam(StatueInfo statue, StatueType parrentStatueType, DamageParam tuning)
    {
        // Other rarities get a limit of 0, which leaves them the base rate alone.
        var (limit, most) = statue.rare switch
        {
            3 => (tuning.limitRarity3AssistStatueAmplification, tuning.limitAddBonusRarity3AssistStatueAmplification),
            4 => (tuning.limitRarity4AssistStatueAmplification, tuning.limitAddBonusRarity4AssistStatueAmplification),
            5 => (tuning.limitRarity5AssistStatueAmplification, tuning.limitAddBonusRarity5AssistStatueAmplification),
            6 => (tuning.limitRarity6AssistStatueAmplification, tuning.limitAddBonusRarity6AssistStatueAmplification),
            _ => (0, 0),
        };
        double rate = DTCalcAmplificationBonusRate(tuning.baseAssistBonusRate, statue.convergence, limit, most);
        double typeRate = (statue.statueType == parrentStatueType ? tuning.sameTypeAssistBonusRate : tuning.differentTypeAssistBonusRate) / 1000f;
        // Fractions are cut off for each statue before the sum, so two gains of 10.6 add up to 20.
        return new((int)(rate * statue.hp * typeRate), (int)(rate * statue.atk * typeRate), (int)(rate * statue.def * typeRate));
    }

    /// <summary>Rises with every awakening up to the limit of the rarity.</summary>
    static double DTCalcAmplificationBonusRate(int baseRate, int convergence, int limitAmplification, int limitAddBonusAmplification)
    {
        double rate = baseRate / 1000f;
        // Rates are in thousandths. Base 50, limit 4, bonus 100 and convergence 2 give 2 / 4 * 0.1
        // + 0.05 = 0.1; convergence above 4 counts as 4. The cast keeps 2 / 4 from becoming 0, and
        // the test for 0 avoids dividing by it.
        return limitAmplification == 0 ? rate : (double)Math.Min(convergence, limitAmplification) / limitAmplification * (limitAddBonusAmplification / 1000f) + rate;
    }
}
