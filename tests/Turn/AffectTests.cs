/*
 * Checks how buffs, abilities, poison and barriers act on one character, mostly without playing
 * whole turns through the battle. The constructor sets up one player against one enemy, and the
 * tests call the owner's Affects and turn methods themselves. One test uses UsedAgain to check
 * that reused objects start like new ones.
 */
namespace Qov.dtbattle.Tests;

public sealed class AffectTests
{
    readonly PlayedBattle game;

    public AffectTests()
    {
        // The attack is set to 320 and the abilities are removed before the battle is built, so
        // that only the buffs given by a test move the figure.
        var data = new BattleSceneControllerData(3, null) { teamInfo = GameTables.Team("4000"), areaInfoList = [GameTables.Area("4010")] };
        var statue = data.teamInfo!.teamOrder!.leaderStatue!.statueInfo!;
        (statue.atk, statue.dtAbilityList, statue.dtLeaderAbilityInfo) = (320, [], null);
        game = new(data);
    }

    Character Owner => game.Player(0);

    static int Buff(string name) => HashString.Hash(name);

    /// <summary>
    /// For the same length, a gift to himself needs one turn less than one from others: 1 and 2
    /// both give "400 320 320".
    /// </summary>
    static BuffGift Gift(int turns, bool toHimself = false) => new(default, turns, DTBuffSourceType.Category, selfBuff: toHimself);

