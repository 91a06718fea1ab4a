using Qov.Server;

namespace Qov.Tests.Server;

public sealed class SaleTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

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
        var dear = from goods in world.Goods
                   where goods.payItemId == PurseItem.Gold
                   where goods.gives.Where(static thing => thing.dataType == ServerDataType.Mind)
                       .Sum(thing => thing.count * MindPrice.Of(1, world.Minds[thing.dataId].sellVm)) > goods.price
                   select goods.goodsName;
        Assert.Empty(dear);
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
        Assert.Equal((MindPrice.Of(1, minds[0].sellVm), money + reply.vm), (reply.vm, reply.userInfo!.vm));
        Assert.Equal(minds.Skip(1).Select(static mind => mind.minduId), reply.dataList!.mindList.Select(static mind => mind.minduId));
    }
}
