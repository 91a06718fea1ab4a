/*
 * Plays two events through their screens: a market with a shop and a fight, and a night watch that
 * counts points for a player and his clan. Each test first brings the account into the needed
 * state with direct requests, which is quicker than playing the stages, and only then opens the
 * event. From there it taps buttons by name and lets the screen settle before it reads or taps
 * again. Here and Stalls look at the running game at each call, so they can serve as conditions to
 * wait for.
 */
using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Events
{
    /// <summary>To the market's stalls and back, and through a won stage back to its others.</summary>
    [Play]
    public static void The_market_sells_and_leads_back(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        // The five stages take turns, 24 rounds each. Ask waits for its reply, so an end can't
        // overtake its start.
        for (int i = 0; i < 120; i++)
        {
            string stage = $"STAGE_01_01_0{i % 5 + 1}";
            Ask(player, new VorlanStartRequest { stageId = stage, teamNo = 1, stageType = BattleType.DTBattle });
            Ask(player, new VorlanEndRequest { stageId = stage });
        }
        session.GoTo(ScneType.VorlanQuestCategorySelect);
        player.Tap("leftArrow");
        player.StepSeconds(1);
        player.Tap("event1/buttonEvent");
        session.SkipHint();
        player.Tap("eventShopButton");
        player.WaitIdle();
        Assert.Equal(ScneType.Shop3, Here);
        player.Back();
        player.WaitIdle();

        // Each button appears on what the one before it has opened, so the order is fixed and each
        // tap waits for the screen to rest.
        foreach (string button in (string[])["chapter[0]", "stage[0]", "startVorlanButton", "vorlanStartButton"])
        {
            player.WaitIdle();
            player.Tap(button);
        }
        var fight = new Fight(player);
        // The areas have to be there before the enemies can be weakened; on an empty list the loop
        // below would change nothing. It must also come before the automatic fight begins.
        fight.Until(static () => Stalls.Count > 0, "the stalls");
        foreach (var enemy in Stalls.SelectMany(static area => area.areaSettingList))
            enemy.enemyStatueInfo!.hp = 1; // a team at the first level would lose
        fight.UntilAsked();
        player.Tap("autoButton");
        // Went is more than a question: it also taps the results away, and without that the fight
        // wouldn't lead back to the market.
        fight.Until(() => Went(player), "the market", 300);
        player.WaitIdle();
        Assert.Equal("1", player.Read("chapterButtonController/chapterClearCurrentText"));
        player.Back();
        player.WaitIdle();
        Assert.True(player.CanTap("eventShopButton"));
        player.Back();
        player.WaitIdle();
        Assert.Equal(ScneType.VorlanQuestCategorySelect, Here);
    }

    static List<AreaInfo> Stalls => VorlanQuestSceneManager.Instance.selectedAreaInfoList;

    /// <summary>An event that counts points shows what they bring, with those of a stage won meanwhile.</summary>
    [Play]
    public static void The_night_watch_counts(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        // One won stage is worth the 25 points that the screens below show.
        Ask(player, new VorlanStartRequest { stageId = "STAGE_14_01_01", teamNo = 1, stageType = BattleType.DTBattle });
        Ask(player, new VorlanEndRequest { stageId = "STAGE_14_01_01" });
        session.GoTo(ScneType.VorlanQuestCategorySelect);
        player.Tap("leftArrow");
        player.StepSeconds(1);
        player.Tap("leftArrow");
        player.StepSeconds(1);
        player.Tap("event2/buttonEvent");
        session.SkipHint();
        Assert.Equal("25", player.Read("eventPointValue"));
        player.Tap("rewardCheckButton");
        player.WaitIdle();
        Assert.Equal(("25", "50"), (player.Read("eventPointNum"), player.Read("targetPoint[0]")));
        // Without a clan there is nothing to switch to. He joins while the rewards are closed, and
        // opening them again brings the switch.
        Assert.False(player.Sees("clanButtonToggle"));
        player.Back();
        player.WaitIdle();
        Ask(player, new AddClanRequest { clanId = 1 });
        player.Tap("rewardCheckButton");
        player.WaitIdle();
        player.Tap("clanButtonToggle");
        player.WaitIdle();
        // The clan's sum isn't fixed here, only that it differs from his own 25.
        Assert.NotEqual("25", player.Read("eventPointNum"));
        player.Tap("buttonToggle");
        player.WaitIdle();
        Assert.Equal(("25", "50"), (player.Read("eventPointNum"), player.Read("targetPoint[0]")));
        player.Back();
        player.WaitIdle();

        player.Tap("eventRankingButton");
        player.WaitIdle();
        // For a member the ranking opens on the clan, so his own score shows only after the switch
        // to the first option.
        Assert.NotEqual("25", player.Read("RankingUIController/scoreText")); // his clan's
        player.Tap("typeToggleGroup/Option[0]");
        player.WaitIdle();
        Assert.Equal("25", player.Read("RankingUIController/scoreText"));
    }

    static ScneType Here => GameSceneSetManager.Instance.CurrentSceneType;

    static bool Went(Player player)
    {
        if (player.CanTap("resultEndButton"))
            player.Tap("resultEndButton");
        return Here == ScneType.VorlanQuestChapterSelectEvent;
    }

    /// <summary>
    /// Api.Ask returns before the answer is there, and the wait lets the game run on until it is.
    /// The reply is dropped, as callers want only its effect on the server.
    /// </summary>
    static void Ask<T>(Player player, RequestParam<T> request) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        player.Wait(() => !reply.IsConnecting, "the server");
    }
}
