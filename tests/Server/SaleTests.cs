/*
 * Guards the economy: selling must pay by level, and nothing bought for gold may be sold again at
 * a profit. Two tests read the goods and crates straight from World and work out the proceeds with
 * MindPrice, without asking the server. The last one sells through a running server and compares
 * the reply with the same MindPrice.
 */
using Qov.Server;

namespace Qov.Tests.Server;

public sealed class SaleTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Up to level 10 the rows add a tenth of the price per level, so 100 becomes 200; level 11
    /// adds only 9 more.
    /// </summary>
    [Theory]
    [InlineData(0, 100, 100)]
    [InlineData(10, 100, 200)]
    [InlineData(11, 100, 209)]
    [InlineData(1, 300, 330)]
    public void AMindIsWorthMoreWithEachLevel(int level, int price, int paid) => Assert.Equal(paid, MindPrice.Of(level, price));

    /// <summary>Else whoever buys and sells all evening has as much gold as he likes.</summary>
    [Fact]
    public void NoMindBoughtForGoldPaysMoreThanItCost()
    {
        var world = new World(new ServerOptions { DataFolder = "" });
        // Minds are valued at level 1, and a price equal to the proceeds still passes. The names
        // are selected so that a failure shows which goods are too dear.
        var dear = from goods in world.Goods
                   where goods.payItemId == PurseItem.Gold
                   where goods.gives.Where(static thing => thing.dataType == ServerDataType.Mind)
                       .Sum(thing => thing.count * MindPrice.Of(1, world.Minds[thing.dataId].sellVm)) > goods.price
                   select goods.goodsName;
        Assert.Empty(dear);
    }

    /// <summary>Whoever is after gold fills it again once the best of it is out, and takes the rings of those to the market.</summary>
    [Fact]
    public void NoCratePaysMoreThanItCost()
    {
        var world = new World(new ServerOptions { DataFolder = "" });
        foreach (var crate in world.Gashas.Where(static gasha => gasha.boxFlag == 1 && gasha.PayItemId == PurseItem.Gold))
        {
            var inside = world.GashaPrizes.Where(prize => prize.gashaId == crate.gashaId)
                .Select(prize => (mind: world.Minds[prize.gives.dataId], count: prize.weight)).ToList();
            // Max throws on a crate without prizes, so an empty one fails the test.
            int rarest = inside.Max(static prize => prize.mind.rare);
            double best = inside.Where(prize => prize.mind.rare == rarest).Sum(static prize => prize.count);
            // With one best prize half of the others are drawn on average, with four of them 4/5.
            double Taken(BaseMindInfo mind) => mind.rare == rarest ? 1 : best / (best + 1); // on average, when the last of the best comes
            double paid = inside.Sum(prize => prize.count * Taken(prize.mind)) * Math.Min(crate.price, crate.PriceOfEach);
            double brought = inside.Sum(prize => prize.count * Taken(prize.mind)
                * (MindPrice.Of(1, prize.mind.sellVm) + Math.Max(0, prize.mind.sellRing) * GoldFor(prize.mind.sellGet)));
            Assert.True(brought < paid, $"{crate.gashaName} costs {paid:0} and brings {brought:0}");
        }

        // Gold for one piece of a thing, at the best rate among goods with a negative limitNum; 0
        // if nobody takes it.
        double GoldFor(int thing) => world.Goods.Where(goods => goods.payItemId == thing && goods.limitNum < 0)
            .Select(static goods => (double)goods.gives.Where(static gift => gift.dataType == ServerDataType.Money)
                .Sum(static gift => gift.count) / goods.price).DefaultIfEmpty().Max();
    }

    [Fact]
    public void WhatIsSoldIsPaidAndGone()
    {
        var caller = new Caller(server).Begin();
        var minds = caller.Ask(new MindListRequest()).mindList;
        long money = caller.Ask(new UserInfoRequest()).userInfo!.vm;
        var reply = caller.Ask(new SellRequest
        {
            sellList =
            [new() { dataType = ServerDataType.Mind, dataId = minds[0].minduId, count = 1 }]
        });
        // reply.vm is the gold for this sale alone, userInfo.vm the whole purse after it.
        Assert.Equal((MindPrice.Of(1, minds[0].sellVm), money + reply.vm), (reply.vm, reply.userInfo!.vm));
        Assert.Equal(minds.Skip(1).Select(static mind => mind.minduId), reply.dataList!.mindList.Select(static mind => mind.minduId));
    }
}
