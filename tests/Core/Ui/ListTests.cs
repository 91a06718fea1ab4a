/*
 * Tests the scrolling list, the cycling banners, the slide panel with its dots, and the links that
 * campaigns may open. The list tests share the List helper, whose callbacks keep a record of the
 * indices that have a cell and of those tapped. Banners and pages are built by hand with animators
 * whose state names tell which trigger arrived. Ticker moves TimeManager on with the frames that
 * the player steps.
 */
using System.Numerics;
using GwSystem.GwSound;
using GwSystem.GwUI;

namespace Qov.Tests.Ui;

public class ListTests : EngineTest
{
    readonly Player player = new() { Patience = 1 };
    /// <summary>
    /// Index of an entry to the name of its cell. Sorted, so that the first and last keys are the
    /// ends of the range that is alive.
    /// </summary>
    readonly SortedDictionary<int, string> shown = [];
    readonly List<int> tapped = [];

    public ListTests()
    {
        TimeManager.CreateInstance();
        new SceneObject("clock").Add<Ticker>();
    }

    sealed class Ticker : Component
    {
        protected internal override void OnFrame() => TimeManager.Instance.OnFrame();
    }

    /// <summary>Which lines have cells, with five kept, ten in the list and a view that is 2.5 lines high.</summary>
    [Theory]
    [InlineData(0, "0-4")]
    [InlineData(60, "0-4")]
    [InlineData(260, "2-6")]
    [InlineData(460, "4-8")]
    [InlineData(750, "5-9")]
    public void KeepsCellsAroundWhatIsSeen(float offset, string lines)
    {
        var list = List(30, 3);
        list.scrollRect!.VerticalPosition = 1 - offset / 750;
        player.Step();
        Assert.Equal(lines, $"{shown.Keys.First() / 3}-{shown.Keys.Last() / 3}");
        Assert.Equal(15, shown.Count);
        var cell = list.scrollRect.Content!.Children.First(item => item.Active && item.Get<ThumnailController>()!.idx == shown.Keys.Last());
        // The last index stands in the third column, so x is 200. With index 20 the line is 6 and
        // y is -600, as lines go downwards.
        Assert.Equal(new Vector3(200, -100 * (shown.Keys.Last() / 3), 0), cell.LocalPosition);
    }

    [Fact]
    public void CellsAreUsedAgainAndTellTheIndexThatTheyShow()
    {
        var list = List(1000, 1);
        for (int i = 0; i < 12; i++)
        {
            list.FocusThumbnail(i * 80);
            player.Step();
        }
        Assert.InRange(list.scrollRect!.Content!.Children.Count, 5, 11); // the template and the cells
        Assert.Equal((880, 0), (list.clickedLineIdx, shown.Keys.Count(index => index is < 879 or > 884)));

        // Renamed so that the player can find this one cell by name.
        var cell = list.scrollRect.Content.Children.Single(item => item.Active && item.Get<ThumnailController>()!.idx == 881);
        cell.Name = "here";
        player.Tap("here");
        Assert.Equal([881], tapped);
        UIManager.LockButtonTouch("request");
        player.Tap("here", underLocks: true);
        Assert.Single(tapped);

        // The callback runs when the old cells have been unloaded; afterwards they are filled
        // anew.
        list.ChangeListElement(() => Assert.Empty(shown));
        Assert.NotEmpty(shown);
        list.IncreaseSumLine(5);
        // Still 1000 lines of 100: the call with 5 has not changed the height.
        Assert.Equal(100_000, list.scrollRect.Content.Area!.Size.Y);
        list.Init(0);
        player.Step();
        Assert.Empty(shown);
        Assert.Equal(1, list.scrollRect.VerticalPosition);
        list.Focus(0.3f, 7); // nothing to mark
    }

    [Theory]
    [InlineData(140, 1), InlineData(151, 2), InlineData(10, 0)]
    public void SnapsToTheNearestLine(float offset, int expected)
    {
        var list = List(30, 3);
        list.useSnap = true;
        list.snapVelocity = 50;
        // Null means that no event came, which 0 could not tell from a snap to the first line.
        int? snapped = null;
        list.onSnapEvent += line => snapped = line;
        list.scrollRect!.VerticalPosition = 1 - offset / 750;
        player.Step();
        // useSnap alone moves nothing; the list waits until the scroll rect reports that it is
        // ready.
        Assert.Null(snapped);
        list.scrollRect.snapReady = true;
        player.Step();
        Assert.Equal(expected, snapped);
        Assert.Equal(1 - expected * 100 / 750f, list.scrollRect.VerticalPosition, 0.0001);
    }

