/*
 * Checks the arithmetic behind a unit's growth: level rows, the level reached with added
 * experience, the conditions of an evolution and the effects of an ability. The tests give the
 * static tables small contents through their Use methods, then ask a freshly made StatueInfo,
 * MindInfo or AbilityInfo, which looks its figures up there. A table therefore has to be set
 * before the object is asked. Because these tables outlive a test, Dispose puts the common ones
 * back.
 */
using Qov.dtbattle.Tests;

namespace Qov.Tests.Units;

/// <summary>What a level brings and costs, who may evolve, and how abilities are completed.</summary>
public sealed class GrowthTests : IDisposable
{
    // Levels begin at 0, 100, 220, 360, 520 units of experience.
    static readonly LevelTableData levels = new()
    {
        firstExp = 100,
        moreExp = 20,
        paramList = [new() { statueId = "4000_01", maxLevel = 5, hp = 1000, hpMax = 2000, atk = 300, atkMax = 310, def = 200,
            defMax = 200 }],
    };

    /// <summary>
    /// Runs before each case, since the test framework makes a new object for each one. The table
    /// itself is only read, so a single static copy serves them all.
    /// </summary>
    public GrowthTests() => LevelTableData.Use(levels);

    /// <summary>
    /// Values rise evenly from level 1 to maxLevel: at level 3 of 5 half the way is done, so hp is
    /// 1000 + 1000 * 2 / 4 = 1500 and atk is 300 + 10 * 2 / 4 = 305. Level 0 yields an invalid row
    /// full of zeros, not an exception.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1000, 300)]
    [InlineData(3, 220, 1500, 305)]
    [InlineData(5, 520, 2000, 310)]
    [InlineData(9, 520, 2000, 310)] // beyond the table: its last row
    [InlineData(0, 0, 0, 0)]
    public void ALevelHasItsRow(int level, int exp, int hp, int atk)
    {
        var row = new StatueInfo { statueId = "4000_01" }.GetLevelTableData(level);
        Assert.Equal((level > 0, exp, hp, atk), (row.IsValid, row.exp, row.hp, row.atk));
        // A statue that the table doesn't know has no valid row at any of these levels, not even a
        // row of another statue.
        Assert.False(new StatueInfo { statueId = "9999_01" }.GetLevelTableData(level).IsValid);
    }

    /// <summary>
    /// The sum of held and added experience decides. 150 + 209 = 359 is one short of level 4, which
    /// begins at 360, and 150 + 210 reaches it. The statue's own maxLevel of 4 stops the last row,
    /// although the table goes on to 5.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 99, 1)]
    [InlineData(1, 0, 100, 2)] // the level begins exactly here
    [InlineData(2, 150, 209, 3)]
    [InlineData(2, 150, 210, 4)]
    [InlineData(4, 400, 100000, 4)] // no further than its own last level
    public void ExperienceLeadsToALevel(int level, int exp, int added, int reached) =>
        Assert.Equal(reached, new StatueInfo { statueId = "4000_01", level = level, exp = exp, maxLevel = 4 }.GetLevelAddedExp(added));

    [Fact]
    public void MindsGrowByTheirRarity()
    {
        // Both rows differ only in rarity and firstExp, so a lookup that ignored the rarity would
        // give both minds the same result.
        MindLevelTableData.Use(new()
        {
            paramList = [new() { rare = 3, maxLevel = 3, firstExp = 10 },
            new() { rare = 4, maxLevel = 3, firstExp = 50 }]
        });
        // At rarity 3, level 3 begins at 20, which 25 passes. At rarity 4 the same 25 stays below
        // the first step of 50, so the mind remains at level 1.
        Assert.Equal((20, 3), (new MindInfo { rare = 3, level = 2, maxLevel = 3 }.GetNextLevelExp(),
            new MindInfo { rare = 3, level = 1, maxLevel = 3 }.GetLevelAddedExp(25)));
        Assert.Equal((100, 1), (new MindInfo { rare = 4, level = 2, maxLevel = 3 }.GetNextLevelExp(),
            new MindInfo { rare = 4, level = 1, maxLevel = 3 }.GetLevelAddedExp(25)));
    }

