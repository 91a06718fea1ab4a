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
        double pressed = Clock.RealTime;
        session.GoTo(ScneType.Mypage);
        Assert.InRange(Clock.RealTime - pressed, 0, 3);
        Assert.DoesNotContain("/user/create_user", session.Way.Asked);
        // the list, and what is never kept
        Assert.True(session.Way.Asked.Count(static path => path.StartsWith("/data/")) <= 2, string.Join(" ", session.Way.Asked));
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

    /// <summary>The server knows the device of a player whose saves are gone, and offers him his accounts.</summary>
    [Play]
    public static void Lost_saves_find_their_accounts(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.Mypage);
        string first = SaveDataManager.Instance.LoadUserId()!;

        ComeWithoutSaves();
        player.Tap("newDataButton");
        player.Tap("acceptButton");
        session.GoTo(ScneType.Mypage);
        Assert.NotEqual(first, SaveDataManager.Instance.LoadUserId());

        ComeWithoutSaves();
        player.WaitFor("data2");
        player.Tap(player.Read("data1/userId") == $"ID {first}" ? "data1Button" : "data2Button");
        session.GoTo(ScneType.Mypage);
        Assert.Equal(first, SaveDataManager.Instance.LoadUserId());

        void ComeWithoutSaves()
        {
            session.Stop();
            Directory.Delete(Path.Combine(session.Folder, "save"), recursive: true);
            session.Start();
            session.GoTo(ScneType.Title);
            player.Tap("startButton");
        }
    }

    /// <summary>An account that was closed sees why, and nothing else.</summary>
    [Play]
    public static void A_closed_account_reads_why(Session session)
    {
        var (player, way) = (session.Player, session.Way);
        session.Start();
        session.GoTo(ScneType.Title);
        way.Only = "/user/login";
        way.Instead = Json.ToText(new LoginResponse
        {
            status = ResponseParameterCode.Status.E_OK, is_ca = 1,
            ca_html = "/information/contact.html"
        });
        player.Tap("startButton");
        player.WaitFor("webView");
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.Equal(ScneType.Title, GameSceneSetManager.Instance.CurrentSceneType);
        Assert.True(player.CanTap("startButton"));
    }

    /// <summary>
    /// Coming and going leaves nothing behind: as many objects and textures after the tenth visit as after the second, and no
    /// listener or list that still holds a screen of an earlier visit.
    /// </summary>
    [Play]
    public static void Ten_returns_to_the_title_leave_nothing_behind(Session session)
    {
        var player = session.Player;
        var left = new List<WeakReference>();
        (int objects, int textures) second = default;
        session.Start();
        for (int visit = 1; visit <= 10; visit++)
        {
            session.GoTo(ScneType.Mypage);
            if (visit < 10)
                left.AddRange(Components().Select(static component => new WeakReference(component)));
            player.Tap("optionButton");
            player.Tap("toTitle");
            player.Tap("leaveButton");
            session.GoTo(ScneType.Title);
            if (visit == 2)
                second = Count();
        }
        Assert.Equal(second, Count());
        Assert.Empty(left.Select(static item => item.Target).OfType<Component>().Where(static component => component.IsDestroyed)
            .Select(static component => component.GetType().Name).Distinct());

        static (int, int) Count()
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            return (Objects().Count(), Texture.All.Count());
        }
    }

    static IEnumerable<Component> Components() => Objects().SelectMany(static item => item.Components);

    static IEnumerable<SceneObject> Objects()
    {
        return Scenes.All.Append(Scene.Permanent).SelectMany(static scene => scene.Roots).SelectMany(WithBelow);

        static IEnumerable<SceneObject> WithBelow(SceneObject item) => item.Children.SelectMany(WithBelow).Prepend(item);
    }
}
