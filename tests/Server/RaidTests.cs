/*
 * Plays raids against a test server to check what a sally costs, how the boss loses life and how a
 * battle can end. xUnit builds a new instance for each test case, so the constructor gives every
 * case its own server and wins four stages to bring the boss out. The tests open a battle with
 * Start, close it with End and compare the replies. Time passes only where a test moves
 * server.Now.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class RaidTests : IDisposable
{
    readonly TestServer server = new();
    readonly Caller caller;
    /// <summary>
    /// The reply to the fourth win, with the raid stage and the boss's life before any battle.
    /// Start reads the stage's id from it, so it must be set first.
    /// </summary>
    readonly VorlanEndResponse found;

    /// <summary>Somebody appears after the fourth stage.</summary>
    public RaidTests()
    {
        caller = new Caller(server).Begin();
        // The collection expression runs Select at once and in order, so stages 1 to 4 are all won
        // before any reply is checked.
        List<VorlanEndResponse> won = [.. Enumerable.Range(1, 4).Select(Win)];
        Assert.All(won.Take(3), static end => Assert.Null(end.raidStageInfo));
        found = won[3];
    }

    public void Dispose() => server.Dispose();

    VorlanEndResponse Win(int stage)
    {
        string id = $"STAGE_01_01_0{stage}";
        caller.Ask(new VorlanStartRequest { stageId = id, teamNo = 1, stageType = BattleType.DTBattle });
        return caller.Ask(new VorlanEndRequest { stageId = id });
    }

    /// <summary>
    /// A refused sally is not an exception: the reply carries the reason in status, which the tests
    /// compare.
    /// </summary>
    RaidStartResponse Start(RaidBattleSallyMode mode = RaidBattleSallyMode.NormalSally, PayType payType = PayType.UnUsed) => caller.Ask(
        new RaidStartRequest { raidStageUid = found.raidStageInfo!.raidStageUid, teamNo = 1, sallyStatus = mode, payType = payType });

    RaidEndResponse End(long damage) => caller.Ask(new RaidEndRequest { totalDamage = damage });

    /// <summary>His life goes from battle to battle; the last one pays once, and its points bring a gift.</summary>
    [Fact]
    public void HeFallsAtLastAndPays()
    {
        const int Rest = 5_000;
        int life = found.raidBossInfo!.hp;
        Assert.Equal((5, 0), (Start().userInfo!.raidPoint, found.raidStageInfo!.useRp));
        // Leaves exactly 5,000 of his life, so the battle ends in Withdraw and the next one must
        // open with that rest.
        var first = End(life - Rest);
        Assert.Equal((RaidResultType.Withdraw, Rest), (first.clearResult, first.raidBossInfo!.hp));
        Assert.Equal(Status.E_VORLAL_NOT_FIND, End(1).status); // a battle ends once
        // A full sally takes three points, from 5 to 2.
        var full = Start(RaidBattleSallyMode.FullSally);
        Assert.Equal((2, Rest, 1), (full.userInfo!.raidPoint, full.raidBossInfo!.hp, full.sallyAbilityList.Count));
        int stones = full.userInfo.GetStoneNum();
        var last = End(Rest);
        Assert.Equal((RaidResultType.MyDefeat, stones + 4 + 3), (last.clearResult, last.userInfo!.GetStoneNum()));
        Assert.Equal(Status.E_VORLAL_NOT_FIND, caller.Ask(new RaidEndRequest { totalDamage = Rest + 1 }).status);
        Assert.Equal(RaidStartState.Timeout, Start().enableRaidStart);
    }

    [Fact]
    public void PointsOrThingsArePaid()
    {
        // Each battle is closed before the next sally, and the points read 5, 4 and 3.
        foreach (int left in (int[])[5, 4, 3])
        {
            Assert.Equal(left, Start().userInfo!.raidPoint);
            End(1);
        }
        Assert.Equal(0, Start(RaidBattleSallyMode.FullSally).userInfo!.raidPoint); // the last ones count
        End(2);
        Assert.Equal(Status.E_RAID_LACK_RAID_POINT, Start(RaidBattleSallyMode.FullSally).status);
        Assert.Equal(Status.E_ITEM_LACK, Start(RaidBattleSallyMode.FullSally, PayType.Item).status);
        int stones = caller.Ask(new UserInfoRequest()).userInfo!.GetStoneNum();
        // With no points left one stone pays instead, and 2 points remain once the sally is taken
        // off.
        var paid = Start(RaidBattleSallyMode.FullSally, PayType.Free);
        Assert.Equal((2, stones - 1), (paid.userInfo!.raidPoint, paid.userInfo.GetStoneNum()));
    }

    /// <summary>Helpers hurt him with time, however often somebody looks, and whatever becomes of the clock.</summary>
    [Fact]
    public void LookingAtAGuestDoesNotHurtHim()
    {
        caller.Ask(new RaidOfferRescueRequest { offerType = RaidOfferType.All });
        server.Now = server.Now.AddMinutes(20);
        // The clock steps back 0, 0, 1 and 2 hours, three in all, so the last look falls 2 hours
        // 40 minutes before the call for help.
        int[] lives = [.. ((int[])[0, 0, 1, 2]).Select(back =>
        {
            server.Now = server.Now.AddHours(-back);
            return Assert.Single(caller.Ask(new RaidListRequest()).raidBossList).raidBossInfo!.hp;
        })];
        Assert.True(lives[0] < found.raidBossInfo!.hp);
        Assert.Single(lives.Distinct());
    }

    /// <summary>Whoever is called comes while the player is away, or fights: then he hears that others were faster.</summary>
    [Theory]
    [InlineData(true, 100, RaidResultType.OtherDefeat)]
    [InlineData(true, 20, RaidResultType.Withdraw)]
    [InlineData(false, 300, RaidResultType.Timeout)]
    public void OthersHelp(bool isCalled, int minutes, RaidResultType expected)
    {
        if (isCalled)
            caller.Ask(new RaidOfferRescueRequest { offerType = RaidOfferType.All });
        Start();
        // Counted after the start and before the clock moves, so that the difference holds only
        // what the end of the battle brings.
        int gifts = caller.Ask(new PresentListRequest { prevNum = 1 }).allPresentNum;
        server.Now = server.Now.AddMinutes(minutes);
        var end = End(10);
        Assert.Equal(expected, end.clearResult);
        Assert.Equal(expected == RaidResultType.Withdraw ? 1 : 0, caller.Ask(new RaidListRequest()).raidBossList.Count);
        int more = caller.Ask(new PresentListRequest { prevNum = 1 }).allPresentNum - gifts;
        Assert.Equal(expected == RaidResultType.OtherDefeat ? 3 : 0, more);
    }
}
