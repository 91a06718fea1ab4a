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
        List<string> evening = [];
        for (string? last = null; evening.Count < 40; last = evening[^1])
        {
            var way = caller.Ask(new BannerListRequest()).bannerList.First(static banner => banner.eventCampaignId == BannerInfo.Tonight);
            string next = way.infoText["Tonight_".Length..];
            if (next != last)
                evening.Add(next);
            if (!does.TryGetValue(next, out var act))
                break;
            act(way);
        }
        Assert.Equal(["FirstBattle", "FreeSummon", "Trophy", "Gift", "Growth"], evening);

        server.Now = server.Now.AddDays(29.5); // what was lent goes back
        caller = new Caller(server, "device-2").Begin();
        server.Now = server.Now.AddDays(29.5);
        caller.Login();
        Fight(caller.Ask(new BannerListRequest()).bannerList[0]);
        Assert.Equal("Tonight_LeavingGift", caller.Ask(new BannerListRequest()).bannerList[0].infoText);

        void Fight(BannerInfo way)
        {
            var stages = caller.Ask(new StageListRequest { chapterId = way.chapterId }).stageList;
            string stage = (stages.Find(static stage => stage.clearFlg == BoolType.False) ?? stages[0]).stageId;
            caller.Ask(new VorlanStartRequest { stageId = stage, teamNo = 1, stageType = BattleType.DTBattle });
            Assert.Equal(Status.E_OK, caller.Ask(new VorlanEndRequest { stageId = stage, starClearList = "" }).status);
        }
    }
}
