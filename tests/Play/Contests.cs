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
        session.SkipHint();
        Assert.Equal(("0", "5"), (player.Read("playerPoint"), player.Read("bp/stockText")));

        player.Tap("sortieButton");
        player.WaitIdle();
        int worth = int.Parse(player.Read("rival/playerPoint[0]"));
        bool isWon = BeatTheFirst(player, out var fight);
        Assert.Equal(isWon ? worth : 10, int.Parse(player.Read("getBasePointsText")));
        int points = int.Parse(player.Read("totalGetPointsText"));

        fight.Until(() => Back(player), "the way back");
        player.WaitIdle();
        Assert.Equal(($"{points}", "4"), (player.Read("playerPoint"), player.Read("bp/stockText")));
        Assert.True(player.CanTap("sortieButton"));
    }

    /// <summary>Fights whoever stands first in the list, by itself, until the points are counted.</summary>
    static bool BeatTheFirst(Player player, out Fight fight)
    {
        player.Tap("rival[0]");
        player.Tap("multiWindow/yesButton");
        fight = new(player);
        fight.UntilAsked();
        player.Tap("autoButton");
        fight.Until(() => player.Sees("totalGetPointsText"), "the result", 240);
        player.StepSeconds(2);
        return player.Sees("winRootObj");
    }

    /// <summary>In the open ring nobody is sent out first. Whoever was beaten doesn't wait there any more.</summary>
    [Play]
    public static void The_open_ring_takes_any_team(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.PvpRing);
        string first = player.Read("rival/playerName[0]");
        bool isWon = BeatTheFirst(player, out var fight);
        fight.Until(() => Back(player), "the way back");
        player.WaitIdle();
        Assert.Equal((isWon, "4"), (first != player.Read("rival/playerName[0]"), player.Read("bp/stockText")));
        player.Back();
        player.WaitIdle();
        Assert.True(player.CanTap("sortieButton"));
    }

    static bool Back(Player player)
    {
        if (player.CanTap("touchArea"))
            player.Tap("touchArea");
        return GameSceneSetManager.Instance.CurrentSceneType is ScneType.PvpHome or ScneType.PvpRing;
    }

    /// <summary>
    /// Others have come for his team meanwhile. Too few points lead to the tea, and back to where he stood; an opponent who has left, a
    /// ranking that isn't to be had, and a season that is over, leave him a way.
    /// </summary>
    [Play]
    public static void Tired_teams_and_refusals_leave_a_way(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.PvpHome);
        player.Tap("bp/recoveryButton");
        player.Tap("singleWindow/button"); // still full
        player.WaitIdle();

        (way.Only, way.Instead) = ("/event/get_event_ranking_detail", """{"status":52002}""");
        player.Tap("rankingPageButton");
        player.Tap("singleWindow/button");
        player.WaitIdle();
        Assert.True(player.Sees("RankingUIController/titleText"));
        player.Back();
        player.WaitIdle();

        (way.Only, way.Instead) = ("/pvp/pvp_start", """{"status":52008}""");
        player.Tap("sortieButton");
        player.WaitIdle();
        player.Tap("rival[1]");
        player.Tap("multiWindow/noButton");
        player.WaitIdle();
        player.Tap("rival[1]");
        player.Tap("multiWindow/yesButton");
        player.Tap("singleWindow/button");
        player.WaitIdle();
        way.Instead = null;

        Lose(player); // the refused one counts on the server, too
        session.GoTo(ScneType.Mypage);
        session.GoTo(ScneType.PvpHome);
        Assert.Equal(("2", "3"), (player.Read("bp/stockText"), player.Read("bpCost[0]")));
        player.Tap("sortieButton");
        player.Tap("RecoveryRow[0]"); // a stone
        player.Tap("bpRecoveryDialog/confirmButton");
        player.Tap("bpRecoveryResultDialog/confirmButton");
        player.WaitFor("rival/playerName[0]");
        player.WaitIdle();
        Assert.Equal("5", player.Read("bp/stockText"));

        (way.Only, way.Instead) = ("/pvp/pvp_start", """{"status":51901}""");
        player.Tap("rival[0]");
        player.Tap("multiWindow/yesButton");
        player.Tap("singleWindow/button");
        player.WaitIdle();
        Assert.Equal(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
    }

    /// <summary>The only team is out of breath. A stone wakes it, and it can go at once.</summary>
    [Play]
    public static void A_woken_team_can_go(Session session)
    {
        var player = session.Player;
        var time = TimeSpan.Zero;
        session.Rules = options => options with { Now = () => Clock.Now + time };
        _ = session.Way;
        session.Start();
        session.GoTo(ScneType.PvpHome);
        session.GoTo(ScneType.Mypage);
        Lose(player);
        time += TimeSpan.FromHours(2); // for new battle points
        Lose(player);
        session.GoTo(ScneType.PvpHome);
        for (int more = 0; more < 8 && player.CanTap("sortieButton"); more++) // it may have been attacked, and have rested, meanwhile
        {
            session.GoTo(ScneType.Mypage);
            time += TimeSpan.FromHours(2);
            Lose(player);
            session.GoTo(ScneType.PvpHome);
        }
        Assert.False(player.CanTap("sortieButton"));
        player.Tap("intervalRecoveryButton[0]");
        player.Tap("bpRecoveryDialog/confirmButton");
        player.Tap("bcUseResultsDialog/confirmButton");
        player.Tap("sortieButton");
        player.WaitFor("rival/playerName[0]");
    }

    static void Lose(Player player)
    {
        var opponents = Ask(player, new PvpOpponentInfoRequest { teamNo = 1 });
        Ask(player, new PvpBattleStartRequest { teamNum = 1, enemyuId = opponents.pvpTeamList[0].enemyuId });
        Ask(player, new PvpBattleEndRequest { result = ResultType.Fail });
    }

    static T Ask<T>(Player player, RequestParam<T> request) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        player.Wait(() => !reply.IsConnecting, "the server");
        return reply.Param;
    }
}
