/*
 * Plays the events through the server's own requests on a clock set by hand: a clan's shared
 * points, missions gathered over several wins, a monthly market and a ranking by best score. Each
 * test sets server.Now before it makes its Caller, because the date decides what has been
 * collected and what is on sale; then it asks and compares the replies. Local functions wrap the
 * requests a test repeats, and the expected numbers rest on the tables the TestServer uses. The
 * test framework makes a new instance for each test, so no server is shared, and Dispose ends it.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class EventTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>A clan collects together, also while the player sleeps. What it has reached comes by post, once.</summary>
    [Fact]
    public void AClansPointsBringSomethingToEachMember()
    {
        server.Now = new(2030, 1, 10, 12, 0, 0);
        var caller = new Caller(server).Begin();
        Assert.Empty(Points().clanPointRewardList);
        // Counted before he joins, so that the gift for the clan's points can be told from those
        // he already had.
        int before = Gifts();
        Assert.Equal(Status.E_OK, caller.Ask(new AddClanRequest { clanId = 1 }).status);

        var joined = Points();
        Assert.Equal(450, joined.clanEventPoint); // three members of the ranks 12, 25 and 8, for ten days
        // With 450 points the first of the five steps is reached and marked as given; the other
        // four stay at 0.
        Assert.Equal([1, 0, 0, 0, 0], joined.clanPointRewardList.ConvertAll(static step => step.getFlg));
        // Asked once more on purpose: the step is still reached, yet the gifts below may have
        // grown by one only, not by two.
        Points();
        Assert.Equal(before + 1, Gifts());

        Assert.Equal(Status.E_OK, caller.Ask(new VorlanStartRequest { stageId = "STAGE_14_01_01", teamNo = 1 }).status);
        caller.Ask(new VorlanEndRequest { stageId = "STAGE_14_01_01" });
        // One won round brings him 25 points, and the clan has 450 + 25 = 475. The ranking and the
        // clan's own page below must tell the same sum.
        Assert.Equal((25, 475L), (Points().userEventPoint, Points().clanEventPoint));
        var members = caller.Ask(new EventClanMemberPointListRequest()).clanMemberList;
        var places = caller.Ask(new RankingDetailRequest { eventCampaignId = "night_watch", rankingKey = "clans", rankingRange = 1 });
        Assert.Equal(475L, places.clanRankList.Find(static clan => clan.clanId == 1)!.clanEventPoint);
        // FindIndex counts from 0, ranks from 1. This holds only while the list begins with the
        // first place; for a clan that isn't in it the sum would be 0.
        Assert.Equal(places.clanRank, places.clanRankList.FindIndex(static clan => clan.clanId == 1) + 1);
        // The highest comes first and the player last: 250 + 120 + 80 are the 450 from before, and
        // 25 are his.
        Assert.Equal([250, 120, 80, 25], members.ConvertAll(static member => member.userEventPoint));
        var clan = caller.Ask(new GetClanInfoRequest { clanId = 1 }).clanInfo!;
        Assert.Equal(("EVENT_WATCH_NAME", 475L), (clan.eventInfo!.eventCampaignName, clan.eventInfo.clanEventPoint));

        EventPointListResponse Points() => caller.Ask(new EventPointListRequest { eventCampaignId = "night_watch" });
        int Gifts() => caller.Ask(new PresentListRequest()).presentList.Count;
    }

    /// <summary>
    /// Missions met in several wins count together, and the prize for all of them comes once. So does one whose points are just reached.
    /// Each enemy leaves something here, and all of it is picked up.
    /// </summary>
    [Fact]
    public void WinsAddUp()
    {
        const string stage = "STAGE_14_01_01";
        server.Now = new(2030, 1, 10, 12, 0, 0);
        // Raises the last number of this entry from 40 to 100, so that the count of drops doesn't
        // hang on luck. Replace says nothing when it finds no match, so a changed row in
        // stages.csv would leave the table as it was.
        server.ChangeTables(static (name, text) => name == "stages.csv" ? text.Replace(" Item:31:1,40", " Item:31:1,100") : text);
        var caller = new Caller(server).Begin();
        // Missions 2 and 10 alone bring no prize; with 6 in the second win all are met and one
        // event reward comes; the third win repeats 6 and gets nothing. Select is lazy, so the
        // wins run one after another while the results are compared, each on what the last one
        // left.
        Assert.Equal(["0", "all 1", "0"], ((string[])["2,10", "6", "6"]).Select(Win));

        string Win(string missions)
        {
            var enemies = caller.Ask(new VorlanStartRequest { stageId = stage, teamNo = 1 }).areaList
                .SelectMany(static area => area.areaSettingList.Select(enemy => (area.areaNum, enemy.seq, enemy.dropList))).ToList();
            var end = caller.Ask(new VorlanEndRequest
            {
                stageId = stage, starClearList = missions,
                dtDropList = [.. enemies.Where(static enemy => enemy.dropList.Count > 0)
                    .Select(static enemy => new DTSendDropResultInfo { areaNum = enemy.areaNum, seq = enemy.seq })],
            });
            // Compared with all enemies, not just with those reported as picked up, so that an
            // enemy without a drop fails here.
            Assert.Equal(enemies.Count, end.dropList!.itemList.Count);
            return $"{(end.starRewardList!.itemList.Count > 0 ? "all " : "")}{end.eventResult!.eventRewardList.Count}";
        }
    }

    /// <summary>The market ends with the month, and next month its goods are there again.</summary>
    [Fact]
    public void TheMarketBeginsAnewEachMonth()
    {
        const int ticket = 1;
        server.Now = new(2030, 1, 31, 12, 0, 0);
        var caller = new Caller(server).Begin();
        caller.Change(static player => player.items.Add(new() { itemId = 31, count = 100 }));
        var bought = caller.Ask(new EventShopBuyRequest { eventId = "lantern_market", goodsId = ticket, count = 3 });
        Assert.Equal((0, "2030-02-01 00:00:00"), Ticket(bought.eventShopList));

        // From noon on 31 January to noon on 1 February: one day is enough, since the month counts
        // and not the time since he bought.
        server.Now = server.Now.AddDays(1);
        caller.Login();
        Assert.Equal((3, "2030-03-01 00:00:00"), Ticket(caller.Ask(new EventShopListRequest { eventId = "lantern_market" }).eventShopList));

        // When the goods are missing, default gives 0 and no date. The date in the comparison
        // keeps this from passing for a ticket that is sold out.
        static (int, string) Ticket(List<EventShopInfo> shops) =>
            shops[0].goodsList.Find(static goods => goods.goodsId == ticket) is { } goods ? (goods.remainNum, goods.goodsend) : default;
    }

    /// <summary>The watch goes in pairs: three aren't let in. Points come from what was done there, and the best night stays.</summary>
    [Fact]
    public void TheBestScoreStaysAndCountsForPlaces()
    {
        const string stage = "STAGE_14_01_04";
        server.Now = new(2030, 1, 10, 12, 0, 0);
        var caller = new Caller(server).Begin();
        // The stages before it are won first, so that the refusal below comes from the team of
        // three and not from a stage still closed.
        foreach (string before in (string[])["STAGE_14_01_01", "STAGE_14_01_02", "STAGE_14_01_03"])
            Win(before, 0, 0);
        Assert.Equal(Status.E_VORLAL_NOT_START, caller.Ask(new VorlanStartRequest { stageId = stage, teamNo = 1 }).status);
        caller.Ask(new SetTeamAllRequest
        {
            teamList =
            [new() { teamNum = 1, mainFlg = 1, leaderStatueInfo = new() { statueuId = 1 }, memberLeftStatueInfo = new() { statueuId = 2 } }]
        });

        var first = Win(stage, turn: 15, hit: 250);
        Assert.Equal((1750, 0), (first.nowEventRankingPoint, first.oldEventRankingResultInfo!.point));
        Assert.Equal(85, first.eventResult!.getUserEventPoint);
        // The reply tells this round's 200 beside the best so far, 1750. The worse round must not
        // replace it, as the stage list below shows.
        var worse = Win(stage, turn: 30, hit: 200);
        Assert.Equal((200, 1750), (worse.nowEventRankingPoint, worse.oldEventRankingResultInfo!.point));
        // The first stage was won too, but has no score to show and says -1.
        Assert.Equal([-1, 1750], caller.Ask(new StageListRequest { chapterId = "CHAPTER_14_01" }).stageList
            .FindAll(static row => row.stageId is stage or "STAGE_14_01_01").ConvertAll(static row => row.highScore));

        var places = caller.Ask(new RankingDetailRequest { eventCampaignId = "night_watch", rankingKey = "players", rankingRange = 1 });
        Assert.Equal((244, 4), (places.userEventPoint, places.personalRank)); // with what the other rounds taught him
        // The ranks run from 1 without a gap, and no two share a place.
        Assert.Equal(Enumerable.Range(1, places.personalRankList.Count), places.personalRankList.Select(static row => row.rank));

        VorlanEndResponse Win(string id, int turn, long hit)
        {
            Assert.Equal(Status.E_OK, caller.Ask(new VorlanStartRequest { stageId = id, teamNo = 1 }).status);
            return caller.Ask(new VorlanEndRequest { stageId = id, eventRankingSendInfo = new() { turn = turn, maxDamage = hit } });
        }
    }
}
