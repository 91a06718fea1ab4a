/*
 * Tests what a player meets at home and on the way there: daily gifts, the buttons, an interrupted
 * battle, the leader's card and the settings. Where something must last, the test calls Start
 * again on the same session and looks once more. The battle tests use session.Way to stand in for
 * the server: Only names the request, Instead holds the reply, and Asked lists what the client has
 * requested. They set the reply before startButton is tapped, because the question belongs to the
 * load behind the title.
 */
using Qov.Engine;
using Xunit;
using static Qov.ResponseParameterCode;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Home
{
    /// <summary>A stamp a day, the seventh closes the week, and the eighth day begins a new one. Each gift comes once.</summary>
    [Play]
    public static void Each_day_brings_its_gift(Session session)
    {
        var player = session.Player;
        // Eight days, one more than a week, so that the change from the seventh stamp back to the
        // first is played too.
        for (int day = 1; day <= 8; day++)
        {
            StartOn(day);
            session.GoTo(ScneType.Title);
            player.Tap("startButton");
            // Terms and story come up on the first day alone; on later days these taps would find
            // nothing.
            if (day == 1)
            {
                player.Tap("acceptButton");
                player.Tap("skipButton"); // the story of the first night
            }
            player.WaitFor("daily/tap");
            player.StepSeconds(1);
            // Day 7 gives 6 % 7 + 1 = 7 stamps, and day 8 gives 7 % 7 + 1 = 1, the first of a new
            // week.
            int stamps = (day - 1) % 7 + 1;
            Assert.Equal(stamps, Enumerable.Range(0, 7).Count(i => player.Sees($"dayList[{i}]/stamp")));
            session.GoTo(ScneType.Mypage);
            // Money comes on some days only: the sum rises by 2000 on day 4 and by 1000 on day 8,
            // and stays as it is on the days between.
            Assert.Equal(day switch { < 4 => "6000", < 8 => "8000", _ => "9000" }, player.Read("moneyText"));

            // A second start on the same day must leave the sum alone; a gift paid twice would
            // show here.
            StartOn(day);
            session.GoTo(ScneType.Mypage);
            Assert.Equal(day switch { < 4 => "6000", < 8 => "8000", _ => "9000" }, player.Read("moneyText"));
        }

        void StartOn(int day)
        {
            session.Start();
            // The loop's number is the day of the month, so the days follow one another without a
            // gap.
            Clock.SetDate(new DateTime(2030, 1, day, 9, 0, 0));
        }
    }

    /// <summary>Every way out of the home screen leads somewhere and back.</summary>
    [Play]
    public static void Every_button_leads_somewhere_and_back(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        // These buttons change the scene type. The ones in the next loop open a window over home,
        // where the type tells nothing and the scenes are counted instead.
        foreach (string button in (string[])["statue", "quest", "clan", "summon", "shop", "clanButton", "optionButton"])
        {
            player.Tap(button);
            if (button == "shop")
                session.SkipHint();
            player.WaitIdle();
            Assert.NotEqual(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
            player.Back();
            player.WaitIdle();
            Assert.Equal(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
        }
        foreach (string button in (string[])["gifts", "news", "trophies", "friends"])
        {
            int scenes = Scenes.All.Count;
            player.Tap(button);
            if (button == "friends")
                session.SkipHint();
            player.WaitIdle();
            Assert.True(Scenes.All.Count > scenes, $"{button} opens nothing");
            player.Back();
            player.WaitIdle();
            // Back to the old count, so the window's scene is really gone and doesn't pile up
            // under the next one.
            Assert.Equal(scenes, Scenes.All.Count);
        }
        player.Tap("staminaRecoverButton");
        player.WaitFor("singleWindow");
        Assert.Equal("You need no stamina yet. Fight as long as you like.", player.Read("singleWindow"));
        player.Tap("singleWindow/button");
        player.WaitIdle();
    }

    /// <summary>
    /// A battle that can't be found, or that the player doesn't want back: the server is told to forget it, and home goes on.
    /// </summary>
    [Play]
    public static void An_interrupted_battle_can_be_dropped(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        // Gets terms and story out of the way first, so that the later starts lead from the title
        // straight into the load.
        session.GoTo(ScneType.Mypage);
        way.Only = "/vorlan/vorlan_resumption";
        foreach (var status in (Status[])[Status.E_VORLAL_NOT_FIND, Status.E_OK])
        {
            way.Instead = null;
            session.Start();
            session.GoTo(ScneType.Title);
            // Without this the second round could pass on the request that the first one made.
            way.Asked.Clear();
            way.Instead = Json.ToText(new VorlanResumptionResponse { status = status });
            player.Tap("startButton");
            // With E_OK the player is asked whether he wants the battle back and says no. With the
            // other status he gets a window with a single button to confirm.
            player.Tap(status == Status.E_OK ? "multiWindow/noButton" : "singleWindow/button");
            session.GoTo(ScneType.Mypage);
            Assert.Contains("/vorlan/destruction", way.Asked);
        }
    }

    /// <summary>The question lay over the gifts, and whoever went back to his battle never saw them.</summary>
    [Play]
    public static void The_gifts_of_the_night_come_before_an_interrupted_battle(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Mypage);
        way.Only = "/vorlan/vorlan_resumption";
        way.Instead = Json.ToText(new VorlanResumptionResponse { status = Status.E_OK });
        // A day later a new gift is due; without it the question would have nothing to wait for.
        Clock.SetDate(Clock.Now.AddDays(1));
        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        player.WaitFor("'A gift every night'");
        // Time enough for the question to come up too early, if it were going to.
        player.StepSeconds(5);
        Assert.False(player.Sees("multiWindow/noButton"));
        player.Tap("daily/skipButton");
        // Once the gifts are out of the way the question has to come after all, and this tap needs
        // it.
        player.Tap("multiWindow/noButton");
    }

    /// <summary>The card names the ability of the player's leader, and what it does.</summary>
    [Play]
    public static void A_player_reads_what_his_leader_is_good_for(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        player.Tap("optionButton");
        player.Tap("myData");
        player.WaitIdle();
        Assert.Equal(("Forward Together", "Attack +10%"), (player.Read("leaderAbiNameText"), player.Read("leaderAbiInstText")));
    }

    /// <summary>What was set is heard, seen and kept.</summary>
    [Play]
    public static void Settings_survive_a_restart(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        OpenSettings();
        var before = Shown();
        // Taps the side that is off, so each of the three changes whatever it was before.
        foreach (int i in (int[])[0, 3, 5])
            player.Tap(before[i] ? $"toggles[{i}]/second" : $"toggles[{i}]/first");
        player.Drag("sliders[1]/way", -200, 0);
        player.Tap("close");
        player.WaitIdle();
        Assert.Equal(30, Clock.FrameRate);

        session.Start();
        session.GoTo(ScneType.Mypage);
        OpenSettings();
        // The expected values come from the first reading, with 0, 3 and 5 turned round. The other
        // five must be as they were, so a setting stored in a neighbour's place fails too.
        Assert.Equal(before.Select(static (on, i) => i is 0 or 3 or 5 ? !on : on), Shown());
        Assert.Equal(30, Clock.FrameRate);

        // Counts on toggle 1 having its first side on; otherwise the tap would change nothing and
        // the comparison below would fail.
        player.Tap("toggles[1]/second");
        session.Start(); // the window was closed over them
        session.GoTo(ScneType.Mypage);
        OpenSettings();
        Assert.Equal(before.Select(static (on, i) => i is 0 or 1 or 3 or 5 ? !on : on), Shown());

        void OpenSettings()
        {
            player.Tap("optionButton");
            player.Tap("settings");
            player.WaitIdle();
        }

        // True means that the first side is marked as on, for toggles 0 to 7 in order.
        bool[] Shown() => [.. Enumerable.Range(0, 8).Select(i => player.Sees($"toggles[{i}]/first/on"))];
    }
}
