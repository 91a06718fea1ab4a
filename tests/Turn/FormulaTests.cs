/*
 * Checks the battle's arithmetic by rows of worked numbers: damage, the chance to hit, shares of a
 * value, and what grows or shrinks with a level. Damage and hits are reckoned from the one tuning
 * below, so changing a number there moves the results expected in both.
 */
namespace Qov.dtbattle.Tests;

public sealed class FormulaTests
{
    /// <summary>
    /// The two hit rates are the limits that the rows of Hit run into, and the zero for a miss is
    /// why the missed blow below does nothing.
    /// </summary>
    static readonly DtBattleDamageParam.Param tuning = new()
    {
        missDamageRate = 0, ofRatioCurve = 0.5f, offenseCoff = 1, defenseCoff = 1, ofClampMin = 0.2f, ofClampMax = 8,
        minimumGuaranteedMag = 0.2f,
        baseDamageCorr = 10000, baseHealCorr = 10000, minHitRate = 20, maximumHitRate = 95,
    };

    /// <summary>
    /// The rows fit rank / 10000 × offense × jitter / 10000 × (1 + 0.5 × ln(offense / defense)). In
    /// the first, 176 × (1 + 0.5 × ln 1.333) gives 201. Without defence the ratio stops at 8, so
    /// 176 × 2.04 gives 359. Multipliers come next: 201.3 × 1.5 × 1.3 × 1.25 is 491.
    /// </summary>
    [Theory]
    [InlineData(5500, 320, 240, 10000, 201)]
    [InlineData(5500, 320, 0, 10000, 359)] // no defence: the curve ends
    [InlineData(5500, 100, 1000, 10000, 11)] // and at the other end
    [InlineData(9000, 450, 240, 9500, 506)]
    [InlineData(5500, 320, 240, 10000, 491, 1.5f, 1.3f, 1.25f)] // critical, the better type, effects
    [InlineData(5500, 320, 240, 10000, 151, 1, 1, 1, -50)]
    [InlineData(5500, 320, 240, 10000, 0, 1, 1, 1, -500)] // never heals
    [InlineData(5500, 320, 240, 10000, 0, 1, 1, 1, 0, false)]
    [InlineData(20000, 450, 200, 10000, 3, 3, 1, 1, 0, true, true)] // a metal enemy takes one point, but critical ones
    public void Damage(int rank, int offense, int defense, int jitter, int expected, float critical = 1, float affinity = 1,
        float rates = 1, int add = 0, bool isHit = true, bool isMetal = false) =>
        Assert.Equal(expected, (int)MathF.Round(DamageRules.Damage(new(rank, offense, defense, jitter)
        {
            criticalRate = critical,
            typeAffinity = affinity, rateSum = rates, addDamage = add, isHit = isHit, isMetal = isMetal
        }, tuning)));

    /// <summary>
    /// A hit needs a draw below the rate, once that is held between 20 and 95: 120 counts as 95, so
    /// 94 hits and 95 misses.
    /// </summary>
    [Theory]
    [InlineData(120, 94, true)]
    [InlineData(120, 95, false)] // nothing is certain
    [InlineData(-50, 19, true)]
    [InlineData(-50, 20, false)]
    [InlineData(60, 59, true)]
    [InlineData(60, 60, false)]
    public void Hit(int rate, int draw, bool hits) => Assert.Equal(hits, DamageRules.IsHit(rate, draw, tuning));

    /// <summary>
    /// The fixed part plus thousandths of the value: 10 + 1000 × 150 / 1000 is 160.
    /// </summary>
    [Theory]
    [InlineData(10, 150, 1000, 160)]
    [InlineData(0, 500, 1, 0)] // halves go to the even neighbour
    [InlineData(0, 5, 100, 1)] // single precision: a little more than a half
    [InlineData(0, 15, 100, 2)]
    [InlineData(0, 25, -100, -2)]
    public void ShareOfAValue(int fixedValue, int permillage, int value, int expected) =>
        Assert.Equal(expected, new AffectFixAndRateConfigInfo(fixedValue, permillage).CalcConfigValue(value));

    /// <summary>
    /// Even steps from 100 at level 1 to 1000 at level 10; past that there is nothing, not the
    /// highest value.
    /// </summary>
    [Theory]
    [InlineData(1, 100)]
    [InlineData(5, 500)]
    [InlineData(10, 1000)]
    [InlineData(11, 0)]
    public void AnEffectGrowsWithItsAbility(int level, int expected) =>
        Assert.Equal(expected, CharacterAffectParam.GetAffectParamValue(level, 100, 1000));

    /// <summary>
    /// Min and Max go with the level, not the size: the first holds the longer rest.
    /// </summary>
    [Theory]
    [InlineData(10, 5, 2, 2)]
    [InlineData(1, 5, 2, 5)]
    [InlineData(5, 0, 0, 0)]
    public void SkillsRestLessAtHigherLevels(int level, int atZero, int atTen, int expected) =>
        Assert.Equal(expected, new dtSkillData { dtMinCoolTurn = atZero, dtMaxCoolTurn = atTen }.CoolTurnAt(level));
}
