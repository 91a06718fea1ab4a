/*
 * Plays that go from the menus, the map or a banner into a stage, and check where the player
 * stands afterwards. Open taps a row of buttons, Fight follows the battle, and HasLeft closes the
 * windows of the result while Fight.Until keeps asking it. Ask goes past the screens, to prepare a
 * state or to read what the server holds. Where the world is changed, that comes before Start. An
 * answer put into way.Instead stays in force until it is set to null again.
 */
using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Quests
{
    /// <summary>From the footer through the first stage, and back to the same chapter, where the next one waits.</summary>
    [Play]
    public static void The_first_stage_opens_the_second(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        int gold = int.Parse(player.Read("moneyText"));
        // Stages and chapters count from 0, so stage[0] is the first one and stage[1] the one it
        // opens.
        Open(player, "buttonList/quest", "storyVorlanButton", "chapter[0]", "stage[0]", "startVorlanButton");
        Open(player, "supporter[1]", "vorlanStartButton");

        player.Tap("skipButton"); // what is told before

        var fight = new Fight(player);
        fight.UntilAsked();
        // The button can be used only when the battle asks for a command, hence the wait before
        // it.
        player.Tap("autoButton");
        fight.Until(() => HasLeft(player), "the way back");
        player.WaitIdle();

        Assert.True(player.Sees("stage[1]"));
        Assert.Equal("1", player.Read("chapterButtonController/chapterClearCurrentText"));
        Assert.Equal("3", player.Read("apUnlimitRankText")); // until then nothing is taken from a newcomer
        // The reward is not fixed here; it only has to be more than before.
        Assert.True(int.Parse(player.Read("moneyText")) > gold);
        // After the battle the stages of the chapter are open, so the categories are two steps
        // back.
        player.Back();
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.Equal(ScneType.VorlanQuestCategorySelect, GameSceneSetManager.Instance.CurrentSceneType);

        session.GoTo(ScneType.Mypage);
        player.Tap("signboard/touchArea"); // tonight's first banner says where to go
        player.WaitIdle();
        Assert.True(player.Sees("stage[1]") && player.Sees("nextFrame"));
    }

    /// <summary>Whoever goes in from the map comes back to it: his steps lead on to the next stage.</summary>
    [Play]
    public static void A_wing_is_walked_on_its_map(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.VorlanQuestStageSelect);
        Open(player, "stage_01_01_01/button", "startVorlanButton", "vorlanStartButton");
        player.Tap("skipButton");
        var fight = new Fight(player);
        fight.UntilAsked();
        player.Tap("autoButton");
        fight.Until(() => HasLeft(player), "the way back");
        player.WaitIdle();
        // HasLeft is content with the list of chapters as well as with the map, so only this line
        // proves that the way led back to the map.
        Assert.Equal(ScneType.VorlanQuestStageSelect, GameSceneSetManager.Instance.CurrentSceneType);
        // The path between two stages bears both their names, the one it comes from first.
        Assert.True(player.Sees("stage_01_01_01_stage_01_01_02"));
        player.Tap("stage_01_01_02/button");
        player.WaitIdle();
        Assert.True(player.Sees("startVorlanButton"));
        // The first step back closes the window of the stage, the second leaves the map.
        player.Back();
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.Equal(ScneType.VorlanQuestChapterSelect, GameSceneSetManager.Instance.CurrentSceneType);
        Assert.True(player.Sees("stage[1]"));
    }

    /// <summary>Whoever is too tired for a stage rests first, and then goes in from where he stood.</summary>
    [Play]
    public static void Tired_players_rest_before_they_go_in(Session session)
    {
        var player = session.Player;
        // Newcomers pay nothing for a stage, so with one of them the loop below would never be
        // refused and never end.
        session.ChangeWorld(Session.NobodyIsANewcomer, opensAll: false);
        session.Start();
        session.GoTo(ScneType.Mypage);
        // Plays the stage by requests until a start is refused, so the play need not know the
        // price. With 12 points and a price of 5 there would be two rounds, and 2 points left. The
        // refused start opens no battle that would have to be ended.
        while (Ask(player, new VorlanStartRequest { stageId = "STAGE_01_01_01", teamNo = 1, stageType = BattleType.DTBattle }).Succeeded)
            Ask(player, new VorlanEndRequest { stageId = "STAGE_01_01_01", result = 1 });
        Open(player, "buttonList/quest", "storyVorlanButton", "chapter[0]", "stage[0]", "startVorlanButton", "vorlanStartButton");

        player.Tap("itemButton"); // lamp oil
        player.Tap("confirmWindow/confirmButton");
        player.Tap("resultWindow/confirmButton");
        player.WaitIdle();
        Assert.Equal("100", player.Read("currentApText"));
        // The same button offered a rest before; now it has to lead into the stage. UntilAsked is
        // the real check, as it waits until the battle wants a command.
        player.Tap("vorlanStartButton");
        player.Tap("skipButton");
        new Fight(player).UntilAsked();
    }

    /// <summary>
    /// Hands back refusals too. The loop above needs them to end, so a caller who counts on success
    /// has to look at the reply himself.
    /// </summary>
    static ResponseInfo<T> Ask<T>(Player player, RequestParam<T> request) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        player.Wait(() => !reply.IsConnecting, "the server");
        return reply;
    }

    /// <summary>From the last screen before a stage the player can change his team or train it, and is then back there.</summary>
    [Play]
    public static void A_team_is_changed_on_the_way(Session session)
    {
        var player = session.Player;
        session.ChangeWorld(static _ => { });
        session.Start();
        session.GoTo(ScneType.Mypage);
        // The arrow moves on from the team shown first. Only so does "Team 2" below prove that the
        // choice outlasts the detour.
        Open(player, "buttonList/quest", "storyVorlanButton", "chapter[0]", "stage[1]", "startVorlanButton", "teamRightArrowButton");
        // Both detours run through the same steps, and the second starts from the screen to which
        // the first came back.
        foreach (var (buttons, screen) in new (string[], ScneType)[]
        {
            (["gotoFormationButton"], ScneType.FormationSimpleTop),
            (["trainTeamButton", "skipHintButton"], ScneType.StatueBuildSelect),
        })
        {
            foreach (string button in buttons)
                player.Tap(button);
            player.WaitIdle();
            Assert.Equal(screen, GameSceneSetManager.Instance.CurrentSceneType);
            player.Back();
            player.WaitIdle();
            Assert.Equal("Team 2", player.Read("supportWindow/teamName"));
        }
        player.Back();
        player.WaitIdle();
        Assert.True(player.Sees("startVorlanButton"));
        player.Back();
        player.WaitIdle();
        Assert.True(player.Sees("stage[0]"));
    }

    /// <summary>A chapter that can't be shown leaves the others to choose from, and quests that are over lead home.</summary>
    [Play]
    public static void A_refusal_leaves_a_way(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Mypage);
        Open(player, "buttonList/quest", "storyVorlanButton");
        (way.Only, way.Instead) = ("/vorlan/stage_list", """{"status":50301}""");
        // The refused list brings a message instead of the stages, and the chapters must still be
        // there to tap afterwards.
        player.Tap("chapter[0]");
        player.Tap("singleWindow/button");
        player.WaitIdle();

        // Without this the same chapter would be refused again.
        way.Instead = null;
        Open(player, "chapter[0]", "stage[0]", "startVorlanButton");
        (way.Only, way.Instead) = ("/vorlan/vorlan_start", """{"status":10103}""");
        player.Tap("vorlanStartButton");
        player.WaitFor("singleWindow/button");
        Assert.Equal("These quests are over for today.", player.Read("singleWindow"));
        player.Tap("singleWindow/button");
        // Cleared before the next tap, so that the server itself answers what follows from it.
        way.Instead = null;
        player.Tap("multiWindow/noButton"); // behind that answer the battle had begun all the same
        player.WaitIdle();
        Assert.Equal(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
    }

    /// <summary>A lock opens once, and takes what it asks for.</summary>
    [Play]
    public static void Three_memories_open_the_gallery(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        Ask(player, new GetPresentAllRequest { prevNum = 1 }); // ten memory rings are among them
        Open(player, "buttonList/quest", "buttonEvent", "chapter[0]");
        // Ten are there and three are asked for.
        Assert.Equal("10 / 3", player.Read("itemUseNumText"));
        player.Tap("conditionItemReleaseButton");
        player.Tap("singleWindow/button");
        player.WaitIdle();
        Open(player, "chapter[0]", "stage[0]");
        Assert.True(player.Sees("startVorlanButton"));
        // The server is asked, not the screen: 10 - 3 = 7. If the item were missing from the list,
        // null would be compared with 7 and the play would fail.
        Assert.Equal(7, Ask(player, new ItemListRequest()).Param.itemList.Find(static item => item.itemId == 31)?.count);
    }

    /// <summary>One battle after another, as newcomers play them: each lights the next corner.</summary>
    [Play]
    public static void Newcomers_win_three_in_a_row(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        Open(player, "buttonList/quest", "storyVorlanButton", "chapter[0]");
        for (int i = 0; i < 3; i++)
        {
            Open(player, $"stage[{i}]", "startVorlanButton", "vorlanStartButton");
            // What is told before the battle is skipped, and the automatic play switched on, in
            // the first round only. The later battles have to run without either.
            if (i == 0)
                player.Tap("skipButton");
            var fight = new Fight(player);
            if (i == 0)
            {
                fight.UntilAsked();
                player.Tap("autoButton");
            }
            // Right after the tap the list of chapters may still be the current scene, and HasLeft
            // would take that for the way back. So the battle has to be seen first.
            fight.Until(() => GameSceneSetManager.Instance.CurrentSceneType == ScneType.DTBattle, "the battle");
            fight.Until(() => HasLeft(player), "the way back");
            player.WaitIdle();
            Assert.Equal($"{i + 1}", player.Read("chapterButtonController/chapterClearCurrentText"));
        }
    }

    /// <summary>Reads what the result has to say, window by window.</summary>
    static bool HasLeft(Player player)
    {
        // At most one window is closed per call. The next one gets its turn when HasLeft is asked
        // again, so it belongs in a wait that repeats it.
        if (((string[])["closeButton", "resultEndButton"]).FirstOrDefault(player.CanTap) is { } next)
            player.Tap(next);
        return GameSceneSetManager.Instance.CurrentSceneType is ScneType.VorlanQuestChapterSelect or ScneType.VorlanQuestStageSelect;
    }

    static void Open(Player player, params ReadOnlySpan<string> buttons)
    {
        foreach (string button in buttons)
        {
            player.Tap(button);
            // This button leads out of the menus, to a story, a battle or an offer to rest, so the
            // caller decides what to wait for.
            if (button != "vorlanStartButton")
                player.WaitIdle();
        }
    }
}
