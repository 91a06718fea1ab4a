using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Home
{
    /// <summary>A stamp a day, the seventh closes the week, and the eighth day begins a new one. Each gift comes once.</summary>
    [Play]
    public static void Each_day_brings_its_gift(Session session)
    {
        var player = session.Player;
        for (int day = 1; day <= 8; day++)
        {
            StartOn(day);
            session.GoTo(ScneType.Title);
            player.Tap("startButton");
            if (day == 1)
            {
                player.Tap("acceptButton");
                player.Tap("firstSmallEnterButton");
            }
            player.WaitFor("daily/tap");
            player.StepSeconds(1);
            int stamps = (day - 1) % 7 + 1;
            Assert.Equal(stamps, Enumerable.Range(0, 7).Count(i => player.Sees($"dayList[{i}]/stamp")));
            session.GoTo(ScneType.Mypage);
            Assert.Equal(day switch { < 4 => "6000", < 8 => "8000", _ => "9000" }, player.Read("moneyText"));

            StartOn(day);
            session.GoTo(ScneType.Mypage);
            Assert.Equal(day switch { < 4 => "6000", < 8 => "8000", _ => "9000" }, player.Read("moneyText"));
        }

        void StartOn(int day)
        {
            session.Start();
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
        foreach (string button in (string[])["statue", "quest", "clan", "summon", "shop", "clanButton", "optionButton"])
        {
            player.Tap(button);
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
            player.WaitIdle();
            Assert.True(Scenes.All.Count > scenes, $"{button} opens nothing");
            player.Back();
            player.WaitIdle();
            Assert.Equal(scenes, Scenes.All.Count);
        }
        player.Tap("staminaRecoverButton");
        player.WaitFor("singleWindow");
        Assert.Equal("Your stamina is full.", player.Read("singleWindow"));
        player.Tap("singleWindow/button");
        player.WaitIdle();
    }
}
