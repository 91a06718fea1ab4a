/*
 * Plays one sale of minds through the screens and checks that the coins promised before it, the
 * coins reported after it and the growth of the purse agree. Two minds are picked, the detail
 * screen is visited and left again, and a third is picked and made a favourite before the sale is
 * confirmed.
 */
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class SellingMinds
{
    /// <summary>
    /// Two minds go, and a third that has become a favourite stays; the purse has just what the button's side said. Then he leaves.
    /// </summary>
    [Play]
    public static void What_is_shown_is_paid(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.FormationGrowth);
        player.Tap("'Sell minds'");
        player.WaitIdle();
        long before = Gold;
        int owned = int.Parse(player.Read("mindCountCurrentText"));
        player.Tap("mindSelectUI/UnitThumb[0]");
        player.Tap("mindSelectUI/UnitThumb[2]");
        player.WaitIdle();
        player.Tap("detailInfoButton"); // what is picked waits
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        // Picked first and made a favourite afterwards, so the favourite has to drop out of a
        // choice that already held it.
        player.Tap("mindSelectUI/UnitThumb[1]");
        player.Hold("mindSelectUI/UnitThumb[1]", 1);
        player.WaitIdle();
        player.Tap("Group/favoriteButton/favoriteButton");
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        // Read only now, when the choice is final; the sum must cover two minds, not three.
        int shown = int.Parse(player.Read("getCoinHaveText"));
        player.Tap("decideButton");
        player.WaitIdle();
        player.Tap("saleDecide");
        player.WaitFor("resltGetCoinHaveText");
        // With 1000 before, 300 shown and 12 owned, this expects 1300, "300" and "10".
        Assert.Equal((before + shown, $"{shown}", $"{owned - 2}"),
            (Gold, player.Read("resltGetCoinHaveText"), player.Read("mindCountCurrentText")));
        player.Back();
        player.WaitIdle();
        Assert.Equal(ScneType.FormationGrowth, GameSceneSetManager.Instance.CurrentSceneType);
    }

    static long Gold => RequestResponseManager.Instance.responseCacheManager.userInfo!.vm;
}
