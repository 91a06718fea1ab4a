using GwSystem.GwSecurity;
using Qov.Desktop;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Troubles
{
    /// <summary>A file is not to be had: the player hears of it, stands at the title again, and only fetches the rest next time.</summary>
    [Play]
    public static void A_download_fails_and_goes_on_later(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        string lost = XorCrypt.FileName("ui_mypage_bg_00.bytes", Client.ServerFor(session.Folder).Keys.Asset);
        way.Misses = lost;
        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        player.Tap("acceptButton");
        player.Tap("firstAllEnterButton");
        Recover(session);
        way.Misses = null;
        way.Asked.Clear();
        session.GoTo(ScneType.Mypage);
        Assert.Single(way.Asked, path => path.EndsWith(lost));
    }

    /// <summary>The server refuses in the middle of each load on the way home. Nothing stays locked, and the next try succeeds.</summary>
    [Play]
    public static void Loads_break_off_and_the_title_goes_on(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Mypage);
        foreach (string request in (string[])["/client/getkey", "/user/get_tutorial_step", "/user/user_info", "/info/banner_list",
            "/user/get_loginbonus"])
        {
            player.Tap("optionButton");
            player.Tap("toTitle");
            player.Tap("leaveButton");
            session.GoTo(ScneType.Title);
            way.Misses = request;
            player.Tap("startButton");
            Recover(session);
            way.Misses = null;
            session.GoTo(ScneType.Mypage);
        }
    }

    /// <summary>
    /// The server has moved on while the client loads: the window lies over the load screen, and answers though there is no store here.
    /// </summary>
    [Play]
    public static void A_client_that_is_too_old_says_so(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Mypage);
        session.Start();
        session.GoTo(ScneType.Title);
        way.Only = "/common/get_system_config";
        way.Instead = Json.ToText(new ErrorResponse { status = ResponseParameterCode.Status.E_VERSION_INVALID });
        player.Tap("startButton");
        player.Tap("toStoreButton");
        player.Tap("cancelButton");
        way.Instead = null;
        session.GoTo(ScneType.Mypage);
    }

    /// <summary>One changed byte in the middle of each file that the way home needs. The next start fetches them again.</summary>
    [Play]
    public static void Damaged_downloads_are_fetched_again(Session session)
    {
        _ = session.Way; // as from a server elsewhere
        session.Start();
        session.GoTo(ScneType.Mypage);
        session.Stop();
        foreach (string file in Directory.GetFiles(Path.Combine(session.Folder, "downloads"))
            .Where(static file => !file.EndsWith("vcs.bytes", StringComparison.Ordinal)))
        {
            byte[] bytes = File.ReadAllBytes(file);
            bytes[bytes.Length / 2] ^= 1;
            File.WriteAllBytes(file, bytes);
        }
        session.Start();
        session.GoTo(ScneType.Mypage);
    }

    /// <summary>
    /// The server's answer to a purchase never arrives, and the game is closed. The stones are there at the next start, once.
    /// </summary>
    [Play]
    public static void A_purchase_whose_answer_is_lost_is_credited_once(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Mypage);
        int stones = int.Parse(player.Read("stoneText"));
        (way.Lose, way.Only) = (int.MaxValue, "/shop/buy_complete");
        Assert.True(InAppPurchaseManager.Instance.BuyProduct("qov.stones.55.600"));
        player.Tap("multiWindow/yesButton");
        player.Wait(() => way.Asked.Contains("/shop/buy_complete"), "the purchase");
        player.StepSeconds(1);

        for (int start = 0; start < 2; start++)
        {
            way.Lose = 0;
            session.Start();
            session.GoTo(ScneType.Mypage);
            Assert.Equal(stones + 55, int.Parse(player.Read("stoneText")));
        }
    }

    /// <summary>An error leads to the title while the store still asks for a yes. The next purchase goes through.</summary>
    [Play]
    public static void A_purchase_that_is_broken_off_is_not_the_last(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        int stones = int.Parse(player.Read("stoneText"));
        Buy();
        ErrorManager.Instance.SetHttpError(ErrorReasonType.ConnectError, ResponseParameterCode.Status.E_NG, 500, null);
        player.Tap("ErrorUIController/confirmButton");
        session.GoTo(ScneType.Mypage);
        Buy();
        player.Tap("multiWindow/yesButton");
        player.Wait(static () => InAppPurchaseManager.Instance.stoneNum > 0, "the purchase");
        Assert.Equal(stones + 55, InAppPurchaseManager.Instance.stoneNum);

        void Buy()
        {
            Assert.True(InAppPurchaseManager.Instance.BuyProduct("qov.stones.55.600"));
            player.WaitFor("multiWindow/yesButton");
        }
    }

    /// <summary>The shop fails when he is there for the first time and would hear what it is for. He can confirm that, and hears it later.
    /// </summary>
    [Play]
    public static void An_error_on_a_first_visit_can_be_confirmed(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Mypage);
        way.Misses = "/shop/shop_list";
        player.Tap("buttonList/shop");
        player.WaitFor("ErrorUIController/confirmButton");
        player.StepSeconds(5);
        player.Tap("confirmButton");
        way.Misses = null;
        session.GoTo(ScneType.Mypage);
        player.Tap("buttonList/shop");
        player.WaitFor("skipHintButton");
    }

    /// <summary>
    /// The server fails, and fails again while the player is on his way to the title, so many frames later. He gets there each time, and
    /// nobody has asked again and again in between.
    /// </summary>
    [Play]
    public static void Two_errors_in_a_row_lead_to_the_title(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        foreach (int frames in (int[])[1, 12, 20, 30, 40, 45])
        {
            session.GoTo(ScneType.Mypage);
            way.Misses = "/shop/buy_complete";
            Assert.True(InAppPurchaseManager.Instance.BuyProduct("qov.stones.55.600"));
            player.Tap("multiWindow/yesButton");
            player.WaitFor("ErrorUIController/confirmButton");
            way.Asked.Clear();
            player.StepSeconds(1);
            Assert.DoesNotContain(way.Misses, way.Asked);
            player.Tap("confirmButton");
            player.Step(frames);
            way.Misses = null;
            ErrorManager.Instance.SetHttpError(ErrorReasonType.ConnectError, ResponseParameterCode.Status.E_NG, 500, null);
            player.StepSeconds(2);
            if (player.CanTap("confirmButton")) // everything was cleared already: this one is no consequence
                player.Tap("confirmButton");
            session.GoTo(ScneType.Title);
        }
    }

    /// <summary>The server names an address where nobody answers, or another's, and has no keys. The title leads on, as soon as it is well.
    /// </summary>
    [Play]
    public static void A_server_that_says_odd_things_shuts_nobody_out(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Mypage);
        session.Start();
        foreach (var (request, reply) in ((string, ResponseParamBase)[])
        [
            ("/common/get_version", new GetVersionResponse { url = "no address" }),
            ("/common/get_version", new GetVersionResponse { url = "http://127.0.0.1:1" }),
            ("/common/get_version", new GetVersionResponse { url = way.Address + "/elsewhere" }),
            ("/client/getkey", new GetKeyResponse()),
            ("/client/getkey", new GetKeyResponse { assetkey = "short", assetvector = "short" }),
        ])
        {
            session.GoTo(ScneType.Title);
            player.Wait(() => player.CanTap("startButton"), "the title");
            reply.status = ResponseParameterCode.Status.E_OK;
            (way.Only, way.Instead) = (request, Json.ToText(reply));
            player.Tap("startButton");
            player.Wait(() => player.CanTap("confirmButton") || player.CanTap("multiWindow/noButton"), $"a word after {way.Instead}");
            way.Instead = null;
            player.Tap(player.CanTap("confirmButton") ? "confirmButton" : "multiWindow/noButton");
            session.GoTo(ScneType.Mypage);
            player.Tap("optionButton");
            player.Tap("toTitle");
            player.Tap("leaveButton");
        }
    }

    static void Recover(Session session)
    {
        session.Player.Tap("confirmButton");
        session.GoTo(ScneType.Title);
    }
}
