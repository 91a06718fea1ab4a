/*
 * Follows trophies on a test server whose clock the test moves, and checks the order of the tabs
 * on a hand-made list. A day passes in two steps: Now is set forward, then the caller logs in, so
 * that the login falls on the new day. The test framework makes a new instance for each test, so
 * each starts with its own server at noon on 30 January.
 */
using Qov.Tests.Server;
using static Qov.TrophyAchivement;

namespace Qov.Tests.Shop;

public sealed class TrophyTests : IDisposable
{
    readonly TestServer server = new() { Now = new(2030, 1, 30, 12, 0, 0) };

    public void Dispose() => server.Dispose();

    /// <summary>Each reward is given once; daily trophies begin anew in the morning, those of the month with it.</summary>
    [Fact]
    public void TrophiesAreClaimedOnceInTheirTime()
    {
        var caller = new Caller(server).Begin();
        // Asks the server anew each time, so a claim or a new day shows at once. Single also fails
        // if an id is missing or listed twice.
        TrophyAchivement Status(string id) =>
            caller.Ask(new TrophyListRequest()).trophyList.Single(trophy => trophy.achievementId == id).status;

        Assert.Equal((Achived, Achived, NotAchieved), (Status("day_1"), Status("teijo_0100"), Status("month_1")));
        long gold = caller.Ask(new UserInfoRequest()).userInfo!.vm;
        Assert.NotNull(caller.Ask(new TrophyResultGetRequest { achievementId = "day_1" }).itemSetInfo);
        Assert.Null(caller.Ask(new TrophyResultGetRequest { achievementId = "day_1" }).itemSetInfo);
        // day_1 is already taken, so teijo_0100 alone is left to collect.
        Assert.Single(caller.Ask(new GetAllTrophyResult()).itemSetList);
        Assert.Equal(gold + 500, caller.Ask(new UserInfoRequest()).userInfo!.vm);

        server.Now = server.Now.AddDays(1);
        caller.Login();
        Assert.Equal((Achived, AchivedRecieved), (Status("day_1"), Status("teijo_0100")));

        foreach (int _ in Enumerable.Range(0, 9)) // into February, whose count begins with its first day
        {
            server.Now = server.Now.AddDays(1);
            caller.Login();
        }
        // By now there have been eleven logins, two in January and nine in February. If January's
        // counted, the trophy would be reached already; the login of 10 February is the tenth that
        // counts.
        Assert.Equal(NotAchieved, Status("month_1"));
        server.Now = server.Now.AddDays(1);
        caller.Login();
        Assert.Equal(Achived, Status("month_1"));
    }

    /// <summary>What can be claimed comes first, except among the daily ones.</summary>
    [Fact]
    public void TabsAreSorted()
    {
        // Each word is an id, the number of its day type and a letter for its status: "d1A" is
        // trophy d of type 1, ready to be claimed.
        var tabs = new TrophyTabs([.. "a0N b0A c1N d1A e8N f8A g9A h7R".Split(' ').Select(static text => new TrophyInfo
        {
            achievementId = text[..1],
            day = (TrophyDayType)(text[1] - '0'),
            status = text[2] switch { 'A' => Achived, 'R' => AchivedRecieved, _ => NotAchieved },
        })]);
        string Ids(TrophyUIController.TrophyToggleType tab) => string.Concat(tabs.Of(tab).Select(static trophy => trophy.achievementId));
        // Daily takes types 1 and 7 as they come, so c stays before d, which could be claimed. The
        // other tabs turn a and b, e and f around. Type 9 appears in none of the three.
        Assert.Equal(("cdh", "ba", "fe"), (Ids(TrophyUIController.TrophyToggleType.Daily), Ids(TrophyUIController.TrophyToggleType.All),
            Ids(TrophyUIController.TrophyToggleType.Limited)));
    }
}
