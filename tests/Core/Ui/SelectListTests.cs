/*
 * Tests picking, sorting, filtering and long presses in a selectable list of five small records.
 * The constructor builds the managers and the list on a hand-made scroll view; Open then sets the
 * rules and fills the list from box, and Tap presses a cell by the uid of its record. Picked and
 * Shown turn the state of the list back into uids, so that expectations can be written as short
 * strings. Open has to come before any tap or query, since cells are looked up through the filled
 * list.
 */
using System.Numerics;
using GwSystem.GwUI;
using static Qov.SortFilterType;
using static Qov.SortType;

namespace Qov.Tests.Ui;

public class SelectListTests : EngineTest
{
    sealed record Thing(int Uid, int Level, bool IsGrey = false);

    sealed class Things : SelectUIController<Thing, ThumbnailAppendBase>
    {
        public override int GetCommonUID(Thing? info) => info?.Uid ?? INVALID_UID;
        protected override string GetCommonThumbnailImageAssetName(ThumbnailAppendBase append) => "";
        /// <summary>
        /// A cell without a record is not grey, because null compared with true is false.
        /// </summary>
        protected override void OnSetupThumbnailAppend(ThumbnailAppendBase append) =>
            append.isDisable = GetCommonInfo(append.commonIndex)?.IsGrey == true;

        /// <summary>
        /// Compares upwards only; the list itself turns the result round for descending order.
        /// Level ties fall back to the uid, as List.Sort is not stable and 12 and 14 share level 9.
        /// Upwards gives 15 11 13 12 14, shown as 14 12 13 11 15.
        /// </summary>
        protected override void OnExecSortCommonList(List<Thing> list, SortType type) =>
            list.Sort((a, b) => type == Level && a.Level != b.Level ? a.Level.CompareTo(b.Level) : a.Uid.CompareTo(b.Uid));

        /// <summary>
        /// Favorite keeps level 5 and above, so 11 and 15 go; AppearedPart1 empties the list, which
        /// is how the tests reach the notice for no results.
        /// </summary>
        protected override void OnExecFilterCommonList(List<Thing> list, IReadOnlyCollection<SortFilterType> filters) =>
            list.RemoveAll(thing => filters.Contains(Favorite) && thing.Level < 5 || filters.Contains(AppearedPart1));
    }

    readonly Player player = new() { Patience = 1 };
    readonly List<Thing> box = [new(11, 3), new(12, 9), new(13, 5), new(14, 9, IsGrey: true), new(15, 1)];
    readonly List<string> told = [];
    readonly Things list;

    public SelectListTests()
    {
        TimeManager.CreateInstance();
        TextManager.CreateInstance().Clear();
        CommonUIManager.CreateInstance();
        new SceneObject("clock").Add<Ticker>();
        list = new Things
        {
            scrollRectScript = Cells(), sortOrderButton = new SceneObject("order").Add<BaseImgButtonCallbackEvent>(),
            nothingFound = new SceneObject("nothing")
        };
    }

    sealed class Ticker : Component
    {
        /// <summary>
        /// Moves the clock of TimeManager on with each frame that the player steps.
        /// </summary>
        protected internal override void OnFrame() => TimeManager.Instance.OnFrame();
    }

    /// <summary>
    /// What is picked after tapping these uids in turn, the oldest first; 0 takes off. In brackets, what each tap told: + picked, - taken
    /// back.
    /// </summary>
    [Theory]
    [InlineData("one", "11 12", "12 [+ +]")]
    [InlineData("one", "11 11", "11 [+]")]
    [InlineData("one", "14", " []")] // grey
    [InlineData("one greyToo", "14", "14 [+]")]
    [InlineData("three", "11 12 13 15", "12 13 15 [+ + + +]")]
    [InlineData("three noCycle", "11 12 13 15", "11 12 13 [+ + +]")]
    [InlineData("three switch", "11 12 11 13", "12 13 [+ + - +]")]
    [InlineData("three off", "0 12", "0 12 [+ +]")]
    [InlineData("none", "11", " []")]
    public void Taps_pick(string rules, string taps, string expected)
    {
        Open(rules);
        foreach (string uid in taps.Split(' '))
            Tap(int.Parse(uid));
        // A pick that is pushed out by the limit is not told: with three allowed, the fourth tap
        // drops 11 and adds only a plus. A minus comes only from tapping a picked cell under the
        // switch rule.
        Assert.Equal(expected, $"{Picked} [{string.Join(' ', told)}]");
        Assert.False(UIManager.ButtonTouchLock);
    }

