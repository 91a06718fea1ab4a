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
        int before = Gifts();
        Assert.Equal(Status.E_OK, caller.Ask(new AddClanRequest { clanId = 1 }).status);

        var joined = Points();
        Assert.Equal(450, joined.clanEventPoint); // three members of the ranks 12, 25 and 8, for ten days
        Assert.Equal([1, 0, 0, 0, 0], joined.clanPointRewardList.ConvertAll(static step => step.getFlg));
        Points();
        Assert.Equal(before + 1, Gifts());

        Assert.Equal(Status.E_OK, caller.Ask(new VorlanStartRequest { stageId = "STAGE_14_01_01", teamNo = 1 }).status);
        caller.Ask(new VorlanEndRequest { stageId = "STAGE_14_01_01" });
        Assert.Equal((25, 475L), (Points().userEventPoint, Points().clanEventPoint));
        var members = caller.Ask(new EventClanMemberPointListRequest()).clanMemberList;
        Assert.Equal([250, 120, 80, 25], members.ConvertAll(static member => member.userEventPoint));
        var clan = caller.Ask(new GetClanInfoRequest { clanId = 1 }).clanInfo!;
        Assert.Equal(("EVENT_WATCH_NAME", 475L), (clan.eventInfo!.eventCampaignName, clan.eventInfo.clanEventPoint));

        EventPointListResponse Points() => caller.Ask(new EventPointListRequest { eventCampaignId = "night_watch" });
        int Gifts() => caller.Ask(new PresentListRequest()).presentList.Count;
    }
}
