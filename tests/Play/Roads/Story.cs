using Qov.Desktop;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Story
{
    /// <summary>Who leaves in the middle hears it again from the start; who has heard it, never again.</summary>
    [Play]
    public static void The_first_night_is_told_once(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        player.Tap("acceptButton");
        // The speaker at the first choice. After the restart he has to be the same, which shows
        // that the story began anew.
        Assert.Equal("A voice", ListenToTheFirstChoice());

        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        Assert.Equal("A voice", ListenToTheFirstChoice());
        player.Tap("choice1");
        // && binds more tightly than ||, so Listen taps on as long as the name isn't Ilvaro's, and
        // the name is read only while it can be seen.
        player.Wait(() => player.Sees("nameText") && player.Read("nameText") == "Ilvaro" || Listen(), "Ilvaro to say his name");
        session.GoTo(ScneType.Mypage);

        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        // Money is shown at home, so by now a story would have begun; the missing skip button
        // shows that none did.
        player.WaitFor("moneyText");
        Assert.False(player.Sees("skipButton"));

        string ListenToTheFirstChoice()
        {
            player.Wait(() => player.Sees("choice1") || Listen(), "a choice");
            return player.Read("nameText");
        }

        // The class name is needed: inside this method the local function hides the static one of
        // the same name.
        bool Listen() => Story.Listen(player);
    }

    /// <summary>Who takes the lamp at the end stands in his first battle, and from there finds home.</summary>
    [Play]
    public static void The_first_night_ends_in_the_first_battle(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        player.Tap("acceptButton");
        double start = Clock.RealTime;
        for (int choice = 0; choice < 3; choice++)
        {
            player.Wait(() => player.CanTap("choice0") || Listen(player), "a choice");
            player.Tap("choice0");
            // Until the choice is gone, the next round would find the same button and answer the
            // same question twice.
            player.Wait(() => !player.Sees("choice0"), "the answer");
        }
        player.Wait(() => Fight.IsRunning || Listen(player), "the first battle");
        // Measured in real time from the moment the terms were accepted, with all three choices
        // and the lines between them.
        Assert.True(Clock.RealTime - start < 300);
        var fight = new Fight(player);
        fight.UntilAsked();
        Assert.Equal("STAGE_01_01_01", VorlanQuestSceneManager.Instance.selectedStageInfo?.stageId);
        // Five seconds without a command, so that the mark for a hesitating player has time to
        // come up.
        player.StepSeconds(5);
        Assert.True(player.Sees("targetRootObjList/Choose"), "Nobody helps a newcomer who hesitates.");
        player.Tap("autoButton");
        // The result is tapped on inside the wait, as often as its button offers itself, until the
        // chapter screen is there.
        fight.Until(() =>
        {
            if (player.CanTap("resultEndButton"))
                player.Tap("resultEndButton");
            return GameSceneSetManager.Instance.CurrentSceneType == ScneType.VorlanQuestChapterSelect;
        }, "the chapters", 300);
        session.GoTo(ScneType.Mypage);
    }

    /// <summary>Who skipped it finds it among the museum's books. Read again, it leads nowhere but back to them.</summary>
    [Play]
    public static void A_skipped_story_is_read_again(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.StatueBuildSelect); // whose advice he skips as well
        session.GoTo(ScneType.AdventureBook);
        player.Tap("stories");
        player.WaitIdle();
        Assert.EndsWith("How it began.", player.Read("aboutText"));
        player.Tap("readButton");
        for (int choice = 0; choice < 3; choice++)
        {
            player.Wait(() => player.CanTap("choice0") || Listen(player), "a choice");
            player.Tap("choice0");
            player.Wait(() => !player.Sees("choice0"), "the answer");
        }
        // The same button that opened the story is back, so reading it ended in the book and not
        // in a battle.
        player.Wait(() => player.CanTap("readButton"), "the book of stories");
        player.WaitIdle();

        // The path makes sure that the speaker's name is read from the story's own window, and not
        // from another nameText.
        const string name = "ScriptUIController/nameText";
        player.Tap("GlossaryEntryController[2]");
        player.Tap("readButton");
        player.Wait(() => player.Sees(name) && player.Read(name) == "Dafwin", "Dafwin's advice");
        // The script is looked at first, so nothing is tapped any more once it has ended.
        player.Wait(() => !GameScriptManager.Instance.IsScriptRunning || Listen(player), "its end");
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.True(player.CanTap("stories"));
    }

    /// <summary>
    /// One step of a patient listener: taps the text on, or fills in the name when the book asks.
    /// It returns false in each case, so behind || it never ends a wait itself.
    /// </summary>
    static bool Listen(Player player)
    {
        if (player.CanTap("touchEventScreen"))
            player.Tap("touchEventScreen");
        else if (player.CanTap("createUUIDButton")) // the night book wants a name
        {
            player.Tap("autoCreateButton");
            player.Tap("createUUIDButton");
            // The book must be gone before the next look, or the same name would be sent again.
            player.Wait(() => !player.Sees("createUUIDButton"), "the book to take it");
        }
        return false;
    }
}
