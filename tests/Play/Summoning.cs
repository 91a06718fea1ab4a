using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Summoning
{
    /// <summary>
    /// The first stones go into the cellar. The server's answer gets lost on the way: all the same ten wake, are paid once, and are there
    /// the next day.
    /// </summary>
    [Play]
    public static void The_first_stones_wake_ten(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Mypage);
        int stones = int.Parse(player.Read("stoneText")), statues = Statues(session);
        player.Tap("buttonList/summon");
        player.WaitIdle();
        player.Tap("GashaGroupUIController[0]");
        player.WaitIdle();
        player.Tap("third/button");
        player.WaitFor("gashaCheckEnter");
        (way.Lose, way.Only) = (1, "/gasha/gasha_play");
        player.Tap("gashaCheckEnter");
        SkipToResult(player);
        Assert.Equal(10, GashaSceneManager.Instance.Results.Count);
        var results = GashaSceneManager.Instance.Results;
        var twin = results.First(static result => result.newFlg == 0).dataInfo!.statueInfo!;
        int awakened = results.Max(result => result.datauId == twin.statueuId ? result.dataInfo!.statueInfo!.GetDisplayConvergence() : 0);
        player.Tap($"cell{results.ToList().FindIndex(static result => result.newFlg == 0)}/button");
        player.WaitIdle();
        Assert.Equal($"+{awakened}", player.Read("convergenceText"));
        player.Back();
        player.WaitIdle();
        player.Back();
        WatchAwakenings(player);
        Assert.Equal(ScneType.Gasha, GameSceneSetManager.Instance.CurrentSceneType);
        Assert.Equal(stones - 50, int.Parse(player.Read("stoneText")));

        // What is left isn't enough for ten more: the button says so, and leads to the shop.
        Assert.Equal($"{100 - stones} more needed", player.Read("third/markText"));
        player.Tap("third/button");
        player.WaitFor("moneyShortEnter");
        player.Back();
        player.WaitIdle();

        // The last ones are enough for three: no more cards than that.
        player.Back();
        player.WaitIdle();
        player.Tap("GashaGroupUIController[2]");
        player.WaitIdle();
        player.Tap("first/button");
        player.WaitFor("gashaCheckEnter");
        player.Tap("gashaCheckEnter");
        SkipToResult(player);
        Assert.True(player.Sees("cell2"));
        Assert.False(player.Sees("cell3"));
        player.Back();
        WatchAwakenings(player);

        session.Start();
        session.GoTo(ScneType.Mypage);
        Assert.Equal(stones - 60, int.Parse(player.Read("stoneText")));
        Assert.Equal(statues + 13, Statues(session));
    }

    /// <summary>The game is closed while the first of ten wakes: he is shown all of them when he comes home.</summary>
    [Play]
    public static void Who_is_cut_off_sees_them_later(Session session)
    {
        var player = session.Player;
        session.Start();
        new Desktop.Road(player).To("GashaStage");
        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        player.Wait(() => player.CanTap("singleWindow/button"), "a word about it");
        player.Tap("singleWindow/button");
        player.Wait(static () => GameSceneSetManager.Instance.CurrentSceneType == ScneType.GashaResult, "those who woke");
        player.WaitIdle();
        Assert.Equal(10, GashaSceneManager.Instance.Results.Count);
        player.Tap("doneButton");
        WatchAwakenings(player);
        session.Start();
        session.GoTo(ScneType.Mypage);
    }

    static void SkipToResult(Player player)
    {
        player.WaitFor("skipButtonStatue");
        player.Wait(() =>
        {
            if (player.CanTap("skipButtonStatue")) // it stops where somebody rare is seen for the first time
                player.Tap("skipButtonStatue");
            return GameSceneSetManager.Instance.CurrentSceneType == ScneType.GashaResult;
        }, "all who woke");
        player.WaitIdle();
    }

    /// <summary>With those that have become part of another.</summary>
    static int Statues(Session session)
    {
        var list = Api.Ask(new StatueListRequest());
        session.Player.Wait(() => !list.IsConnecting, "the statues");
        return list.Param.statueList.Sum(static statue => 1 + statue.convergence);
    }

    /// <summary>Some of the ten were there already: more of them is awake now, which is shown on the way back.</summary>
    static void WatchAwakenings(Player player)
    {
        player.Wait(static () => GameSceneSetManager.Instance.CurrentSceneType != ScneType.GashaResult, "the way back");
        while (GameSceneSetManager.Instance.CurrentSceneType == ScneType.AwakeMovie)
        {
            if (player.CanTap("skipButton"))
                player.Tap("skipButton");
            player.StepSeconds(0.5);
        }
        player.WaitIdle();
    }
}
