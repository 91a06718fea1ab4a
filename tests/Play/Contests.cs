using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Contests
{
    /// <summary>From home through a won battle, and back in the arena with its points.</summary>
    [Play]
    public static void A_team_goes_out_and_comes_back_with_points(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        player.Tap("pvpButton");
        player.WaitIdle();
        Assert.Equal(("0", "5"), (player.Read("playerPoint"), player.Read("bpStockText")));

        player.Tap("sortieButton");
        player.WaitIdle();
        int worth = int.Parse(player.Read("rival/playerPoint[0]"));
        player.Tap("rival[0]");
        player.Tap("multiWindow/yesButton");
        var fight = new Fight(player);
        fight.UntilAsked();
        player.Tap("autoButton");
        fight.Until(() => player.Sees("totalGetPointsText"), "the result", 240);
        player.StepSeconds(2);
        bool isWon = player.Sees("winRootObj");
        Assert.Equal(isWon ? worth : 10, int.Parse(player.Read("getBasePointsText")));
        int points = int.Parse(player.Read("totalGetPointsText"));

        fight.Until(() => Back(player), "the way back");
        player.WaitIdle();
        Assert.Equal(($"{points}", "4"), (player.Read("playerPoint"), player.Read("bpStockText")));
        Assert.True(player.CanTap("sortieButton"));
    }

    static bool Back(Player player)
    {
        if (player.CanTap("touchArea"))
            player.Tap("touchArea");
        return GameSceneSetManager.Instance.CurrentSceneType == ScneType.PvpHome;
    }
}