    /// <summary>Each figure is the owner's attack after one more of his turns.</summary>
    [Theory]
    [InlineData(false, 2, "400 320 320")] // from others: his very next turn counts
    [InlineData(true, 1, "400 320 320")] // his own: the turn in which he takes it doesn't
    [InlineData(true, 2, "400 400 320")]
    public void ABuffLastsTurnsOfItsOwner(bool toHimself, int turns, string expected)
    {
        Assert.Equal(320, Owner.Status.Offense);
        Owner.Affects.SetBuff(Buff("BUFF_ATTACK_UP"), Gift(turns, toHimself));
        Assert.Equal(400, Owner.Status.Offense);
        var seen = new List<int>();
        // One round of the three calls stands for a whole turn. With 2 turns from others, the
        // attack is still 400 after the first round and back at 320 after the second.
        for (int turn = 0; turn < 3; turn++)
        {
            Owner.Affects.OnTurnPrepare();
            Owner.Affects.OnTurnBegin();
            Owner.Affects.OnTurnEnd();
            seen.Add(Owner.Status.Offense);
        }
        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void WhatServesAgainKeepsNothing()
    {
        // The effect has values that differ from the defaults, so a field that Begin forgets to
        // set shows up as a difference between the new and the used object.
        var effect = new CharacterAffectParam { Row = new(), generalValues = [1], source = AffectSourceType.Buff, usableCountMax = 3 };
        UsedAgain.BeginsAsNew(static () => new CharacterAffect(), affect => affect.Begin(effect));
        var buff = new dtBuff { dtBuffId = "BUFF", maxStackNum = 9 };
        UsedAgain.BeginsAsNew(CharacterAffectBuff.Create,
            given => given.Begin(buff, uniqueId: 5, turns: 4, DTBuffSourceType.Affect, default, selfBuff: true, fromAssistStatue: false),
            "shown");
        // Reflection lists the field behind the property Use under this name; "Use" alone would
        // not exempt it.
        UsedAgain.BeginsAsNew(static () => new TurnEndCommand(), static command => command.Begin(new() { Id = 3 }), "<Use>k__BackingField");
        UsedAgain.BeginsAsNew(static () => new ActionGaugeInfo(), static gauge => gauge.Begin(new() { Id = 3 }));
        UsedAgain.BeginsAsNew(static () => new TimeSkipInfo(), static skip => skip.Begin(default, default, TeamType.Enemy, turns: 2));
        UsedAgain.BeginsAsNew(static () => new TimeStopInfo(),
            static stop => stop.Begin(default, default, turns: 0, seconds: 1, hasLook: true));
        // The last two uses begin with TakeDown. Both records are filled from the same owner, who
        // has a poison by now, so a difference can only come from what the used record had kept.
        Owner.Affects.SetBuff(Buff("BUFF_POISON"), Gift(3));
        UsedAgain.BeginsAsNew(static () => new CharacterAffectBuffResumeData(), record => Owner.Affects.TakeDown([record]));
        UsedAgain.BeginsAsNew(static () => new CharacterAffectResumeData(), record => Owner.Affects.TakeDown([record]));
    }

    /// <summary>Tables may be newer than the program.</summary>
    [Fact]
    public void AResistanceThatNobodyKnowsHelpsAgainstNothing() =>
        Assert.Equal(0, Owner.Status.GetResistanceValue((DTBuffResistCategory)999));

    [Theory]
    [InlineData("DTAB_5090", "BUFF_WATCHED")]
    [InlineData("DTAB_5280", "BUFF_CARVED")]
    public void WhoeverIsStruckAnswersAsHisAbilitySays(string ability, string buff)
    {
        var area = GameTables.Area("4010");
        // The foe has 100,000 life against an attack of 20,000, so that he outlives the blow and
        // can answer it.
        var foe = area.areaSettingList[0].enemyStatueInfo!;
        (foe.hp, foe.def, foe.dtAbilityList) = (100_000, 1000, [new() { abilityId = ability, abilityLevel = 1 }]);
        var team = GameTables.Team("4000");
        team.teamOrder!.leaderStatue!.statueInfo!.atk = 20_000;
        var fight = new PlayedBattle(new BattleSceneControllerData(3, null) { teamInfo = team, areaInfoList = [area] });
        var struck = fight.Enemy(0);
        fight.Player(0).OnTurnMain(DTBattleButtonType.Attack, struck.Handle);
        Assert.Contains(struck.Affects.GetBuffList(), given => given.buffId.hash == Buff(buff));
    }

    [Fact]
    public void APoisonAddsUpToItsLimitAndHurtsEachTurn()
    {
        long full = Owner.Status.Hp;
        // The fourth poison leaves the count at 3. The stacks share one entry in the buff list,
        // but each of them counts as a slip effect of its own.
        foreach (int stacks in (int[])[1, 2, 3, 3])
        {
            Owner.Affects.SetBuff(Buff("BUFF_POISON"), Gift(3));
            Assert.Equal(stacks, Assert.Single(Owner.Affects.GetBuffList()).CurrentStackNum);
            Assert.Equal(stacks, Owner.Affects.GetBaseAffectList(BaseAffectType.BASE_DT_SLIP_RATE).Count());
        }
        Owner.OnTurnMain(DTBattleButtonType.Cancel, default);
        // The loss is rounded down for each stack and then multiplied. With 1234 life that is 49 a
        // stack and 147 in all, where rounding once would give 148.
        Assert.Equal(full - 3 * (full * 40 / 1000), Owner.Status.Hp);
    }

    /// <summary>Barriers as "value kind uses", what is left of each hit, and the uses that remain.</summary>
    [Theory]
    [InlineData("0 0 2, 500 0 3", 800, 0, "1 3")] // what stops all comes first, and the other is spared
    [InlineData("300 0 2, 500 0 3", 600, 0, "1 -")] // the larger one is used up, the smaller takes the rest
    [InlineData("200 1 2", 200, 0, "1")]
    [InlineData("200 1 2", 201, 201, "1")] // a threshold lets all of a larger hit through
    [InlineData("100 0 2", 250, 150, "-")]
    public void BarriersTakeTheirPart(string barriers, long hit, long expected, string uses)
    {
        // ToList puts the barriers up now, before the hit. Without it they would be added only
        // when the uses are read, after the damage is reckoned.
        var affects = barriers.Split(", ").Select(text => text.Split(' ').Select(int.Parse).ToArray()).Select(values =>
            Owner.Affects.AddSkillAffect("DTAF_BARRIER", [values[0], values[1], 0, 0, 0, 0, 0, 0], values[2], durationTurns: -1)!).ToList();
        // For a hit of 600 on barriers of 300 and 500, the larger takes 500 and is gone whatever
        // uses it had, and the smaller takes the other 100 for one of its two uses.
        Assert.Equal(expected, Owner.Affects.CalcDamageWithBarrierAffect(hit));
        Assert.Equal(uses, string.Join(' ', affects.Select(static affect => affect.UsableCount == 0 ? "-" : $"{affect.UsableCount}")));
    }

    [Theory]
    [InlineData(DTBuffEraceType.DOWN_TYPE, 1, "BUFF_SLOW BUFF_ATTACK_UP")]
    [InlineData(DTBuffEraceType.DOWN_TYPE, 0, "BUFF_ATTACK_UP")]
    [InlineData(DTBuffEraceType.NONE, 0, "BUFF_DEFENCE_DOWN BUFF_SLOW BUFF_ATTACK_UP")]
    public void SkillsTakeBuffsAwayByTheirKind(DTBuffEraceType kind, int count, string left)
    {
        // The order of giving matters: a count of 1 takes only BUFF_DEFENCE_DOWN, the first of its
        // kind, while 0 takes all of that kind. NONE matches no buff here.
        foreach (string buff in (string[])["BUFF_DEFENCE_DOWN", "BUFF_SLOW", "BUFF_ATTACK_UP"])
            Owner.Affects.SetBuff(Buff(buff), Gift(3));
        Owner.Affects.EraceBuff(kind, count);
        Assert.Equal(left, string.Join(' ', Owner.Affects.GetBuffList().Select(static buff => buff.Buff.dtBuffId)));
    }
}
