/*
 * Drives the client's request queue against a TestServer, mostly through a Wayside in between that
 * can answer by itself, lose replies or hold them back, and that records what was asked. The
 * constructor points HttpConst at the Wayside and sets the clock to the server's; Dispose takes
 * the address back. Ask sends one request and steps the game until it has ended, whatever its
 * outcome, so tests look at State themselves. Requests is a singleton: session, cached responses
 * and queue carry over between the calls of a test.
 */
using Qov.Tests.Screens;
using Qov.Tests.Server;
using static Qov.ResponseInfo;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Net;

public class RequestTests : ScreenTest
{
    readonly TestServer server = new();
    readonly Wayside way;

    static RequestResponseManager Requests => RequestResponseManager.Instance;

    public RequestTests()
    {
        way = new Wayside { Server = () => server.Address };
        HttpConst.SetURL(way.Address);
        HttpManager.RetryInterval = TimeSpan.Zero;
        Clock.SetDate(server.Now);
    }

    public override void Dispose()
    {
        HttpConst.InitServerURL();
        way.Dispose();
        server.Dispose();
        base.Dispose();
    }

    static ResponseInfo<T> Ask<T>(RequestParam<T> request) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        Game.StepUntil(() => !reply.IsConnecting, 1);
        return reply;
    }

    void LogIn()
    {
        var caller = new Caller(server).Begin().Change(static player => player.rank = 4); // newcomers fight for nothing
        (Requests.uuid, Requests.session) = (caller.Uuid, caller.Session);
    }

    [Fact]
    public void ThePlayersStaminaRisesByItself()
    {
        // The numbers give one point for each 300 seconds and a limit of 103: 601 seconds add two
        // points to 98. A clock set back two days takes none away and leaves 5 × 300 = 1500
        // seconds to go. Nine days later the value stops at 103.
        LogIn();
        SystemConfigManager.Instance.SystemConfig = Ask(new SystemConfigRequest()).Param.configList;
        Ask(new VorlanStartRequest { stageId = "STAGE_01_01_01", teamNo = 1 });
        var player = Requests.responseCacheManager.userInfo!;

        Assert.Equal(98, player.GetCurrentStamina());
        Clock.SetDate(Clock.Now.AddSeconds(601));
        Assert.Equal(100, player.GetCurrentStamina());
        Clock.SetDate(Clock.Now.AddDays(-2));
        Assert.Equal((98, 1500), (player.GetCurrentStamina(), (int)Math.Round(player.GetStaminaRecoveryTimeSpan().TotalSeconds)));
        Clock.SetDate(Clock.Now.AddDays(9));
        Assert.Equal((103, 0), (player.GetCurrentStamina(), (int)player.GetStaminaRecoveryTimeSpan().TotalSeconds));
    }

    /// <summary>What becomes of a reply, and the error that the player is shown for it.</summary>
    [Theory]
    [InlineData(200, "E_OK", ResponseStatus.Ok, "")]
    [InlineData(200, "E_STAMINAPT_FULL", ResponseStatus.Ok, "")]
    [InlineData(200, "E_PARAMETER_EXIST", ResponseStatus.Error, "E_00000011_S_20001")]
    [InlineData(200, "E_VERSION_INVALID", ResponseStatus.VersionError, "")]
    [InlineData(200, "<html>", ResponseStatus.Error, "E_00000011")]
    [InlineData(408, "", ResponseStatus.EnableRetry, "")]
    [InlineData(500, "", ResponseStatus.Error, "E_00000011_H_2000")]
    [InlineData(503, "", ResponseStatus.Error, "E_00000011_H_2012")]
    [InlineData(503, "Back at nine", ResponseStatus.Maintanance, "ERRORCODE_ERROR")]
    public void EachOutcomeGoesToItsPlace(int httpStatus, string body, ResponseStatus outcome, string code)
    {
        // A body that names a Status becomes a whole reply with that status; other text goes out
        // as it is.
        way.Answer = (httpStatus, Enum.TryParse<Status>(body, out var status) ? Wayside.Reply(status) : body);
        var reply = Ask(new UserInfoRequest());

        Assert.Equal(outcome, reply.State);
        Assert.Equal(code, ErrorManager.Instance.errorCodeStr);
        if (outcome == ResponseStatus.Maintanance)
            Assert.Equal((body, false), (ErrorManager.Instance.errorMessage, ErrorManager.Instance.showErrorCode));
        // Nobody has logged in, so both are empty at first and just a good reply may fill them.
        Assert.Equal(outcome == ResponseStatus.Ok ? ("s", "7") : ("", ""), (Requests.session, Requests.datalVer));
        // HTTP 200 is final even if the content is an error; the other codes here are tried three
        // times, the 503 with a message included.
        Assert.Equal(httpStatus == 200 ? 1 : 3, way.Asked.Count);
    }

    [Fact]
    public void ALostReplyIsAskedForAgainAndBuysOnce()
    {
        LogIn();
        way.Lose = 2; // the transport asks three times
        // The balance drops by 5 for a purchase, to 45 here and 40 below, however often it was
        // sent. A repeat that counted anew would bring it lower.
        Assert.Equal(45, Ask(new ShopBuyRequest { shopId = 2, goodsId = 1, count = 1 }).Param.userInfo!.GetStoneNum());

        way.Lose = 3;
        // All three tries fail now, so the transport gives up and the decision goes to the player.
        var reply = Ask(new ShopBuyRequest { shopId = 2, goodsId = 1, count = 1 });
        Assert.Equal(ResponseStatus.EnableRetry, reply.State);
        Assert.True(CommonUIManager.Instance.IsOpenTextBox);
        var next = Api.Ask(new UserInfoRequest());
        Game.Step(5);
        Assert.True(next.IsConnecting); // nothing is sent before the player has decided

        Requests.RetryRequest();
        // Waiting for the second request is enough: it goes out after the retried one, whose
        // answer fills the reply object from before.
        Game.StepUntil(() => !next.IsConnecting, 1);
        Assert.Equal((40, 40), (reply.Param.userInfo!.GetStoneNum(), next.Param.userInfo!.GetStoneNum()));
    }

    [Fact]
    public void AStoppedServerIsAskedAgainWhenItIsBack()
    {
        LogIn();
        HttpConst.SetURL(server.Address);
        server.Stop();
        var reply = Ask(new UserInfoRequest());
        Assert.Equal(ResponseStatus.EnableRetry, reply.State);
        server.Restart();
        // Set again before the retry, so that the retry doesn't depend on the server coming back
        // at its old address.
        HttpConst.SetURL(server.Address);
        Requests.RetryRequest();
        Game.StepUntil(() => !reply.IsConnecting, 1);
        Assert.True(reply.Succeeded);
    }

    [Fact]
    public void AnAddressThatIsNoneLeavesNobodyWaiting()
    {
        // Even a request that can't be sent has to end, or whoever waits on IsConnecting would be
        // stuck.
        HttpConst.SetURL("");
        Assert.Equal(ResponseStatus.EnableRetry, Ask(new UserInfoRequest()).State);
    }

    [Fact]
    public void ALateReplyAfterAResetIsNobodys()
    {
        LogIn();
        string session = Requests.session;
        // Holds the reply back until the reset is over: the server has done its work, but the
        // client has not heard of it.
        way.Open.Reset();
        var late = Api.Ask(new UpdateCommentRequest { comment = "late" });
        Game.Step();
        Assert.True(SpinWait.SpinUntil(() => way.Held > 0, TimeSpan.FromSeconds(20)));
        Requests.Reset();
        way.Open.Set();
        var next = Ask(new UserInfoRequest());

        Assert.Equal(ResponseStatus.Abort, late.State);
        Assert.Null(Requests.GetResponse<UpdateCommentResponse>());
        // The server kept the change although its reply was dropped. The reset leaves the session
        // alone, so this request still belongs to the same player.
        Assert.Equal("late", next.Param.userInfo!.comment);
        Assert.Equal(session, Requests.session);
        Ask(new UpdateCommentRequest { comment = "in time" });
        Assert.Equal("in time", Requests.responseCacheManager.userInfo!.comment);
    }

    [Fact]
    public void RequestsGoOneAfterTheOther()
    {
        LogIn();
        List<string> done = [];
        var first = Requests.Request(new UserInfoRequest(), _ => done.Add("player"), keep: true);
        var second = Requests.Request(new TeamInfoRequest(), _ => done.Add("teams"));
        Game.Step();
        InFlight.Settle();
        Assert.Equal((1, true), (way.Asked.Count, Requests.IsConnecting));
        Game.StepUntil(() => !second.IsConnecting, 1);

        Assert.Equal(["player", "teams"], done);
        Assert.Same(first.Param, Requests.GetResponse<UserInfoResponse>());
        Assert.NotEmpty(Requests.responseCacheManager.teamInfoList!);
        // A new request of the same type drops the kept response at once, with no step in between.
        Api.Ask(new UserInfoRequest());
        Assert.Null(Requests.GetResponse<UserInfoResponse>());
    }

    [Fact]
    public void TheServerTellsTheAddresses()
    {
        HttpConst.SetURL(way.Address);
        var result = new ResponseResult();
        // The client starts from the Wayside's address, so the server's own can only have come
        // with the reply.
        CommonUIManager.Instance.StartStepRoutine(Requests.GetVersion(result, initServerURL: false));
        Game.StepUntil(() => result.result != ResponseResult.Result.None, 1);
        Assert.Equal((ResponseResult.Result.OK, server.Address + "/x", server.Address),
            (result.result, HttpConst.GetURL("/x"), HttpConst.S3WebURL));
    }

    [Theory]
    [InlineData(3 * 24 * 60, "3 AchievementText_All_0002")]
    [InlineData(90, "1 AchievementText_All_0003")]
    [InlineData(0.9, "0 AchievementText_All_0004")]
    [InlineData(-90, "-1 AchievementText_All_0003")]
    public void RestTimesAreToldInTheirLargestUnit(double minutes, string text)
    {
        // The unit goes by the size of the span and the number is cut toward zero: 90 minutes are
        // 1.5 hours and give 1, -90 give -1, and 0.9 minutes give 0.
        way.Answer = (200, Wayside.Reply(Status.E_OK));
        Ask(new UserInfoRequest());
        Assert.Equal(text, Requests.GetRestTime(Requests.serverTime.AddMinutes(minutes)));
    }
}
