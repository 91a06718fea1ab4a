/*
 * Checks the hp, attack and speed that UIStatusCalclator works out for a statue with abilities, a
 * leader and minds. The constructor defines four effects with known rules, and small factories
 * build a statue and what it carries. Each case sets one source on the calculator, Apply computes
 * for one kind of battle, and the getters are compared. Nothing is computed before Apply, so
 * whatever counts must be set first.
 */
using Qov.dtbattle;
using Qov.dtbattle.Tests;
using static Qov.UIStatusCalclator.CalcMode;

namespace Qov.Tests.Units;

/// <summary>What panels show is what a statue enters a battle with.</summary>
public sealed class StatusTests : IDisposable
{
    public StatusTests()
    {
        Layer.Register();
        // Rates are in thousandths: 100 on an attack of 400 gives 440. ATK may add up to 250 at
        // most, and DYING has a condition that a healthy statue doesn't meet. HP is a plain amount
        // to add.
        AffectTableManager.Use(new()
        {
            param =
            [
                new() { affectId = "HP", baseAffect = BaseAffectType.BASE_HP_CON },
                new() { affectId = "ATK", baseAffect = BaseAffectType.BASE_ATK_RATECON, affectLimitNormal = [250] },
                new() { affectId = "SPEED", baseAffect = BaseAffectType.BASE_DT_SPEED_RATECON },
                new() { affectId = "DYING", baseAffect = BaseAffectType.BASE_ATK_RATECON, prvs = AffectCondition.PRVS_DYING },
            ],
        });
        DtBattleDamageParam.Use(new()
        {
            param = [new() { baseAssistBonusRate = 100, sameTypeAssistBonusRate = 1000,
            differentTypeAssistBonusRate = 500 }]
        });
    }

    /// <summary>
    /// The effect is handed over ready-made, with isInit set, and not looked up by the ability's
    /// id. The affect id serves as ability id too, so one word names both.
    /// </summary>
    static T Ability<T>(string affect, int first, int tenth = 0, int level = 1) where T : AbilityInfo, new() =>
        new()
        {
            abilityId = affect, abilityLevel = level, isInit = true,
            abilityParamList = [new() { affectId = affect, giveLimit = -1, paramListLv1_0 = first, paramListLv10_0 = tenth }]
        };

    static StatueInfo Statue() =>
        new() { statueId = "4000_01", statueType = StatueType.Brave, rare = 3, hp = 1000, atk = 400, def = 300, speed = 100 };

    /// <summary>
    /// Carries a different effect for each kind of battle, so the result shows which were counted:
    /// ATK in both turn modes, hp 5 in addition against players, and only hp 70 in the action
    /// battle.
    /// </summary>
    static EquipMindInfo Mind(int seq, int attack) =>
        new()
        {
            mindId = "MIND_1", seq = seq, dtAbilityInfo = Ability<DtAbilityInfo>("ATK", attack),
            abilityInfo = Ability<AbilityInfo>("HP", 70), dtPvpAbilityInfo = Ability<DtAbilityInfo>("HP", 5)
        };

    /// <summary>
    /// At level 4 the rate lies three ninths of the way from 100 at level 1 to 400 at level 10,
    /// which is 200: 400 becomes 480. Minds are summed before the limit applies: 200 + 200 is cut
    /// to 250, giving 500. A mind with seq 0 is in no slot and adds nothing.
    /// </summary>
    public static TheoryData<string, Action<UIStatusCalclator>, UIStatusCalclator.CalcMode, (long hp, int atk, int speed)> Cases => new()
    {
        { "alone", static _ => { }, NewVorrlan, (1000, 400, 100) },
        { "its own ability at level 4", static c => c.SetStatueAbilityList(new StatueInfo { dtAbilityList = [Ability<DtAbilityInfo>("ATK",
            100, 400, level: 4)] }), NewVorrlan, (1000, 480, 100) },
        { "its leader's", static c => c.SetTeamAbility(new StatueInfo { dtLeaderAbilityInfo = Ability<DtAbilityInfo>("SPEED", 100) }),
            NewVorrlan, (1000, 400, 110) },
        { "only in need", static c => c.SetStatueAbilityList(new StatueInfo { dtAbilityList = [Ability<DtAbilityInfo>("DYING", 500)] }),
            NewVorrlan, (1000, 400, 100) },
        { "minds add up", static c => c.SetEquipMindList([Mind(1, 100), Mind(2, 50)]), NewVorrlan, (1000, 460, 100) },
        { "minds up to their limit", static c => c.SetEquipMindList([Mind(1, 200), Mind(2, 200)]), NewVorrlan, (1000, 500, 100) },
        { "a mind in no slot", static c => c.SetEquipMindList([Mind(0, 100)]), NewVorrlan, (1000, 400, 100) },
        { "minds against players", static c => c.SetEquipMindList([Mind(1, 100)]), NewPvp, (1005, 440, 100) },
        { "minds in the action battle", static c => c.SetEquipMindList([Mind(1, 100)]), OldVorrlan, (1070, 400, 100) },
        { "a mind to be ranked", static c => c.SetMindInfoForSort(Mind(1, 100)), NewVorrlan, (1000, 440, 100) },
        { "no battle", static c => c.SetEquipMindList([Mind(1, 100)]), Invalid, (1000, 400, 100) },
    };

    [Theory, MemberData(nameof(Cases))]
    public void StatusesCountWhatAStatueCarries(string carries, Action<UIStatusCalclator> set, UIStatusCalclator.CalcMode mode,
        (long hp, int atk, int speed) expected)
    {
        var calculator = new UIStatusCalclator();
        calculator.SetStatueInfo(Statue());
        set(calculator);
        calculator.Apply(mode);
        // Compares all three values at once and puts the computed ones into the message, so a
        // failure shows which of them is off.
        Assert.True(expected == (calculator.GetAffectedHp(), calculator.GetAffectedOffense(), calculator.DtSpeed),
            $"{carries}: {calculator.GetAffectedHp()} {calculator.GetAffectedOffense()} {calculator.DtSpeed}");
        // The base hp stays 1000 even where the affected hp is higher, and the part from effects
        // alone is what lies above the 400 of the bare statue.
        Assert.Equal((1000, expected.atk - 400), (calculator.GetBaseHp(),
            calculator.GetAffectOnlyParam(CharacterStatusConfigType.OffensePower)));
        // After Clear not even the statue is left, so computing again gives zeros and not the
        // earlier values.
        calculator.Clear();
        calculator.Apply(mode);
        Assert.Equal((0, 0), (calculator.GetAffectedHp(), calculator.GetAffectedOffense()));
    }

    /// <summary>
    /// The effect and damage tables were replaced through static methods, so later tests would
    /// otherwise count with this short list.
    /// </summary>
    public void Dispose() => TurnWorld.UseTables();
}
