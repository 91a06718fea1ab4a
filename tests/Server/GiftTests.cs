using Qov.Tests.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Shop;

public sealed class GiftTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void AGiftIsTakenOnceThoughTheReplyIsLost()
    {
        var caller = new Caller(server).Begin();
        var stones = caller.Ask(new PresentListRequest { prevNum = 1 }).presentList.Single(static gift =>
            gift.dataType == ServerDataType.Stone);
        var take = new GetPresentRequest { presentuId = stones.presentuId, prevNum = 1 };
        caller.Ask(take, lost: true);
        Assert.Equal((Status.E_OK, 55), (caller.Ask(take).status, caller.Ask(new UserInfoRequest()).userInfo!.GetStoneNum()));
    }

    /// <summary>What was only lent goes back.</summary>
    [Fact]
    public void SomeGiftsDontWaitForEver()
    {
        var caller = new Caller(server).Begin();
        int waiting = caller.Ask(new GetMenuNotifyRequest()).unopenedPresent;
        server.Now = server.Now.AddDays(30);
        caller.Login();
        var taken = caller.Ask(new GetPresentAllRequest());
        Assert.Equal((GiftRecieveType.All, waiting - 1), (taken.recieveFlg, taken.getPresentList.Count));
        Assert.Equal(0, caller.Ask(new GetMenuNotifyRequest()).unopenedPresent);
    }
}
