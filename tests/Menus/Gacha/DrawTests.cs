/*
 * Plays the gacha against a real test server, as a client would. Every test begins a new player
 * through Caller, sends requests and compares the replies with the lists and purses asked for
 * before and after. Where the odds or prices matter, ChangeTables replaces the server's tables
 * before the player begins. Change edits the stored player directly, for states that would take
 * long to play.
 */
using Qov.Server;
using Qov.Tests.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Gacha;

public sealed class DrawTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>A new player presses everything that he can pay: each press takes what its button says, and brings as much.</summary>
    [Fact]
    public void TheServerTakesWhatTheButtonSays()
    {
        var caller = new Caller(server).Begin();
        HashSet<int> drawn = [];
        for (int press = 0; press < 12; press++)
        {
            // Asked again at every press, since the last one may have changed purses, free draws
            // and what a crate still holds.
            var before = caller.Ask(new GashaListRequest());
            // An enabled button may still be too dear, so the purse is compared as well. The gasha
            // is kept beside its button because the request needs its id.
            var affordable = before.gashaList.SelectMany(gasha => GashaPlayButton.Of(gasha, before.itemList)
                .Select(button => (gasha, button)))
                .Where(offer => offer.button.isEnabled && before.itemList.PurseOf(offer.button.itemId) >= offer.button.cost).ToList();
            if (affordable.Count == 0)
                break;
            // False sorts before true, so a gasha that hasn't been drawn from comes first, and the
            // twelve presses spread over as many as possible.
            var (gasha, button) = affordable.OrderBy(offer => drawn.Contains(offer.gasha.gashaId)).First();
            drawn.Add(gasha.gashaId);
            var reply = caller.Ask(new GashPlayRequest { gashaId = gasha.gashaId, countType = button.count, playType = button.play });
            var after = caller.Ask(new GashaListRequest());

            // The number of draws is compared with draws and not with count, because a button can
            // bring more than ten.
            Assert.Equal((Status.E_OK, button.draws), (reply.status, reply.getResultList.Count));
            Assert.Equal(before.itemList.PurseOf(button.itemId) - button.cost, after.itemList.PurseOf(button.itemId));
            if (gasha.boxFlag == 1)
                Assert.Equal(gasha.boxRemain - button.draws, after.gashaList.Single(item => item.gashaId == gasha.gashaId).boxRemain);
        }
        // The loop ends early when nothing can be paid. This keeps the test from passing after a
        // few presses or none.
        Assert.True(drawn.Count >= 4, $"only {string.Join(", ", drawn)} were drawn from");
    }

    [Fact]
    public void TheFreeDrawBringsSomebodyNewAndIsGoneForToday()
    {
        var caller = new Caller(server).Begin();
        // Kept from before the draw, as the new statue is in the list afterwards.
        var owned = caller.Ask(new StatueListRequest()).statueList.ConvertAll(static statue => statue.statueId);
        var free = new GashPlayRequest { gashaId = 1, countType = GashaPlayCountType.One, playType = GashaPlayType.Free };
        var result = Assert.Single(caller.Ask(free).getResultList);
        Assert.DoesNotContain(result.dataInfo!.statueInfo!.statueId, owned);
        Assert.Contains(caller.Ask(new StatueListRequest()).statueList, statue => statue.statueuId == result.datauId);
        // The same request again on the same day is refused with its own status, not charged as a
        // normal draw.
        Assert.Equal(Status.E_GASHA_REMAIN_FREE_EMPTY, caller.Ask(free).status);
    }

    /// <summary>A request that no button sends takes nothing.</summary>
    [Theory]
    [InlineData(1, GashaPlayCountType.One, GashaPlayType.Ticket, Status.E_ITEM_LACK)]
    [InlineData(1, GashaPlayCountType.One, GashaPlayType.Discount, Status.E_GASHA_REMAIN_DISCOUNT_EMPTY)]
    [InlineData(3, GashaPlayCountType.One, GashaPlayType.Normal, Status.E_TIME_OUT)]
    [InlineData(5, GashaPlayCountType.Multi, GashaPlayType.Normal, Status.E_TIME_OUT)]
    public void WhatIsNotOfferedIsRefused(int gasha, GashaPlayCountType count, GashaPlayType play, Status expected)
    {
        var caller = new Caller(server).Begin();
        // The counts of all items are kept in order, so a change to any purse would show, not just
        // to the one that this draw would use.
        var purse = caller.Ask(new GashaListRequest()).itemList.ConvertAll(static item => item.count);
        Assert.Equal(expected, caller.Ask(new GashPlayRequest { gashaId = gasha, countType = count, playType = play }).status);
        Assert.Equal(purse, caller.Ask(new GashaListRequest()).itemList.ConvertAll(static item => item.count));
    }

    /// <summary>A crate holds just what its table says. It is filled again once the best of it is out, and not before.</summary>
    [Fact]
    public void ACrateGetsEmptyAndIsFilledAgain()
    {
        // 650 for one and 3250 for five become 1 and 5, so that a new player can pay for all the
        // presses below.
        server.ChangeTables(static (_, text) => text.Replace(",20,650,5,3250,", ",20,1,5,5,"));
        var caller = new Caller(server).Begin();
        var five = new GashPlayRequest { gashaId = 6, countType = GashaPlayCountType.Multi, playType = GashaPlayType.Normal };
        var refill = new ResetBoxGashaRequest { gashaId = 6 };
        // A crate that is still full can't be filled again.
        Assert.Equal(Status.E_TIME_OUT, caller.Ask(refill).status);
        for (int round = 0; round < 2; round++)
        {
            // Six presses of five take all 30. The query is lazy: the requests go out while
            // CountBy reads it, so it must be read just once, and before the crate is asked again
            // below.
            var minds = Enumerable.Range(0, 6).SelectMany(_ => caller.Ask(five).getResultList)
                .Select(static result => result.dataInfo!.mindInfo!.mindId);
            // The numbers add up to 30, so nothing came twice too often or stayed behind. The
            // second round shows that a refill brings back the same contents.
            Assert.Equal("MIND_0001:7 MIND_0002:7 MIND_0003:4 MIND_0004:2 MIND_0005:10",
                string.Join(' ', minds.CountBy(static id => id).OrderBy(static count => count.Key)
                .Select(static count => $"{count.Key}:{count.Value}")));
            Assert.Equal(Status.E_TIME_OUT, caller.Ask(five).status);
            Assert.Equal(30, caller.Ask(refill).remain);
        }

        caller.Change(static player =>
        {
            // The server keeps how many of each prize are out. With all 2 of MIND_0004 and all 4
            // of MIND_0003 gone, 30 - 6 = 24 are left, and the refill is allowed although the
            // crate isn't empty.
            player.Count("gasha prize 6 MIND_0004", 2); // only the best are out
            player.Count("gasha prize 6 MIND_0003", 4);
        });
        Assert.Equal(24, Left());
        caller.Ask(refill);
        Assert.Equal(30, Left());

        int Left() => caller.Ask(new GashaListRequest()).gashaList.Single(static gasha => gasha.gashaId == 6).boxRemain;
    }

    /// <summary>Among a thousand common ones the last of ten is a rare one.</summary>
    [Fact]
    public void TheLastOfTenKeepsThePromise()
    {
        // By weight alone 3040_01 would come once in 100001 draws, so finding it in the last place
        // shows the promise and not luck. The text replaces the whole table, which is why the
        // other gashas have lines too.
        const string prizes = """
            gashaId,gives,weight,isFeatured
            1,Statue:4000_01:1,100000,
            1,Statue:3040_01:1,1,yes
            2,Mind:MIND_0001:1,1,
            3,Statue:3040_01:1,1,
            6,Mind:MIND_0001:1,9,
            """;
        server.ChangeTables(static (name, text) => name == "gasha_prizes.csv" ? prizes : text);
        var ten = new GashPlayRequest { gashaId = 1, countType = GashaPlayCountType.Multi, playType = GashaPlayType.Normal };
        // Only the last of the ten is looked at, as the nine before it are left to the weights.
        Assert.Equal("3040_01", new Caller(server).Begin().Ask(ten).getResultList[^1].dataInfo!.statueInfo!.statueId);
    }

    /// <summary>
    /// Who joins in the story is in no crate before, and another one of as many stars comes in his place. Whoever has won that stage draws
    /// him, and so does who had him earlier.
    /// </summary>
    [Theory]
    [InlineData("", "4260_01")]
    [InlineData("won", "3040_01")]
    [InlineData("owned", "3040_01")]
    public void WhoJoinsInTheStoryIsDrawnAfterIt(string how, string expected)
    {
        // The weight of 1000000 makes ten equal draws all but certain. Before the stage is won,
        // 4260_01 takes the place of 3040_01 and must come as surely, though its own weight is 1.
        const string stage = "STAGE_01_03_05", prizes = $"""
            gashaId,gives,weight,isFeatured
            1,Statue:4000_01:1,1,
            1,Statue:3040_01:1,1000000,yes,after={stage}
            1,Statue:4260_01:1,1,yes
            2,Mind:MIND_0001:1,1,
            3,Statue:4000_01:1,1,
            6,Mind:MIND_0001:1,9,
            """;
        server.ChangeTables(static (name, text) => name == "gasha_prizes.csv" ? prizes : text);
        var caller = new Caller(server).Begin().Change(player =>
        {
            if (how == "won")
                player.stages.Add(new() { stageId = stage, clears = 1 });
            // He is owned as 3040_02 while the table gives 3040_01, so having had him is judged by
            // the character and not by the exact statueId.
            if (how == "owned")
                player.statues.Add(new() { uid = player.NewUid(), statueId = "3040_02" });
        });
        var featured = caller.Ask(new GashaListRequest()).gashaList.Single(static gasha => gasha.gashaId == 1).gashaAppealInfo;
        // What the list shows as featured has to agree with what can be drawn: he appears there
        // just when he is expected below.
        Assert.Equal(expected == "3040_01", featured.Exists(static one => one.dataInfo!.statueInfo!.statueId == "3040_01"));
        var ten = new GashPlayRequest { gashaId = 1, countType = GashaPlayCountType.Multi, playType = GashaPlayType.Normal };
        Assert.All(caller.Ask(ten).getResultList, result => Assert.Equal(expected, result.dataInfo!.statueInfo!.statueId));
    }
}
