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
        Choose(player, "buySelectDialog/window/Group/minusButton"); // there is no less than one
        Choose(player, "buySelectDialog/window/Group/plusButton");
        Choose(player, "buySelectDialog/window/YesNo/confirmButton");
        Choose(player, "buyConfirmDialog/window/YesNo/confirmButton");
        Choose(player, "buyResultDialog/window/confirmButton");
        player.WaitIdle();
        Xunit.Assert.Equal($"{gold - 2000}", player.Read("moneyText"));

        player.Back();
        player.WaitIdle();
        Xunit.Assert.Equal(SceneChangeParam.ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
    }

    static void Choose(Player player, string button)
    {
        player.Wait(() => player.CanTap(button), button);
        player.Tap(button);
    }

    static long Gold => RequestResponseManager.Instance.responseCacheManager.userInfo!.vm;
}