    /// <summary>Whatever is sorted, filtered and turned around, picks stay with their records, and a tap meets what stands there.</summary>
    [Theory]
    [InlineData("", "15 14 13 12 11")]
    [InlineData("turn", "11 12 13 14 15")]
    [InlineData("level", "14 12 13 11 15")]
    [InlineData("favorite", "14 13 12")]
    [InlineData("level favorite turn", "13 12 14")]
    [InlineData("favorite all level turn", "15 11 13 12 14")]
    [InlineData("nobody", "")]
    [InlineData("nobody all", "15 14 13 12 11")]
    public void The_order_changes_and_picks_stay(string changes, string expected)
    {
        Open("three");
        Tap(12);
        Tap(13);
        foreach (string change in changes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (change == "turn")
                Press(list.sortOrderButton!);
            else if (change == "level")
                list.ExecSort(Level);
            else
                list.ExecFilter(change switch { "favorite" => Favorite, "nobody" => AppearedPart1, _ => SortFilterType.None });
            // Each change gets its own frame before the next, so the changes act one after
            // another. Each filter call replaces the previous filter: after favorite, all brings
            // 11 and 15 back.
            player.Step();
        }
        Assert.Equal(expected, Shown);
        Assert.Equal("12 13", Picked);
        // Only the last change counts here: nobody followed by all must hide the notice again.
        Assert.Equal(changes.EndsWith("nobody"), list.nothingFound!.Active);
        foreach (string uid in expected.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Assert.Equal(uid is "12" or "13", Cell(int.Parse(uid)).IsSelected());
        // After the reset, a tap on 13 must leave 13 alone. Without the reset 12 would still be
        // picked, and the check would not show that the tap met the right record.
        if (expected.Contains("13"))
        {
            list.ResetSelectThumbnail();
            Tap(13);
            Assert.Equal("13", Picked);
        }
    }

    /// <summary>
    /// The screen's own list loses what is picked, as after a sale: the pick still means what the player tapped, and is gone with the next
    /// opening.
    /// </summary>
    [Fact]
    public void What_vanishes_is_never_mistaken_for_another()
    {
        Open("one");
        Tap(12);
        box.RemoveAt(1);
        // Record 12 has already left box, yet the list still answers with it. After the second
        // Open, looking up 12 yields an index that SetSelectThumbnail refuses.
        Assert.Equal(12, list.GetCurrentSelectCommonInfo()!.Uid);
        Open("one");
        Assert.Null(list.GetCurrentSelectCommonInfo());
        Assert.False(list.SetSelectThumbnail(list.FindThumbnailIndexFromCommonUid(12)));
        Assert.True(list.SetSelectThumbnail(list.FindThumbnailIndexFromCommonUid(13)));
        Assert.Equal("13", Picked);
    }

    [Theory]
    [InlineData(2, false, "12 13")]
    [InlineData(2, true, "11 12")]
    [InlineData(0, true, "")]
    [InlineData(5, false, "11 12 13")]
    public void A_lower_limit_drops_picks(int limit, bool isDeleteFromBottom, string expected)
    {
        Open("three");
        foreach (int uid in (int[])[11, 12, 13])
            Tap(uid);
        // With 11, 12 and 13 picked in that order, a limit of 2 drops the oldest, 11, or with the
        // flag set the newest, 13. A limit of 0 drops all, and 5 changes nothing.
        list.SetMaxSelectableNum(limit, isDeleteFromBottom);
        Assert.Equal(expected, Picked);
    }

    /// <summary>The tap that ends a long press picks nothing. If it ends on a window that it has opened, the next tap counts.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_long_press_costs_no_other_tap(bool opensWindow)
    {
        Open("one");
        int held = 0;
        list.onLongPressThumnail = (_, _, _, _) =>
        {
            held++;
            if (opensWindow)
                UIManager.LockButtonTouch("window");
        };
        Cell(12).Object.Name = "held";
        player.Hold("held", 1);
        // The text before the space counts long presses, the empty rest is the picks: one press
        // was reported and nothing was picked.
        Assert.Equal("1 ", $"{held} {Picked}");
        // Also runs when no window was opened; releasing a name that is not held changes nothing.
        UIManager.ReleaseButtonTouch("window");
        Tap(13);
        Assert.Equal("13", Picked);
    }

    string Picked => string.Join(' ', list.GetSelectThumbnailIndexList().Select(index => list.FindCommonUidFromThumbnailIndex(index)));

    /// <summary>
    /// Borrowed cells come in no promised order, so they are sorted by their position in the list
    /// before their uids are read.
    /// </summary>
    string Shown => string.Join(' ', list.GetBorrowedThumbnailIndexSet().OrderBy(index => Cell(index).Get<ThumnailController>()!.idx)
        .Select(index => list.FindCommonUidFromThumbnailIndex(index)));

    void Open(string rules)
    {
        // The first word sets the limit, and an unknown word such as none means 0. The other rules
        // are searched anywhere in the string, so a new rule word must not contain an existing
        // one.
        list.maxSelectableNum = rules.Split(' ')[0] switch { "one" => 1, "three" => 3, _ => 0 };
        list.isCycleSelect = !rules.Contains("noCycle");
        list.isSwitchSelectOnOff = rules.Contains("switch");
        list.isDisableModeIsIntaractable = rules.Contains("greyToo");
        list.isUseDisengage = rules.Contains("off");
        list.Initialize(box, SortUIController.SortSceneType.StatueDefault, NarrowDownUIController.SceneType.StatueDefault,
            SortOrderType.Descending, Obtain, null, ImagePoolType.StatueThumnail);
        // The listener is set after Initialize. The marks in told are never cleared, so a second
        // Open in one test goes on after the earlier ones.
        list.onClickThumnail = (_, _, isSelect, _) => told.Add(isSelect ? "+" : "-");
        player.Step(2);
    }

    ThumbnailGroupController Cell(ThumbnailIndex index) => list.GetThumbnailController(index)!;

    /// <summary>
    /// Uid 0 stands for the cell that takes off, which has index 0 under the off rule and no record
    /// to be found by.
    /// </summary>
    ThumbnailGroupController Cell(int uid) => Cell(uid == 0 ? new ThumbnailIndex(0) : list.FindThumbnailIndexFromCommonUid(uid));

    void Tap(int uid)
    {
        // The player finds objects by name, so the cell is named just before the tap. A cell that
        // can't be tapped is skipped without failing, which lets the grey case expect no pick.
        Cell(uid).Object.Name = $"thing{uid}";
        if (player.CanTap($"thing{uid}"))
            player.Tap($"thing{uid}");
        player.Step();
    }

    static void Press(BaseImgButtonCallbackEvent button) => button.OnClick();

    /// <summary>One column, and everything in sight.</summary>
    BaseScrollRectController Cells()
    {
        var item = new SceneObject("list");
        // At 100 points a cell, a height of 640 has room for six whole rows: the five records and
        // the cell that takes off.
        item.NeedArea().Place(Hang.Center, 400, 640);
        var content = new SceneObject("content", item);
        content.NeedArea();
        var cell = new SceneObject("cell", content);
        cell.NeedArea();
        cell.Add<TouchArea>();
        var button = cell.Add<Button>();
        cell.Add<BaseImgButtonCallbackEvent>();
        cell.Add<ThumnailController>();
        cell.Add(new ThumbnailGroupController { ThumbnailButton = button, selectMode = ThumbnailGroupController.SelectMode.NotUseSelect });
        item.Add<GwBaseScrollRectScript>();
        item.Add(new BaseScrollRectController { cacheThumnailLineNum = 8, thumnailHorizontalNum = 1, thumnailCellSize = new Vector2(100) });
        // Begin is called only when the cell and the scroll components are all in place.
        item.Begin();
        return item.Get<BaseScrollRectController>()!;
    }
}
