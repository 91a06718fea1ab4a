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
        player.Tap("firstSmallEnterButton");
        Assert.Equal("A voice", ListenToTheFirstChoice());

        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        Assert.Equal("A voice", ListenToTheFirstChoice());
        player.Tap("choice1");
        player.Wait(() => player.Sees("nameText") && player.Read("nameText") == "Ilvaro" || Listen(), "Ilvaro to say his name");
        session.GoTo(ScneType.Mypage);

        session.Start();
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        player.WaitFor("moneyText");
        Assert.False(player.Sees("skipButton"));

        string ListenToTheFirstChoice()
        {
            player.Wait(() => player.Sees("choice1") || Listen(), "a choice");
            return player.Read("nameText");
        }

        bool Listen()
        {
            if (player.CanTap("touchEventScreen"))
                player.Tap("touchEventScreen");
            return false;
        }
    }
}
