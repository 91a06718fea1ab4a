/*
 * Plays clan life through the screen: joining, founding and leaving a clan, and losing the line to
 * its town. Each test starts the game, lets Enter open the clan screen from home, and then mostly
 * taps, drags and reads as a player would. Calling Start again on the same session restarts the
 * game with what it had kept, which is how the first test proves that place and words last. Place
 * and Fountain read the game's objects directly, and the tests compare their results before and
 * after a step.
 */
using System.Numerics;
using GwSystem.GwObject;
using Qov.Engine;
using Qov.Socket;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Clans
{
    /// <summary>Joins, walks, speaks and gives. When he comes back he stands where he stood, and his words are still there.</summary>
    [Play]
    public static void A_newcomer_feels_at_home(Session session)
    {
        var player = session.Player;
        // The value is dropped, so what counts is the getter's own effect. It is read before the
        // first Start.
        _ = session.Way;
        session.Start();
        Enter(session);
        player.Tap("applyButton");
        session.SkipHint();
        Assert.Equal("Night Watch", player.Read("clanName"));
        // Where he stands before walking. Place hands back a position, so a second call after the
        // drag can be compared with it.
        var gate = Place();
        player.Drag("virtualStick", -90, 0, 1.5);
        Assert.True(Vector3.Distance(gate, Place()) > 3, $"{Place()}");

        player.Tap("chatButton");
        player.Tap("btnAgreement");
        player.Tap("textLine");
        player.Type("What a night!");
        player.Tap("sendButton");
        // His words must have come up in the chat before he goes back, since the last check of the
        // test looks for them after a restart.
        player.WaitFor("myGroup");
        player.Back();
        player.Tap("foundationButton");
        player.WaitIdle();
        // The 500 is how far the finger drags the slider, not the sum he gives.
        player.Drag("donationAmountSlider", 500, 0);
        player.Tap("donationButton");
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.Equal("5500", player.Read("moneyText"));
        // Taken last before the restart. He had walked more than 3 away from the gate, so being
        // put there again would miss the limit of 0.5 below.
        var stood = Place();

        session.Start();
        Enter(session);
        Assert.True(Vector3.Distance(stood, Place()) < 0.5f, $"{stood} {Place()}");
        player.Tap("chatButton");
        player.WaitIdle();
        Assert.Contains("What a night!", player.ReadAll());
    }

    /// <summary>A clan of his own: it grows, puts up its fountain, moves while he stands in its town, and he leaves it.</summary>
    [Play]
    public static void A_founder_makes_a_town(Session session)
    {
        var player = session.Player;
        session.Start();
        Enter(session);
        player.Tap("openMakeButton");
        player.Tap("nameField");
        player.Type("Owls");
        player.Tap("makeClanButton");
        session.SkipHint();
        player.Tap("foundationButton");
        // Each round gives once and takes the reward that follows. The wait at the head lets the
        // window settle before the slider is dragged again.
        for (int gift = 0; gift < 2; gift++)
        {
            player.WaitIdle();
            player.Drag("donationAmountSlider", 500, 0);
            player.Tap("donationButton");
            player.Tap("takeButton"); // something new for the town
        }
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.Equal("3", player.Read("clanLevelText"));

        player.Tap("deskButton");
        player.Tap("pageObjects");
        player.WaitIdle();
        // A slot is chosen first, then the object that goes into it, and then it is applied. The
        // path before applyButton picks the one in this window.
        player.Tap("slotList/windowButton[4]");
        player.Tap("clanObjectListScrollRect/windowButton[2]");
        player.Tap("clanObjectUIController/applyButton");
        // The object turns up some time after the tap, so the test waits for it instead of
        // asserting at once.
        player.Wait(static () => Fountain() is not null, "the fountain");
        player.Tap("deskButton");
        player.Tap("pagePlaces");
        player.Tap("clanBGListScrollRect/windowButton[1]");
        player.Tap("yesButton");
        player.WaitIdle();
        // The move has to load the new place and also unload the old one. Fountain is then looked
        // up afresh, which shows that the object stands after the move as well.
        Assert.NotNull(Scenes.Find("map01_clan00_base"));
        Assert.Null(Scenes.Find("map00_clan00_base"));
        Assert.NotNull(Fountain());
        var gate = Place();
        player.Drag("virtualStick", 0, -90, 1);
        Assert.True(Vector3.Distance(gate, Place()) > 2);

        player.Tap("deskButton");
        player.Tap("leaveClanButton");
        player.Tap("yesButton");
        player.WaitIdle();
        Assert.Equal(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
        player.Tap("clanButton");
        player.WaitIdle();
        // The button with which he founded his clan is offered again, so the game counts him as a
        // man without one.
        Assert.True(player.CanTap("openMakeButton"));
    }

    /// <summary>
    /// A line that ends is replaced while he goes on walking; one that makes no sense ends the visit, and so does the end of his
    /// membership.
    /// </summary>
    [Play]
    public static void The_line_breaks_in_town(Session session)
    {
        var player = session.Player;
        session.Start();
        Enter(session);
        player.Tap("applyButton");
        session.SkipHint();
        SocketManager.Instance.DebugErrorIgnite(SocketEvent.ConnectClose);
        // Both waits are needed, in this order. Right after the break IsLogin may still be true
        // from the old line, and waiting for true alone could end before anything had happened.
        player.Wait(static () => !ClanManager.Instance.IsLogin, "the broken line");
        player.Wait(static () => ClanManager.Instance.IsLogin, "another line");
        var gate = Place();
        player.Drag("virtualStick", -90, 0, 1);
        Assert.True(Vector3.Distance(gate, Place()) > 2);

        session.Player.Tap("homeButton");
        player.WaitIdle();
        player.Tap("clanButton");
        // Waits for the connection and not for idle, so that the break falls between the line
        // being made and the town being ready.
        player.Wait(static () => SocketManager.Instance.connected, "a line");
        SocketManager.Instance.DebugErrorIgnite(SocketEvent.ConnectClose); // before the town is ready
        player.Tap("singleWindow/button");
        player.WaitIdle();
        Assert.Equal(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);

        player.Tap("clanButton");
        player.WaitIdle();
        var leaves = Api.Ask(new LeaveClanRequest()); // the town isn't told, as when his leader sends him away
        // Waits for success and not just for an answer: a refused request runs into the wait's
        // limit instead of letting the test go on as a member.
        player.Wait(() => leaves.Succeeded, "the server");
        player.Tap("singleWindow/button");
        player.WaitIdle();
        Assert.Equal(ScneType.Mypage, GameSceneSetManager.Instance.CurrentSceneType);
    }

    /// <summary>
    /// Goes home first, so it works right after Start and from other screens too. It ends at
    /// whatever clanButton opens: the screen for joining or founding, or the town once he belongs
    /// to a clan.
    /// </summary>
    static void Enter(Session session)
    {
        session.GoTo(ScneType.Mypage);
        session.Player.Tap("clanButton");
        session.Player.WaitIdle();
    }

    /// <summary>
    /// Single throws when no character of the player's side is there, or more than one, so this can
    /// be called only while he stands in a town.
    /// </summary>
    static Vector3 Place() => GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Normal)
        .OfType<CharacterObject>().Single(static item => item.IsCharacterSide(CharacterSide.Player)).Position;

    /// <summary>
    /// Null while the root is missing or has no children. The first child counts whatever it is;
    /// its name isn't checked.
    /// </summary>
    static SceneObject? Fountain() => Scenes.FindObject(GameConst.ClanObjectRootName)?.Children.FirstOrDefault();
}