    /// <summary>
    /// Each case changes one thing in a statue that may evolve, so a wrong result points to one
    /// condition. The exception is the case without items: it also asks for 1001 gold where 1000 is
    /// held, and still succeeds.
    /// </summary>
    public static TheoryData<string, Action<StatueInfo>, bool> Evolutions => new()
    {
        { "all that it needs", static _ => { }, true },
        { "one level too few", static statue => statue.evolutionLevel = 61, false },
        { "one awakening too few", static statue => statue.evolutionConvergence = 3, false },
        { "squares of the tree are closed", static statue => statue.openEvolutionTreeFlg = OpenEvolutionTreeFlag.Disable, false },
        { "there is nothing to become", static statue => statue.evolutionFlg = EvolutionFlag.Disable, false },
        { "not at this rarity yet", static statue => statue.rare = 4, false },
        { "too little gold", static statue => statue.evolutionUseGold = 1001, false },
        { "gold doesn't count without items", static statue => (statue.evolutionUseGold, statue.evolutionUseItemList) = (1001, []), true },
        { "one item too few", static statue => statue.evolutionUseItemList[1].count = 6, false },
        { "an item that nobody holds", static statue => statue.evolutionUseItemList[1].itemId = 3, false },
    };

    [Theory, MemberData(nameof(Evolutions))]
    public void AStatueEvolvesWithAllThatItNeeds(string state, Action<StatueInfo> change, bool can)
    {
        // Only rarity 3 is opened here, which is why the case that turns the statue into rarity 4
        // must fail.
        SystemConfigManager.CreateInstance().SystemConfig = new() { evolutionPossibleFlagRare3 = 1 };
        // Level, awakenings, gold and the second item are exactly as many as needed: having just
        // enough is enough. One more demanded of any of them tips the result.
        var statue = new StatueInfo
        {
            statueId = "4000_01",
            rare = 3,
            level = 60,
            convergence = 2,
            evolutionFlg = EvolutionFlag.Enable,
            openEvolutionTreeFlg = OpenEvolutionTreeFlag.Enable,
            evolutionLevel = 60,
            evolutionConvergence = 2,
            evolutionUseGold = 1000,
            evolutionUseItemList = [new() { itemId = 1, count = 2 }, new() { itemId = 2, count = 5 }],
        };
        change(statue);
        // The name of the case is passed as the message, since a bare true or false wouldn't tell
        // which condition went wrong.
        Assert.True(statue.IsPossibleEvolutionConditionAll(new() { vm = 1000 },
            [new() { itemId = 1, count = 9 }, new() { itemId = 2, count = 5 }]) == can, state);
    }

    [Fact]
    public void AbilitiesAreCompletedFromTheTableOfTheirBattle()
    {
        // Both tables hold the same ability id with different effects, so the results show which
        // table was asked. AbilityInfo reads this one, DtAbilityInfo the one for turn battles.
        AbilityDataTable.UseInActionBattles(new()
        {
            paramList = [new() { abilityId = "ABI_1", affectId = "AF_1", paramLv1 = [10],
            paramLv10 = [100] }, new() { abilityId = "ABI_1", affectId = "AF_2" }]
        });
        AbilityDataTable.UseInTurnBattles(new()
        {
            paramList = [new() { abilityId = "ABI_1", affectId = "DTAF_1", paramLv1 = [1, 2],
            paramLv10 = [3, 4] }]
        });
        var action = new AbilityInfo { abilityId = "ABI_1", abilityLevel = 3 };
        var turns = new DtAbilityInfo { abilityId = "ABI_1" };
        // Two rows with one ability id are two effects of one ability, in the order of the table.
        Assert.Equal(["AF_1", "AF_2"], action.AbilityParamList.Select(effect => effect.affectId));
        // The last digit of these names counts from 0: paramListLv1_1 is the second value of [1,
        // 2], and paramListLv10_1 the second of [3, 4].
        Assert.Equal((2, 4), (turns.AbilityParamList[0].paramListLv1_1, turns.AbilityParamList[0].paramListLv10_1));
        Assert.Equal((true, "ABI_1_NAME", 3), (action.IsValid, action.AbilityName, action.AbilityLevel));
        Assert.False(new AbilityInfo { abilityId = "ABI_unknown" }.IsValid);
    }

    public void Dispose() => TurnWorld.UseTables();
}
