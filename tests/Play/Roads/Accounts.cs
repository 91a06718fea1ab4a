using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Accounts
{
    /// <summary>The next day: no terms, nothing to download, the same player.</summary>
    [Play]
    public static void A_known_player_walks_in(Session session)
    {
        session.Way.Asked.Clear();
        session.Start();
        session.GoTo(ScneType.Mypage);
        Assert.Contains("/user/create_user", session.Way.Asked);
        string id = SaveDataManager.Instance.LoadUserId()!;

        session.Start();
        session.GoTo(ScneType.Title);
        Assert.Equal($"ID {id}", session.Player.Read("userIdText"));
        session.Way.Asked.Clear();
        session.GoTo(ScneType.Mypage);
        Assert.DoesNotContain("/user/create_user", session.Way.Asked);
        Assert.True(session.Way.Asked.Count(static path => path.StartsWith("/data/")) <= 2, string.Join(" ", session.Way.Asked)); // the list, and what is never kept
    }

    [Play]
    public static void An_account_moves_to_another_device(Session session)
    {
        _ = session.Way;
        var player = session.Player;
        session.Start("old");
        session.GoTo(ScneType.Mypage);
        player.Tap("optionButton");
        player.Tap("transfer");
        player.Tap("issueButon");
        player.WaitIdle();
        string id = player.Read("idText"), password = player.Read("passText");

        session.Start("new");
        session.GoTo(ScneType.Title);
        player.Tap("buttonTransferData");
        player.Tap("idInputBox");
        player.Type(id);
        player.Tap("passwordInputBox");
        player.Type(password);
        player.Tap("takeOverButton");
        player.Tap("confirmYes");
        session.GoTo(ScneType.Mypage);
        Assert.Equal(id, SaveDataManager.Instance.LoadUserId());

        session.Start("old");
        session.GoTo(ScneType.Title);
        player.Tap("startButton");
        player.WaitFor("acceptButton"); // nobody lives here any more
    }

    /// <summary>Whatever the title clears stays cleared: coming and going leaves no object behind.</summary>
    [Play]
    public static void Ten_returns_to_the_title_leave_nothing_behind(Session session)
    {
        session.Start();
        int second = 0;
        for (int visit = 1; visit <= 10; visit++)
        {
            session.GoTo(ScneType.Mypage);
            session.Player.Tap("optionButton");
            session.Player.Tap("toTitle");
            session.Player.Tap("leaveButton");
            session.GoTo(ScneType.Title);
            if (visit == 2)
                second = Count();
        }
        Assert.Equal(second, Count());

        static int Count() => Scenes.All.Append(Scene.Permanent).SelectMany(static scene => scene.Roots).Sum(Objects);
        static int Objects(SceneObject item) => 1 + item.Children.Sum(Objects);
    }
}
