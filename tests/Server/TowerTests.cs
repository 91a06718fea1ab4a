/*
 * Climbs a tower by requests: cards are dealt for a stage, one of them is taken to start, and the
 * end of the fight says whether it was won. Deal, Start and Fight wrap these steps, which build on
 * one another: a start needs a card from the last deal. Floor and Spirit ask the server at each
 * use, so where they stand in a test matters.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class TowerTests : IDisposable
{
    const string Tower = "DUNGEON_001";

    readonly TestServer server = new();
    readonly Caller caller;

    public TowerTests() => caller = new Caller(server).Begin();

    public void Dispose() => server.Dispose();

    DungeonTarotSelectResponse Deal(string stage) =>
        caller.Ask(new DungeonTarotSelectRequest { dungeonId = Tower, stageId = stage, teamNo = 1 });

    Status Start(string stage, string card) =>
        caller.Ask(new VorlanStartRequest { stageId = stage, teamNo = 1, tarotInfo = new() { tarotId = card } }).status;

    /// <summary>
    /// Deals, takes the first card and fights. A refused start fails here and not later in a
    /// puzzling end; a result of 0 is a win, 1 a defeat.
    /// </summary>
    VorlanEndResponse Fight(string stage, bool isWon)
    {
        Assert.Equal(Status.E_OK, Start(stage, Deal(stage).selectTarotList[0].tarotId));
        return caller.Ask(new VorlanEndRequest { stageId = stage, result = isWon ? 0 : 1 });
    }

    /// <summary>
    /// The floor he is to climb next in the first tower, or -1 when no climb is under way.
    /// </summary>
    int Floor => caller.Ask(new DungeonListRequest()).dungeonList[0].floorNum;
    int Spirit => caller.Ask(new UserInfoRequest()).userInfo!.mentality;

    /// <summary>Cards cost spirit once, lie there until one is taken, and nobody goes in without one of them.</summary>
    [Fact]
    public void OnlyDealtCardsOpenAFloor()
    {
        const string stage = "STAGE_90_01_A";
        Assert.Equal(Status.E_VORLAL_NOT_START, Start(stage, "TAROT_000"));
        Assert.Equal(Status.E_VORLAL_NOT_FIND, Deal("STAGE_90_02_A").status); // a floor too high
        string[] dealt = [.. Deal(stage).selectTarotList.Select(static card => card.tarotId)];
        Assert.Equal(dealt, Deal(stage).selectTarotList.Select(static card => card.tarotId));
        // Two deals were asked for, but spirit was taken once. The price of 15 shows below on the
        // way that is still unpaid.
        Assert.Equal((3, 275), (dealt.Distinct().Count(), Spirit));
        var ways = caller.Ask(new DungeonStageListRequest { dungeonId = Tower }).stageList;
        Assert.Equal([0, 15], ways.Select(static way => way.stageInfo!.useMentality)); // the first one is paid

        // The request names no stage, so the server has to know which cards are lying there. New
        // ones cost 30: 275 becomes 245.
        var other = caller.Ask(new DungeonTarotFlipRequest()).selectTarotList;
        Assert.Empty(other.Select(static card => card.tarotId).Intersect(dealt));
        Assert.Equal(245, Spirit);
        // The cards that were put away don't open the floor any more.
        Assert.Equal(Status.E_VORLAL_NOT_START, Start(stage, dealt[0]));
        var left = caller.Ask(new VorlanResumptionRequest()); // the program was closed before the choice
        Assert.Equal((VorlanReturnDestination.TarotSelect, other[0].tarotId), (left.returnDestination, left.selectTarotList[0].tarotId));
        Assert.Equal(Status.E_OK, Start(stage, other[0].tarotId));
    }

    /// <summary>What the floors were worth is paid once: to whoever leaves, and by post to whoever is carried out.</summary>
    [Fact]
    public void EveryWayEndsWithItsPrizes()
    {
        // The parts of a tuple are worked out from left to right, so the fight is over before the
        // soul is counted.
        Assert.Equal((0, 3), (Fight("STAGE_90_01_A", isWon: true).dungeonClearFlag, caller.Ask(new UserInfoRequest()).userInfo!.soul));
        Assert.Equal(2, Floor);
        // Asking for the prizes is also how one leaves: the first time there is one for the floor
        // won, the second time nothing, and the climb is over.
        Assert.Single(caller.Ask(new DungeonEarnRewardRequest()).rewardItemList);
        Assert.Empty(caller.Ask(new DungeonEarnRewardRequest()).rewardItemList);
        Assert.Equal(-1, Floor);

        int gifts = caller.Ask(new PresentListRequest()).presentList.Count;
        // One floor is won first, so that there is something to pay when he is carried out.
        Fight("STAGE_90_01_B", isWon: true);
        // Two defeats can be borne, the third ends the climb. The collection is filled at once, so
        // the three fights run here and in order.
        int[] overs = [.. Enumerable.Range(0, 3).Select(_ => Fight("STAGE_90_02_B", isWon: false).dungeonGameoverFlag)];
        Assert.Equal([0, 0, 1], overs);
        Assert.Equal((-1, gifts + 1), (Floor, caller.Ask(new PresentListRequest()).presentList.Count));
    }

    [Fact]
    public void TheTopIsTheTenthFloor_AndTheNextTowerBeginsThere()
    {
        const string next = "STAGE_91_01_A";
        Assert.Single(caller.Ask(new DungeonListRequest()).dungeonList);
        Assert.Equal(Status.E_VORLAL_NOT_FIND, DealAbove().status);
        for (int floor = 1; floor <= 10; floor++)
        {
            server.Now = server.Now.AddHours(1);
            // The format gives two digits, "01" to "10", as the stages are named. Only the tenth
            // win clears the tower.
            Assert.Equal(floor == 10 ? 1 : 0, Fight($"STAGE_90_{floor:00}_B", isWon: true).dungeonClearFlag);
        }
        // Floor has to be read first, because asking for the prizes ends the climb. Ten floors
        // give ten prizes.
        Assert.Equal((11, 10), (Floor, caller.Ask(new DungeonEarnRewardRequest()).rewardItemList.Count));
        Assert.Equal(2, caller.Ask(new DungeonListRequest()).dungeonList.Count);
        Assert.Equal(Status.E_OK, DealAbove().status);

        // The same request is refused before the climb and granted after it, so the clear alone
        // opens the tower above.
        DungeonTarotSelectResponse DealAbove() =>
            caller.Ask(new DungeonTarotSelectRequest { dungeonId = "DUNGEON_002", stageId = next, teamNo = 1 });
    }
}
