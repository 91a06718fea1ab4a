using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Towers
{
    /// <summary>From the quests into the tower, with a card into the battle, a floor up, and out again with what it was worth.</summary>
    [Play]
    public static void A_card_leads_a_floor_up(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        for (int i = 0; i < 150; i++)
        {
            string stage = $"STAGE_01_01_0{i % 5 + 1}";
            Ask(player, new VorlanStartRequest { stageId = stage, teamNo = 1, stageType = BattleType.DTBattle });
            Ask(player, new VorlanEndRequest { stageId = stage });
        }
        session.GoTo(ScneType.VorlanQuestCategorySelect);
        player.Tap("dungeonVorlanButton");
        session.SkipHint();
        GoIn(player);
        Assert.Equal(("1", "300"), (player.Read("currentFloorText"), player.Read("nowMentarityText")));
        player.Back();
        player.WaitIdle();
        GoIn(player);
        player.Tap("nextButton");
        player.Tap("multiWindow/yesButton");

        player.Wait(() => Card(player) is not null, "the cards");
        Assert.Equal("275", player.Read("nowMentarityText"));
        player.Tap("reverseButton");
        player.Tap("multiWindow/yesButton");
        player.Wait(() => player.Read("nowMentarityText") == "245" && Card(player) is not null, "other cards");
        player.Tap(Card(player)!);
        var fight = new Fight(player);
        fight.UntilAsked();
        fight.Until(() =>
        {
            if (Fight.IsAsked && player.CanTap("autoButton")) // at first, and once more when a stone has woken the team
                player.Tap("autoButton");
            return Went(player);
        }, "the next floor", 600);
        player.WaitIdle();
        Assert.Equal("2", player.Read("currentFloorText"));

        player.Tap("retireButton");
        player.Tap("multiWindow/yesButton");
        player.WaitFor("takeButton");
        player.Tap("takeButton");
        player.WaitFor("retireController/retButton");
        player.WaitIdle();
        Assert.Equal("Floor 1", player.Read("floorText"));
        player.Tap("retireController/retButton");
        player.WaitIdle();
        Assert.Equal("1", player.Read("clearFloar[0]"));
    }

    /// <summary>What lies in the air hurts without a blow: who falls by it lies there, and another comes.</summary>
    [Play]
    public static void Who_falls_by_the_air_makes_room(Session session)
    {
        session.Start(opensAll: true);
        session.GoTo(ScneType.Mypage);
        var fight = new Fight(session.Player);
        fight.Begin("STAGE_90_03_A");
        fight.UntilAsked();
        var battle = Fight.Battle!;
        var fallen = battle.GetCharacter(battle.Actor)!;
        fallen.Status.Hp = 1;
        fight.AttackUntil(() => fallen.IsDead, "what lies in the air");
        fight.UntilAsked(); // nobody waits for a fall that doesn't come: that would be an error
        Assert.False(fallen.IsFront);
    }

    /// <summary>Whoever gives up a battle has lost a life, and stands on the same floor; also when he comes back from home.</summary>
    [Play]
    public static void A_battle_given_up_costs_a_life(Session session)
    {
        var player = session.Player;
        session.Start(opensAll: true);
        session.GoTo(ScneType.Mypage);
        session.GoTo(ScneType.VorlanDungeonTop);
        player.Tap("tower[1]");
        GoIn(player);
        player.Tap("way[1]");
        player.Tap("nextButton");
        player.Tap("multiWindow/yesButton");
        player.Wait(() => Card(player) is not null, "the cards");
        player.Tap(Card(player)!);
        var fight = new Fight(player);
        fight.UntilAsked();
        player.Tap("pauseButton");
        player.Tap("retireStartButton");
        player.Tap("retireButton");
        fight.Until(() => Went(player), "the same floor", 300);
        player.WaitIdle();
        Assert.Equal(("1", 2), (player.Read("currentFloorText"), RequestResponseManager.Instance.responseCacheManager.userInfo!.soul));
        Assert.Equal("285", player.Read("nowMentarityText"));

        session.GoTo(ScneType.VorlanQuestCategorySelect);
        player.Tap("dungeonVorlanButton");
        player.WaitIdle();
        GoIn(player);
        Assert.Equal("1", player.Read("currentFloorText"));
    }

    /// <summary>Whoever isn't in a tower yet is asked whether it shall be this one.</summary>
    static void GoIn(Player player)
    {
        player.Tap("EnterButton");
        player.StepSeconds(1);
        if (player.CanTap("multiWindow/yesButton"))
            player.Tap("multiWindow/yesButton");
        player.WaitIdle();
    }

    /// <summary>The first one lies one way or the other.</summary>
    static string? Card(Player player) => Array.Find(["normal[0]", "reversed[0]"], player.CanTap);

    static bool Went(Player player)
    {
        // The dice may be with the others: a stone wakes the team.
        foreach (string button in (string[])["stoneEnoughRebirthButton", "resultEndButton", "singleWindow/button"])
            if (player.CanTap(button))
                player.Tap(button);
        return GameSceneSetManager.Instance.CurrentSceneType == ScneType.VorlanDungeonTop;
    }

    static void Ask<T>(Player player, RequestParam<T> request) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        player.Wait(() => !reply.IsConnecting, "the server");
    }
}
