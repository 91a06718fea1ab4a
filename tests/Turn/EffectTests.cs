using Qov.Server;

namespace Qov.dtbattle.Tests;

/// <summary>What effects of cards, minds and the air do in a battle: as much as their texts say.</summary>
public sealed class EffectTests
{
    const int rounds = 60;

    /// <summary>Fought with one ability and without any; the measure says how many times as much there is with it.</summary>
    /// <param name="ability">Of a card, a mind or the air; the player's statue has it.</param>
    /// <param name="measure">What is counted.</param>
    /// <param name="least">No less than so many times as much.</param>
    /// <param name="most">And no more.</param>
    /// <param name="enemy">Tenacity is beaten by Brave, and Intelli beats it.</param>
    /// <param name="figure">4020 strikes from afar.</param>
    [Theory]
    [InlineData("DTAB_TAROT_13_DOWN", "dealt", 1.3, 2.0)] // half of the blows are critical here
    [InlineData("DTAB_TAROT_13_DOWN", "taken", 1.02, 1.4)]
    [InlineData("DTAB_TAROT_14_UP", "taken", 0.75, 0.95)]
    [InlineData("DTAB_TAROT_15_UP", "attack", 1.1, 1.1)]
    [InlineData("DTAB_TAROT_16_UP", "dealt", 1.19, 1.21, StatueType.Tenacity)]
    [InlineData("DTAB_TAROT_16_DOWN", "taken", 1.29, 1.31, StatueType.Intelli)]
    [InlineData("DTAB_TAROT_17_UP", "taken", 0.69, 0.71, StatueType.Maverick, "4020")]
    [InlineData("DTAB_TAROT_17_UP", "taken", 1, 1)]
    [InlineData("DTAB_TAROT_18_UP", "reversal", 1.75, 1.75)]
    [InlineData("DTAB_AIR_BACK", "rested", 1.1, 1.1)]
    [InlineData("DTAB_AIR_TICK", "rested", 0.92, 0.92)]
    [InlineData("DTAB_TAROT_12_UP", "risen", 2000, 2000)]
    [InlineData("DTAB_TAROT_19_UP", "best attack", 1.25, 1.25)]
    [InlineData("DTAB_TAROT_19_DOWN", "enemy's defence", 0.7, 0.7)]
    [InlineData("DTAB_MIND_0007", "dealt", 1.14, 1.5)]
    [InlineData("DTAB_MIND_0010", "dealt to the poisoned", 1.19, 1.21)]
    public void ItDoesWhatItSays(string ability, string measure, double least, double most,
        StatueType enemy = StatueType.Maverick, string figure = "4010")
    {
        double with = Measure(Begin(ability, enemy, figure), measure), without = Measure(Begin("", enemy, figure), measure);
        Assert.InRange(Math.Round(with / Math.Max(1, without), 3), least, most);
    }

    static PlayedBattle Begin(string ability, StatueType type, string figure)
    {
        var area = GameTables.Area(figure);
        var foe = area.areaSettingList[0].enemyStatueInfo!;
        (foe.hp, foe.def, foe.atk, foe.statueType, foe.criticalRate, foe.dtAbilityList) = (100_000, 500, 1000, type, 30, []);
        var team = GameTables.Team("4000");
        var own = team.teamOrder!.leaderStatue!.statueInfo!;
        (own.hp, own.atk, own.def, own.dtAbilityList, own.dtLeaderAbilityInfo, own.criticalRate) = (10_000, 1000, 500, [], null, 50);
        return new(new BattleSceneControllerData(3, null)
        {
            teamInfo = team, areaInfoList = [area],
            tarotAbilityInfo = ability == "" ? null : new Card { upright = ability }.Lying(TarotPosition.Normal).abilityInfo,
        });
    }

    static double Measure(PlayedBattle game, string measure)
    {
        var (own, foe) = (game.Player(0), game.Enemy(0));
        switch (measure)
        {
            case "attack":
                return own.Status.Offense;
            case "reversal":
                return game.Battle.reversalManager.currentGauge;
            case "rested":
                own.Status.Hp = 5000;
                own.OnTurnMain(DTBattleButtonType.Cancel, default);
                return own.Status.Hp;
            case "risen":
                own.Status.Hp = 1;
                for (int blow = 0; blow < rounds && own.Status.Hp == 1; blow++)
                    Strike(foe, own);
                return own.Status.Hp;
            case "dealt to the poisoned":
                foe.Affects.SetBuff(HashString.Hash("BUFF_POISON"), new(own.Handle, rounds, DTBuffSourceType.Category));
                break;
        }
        double dealt = 0, taken = 0, bestAttack = 0, leastDefence = foe.Status.Defense;
        for (int round = 0; round < rounds; round++)
        {
            dealt += Strike(own, foe);
            taken += Strike(foe, own);
            bestAttack = Math.Max(bestAttack, own.Status.Offense);
            leastDefence = Math.Min(leastDefence, foe.Status.Defense);
            (own.Status.Hp, foe.Status.Hp) = (own.Status.MaxHp, foe.Status.MaxHp);
        }
        return measure switch
        {
            "best attack" => bestAttack,
            "enemy's defence" => leastDefence,
            "taken" => taken,
            _ => dealt,
        };

        static long Strike(Character one, Character other)
        {
            one.Status.ClearCache();
            other.Status.ClearCache();
            long before = other.Status.Hp;
            one.OnTurnMain(DTBattleButtonType.Attack, other.Handle);
            return before - other.Status.Hp;
        }
    }
}
