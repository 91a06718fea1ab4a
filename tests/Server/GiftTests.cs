/*
 * Checks how gifts reach the player: once each, only while there is room, and some only for a
 * time. The tests ask through a Caller; where a special state is needed, Change writes it into the
 * player first. Amounts such as 55 stones rest on what a new player starts with.
 */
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
        // The same request goes out twice, the first time as if its answer never came. The second
        // must be answered with E_OK, and the stones still count once.
        caller.Ask(take, lost: true);
        Assert.Equal((Status.E_OK, 55), (caller.Ask(take).status, caller.Ask(new UserInfoRequest()).userInfo!.GetStoneNum()));
    }

    /// <summary>What just fits into the box is taken: from a gift, the storage, a stage that brings one. One more isn't.</summary>
    [Fact]
    public void ABoxIsFilledToItsLastPlace()
    {
        var caller = new Caller(server).Begin().Change(static player =>
        {
            // Leaves two free places, and each gift below holds two minds: the first fills the
            // box, the second finds no room.
            player.mindMax = player.minds.Count + 2;
            player.stages = [new() { stageId = "STAGE_01_01_01", clears = 1 }, new() { stageId = "STAGE_01_01_02", clears = 1 }];
            for (int i = 0; i < 2; i++)
                player.gifts.Add(new()
                {
                    uid = 900 + i, dataType = ServerDataType.Mind, dataId = "MIND_0001", count = 2, got = player.lastLogin,
                });
        });
        Assert.Equal((Status.E_OK, Status.E_MIND_ADD_LIMIT), (Take(900), Take(901)));
        // Mind 4 goes into the storage and frees one place, so the stage may begin. Moved back, it
        // fills the box again and the same stage is refused.
        Assert.Equal((Status.E_OK, Status.E_OK), (Move(0, 1), Begin()));
        Assert.Equal((Status.E_OK, Status.E_MIND_ADD_LIMIT), (Move(1, 0), Begin()));

        Status Take(int gift) => caller.Ask(new GetPresentRequest { presentuId = gift, prevNum = 1 }).status;
        Status Move(int from, int to) =>
            caller.Ask(new MindStorageMoveRequest { srcStorageId = from, dstStorageId = to, mindList = [4] }).status;
        Status Begin() => caller.Ask(new VorlanStartRequest { stageId = "STAGE_01_01_03", teamNo = 1 }).status;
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
        // One gift ran out within the 30 days, so one less is taken than was waiting.
        Assert.Equal((GiftRecieveType.All, waiting - 1), (taken.recieveFlg, taken.getPresentList.Count));
        Assert.Equal(0, caller.Ask(new GetMenuNotifyRequest()).unopenedPresent);
    }
}