    /// <summary>The triggers that the items get, in the order in which they stand, and the index that is shown then.</summary>
    [Theory]
    [InlineData(1, "n p", "0")]
    [InlineData(2, "n n p", "2_left 3_left 1; 1_right 2_right 0; 2_left 3_left 1")]
    [InlineData(3, "n p", "2_left 3_left 4_left 1; 2_right 3_right 1_right 0")]
    [InlineData(5, "n", "2_left 3_left 4_left 0_wait 1_left 1")]
    [InlineData(5, "p", "2_right 3_right 0_wait 0_right 1_right 4")]
    public void BannersGoRound(int count, string moves, string expected)
    {
        var root = new SceneObject("board");
        root.NeedArea();
        var item = new SceneObject("item", root);
        item.NeedArea();
        // The states bear the names of the triggers, so StateName shows which one an item got
        // last.
        item.Add<Animator>().Template = new AnimatorTemplate("Cycle", [.. new[]
        {
            "none", "0_wait", "1_wait", "2_wait", "3_wait", "1_left", "2_left", "3_left", "4_left", "0_right", "1_right", "2_right",
            "3_right",
        }.Select(name => new AnimatorState(name))]);
        root.Add(new BaseCycleList { itemBase = item, itemParent = root });
        root.Begin();
        var list = root.Get<BaseCycleList>()!;
        var items = Enumerable.Range(0, count).Select(_ => list.CreateItem().Get<Animator>()!).ToList();
        list.PlayStart();
        player.Step();

        var log = new List<string>();
        foreach (string move in moves.Split(' '))
        {
            // Read before the move, which changes it. The log starts with the item shown until
            // then and goes round: with three items, going back from 1 lists items 1, 2, 0. Two
            // items are listed from item 0 throughout.
            int head = count > 2 ? list.CurrentShowIdx : 0;
            if (move == "n")
                list.Next();
            else
                list.Prev();
            player.Step();
            if (count > 1)
                log.Add(string.Join(' ', Enumerable.Range(0, count).Select(i => items[(head + i) % count].StateName)) + " "
                    + list.CurrentShowIdx);
        }
        // A single banner gets no log; only its index is compared, which has to stay 0.
        Assert.Equal(expected, count > 1 ? string.Join("; ", log) : list.CurrentShowIdx.ToString());
    }

    [Theory]
    [InlineData(3, "LLLR", "1 2 0 2")]
    [InlineData(2, "R", "1")]
    public void PagesTurnAndTheDotsFollow(int banners, string arrows, string expected)
    {
        SoundPlayerManager.CreateInstance();
        var root = new SceneObject("campaigns");
        root.NeedArea();
        var pages = root.Add<Animator>();
        pages.Template = new AnimatorTemplate("Pages", [.. Enumerable.Range(0, 10)
            .Select(page => new AnimatorState($"Position{page}") { On = [$"Pos{page}"] })]);
        // ToList is needed: without it, each pass over the dots would create new objects, and the
        // test would look at others than the panel has.
        var dots = Enumerable.Range(0, 4).Select(i =>
        {
            var dot = new SceneObject($"dot{i}", root).Add<Animator>();
            dot.Template = new AnimatorTemplate("Dot", new AnimatorState("Off"), new AnimatorState("On"));
            return dot;
        }).ToList();
        root.Add(new SlidePanelGroupController
        {
            animator = pages, index_dots = dots, leftArrow = Arrow("L", 0),
            rightArrow = Arrow("R", 200)
        });
        root.Begin();
        var panel = root.Get<SlidePanelGroupController>()!;
        // Three banners leave three of the four dots active.
        panel.validBannerNum = banners;
        player.Step(2);
        Assert.Equal((banners, "On"), (dots.Count(dot => dot.Object.Active), dots[0].StateName));

        var seen = new List<int>();
        foreach (char arrow in arrows)
        {
            player.Tap(arrow.ToString());
            player.Step(3);
            seen.Add(panel.GetCurrentBannerIndex());
            Assert.Equal("On", dots[seen[^1]].StateName);
            Assert.Single(dots, static dot => dot.StateName == "On");
        }
        // The left arrow counts up and the right one down, both round the ends: with three
        // banners, left goes from 2 to 0 and right from 0 to 2.
        Assert.Equal(expected, string.Join(' ', seen));

        static BaseImgButtonCallbackEvent Arrow(string name, float x)
        {
            var item = new SceneObject(name);
            // 100 wide at 0 and at 200, so the arrows don't overlap and a tap meets the one it
            // names.
            item.NeedArea().Place(new Hang(new Vector2(0, 1), new Vector2(x, 0)), 100, 100);
            item.Add<TouchArea>();
            item.Add<Button>();
            return item.Add<BaseImgButtonCallbackEvent>();
        }
    }

    [Theory]
    [InlineData("/event/night.html", "https://web.test/event/night.html")]
    [InlineData(".other.test/", null)]
    [InlineData("@other.test/", null)]
    [InlineData(":99/", null)]
    public void CampaignsOpenOnlyTheGamesOwnPages(string link, string? expected)
    {
        HttpConst.SetWebURL("https://web.test");
        Assert.Equal(expected, SlidePanelGroupController.PageOf(link));
        HttpConst.SetWebURL("");
        // Without a base address no link gives a page, not even a proper one.
        Assert.Null(SlidePanelGroupController.PageOf(link));
    }

    /// <summary>Cells of 100 by 100 in a view that is 250 high, five lines of them alive.</summary>
    BaseScrollRectController List(int entries, int columns)
    {
        var item = new SceneObject("list");
        item.NeedArea().Place(Hang.Center, 400, 250);
        var content = new SceneObject("content", item);
        content.NeedArea();
        var cell = new SceneObject("cell", content);
        cell.NeedArea();
        cell.Add<TouchArea>();
        cell.Add<Button>();
        cell.Add<ThumnailController>();
        item.Add<GwBaseScrollRectScript>();
        item.Add(new BaseScrollRectController
        {
            cacheThumnailLineNum = 5, thumnailHorizontalNum = columns,
            thumnailCellSize = new Vector2(100)
        });
        item.Begin();
        var list = item.Get<BaseScrollRectController>()!;
        // Add throws if an index is loaded twice, and the next callback fails if one is unloaded
        // that has no cell, so the tests that use the list check this pairing as well. The
        // callbacks are set before Init, so that no load is missed.
        list.loadThumnail = (cell, index) => shown.Add(index, cell.Name);
        list.unloadThumnail = (_, index) => Assert.True(shown.Remove(index));
        list.onClickThumnail = (_, index) => tapped.Add(index);
        list.Init(entries);
        player.Step();
        return list;
    }
}
