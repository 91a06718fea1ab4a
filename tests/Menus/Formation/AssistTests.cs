/*
 * Checks how much an assist adds to the one it helps, and which of its abilities are awake. The
 * constructor puts small tables in place through static Use calls, the calculator reads them, and
 * Dispose replaces them. xUnit makes a new instance for each row, so each row starts from the same
 * tables.
 */
using Qov.dtbattle;
using Qov.dtbattle.Tests;
using static Qov.AssistStatueAddParamCalculator;

namespace Qov.Tests.Formation;

public sealed class AssistTests : IDisposable
{
    public AssistTests()
    {
        DtBattleDamageParam.Use(new()
        {
            param =
            [
                new()
                {
                    // Rates count in thousandths: 100 is a tenth of the assist's value, and 500
                    // halves that for another type. The added limit is spread over the steps: 200
                    // / 4 = 50 a step for rarity 3, 400 / 10 = 40 for rarity 6.
                    baseAssistBonusRate = 100, sameTypeAssistBonusRate = 1000, differentTypeAssistBonusRate = 500,
                    limitRarity3AssistStatueAmplification = 4, limitAddBonusRarity3AssistStatueAmplification = 200,
                    limitRarity6AssistStatueAmplification = 10, limitAddBonusRarity6AssistStatueAmplification = 400,
                },
            ],
        });
        // Types and counts pair up by index, and the assist itself is counted too. A row without
        // types has nothing to wait for. OTHERS has a row, but no assist below carries it, so it
        // mustn't turn up.
        AssistAbilityConditionTableData.Use(new()
        {
            paramList =
            [
                new() { statueId = "1_01", assistAbilityId = "PAIR", statueTypes = [StatueType.Brave], counts = [2] },
                new() { statueId = "1_01", assistAbilityId = "MIXED", statueTypes = [StatueType.Brave, StatueType.Unity], counts = [1, 1] },
                new() { statueId = "1_01", assistAbilityId = "ALWAYS" },
                new() { statueId = "1_01", assistAbilityId = "OTHERS" },
            ],
        });
    }

    /// <summary>
    /// Fractions are cut off: two steps give 1234 * 200 / 1000 = 246.8, so 246. Nine steps at
    /// rarity 3 stop at four: 300 thousandths, 370. The rows for rarity 2 and 7 stay at the base
    /// rate.
    /// </summary>
    [Theory]
    [InlineData(3, 0, StatueType.Brave, 123)]
    [InlineData(3, 0, StatueType.Unity, 61)]
    [InlineData(3, 2, StatueType.Brave, 246)]
    [InlineData(3, 9, StatueType.Brave, 370)] // no more than its rarity allows
    [InlineData(6, 5, StatueType.Brave, 370)]
    [InlineData(2, 9, StatueType.Brave, 123)]
    [InlineData(7, 9, StatueType.None, 61)]
    public void WhereTurnsAreTakenAnAssistGrowsWithItsRarityAndKin(int rare, int convergence, StatueType member, int hp)
    {
        var assist = new StatueInfo { statueId = "1_01", rare = rare, convergence = convergence, statueType = StatueType.Brave, hp = 1234 };
        // An empty assist slot comes as null and adds nothing.
        Assert.Equal(new(hp, 0, 0), DTCalcAddParam([assist, null], member, BattleMode.Vorlan));
    }

    /// <summary>
    /// Only whole steps count: 7 awakenings, one step every 3, make 2, so 50 + 2 * 10 = 70
    /// thousandths. A limit of 1 leaves 60, and 0 for "every" means no growth, not a division by
    /// zero.
    /// </summary>
    [Theory]
    [InlineData(50, 3, 10, 9, 7, 0.07f)]
    [InlineData(50, 3, 10, 1, 7, 0.06f)]
    [InlineData(50, 0, 10, 9, 7, 0.05f)]
    public void InTheActionBattleItGrowsByAwakenings(int percent, int every, int more, int limit, int convergence, float expected) =>
        Assert.Equal(expected, CalcMagnification(convergence, percent, every, more, limit));

    [Theory]
    [InlineData("Brave", "ALWAYS")]
    [InlineData("Brave Brave", "PAIR ALWAYS")]
    [InlineData("Brave Unity", "MIXED ALWAYS")]
    public void AnAbilityWakesWithTheAssistsAroundIt(string types, string awake)
    {
        var assists = types.Split(' ').Select(static (type, i) => new AssistStatueEquipInfo
        {
            seq = i + 1,
            statueId = i == 0 ? "1_01" : "2_01",
            statueType = Enum.Parse<StatueType>(type),
            assistAbilityList = [new() { abilityId = "PAIR" }, new() { abilityId = "MIXED" }, new() { abilityId = "ALWAYS" }],
        }).ToList();
        // Sleeping abilities stay in the list with active off, so the count is 3 in each row. The
        // second assist's statue has no rows in the table, and it doesn't raise the count.
        var abilities = CreateAssistAbilityData(assists).assistAbilityList;
        Assert.Equal((3, awake),
            (abilities.Count,
            string.Join(' ', abilities.Where(static ability => ability.active)
            .Select(static ability => ability.assistAbilityInfo.abilityId))));
    }

    public void Dispose()
    {
        // Static tables outlive this instance; without this, later tests would calculate with the
        // numbers above.
        TurnWorld.UseTables();
        AssistAbilityConditionTableData.Use(null);
    }
}
