using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class GrowthTests : IDisposable
{
    static readonly ConfigInfo prices = new()
    {
        statueGrowthRare1Gold = 1, statueGrowthRare2Gold = 2, statueGrowthRare3Gold = 3, statueGrowthRare4Gold = 4,
        statueGrowthBoostRare3Gold = 300, statueGrowthBoostRare4Gold = 400, statueGrowthBoostRare5Gold = 500,
        statueGrowthBoostRare6Gold = 600,
        statueGrowthBoostGoldLimit = 1000,
        mindGrowthRare1Gold = 10, mindGrowthRare2Gold = 20, mindGrowthRare3Gold = 30, mindGrowthRare4Gold = 40,
    };

    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// What a material with 7 experience and half as much again for its friends gives: to a Unity statue of 4 stars, and to a mind of 3.
    /// </summary>
    [Theory]
    [InlineData(BonusCondition.None, 7, 7)]
    [InlineData(BonusCondition.Invalid, 7, 7)]
    [InlineData(BonusCondition.Impossible, 7, 7)]
    [InlineData(BonusCondition.Statue, 10, 7)]
    [InlineData(BonusCondition.Mind, 7, 10)]
    [InlineData(BonusCondition.Unity, 10, 7)]
    [InlineData(BonusCondition.Dual, 10, 7)]
    [InlineData(BonusCondition.Maverick, 7, 7)]
    [InlineData(BonusCondition.Rarity4, 10, 7)]
    [InlineData(BonusCondition.Rarity3, 7, 10)]
    public void FriendsGetMore(BonusCondition condition, int toStatue, int toMind)
    {
        var statue = new Grower(true, 4, 1, 0, StatueType.Unity);
        var mind = new Grower(false, 3, 1, 0, StatueType.None);
        var material = new BaseMindInfo { mindType = MindType.Boost, materialExp = 7, bonusCondition = condition, bonusRate = 150 };
        var item = new ExpItemInfo { exp = 7, bonusCondition = condition, bonusRate = 150 };
        Assert.Equal((toStatue, toMind), (GrowthRules.Exp(material, statue), GrowthRules.Exp(material, mind)));
        Assert.Equal((toStatue, toMind), (GrowthRules.Exp(item, 1, statue), GrowthRules.Exp(item, 1, mind)));
        material.mindType = MindType.Ability; // was not made for it
        Assert.Equal(7, GrowthRules.Exp(material, statue));
    }

    /// <summary>
    /// The price of one mind, by its rarity and what it awakens, for a statue of 4 stars at level 12 that was awakened twice, or a mind at
    /// level 12.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 0, 1, 12)]
    [InlineData(true, 3, 0, 1, 36)]
    [InlineData(true, 9, 0, 1, 48)]
    [InlineData(true, 3, 4, 1, 1000)] // 400 for the third time, and a limit
    [InlineData(true, 3, 5, 1, 36)] // awakens others
    [InlineData(false, 3, 0, 1, 360)]
    [InlineData(true, 3, 0, 0.5, 18)]
    [InlineData(true, 1, 0, 0.01, 1)] // never for nothing
    public void GrowthHasItsPrice(bool isStatue, int rare, int awakens, double ratio, int gold)
    {
        var grower = new Grower(isStatue, 4, 12, 2, StatueType.Brave);
        var material = new BaseMindInfo { rare = rare, stack = awakens };
        Assert.Equal(gold, GrowthRules.Gold(material, grower, prices, new GrowthTax((decimal)ratio, 0)));
    }

    /// <summary>Who may be fed what: nothing is taken for a no, and for a yes all that was shown.</summary>
    [Theory]
    [InlineData("MIND_0005 MIND_0005", Status.E_OK)]
    [InlineData("", Status.E_COMPOSE_EMPTY_MIND)]
    [InlineData("MIND_0005 elsewhere", Status.E_COMPOSE_EMPTY_MIND)]
    [InlineData("MIND_0005 protected", Status.E_COMPOSE_PROTECTED)]
    [InlineData("MIND_0005 dear", Status.E_COMPOSE_UNMATCH_COST)]
    public void MindsAreUsedUpOnceTheyMayBe(string meal, Status expected)
    {
        var caller = new Caller(server).Begin();
        var before = caller.Ask(new MindListRequest());
        var statue = caller.Ask(new StatueListRequest()).statueList[0];
        var eaten = before.mindList.FindAll(mind => meal.Contains(mind.mindId));
        if (meal.Contains("protected"))
            caller.Ask(new MindProtectRequest { minduId = eaten[0].minduId, protectedFlg = 1 });
        if (meal.Contains("elsewhere"))
            caller.Ask(new MindStorageMoveRequest { srcStorageId = 0, dstStorageId = 1, mindList = [eaten[0].minduId] });
        var reply = caller.Ask(new StatueStrengtheningRequest
        {
            statueuId = statue.statueuId,
            mindList = eaten.ConvertAll(static mind => new MindUIDInfo { minduId = mind.minduId }),
            goldRatioInteger = meal.Contains("dear") ? 1 : before.goldRatioInteger,
            goldAddition = before.goldAddition,
        });
        Assert.Equal(expected, reply.status);
        int left = caller.Ask(new MindListRequest()).mindList.Count + (meal.Contains("elsewhere") ? 1 : 0);
        Assert.Equal(before.mindList.Count - (expected == Status.E_OK ? eaten.Count : 0), left);
        if (expected != Status.E_OK)
            return;
        // 500 each, and half as much again for statues
        Assert.Equal((1500, before.mindList.Count - 2), (reply.statueInfo!.exp, reply.mindList.Count));
        Assert.True(reply.statueInfo.level > statue.level && reply.statueInfo.hp > statue.hp);
    }

    [Fact]
    public void AMindIsNotItsOwnMeal()
    {
        var caller = new Caller(server).Begin();
        var reply = caller.Ask(new MindStrengtheningRequest
        {
            minduIdBase = 4, mindList = [new() { minduId = 4 }, new() { minduId = 5 }], goldRatioInteger = GrowthTax.Whole,
        });
        Assert.Equal((Status.E_COMPOSE_EMPTY_MIND, Status.E_OK),
            (reply.status, caller.Ask(new MindInfoRequest { minduId = 4 }).status));
    }

    /// <summary>Things: as many as there are, for as much gold as there is, and none for one who can learn no more.</summary>
    [Theory]
    [InlineData(5, Status.E_OK)]
    [InlineData(6, Status.E_COMPOSE_EMPTY_MIND)]
    [InlineData(-1, Status.E_COMPOSE_EMPTY_MIND)]
    public void ThingsAreUsedUp(int count, Status expected)
    {
        var caller = new Caller(server).Begin();
        var mind = caller.Ask(new MindListRequest()).mindList[0];
        long gold = caller.Ask(new UserInfoRequest()).userInfo!.vm;
        var reply = caller.Ask(new MindStrengtheningItemRequest
        {
            minduIdBase = mind.minduId,
            useItemList = [new() { itemId = 2001, count = count }],
            goldRatioInteger = GrowthTax.Whole,
        });
        Assert.Equal(expected, reply.status);
        if (expected != Status.E_OK)
            return;
        Assert.Equal((1000, gold - 250), (reply.mindInfo!.exp, reply.userInfo!.vm));
        Assert.DoesNotContain(reply.itemList, static item => item.itemId == 2001);
    }
}
