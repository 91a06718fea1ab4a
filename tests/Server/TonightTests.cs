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
        string? last = null;
        for (int deed = 0; deed < 100; deed++)
        {
            var way = caller.Ask(new BannerListRequest()).bannerList.First(static banner => banner.eventCampaignId == BannerInfo.Tonight);
            string next = way.infoText["Tonight_".Length..];
            if (next != last)
                evening.Add(next);
            last = next;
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

    /// <summary>By hand it is told once more, but to nobody who hasn't heard it to its end.</summary>
    [Fact]
    public void AfterTheLastStageTheStoryGoesOnByHandAndTheTowerUpwards()
    {
        var caller = new Caller(server).Begin();
        Assert.DoesNotContain("Tonight_Hand", Offers());
        Assert.Contains("Tonight_Gift", Offers());
        var world = new World(server.Options);
        var told = world.Chapters
            .Where(static chapter => chapter.stageType == BattleType.DTBattle && VorlanCategory.IsStory(chapter.category))
            .SelectMany(chapter => world.StagesOf(chapter.chapterId));
        caller.Change(player =>
        {
            player.stages = [.. told.Select(static stage => new StageRecord { stageId = stage.stageId, clears = 1 })];
            player.gifts.RemoveAll(static gift => gift.dataType != ServerDataType.Mind);
            player.mindMax = 0; // what he can't take is no reason to stand still
        });
        Assert.Equal(["Tonight_Hand", "Tonight_Daily", "Tonight_Tower"], Offers().Where(static name => name is not
            ("Tonight_FreeSummon" or "Tonight_Trophy" or "Tonight_Growth" or "Tonight_Arena" or "Tonight_Books")));

        IEnumerable<string> Offers() => caller.Ask(new BannerListRequest()).bannerList
            .Where(static banner => banner.eventCampaignId == BannerInfo.Tonight).Select(static banner => banner.infoText);
    }
}
