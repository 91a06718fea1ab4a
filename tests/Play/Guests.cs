/*
 * The play wins three stages by bare requests, fights the fourth on the screen until a guest
 * appears, fights him once and then looks for him among the quests. Fight drives both battles,
 * while Quest holds the guest's remaining hit points. These are read before the battle and again
 * after it, so that the difference can be compared with the damage shown.
 */
using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Guests
{
    /// <summary>
    /// Somebody appears after the fourth stage. He bears more than one battle; others are called, and he is found again among the quests.
    /// </summary>
    [Play]
    public static void An_uninvited_guest_takes_more_than_one_battle(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        // Each start is followed by its end, so the stages count as won without a battle being
        // played, and the fourth can be entered.
        for (int i = 1; i <= 3; i++)
        {
            Ask(player, new VorlanStartRequest { stageId = $"STAGE_01_01_0{i}", teamNo = 1, stageType = BattleType.DTBattle });
            Ask(player, new VorlanEndRequest { stageId = $"STAGE_01_01_0{i}" });
        }
        var fight = new Fight(player);
        // This keeps the battle short: one area is taken out, and the enemies of the first have a
        // single hit point. RemoveAt(1) needs a quest with at least two areas.
        fight.Begin("STAGE_01_01_04", static quest =>
        {
            quest.selectedAreaInfoList.RemoveAt(1);
            quest.selectedAreaInfoList[0].areaSettingList.ForEach(static enemy => enemy.enemyStatueInfo!.hp = 1);
        });
        fight.AttackUntil(() => Went(player, "resultEndButton") || player.CanTap("buttonDataList/button[0]"), "the guest");
        player.WaitIdle();
        Assert.Equal("The queen on the roof", player.Read("nameText"));

        long before = Quest.selectedRaidBossInfo!.hp;
        player.Tap("'Fight'"); // the first time for nothing
        fight.UntilAsked();
        // The button is pressed only once the battle waits for a command; from then on it plays by
        // itself.
        player.Tap("autoButton");
        fight.Until(() => player.Sees("totalDamageText"), "the result", 240);
        player.WaitIdle();
        // The popup does not have to come, so it is closed only if it is there.
        if (player.CanTap("eventItemPopup/closeButton"))
            player.Press(Key.Enter);
        player.WaitIdle();
        // If he had 5000 before and the result shows 1200, 3800 must be left.
        Assert.Equal(before - long.Parse(player.Read("totalDamageText")), Quest.selectedRaidBossInfo!.hp);
        Assert.Equal("5", player.Read("raidPointCurrentValueText"));
        player.Tap("allRescueButton");
        player.WaitFor("rescueResultText");
        player.Back();
        player.WaitIdle();
        Assert.Equal("4", player.Read("chapterButtonController/chapterClearCurrentText"));

        session.GoTo(ScneType.VorlanQuestCategorySelect);
        player.Tap("Guest/button");
        player.WaitIdle();
        Assert.True(player.CanTap("'All teams'"));
        player.Back();
        player.WaitIdle();
        Assert.True(player.CanTap("storyVorlanButton"));
        session.GoTo(ScneType.VorlanQuestChapterSelectEvent);
        player.Wait(() => player.CanTap("Guest/button"), "the guest");
    }

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    /// <summary>
    /// Presses the button as soon as that is possible, but returns false in either case. In a
    /// condition joined with || it therefore clears the way without ending the wait.
    /// </summary>
    static bool Went(Player player, string button)
    {
        if (player.CanTap(button))
            player.Tap(button);
        return false;
    }

    /// <summary>
    /// Returns when the reply has come, whatever its status.
    /// </summary>
    static void Ask<T>(Player player, RequestParam<T> request) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        player.Wait(() => !reply.IsConnecting, "the server");
    }
}
