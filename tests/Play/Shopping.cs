/*
 * Plays purchases in the shop from both ends. One test buys goods for gold through the dialogs and
 * compares the header with the purse as it was before. The other sends signed store receipts
 * straight to the server until a child's month is used up, then taps goods in the shop and expects
 * a window about the month instead of a sale.
 */
using System.Security.Cryptography;
using System.Text;
using Qov.Engine;

namespace Qov.Tests.Play;

public static class Shopping
{
    /// <summary>Through the footer into the shop: two for gold, and the header has that much less.</summary>
    [Play]
    public static void Something_is_bought_and_the_header_shows_it(Session session)
    {
        session.Start();
        session.GoTo(SceneChangeParam.ScneType.Mypage);
        var player = session.Player;
        long gold = Gold;
        player.Tap("buttonList/shop");
        session.SkipHint();
        player.Tap("ShopMenuBannerController[1]");
        player.WaitIdle();
        player.Tap("Goods[1]");
        // If minus went down to zero, plus would only lead back to one, and the 2000 expected at
        // the end would not be paid.
        Choose(player, "buySelectDialog/window/Group/minusButton"); // there is no less than one
        Choose(player, "buySelectDialog/window/Group/plusButton");
        foreach (string window in (string[])["buySelectDialog", "buyConfirmDialog", "buyResultDialog"])
        {
            player.WaitFor(window);
            // This first Enter must be ignored: if it were taken, the window would be gone a
            // second later. Only the second Enter leads on to the next window.
            player.Press(Key.Enter); // before anybody can have read it
            player.StepSeconds(1);
            Xunit.Assert.True(player.Sees(window));
            player.Press(Key.Enter);
        }
        player.WaitIdle();
        Xunit.Assert.Equal($"{gold - 2000}", player.Read("moneyText"));

        player.Back();
        player.WaitIdle();
        Xunit.Assert.Equal(SceneChangeParam.ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
    }

    /// <summary>What a child has spent this month counts for the next purchase.</summary>
    [Play]
    public static void A_child_can_not_spend_more_than_his_month(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(SceneChangeParam.ScneType.Mypage);
        // Born on the first of January ten years back, the player is ten on whatever day the test
        // runs.
        SaveDataManager.Instance.SaveUserBirthday($"{Clock.Now.Year - 10}-01-01");
        for (int bought = 1; bought <= 8; bought++)
        {
            string json = $$"""{"orderId":"TEST.{{bought}}","productId":"qov.stones.55.600"}""";
            // The signature covers the exact bytes of the text that is sent, so the text must not
            // change after this.
            byte[] sign = HMACSHA256.HashData("test-store"u8, Encoding.UTF8.GetBytes(json));
            var reply = Api.Ask(new BuyCompleteRequest { purchaseData = json, signature = Convert.ToBase64String(sign) });
            player.Wait(() => !reply.IsConnecting, "the purchase");
            // The reply carries the running sum: 600 after the first purchase, 4800 after the
            // eighth.
            Xunit.Assert.Equal(600 * bought, reply.Param.pay);
        }
        player.Tap("buttonList/shop");
        session.SkipHint();
        player.Tap("ShopMenuBannerController[0]");
        player.WaitIdle();
        player.Tap("Goods[1]");
        player.WaitFor("singleWindow");
        Xunit.Assert.Contains("month", player.Read("singleWindow"));
    }

    static void Choose(Player player, string button)
    {
        player.Wait(() => player.CanTap(button), button);
        player.Tap(button);
    }

    static long Gold => RequestResponseManager.Instance.responseCacheManager.userInfo!.vm;
}
