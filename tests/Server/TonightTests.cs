/*
 * Follows the offers on the home screen: the banners whose eventCampaignId is BannerInfo.Tonight,
 * with the offer's name after "Tonight_" in infoText. The tests read the list, do what an offer
 * says with the ids it carries, and read the list again, since its content and order depend on
 * what the player has at that moment. Where playing up to a state would take too long,
 * caller.Change writes it into the player, and server.Now moves the clock.
 */
using Qov.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class TonightTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>Whoever does what home offers has something new to do, until nothing is left.</summary>
    [Fact]
    public void OneThingFollowsAnotherThroughTheEvening()
    {
        var caller = new Caller(server).Begin();
        // Maps the name of an offer to what a player would do about it. The deeds use the variable
        // caller, not its value at this point, so they act for whoever it holds when they run.
        // "Growth" has no entry, and that is what ends the evening.
        Dictionary<string, Action<BannerInfo>> does = new()
        {
            ["FirstBattle"] = Fight, ["Battle"] = Fight, ["Daily"] = Fight,
            ["FreeSummon"] = way => Assert.Equal(Status.E_OK, caller.Ask(new GashPlayRequest
            {
                gashaId = int.Parse(way.signboardNum), playType = GashaPlayType.Free, countType = GashaPlayCountType.One,
            }).status),
            ["Trophy"] = _ => caller.Ask(new GetAllTrophyResult()),
            ["Gift"] = _ => caller.Ask(new GetPresentAllRequest()),
        };
        // Holds an offer once for a run of the same: three battles in a row are one entry, but an
        // offer that comes back later is written again.
        List<string> evening = [];
        string? last = null;
        // The limit ends the test if an offer doesn't go away after its deed. The comparison below
        // then fails, as "Growth" was not reached.
        for (int deed = 0; deed < 100; deed++)
        {
            // Only the first offer is followed, so the order in which the server lists them is
            // tested too. First throws if there is none.
            var way = caller.Ask(new BannerListRequest()).bannerList.First(static banner => banner.eventCampaignId == BannerInfo.Tonight);
            string next = way.infoText["Tonight_".Length..];
            if (next != last)
                evening.Add(next);
            last = next;
            // The name was noted before this, so the last offer is in the list although nobody
            // acts on it.
            if (!does.TryGetValue(next, out var act))
                break;
            act(way);
        }
        Assert.Equal(["FirstBattle", "FreeSummon", "Trophy", "Gift", "Growth"], evening);

        server.Now = server.Now.AddDays(29.5); // what was lent goes back
        // From here on caller is a second player, and Fight plays for him. He begins after the
        // clock has moved once and logs in after it has moved again.
        caller = new Caller(server, "device-2").Begin();
        server.Now = server.Now.AddDays(29.5);
        caller.Login();
        Fight(caller.Ask(new BannerListRequest()).bannerList[0]);
        Assert.Equal("Tonight_LeavingGift", caller.Ask(new BannerListRequest()).bannerList[0].infoText);

        void Fight(BannerInfo way)
        {
            var stages = caller.Ask(new StageListRequest { chapterId = way.chapterId }).stageList;
            // Takes the first stage not yet cleared, or the first of the chapter when all are.
            string stage = (stages.Find(static stage => stage.clearFlg == BoolType.False) ?? stages[0]).stageId;
            caller.Ask(new VorlanStartRequest { stageId = stage, teamNo = 1, stageType = BattleType.DTBattle });
            // Only the end is checked: it settles the fight that the request before it has begun.
            Assert.Equal(Status.E_OK, caller.Ask(new VorlanEndRequest { stageId = stage, starClearList = "" }).status);
        }
    }

    /// <summary>
    /// What the team has saved for is offered, and can be done with the statue that the offer names. Meanwhile nothing else takes the gold
    /// leaf of one who has grown enough to evolve.
    /// </summary>
    [Fact]
    public void WhatOneHasSavedForIsOfferedUntilItIsDone()
    {
        const int chisel = 2003, ember = 2013, dust = 2101, leaf = 2102, light = 2104;
        var caller = new Caller(server).Begin();
        // A world of the test's own, made from the server's options, tells which squares there are
        // and what they cost.
        var tiles = new World(server.Options).Squares;
        var fine = tiles.Where(static tile => tile.price.Exists(static price => price.ItemId == leaf)).Select(static tile => tile.squareId);
        caller.Change(player =>
        {
            player.money = 10000 + 2 * 800 + 13000 + 1000; // just what all that costs
            player.items = [Own(chisel, 2), Own(ember, 1), Own(dust, 12), Own(leaf, 12), Own(light, 1)];
            // Everything but wall_32 is open on each statue, so little is left that a tree could
            // offer.
            foreach (var statue in player.statues)
                statue.squares = [.. tiles.Select(static tile => tile.squareId).Where(static id => id != "wall_32")];
            // Only the first statue is brought far enough to evolve.
            player.statues[0].level = 30;
            player.statues[0].convergence = 1;
        });
        // With 12 leaf and 1 light he is one short of each for the evolution, so it isn't offered.
        // The tree isn't either, though there is leaf in hand: that is being kept for the
        // evolution.
        Assert.Equal(["Growth", "Ember"], Offers().Select(static way => way.infoText["Tonight_".Length..]));

        // Leaf goes from 12 to 13 and light from 1 to 2; the other items stay as they are.
        caller.Change(static player => player.items = [.. player.items.Where(static item => item.itemId is not (leaf or light)),
            Own(leaf, 13), Own(light, 2)]);
        List<string> done = [];
        // Ends when none of the four offers is left, and after nine deeds at the latest, should
        // one not go away.
        while (done.Count < 9 && Offers().FirstOrDefault() is { } way)
        {
            int uid = int.Parse(way.signboardNum);
            done.Add(way.infoText["Tonight_".Length..]);
            // The last branch can only be "Ember", since Offers lets no other names through than
            // these four.
            Assert.Equal(Status.E_OK, done[^1] switch
            {
                "Evolution" => caller.Ask(new StatueEvolutionExecRequest { statueuId = uid }).status,
                "Growth" => Feed(uid, chisel, 2),
                "Tree" => fine.Any(tile => Learns(uid, tile)) ? Status.E_OK : Status.E_ITEM_LACK,
                _ => Feed(uid, ember, 1),
            });
        }
        // Evolution comes first and takes what was saved for it. The tree is offered only after
        // that, when nothing has to be kept back any more.
        Assert.Equal(["Evolution", "Growth", "Tree", "Ember"], done);

        static Held Own(int itemId, int count) => new() { itemId = itemId, count = count };

        IEnumerable<BannerInfo> Offers() => caller.Ask(new BannerListRequest()).bannerList
            .Where(static way => way.infoText is "Tonight_Evolution" or "Tonight_Growth" or "Tonight_Tree" or "Tonight_Ember");

        // This is not a mere question: the square is bought if it can be. Any stops at the first
        // one granted, so one deed opens one square.
        bool Learns(int uid, string tile) =>
            caller.Ask(new TreeSquareRequest { statueuId = uid, squareId = [tile], multiOpen = 1 }).status == Status.E_OK;

        Status Feed(int uid, int item, int count) => caller.Ask(new StatueStrengtheningItemRequest
        {
            statueuId = uid, useItemList = [new() { itemId = item, count = count }], goldRatioInteger = GrowthTax.Whole,
        }).status;
    }

    /// <summary>By hand it is told once more, but to nobody who hasn't heard it to its end.</summary>
    [Fact]
    public void AfterTheLastStageTheStoryGoesOnByHandAndTheTowerUpwards()
    {
        var caller = new Caller(server).Begin();
        Assert.DoesNotContain("Tonight_Hand", Offers());
        // The gift is there at first. So its absence from the last list comes from what is changed
        // below.
        Assert.Contains("Tonight_Gift", Offers());
        var world = new World(server.Options);
        // Not a list but a query, which runs anew for each of its two uses below.
        var told = world.Chapters
            .Where(static chapter => chapter.stageType == BattleType.DTBattle && VorlanCategory.IsStory(chapter.category))
            .SelectMany(chapter => world.StagesOf(chapter.chapterId));
        caller.Change(player =>
        {
            player.stages = [.. told.Select(static stage => new StageRecord { stageId = stage.stageId, clears = 1 })];
            // The statues that join at a first clear are given by hand, because writing the
            // records of the stages gives no prizes.
            foreach (var joins in told.SelectMany(static stage => stage.first).Where(static one => one.dataType == ServerDataType.Statue))
                player.Give(joins);
            // Only minds stay in the post, and with no room for minds none of them can be taken.
            player.gifts.RemoveAll(static gift => gift.dataType != ServerDataType.Mind);
            player.mindMax = 0; // what he can't take is no reason to stand still
        });
        // Offers that have nothing to do with the story are left out; the other three must come in
        // this order.
        Assert.Equal(["Tonight_Hand", "Tonight_Daily", "Tonight_Tower"], Offers().Where(static name => name is not
            ("Tonight_FreeSummon" or "Tonight_Trophy" or "Tonight_Growth" or "Tonight_Arena" or "Tonight_Books")));

        IEnumerable<string> Offers() => caller.Ask(new BannerListRequest()).bannerList
            .Where(static banner => banner.eventCampaignId == BannerInfo.Tonight).Select(static banner => banner.infoText);
    }
}
