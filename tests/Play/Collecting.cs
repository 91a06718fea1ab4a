using GwSystem.GwUI;
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class Collecting
{
    /// <summary>
    /// From the books' room into the book of statues: sorted, narrowed down to nobody and back, and one of them looked at.
    /// </summary>
    [Play]
    public static void The_book_of_statues_is_read(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.AdventureBook);
        player.Tap("statues");
        player.WaitIdle();
        Assert.Equal("3", player.Read("encountNumText"));

        Choose(player, "sortTypeButton", "Name");
        Assert.Equal("Name", player.Read("sortTypeText"));
        Choose(player, "narrowDownButton", "Chapter 1");
        Assert.True(player.Sees("nothingFound"));
        player.Tap("showAllButton");
        player.WaitIdle();
        Assert.False(player.Sees("nothingFound"));

        Choose(player, "narrowDownButton", "Met");
        player.Tap("UnitThumb[0]"); // descending by name
        player.WaitIdle();
        Assert.Equal("Ilvaro", player.Read("nameGroup/nameText"));
        player.Back();
        player.WaitIdle();
        player.Back();
        player.WaitIdle();

        player.Tap("statues"); // sorted as it was left
        player.WaitIdle();
        Assert.Equal("Name", player.Read("sortTypeText"));
    }

    /// <summary>
    /// All chisels go into the guard of the main door; a second round, with what the first one has left out, takes two taps.
    /// </summary>
    [Play]
    public static void A_statue_grows(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.StatueBuildSelect);
        player.Tap("decideButton");
        player.WaitIdle();
        player.Tap("plusButton[0]");
        player.Tap("plusButton[0]");
        Assert.Equal(("1", "2"), (player.Read("levelBefCurrentText"), player.Read("levelAftCurrentText")));
        long gold = BuildSceneManager.Gold;
        Build(player);
        Assert.Equal(gold - 100, BuildSceneManager.Gold);
        Assert.Equal("2", player.Read("levelAftCurrentText"));

        player.Tap("againButton");
        player.WaitIdle();
        Build(player);
        Assert.Equal(3, BuildSceneManager.Instance.targetStatueInfo!.level);
        player.Tap("otherButton");
        player.WaitIdle();
        Assert.Equal("3", player.Read("statueValueTextBox[0]"));
    }

    /// <summary>Only what is ticked when the press comes is used up.</summary>
    [Play]
    public static void A_mind_that_was_taken_back_stays(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.StatueBuildSelect);
        player.Tap("decideButton");
        player.WaitIdle();
        player.Tap("useMindButton");
        player.WaitIdle();
        var minds = FormationSceneManager.Instance.DataBase;
        int count = minds.mindList.Count;
        player.Tap("UnitThumb[0]");
        player.Tap("UnitThumb[1]");
        player.Tap("UnitThumb[1]");
        int[] chosen = [.. BuildSceneManager.Instance.mindSelectedUIDList];
        Build(player);
        Assert.Single(chosen);
        Assert.Equal(count - 1, minds.mindList.Count);
        Assert.DoesNotContain(minds.mindList, mind => mind.minduId == chosen[0]);
    }

    static void Build(Player player)
    {
        player.Tap("buildStartButton");
        player.WaitFor("otherButton"); // after the film and the bar
    }

    /// <summary>
    /// A mind goes to another room, is looked at there with a long press, and becomes a favourite: its heart shows at once.
    /// </summary>
    [Play]
    public static void A_mind_moves_house(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.MindBuildSelect);
        int count = int.Parse(player.Read("mindCountCurrentText"));
        player.Tap("tidyButton");
        player.WaitIdle();
        player.Tap("UnitThumb[0]");
        player.Tap("'To room 2'");
        player.WaitIdle();
        Assert.Equal($"{count - 1}", player.Read("mindCountCurrentText"));

        player.Tap("'Room 2'");
        player.WaitIdle();
        Assert.Equal("1", player.Read("mindCountCurrentText"));
        Assert.False(player.Sees("favoriteIcon"));
        player.Hold("UnitThumb[0]", 1);
        player.WaitIdle();
        player.Tap("Group/favoriteButton/favoriteButton");
        player.WaitIdle();
        player.Back();
        player.WaitIdle();
        Assert.True(player.Sees("favoriteIcon"));
    }

    /// <summary>A thousand minds go past from end to end, and nothing is left for the collector.</summary>
    [Play]
    public static void A_thousand_minds_scroll(Session session)
    {
        var player = session.Player;
        session.Start();
        session.GoTo(ScneType.MindBuildSelect);
        var scroll = player.Find("scrollRectScript").Get<BaseScrollRectController>()!;
        var list = (MindSelectUI)scroll.loadThumnail!.Target!;
        string[] kinds = ["MIND_0001", "MIND_0002", "MIND_0005"];
        var minds = Enumerable.Range(1, 1000)
            .Select(i => new MindInfo
            {
                minduId = i, mindId = kinds[i % 3], level = i % 60, rare = 3 + i % 4, newFlg = i % 3,
                protectedFlg = i % 2
            });
        list.Initialize([.. minds], SortUIController.SortSceneType.MindDefault, SortOrderType.Ascending, SortType.Level, null,
            ImagePoolType.MindThumnail);
        Scroll(); // makes the cells and loads the pictures
        long before = GC.GetAllocatedBytesForCurrentThread();
        Scroll();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000); // 3,000,000 if each cell made something for itself

        void Scroll()
        {
            for (float place = 1; place >= 0; place -= 0.004f)
            {
                scroll.scrollRect!.VerticalPosition = place;
                player.Step();
            }
        }
    }

    static void Choose(Player player, string button, string answer)
    {
        player.Tap(button);
        player.WaitIdle();
        player.Tap($"'{answer}'");
        player.WaitIdle();
    }
}
