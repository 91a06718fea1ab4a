/*
 * Plays touches and keys into a running game, through Game.Step or the Player driver, and checks
 * which widget answered and in what order. Box and Field build the widgets; a Box that takes
 * touches writes its name to the log when it is clicked, and a Teller writes the pointer calls it
 * gets, so tests that want one kind filter out the other. Boxes are laid out in units of a 1280 by
 * 720 space from the upper left, while touches are given in pixels of a 1600 by 900 screen from
 * the lower left: 1.25 pixels to a unit.
 */
using System.Numerics;

namespace Qov.Tests;

/// <summary>Touches, keys and the widgets that answer them, all through what a player can do.</summary>
public class PlayerTests : EngineTest
{
    readonly Player player = new() { Patience = 1 };
    readonly List<string> log = [];

    [Fact]
    public void TouchesGoByTheOrderOfTheCanvases()
    {
        Layer("screen", 0).Active = false;
        Layer("load", 200);
        Layer("dialog", 250);
        Layer("error", 300);
        Layer("load2", 200);
        Game.Step();
        // The higher order is touched first, and of the two with 200 the one made later. Each is
        // hidden after its click, so that the next touch reaches the one behind it.
        foreach (string name in (string[])["error", "dialog", "load2", "load"])
        {
            Click(new Vector2(800, 450));
            Assert.Equal(name, log[^1]);
            Scenes.FindObject(name)!.Active = false;
        }
        // All are hidden by now, and "screen" was from the start, so nobody may hear this one.
        Click(new Vector2(800, 450));
        Assert.Equal(4, log.Count);

        SceneObject Layer(string name, int order)
        {
            var item = new SceneObject(name);
            item.Add<Canvas>().Order = order;
            item.Add<TouchArea>();
            item.Add<Button>().Clicked += () => log.Add(name);
            return item;
        }
    }

    /// <summary>What is touched at a point: parts, and what may hide them or let touches through.</summary>
    [Theory]
    [InlineData(100, 100, "low")]
    [InlineData(300, 400, "high")] // later ones lie in front
    [InlineData(700, 400, "low")] // there the clipping parent cuts off the high one
    [InlineData(500, 400, "high")] // through the group, the hidden and the one not shown
    [InlineData(1187, 713)] // on its way out: heard by nobody
    public void FindsWhatIsSeenInFront(float x, float y, params string[] expected)
    {
        // The touch at (300, 400) lies 300 / 1.25 = 240 from the left and (900 - 400) / 1.25 = 400
        // from the top, which is inside "clip" (160 to 480 both ways) and so on "high".
        Box("low", null, 0, 0, 1280, 720);
        var clip = Box("clip", null, 160, 160, 320, 320, touches: false);
        clip.Area!.Clips = true;
        // Measured from the corner of "clip", it would reach from 160 to 800 across, but is cut
        // off at 480. The touch at 700 pixels is 560 across, so "low" gets it.
        Box("high", clip, 0, 0, 640, 320);
        // This one and the next two lie over "high" from 360 to 460, and the touch at (500, 400)
        // falls at 400 both ways: each must let it through for a reason of its own.
        var group = Box("group", null, 360, 360, 100, 100).Add<CanvasGroup>();
        group.TakesTouches = false;
        Box("hidden", null, 360, 360, 100, 100).Active = false;
        Box("not shown", null, 360, 360, 100, 100).Area!.IsShown = false;
        // The touch at (1187, 713) hits its middle, about (950, 150). The empty log shows that it
        // keeps the touch from "low" behind it, though it doesn't answer.
        Box("closing", null, 900, 100, 100, 100).Area!.HearsTouches = false;
        Game.Step();
        Click(new Vector2(x, y));
        Assert.Equal(expected, log);
    }

    [Fact]
    public void ACopyLiesInTheLayerOfItsParent()
    {
        var template = new SceneObject("template");
        template.Add<Image>();
        var dialog = new SceneObject("dialog");
        dialog.Add<Canvas>().Order = 250;
        template.Copy(dialog).Name = "copy";
        // Made last and as large as the screen, it would be found first if the copy didn't lie in
        // the dialog's canvas of order 250.
        Box("screen", null, 0, 0, 1280, 720);
        Game.Step();
        Assert.Equal("copy", CanvasTree.Find(new Vector2(800, 450))!.Name);
    }

    [Fact]
    public void EveryKindOfTouchComesInOrder()
    {
        var button = Box("button", null, 500, 300, 200, 100);
        button.Add(new Teller { Log = log });
        Game.Step();
        log.Clear();

        // Shorter than a frame, in one with the next press
        var at = new Vector2(750, 440);
        // The button covers 625 to 875 by 400 to 525 pixels, so this point is on it.
        Game.Step(1.0 / 60, [Down(at), Up(at), Down(at)]);
        Assert.Equal("down start up click exit down start", Log());
        // Three pixels are too few to begin a drag, so nothing is told.
        Game.Step(1.0 / 60, [Move(at + new Vector2(3, 0))]);
        Assert.Equal("", Log());
        // The first move ends at 810, still on the button, and the second far outside, so the exit
        // falls between the two drags although both come in one frame.
        Game.Step(1.0 / 60, [Move(at + new Vector2(60, 0)), Move(at + new Vector2(600, 0))]);
        Assert.Equal("begin drag exit drag", Log());
        // Let go outside the button, the touch ends without a click.
        Game.Step(1.0 / 60, [Up(at + new Vector2(600, 0))]);
        Assert.Equal("up end", Log());

        Game.Step(1.0 / 60, [Down(at)]);
        // The press that was already heard still gets its up and its exit, but no click. The press
        // that begins while events are off is not heard at all.
        PointerEvents.Enabled = false;
        Game.Step(1.0 / 60, [Up(at), Down(at), Up(at)]);
        Assert.Equal("down start up exit", Log());

        string Log()
        {
            // The Button on the same object logs its own name with a click, which is no call of
            // the Teller. Clearing makes every check cover just the steps since the last one.
            string all = string.Join(' ', log.Where(line => line != "button"));
            log.Clear();
            return all;
        }
    }

    [Fact]
    public void AFieldEndsItsEditingBeforeTheNextPress()
    {
        var field = Field("field", 100);
        field.Ended += text => log.Add("ended " + text);
        var button = Box("ok", null, 100, 300, 200, 100);
        button.Add(new Teller { Log = log });
        player.Tap("field");
        player.Type("にほん");
        log.Clear();
        player.Tap("ok");
        // The field must have given its text away before the button hears anything, or a click on
        // "ok" would work with the old value.
        Assert.Equal("ended にほん,down,start,up,click", string.Join(',', log.Where(line => line != "ok").Take(5)));
    }

    [Fact]
    public void TabGoesOnToTheNextField()
    {
        var row = new SceneObject("row");
        row.NeedArea().IsFull = true;
        row.Begin();
        TextField[] fields = [Field("year", 100, row), Field("month", 200, row), Field("day", 300, row)];
        player.Tap("year");
        player.Type("1990");
        player.Press(Key.Tab);
        player.Type("5");
        Assert.Equal(["1990", "5", ""], fields.Select(field => field.Value));
        // Coming back by Tab selects the whole text, which is why the "91" below replaces "1990"
        // and is not added to it.
        player.Press(Key.Tab, shift: true);
        player.Type("91"); // in place of what stood there
        Assert.Equal(["91", "5", ""], fields.Select(field => field.Value));
    }

    [Fact]
    public void TypesSelectsAndPastes()
    {
        var field = Field("field", 100);
        // The limit counts characters as a reader sees them: the text typed below has seven, the
        // family being one of them though it consists of several code points.
        field.Limit = 8;
        player.Tap("field");
        player.Type("Ava👨‍👩‍👧いろは");
        Assert.Equal("Ava👨‍👩‍👧いろは", field.Value);
        // The caret now stands before the last character, and the shifted step selects the one
        // before it, ろ. Pasted at the start it makes the text eight long, just the limit.
        player.Press(Key.Left);
        player.Press(Key.Left, shift: true);
        player.Press(Key.C, control: true);
        player.Press(Key.Home);
        player.Press(Key.V, control: true);
        Assert.Equal("ろAva👨‍👩‍👧いろは", field.Value);
        player.Press(Key.End);
        player.Type("123");
        Assert.Equal("ろAva👨‍👩‍👧いろは", field.Value); // full
        // Four strokes take は, ろ, い and the whole family; a stroke that took single code points
        // would leave a part of it behind.
        for (int i = 0; i < 4; i++)
            player.Press(Key.Backspace);
        Assert.Equal("ろAva", field.Value);

        // Text still being composed shows in the label but is not yet part of the value. Enter
        // belongs to the composition then, so the field must stay in editing.
        Game.Step(1.0 / 60, [new InputEvent(InputKind.Composition) { Text = "にほ", Caret = 2 },
            new InputEvent(InputKind.KeyDown) { Key = Key.Enter }]);
        Assert.Equal(("ろAva", "ろAvaにほ", true), (field.Value, field.Label!.Value, field.IsEditing));
        // The finished text takes the place of the composition: the cut below finds 日本 and no にほ.
        player.Type("日本");
        player.Press(Key.A, control: true);
        player.Press(Key.X, control: true);
        Assert.Equal(("", "ろAva日本"), (field.Value, Device.Clipboard));

        Game.Step(1.0 / 60, [new InputEvent(InputKind.KeyDown) { Key = Key.Back }]);
        Assert.False(field.IsEditing || Input.BackPressed); // the key was the field's
    }

    [Fact]
    public void ScrollsSwingsBackAndKeepsItsPosition()
    {
        var view = Box("list", null, 400, 100, 300, 400).Add<ScrollView>();
        var content = new SceneObject("content", view.Object);
        // At 300 high the content is smaller than the view's 400, so there is nothing to scroll
        // and the position stays at 1, the top, even when NaN is set.
        content.NeedArea().Place(new Hang(new Vector2(0.5f, 1)), Extent.Fill, 300);
        view.Content = content;
        for (int i = 0; i < 10; i++)
            Box($"cell{i}", content, 0, i * 100, 300, 90);
        Assert.Equal(1, view.VerticalPosition); // all is in view
        view.VerticalPosition = float.NaN;
        Assert.Equal(1, view.VerticalPosition);

        // Now 1000 high, the content has 600 out of view; at 0.5 there are 300 above and 300
        // below.
        content.Area!.SizeDelta = new Vector2(0, 1000);
        view.VerticalPosition = 0.5f;
        Assert.Equal((0.5f, 0f), (view.VerticalPosition, content.LocalPosition.Y));
        view.VerticalPosition = 1;
        log.Clear();
        // Dragging upwards moves towards the end of the list, so the position falls from 1 towards
        // 0. The speed left at release carries it further, by at least 0.01, until it stands.
        player.Drag("cell2", 0, 200);
        Assert.Empty(log); // a list that moves clicks no cell
        Assert.True(view.Velocity.Y > 100);
        float let = view.VerticalPosition;
        player.StepSeconds(3);
        Assert.Equal(0, view.Velocity.Y);
        Assert.InRange(view.VerticalPosition, 0, let - 0.01f);

        view.VerticalPosition = 1;
        // Pulled down at the top, the list gives way beyond 1 and must be back at exactly 1 within
        // a second.
        player.Drag("cell0", 0, -200);
        Assert.True(view.VerticalPosition > 1);
        player.StepSeconds(1);
        Assert.Equal(1, view.VerticalPosition);
        // Once the list is at rest, a tap reaches its cell again.
        player.Tap("cell1");
        Assert.Equal(["cell1"], log);
    }

    [Fact]
    public void AWidgetShowsWhatTheMouseDoesToIt()
    {
        var button = Box("button", null, 0, 0, 100, 100);
        var animator = button.Add<Animator>();
        // The button picks these states by their names, so they must be spelled as here.
        animator.Template = new AnimatorTemplate("Button", [.. new[] { "Normal", "Hovered", "Pressed", "Disabled" }.Select(name =>
            new AnimatorState(name))]);
        var on = new Vector2(50, 850);
        Assert.Equal("Hovered", After(new(InputKind.Hover) { Position = on }));
        Assert.Equal("Pressed", After(Down(on)));
        // The mouse is still over the button after release, hence not "Normal".
        Assert.Equal("Hovered", After(Up(on)));
        Assert.Equal("Normal", After(new(InputKind.Hover) { Position = new(800, 450) }));
        button.Get<Button>()!.Interactable = false;
        Assert.Equal("Disabled", After(Down(on)));

        string After(InputEvent e)
        {
            Game.Step(1.0 / 60, [e]);
            return animator.StateName;
        }
    }

    [Fact]
    public void TogglesOfAGroupTakeTurns()
    {
        var group = new SceneObject("group").Add<ToggleGroup>();
        var toggles = Enumerable.Range(0, 3).Select(i =>
        {
            var toggle = Box($"tab{i}", null, i * 200, 0, 150, 100).Add<Toggle>();
            toggle.Group = group;
            toggle.Changed += on => log.Add($"{i}{(on ? "on" : "off")}");
            return toggle;
        }).ToList();
        toggles[0].IsOn = true;
        // Drops what switching on the first toggle has logged.
        log.Clear();
        player.Tap("tab2");
        // A second tap on the one that is on must not switch it off, and setting it on again must
        // tell nobody.
        player.Tap("tab2");
        toggles[2].IsOn = true;
        // The boxes are buttons too and log "tab2" at each tap. The old toggle is told before the
        // new one.
        Assert.Equal("0off 2on", string.Join(' ', log.Where(line => !line.StartsWith("tab"))));
        Assert.Same(toggles[2], group.Current);
    }

    [Fact]
    public void ADropdownOpensOverAllAndIsLeftByTheBackKey()
    {
        var dropdown = Box("sort", null, 0, 0, 200, 64).Add<Dropdown>();
        var list = Box("list", dropdown.Object, 0, 64, 200, 300);
        (list.Area!.Flow, list.Area.Align) = (Flow.Column, Align.Start);
        dropdown.List = list;
        dropdown.Item = Box("item", list, 0, 0, 200, 64).Get<Button>();
        new SceneObject("label", dropdown.Item!.Object).Add<Text>();
        dropdown.Options = ["Name", "Rank", "Type"];
        // List and item are patterns that stay hidden until the dropdown opens; it then shows
        // copies of the item named "option0", "option1" and so on, with the option's text in their
        // label.
        list.Active = dropdown.Item.Object.Active = false;
        player.Tap("sort");
        Assert.Equal("Rank", player.Read("option1"));
        player.Tap("option1");
        Assert.Equal((1, "Rank", false), (dropdown.Index, dropdown.CaptionText, dropdown.IsOpen));
        player.Tap("sort");
        player.Back();
        Assert.False(dropdown.IsOpen);
    }

    /// <summary>What a player can't touch, the driver refuses, and it says why.</summary>
    [Theory]
    [InlineData("hidden", "it is not on the screen")]
    [InlineData("covered", "Permanent/cover covers it")]
    [InlineData("off", "Permanent/off is switched off")]
    [InlineData("grouped", "Permanent/group/grouped is switched off")]
    [InlineData("outside", "it lies outside the screen, at <-62.5, 837.5>")]
    [InlineData("nowhere", "it is not on the screen")]
    [InlineData("fine", "it is locked; held are test lock: left behind")]
    public void TheDriverCanDoOnlyWhatAPlayerCan(string name, string reason)
    {
        Box("hidden", null, 0, 0, 100, 100).Active = false;
        Box("covered", null, 200, 0, 100, 100);
        Box("cover", null, 150, 0, 200, 100);
        Box("off", null, 400, 0, 100, 100).Get<Button>()!.Interactable = false;
        var group = Box("group", null, 600, 0, 200, 100);
        group.Add<CanvasGroup>().Interactable = false;
        Box("grouped", group, 0, 0, 100, 100);
        Box("outside", null, -100, 0, 100, 100);
        Box("fine", null, 900, 0, 100, 100);
        // The watcher is asked in every case, but reports a lock just for "fine"; a null name
        // means that nothing is held. Disposal at the end of the test frees the lock even when an
        // assertion fails.
        using var held = new Hold(name == "fine" ? "left behind" : null);
        var error = Assert.Throws<PlayerException>(() => player.Tap(name));
        // The message names components as well; their mark is taken out so that the expected
        // reasons stay short.
        Assert.Equal($"'{name}' can't be touched: {reason}", error.Message.Replace("<Button>", ""));
        // A refused tap must not have reached any widget.
        Assert.Empty(log);
        if (name == "fine")
        {
            Assert.Contains("left behind", Assert.Throws<PlayerException>(player.WaitIdle).Message);
            // With the lock gone, the same tap works, so it was the only thing in the way.
            held.Name = null;
            player.WaitIdle();
            player.Tap("fine");
            Assert.Equal(["fine"], log);
        }
    }

    /// <summary>Stands for a lock that a screen took and forgot.</summary>
    sealed class Hold : IDisposable
    {
        static Hold? current;
        /// <summary>
        /// Registered once for the whole run, before the first Hold is made. The watch outlives
        /// each test and therefore looks at current, never at one certain Hold.
        /// </summary>
        static Hold() => Idle.Watch("test lock", static () => current?.Name is { } name ? [name] : [], blocksTouches: true);
        public Hold(string? name) => (Name, current) = (name, this);
        public string? Name;
        public void Dispose() => current = null;
    }

    /// <summary>
    /// Logs one word for each pointer call, so that a test can compare the order as plain text.
    /// </summary>
    sealed class Teller : Component, IPointerDown, IPointerUp, IPointerClick, IPointerExit, IDragStart, IDragBegin, IDrag, IDragEnd
    {
        public required List<string> Log;
        public void OnPointerDown(PointerEvent e) => Log.Add("down");
        public void OnPointerUp(PointerEvent e) => Log.Add("up");
        public void OnPointerClick(PointerEvent e) => Log.Add("click");
        public void OnPointerExit(PointerEvent e) => Log.Add("exit");
        public void OnDragStart(PointerEvent e) => Log.Add("start");
        public void OnDragBegin(PointerEvent e) => Log.Add("begin");
        public void OnDrag(PointerEvent e) => Log.Add("drag");
        public void OnDragEnd(PointerEvent e) => Log.Add("end");
    }

    /// <summary>A button that tells its name in the log, so far from the upper left corner of its parent.</summary>
    SceneObject Box(string name, SceneObject? parent, float x, float y, float width, float height, bool touches = true)
    {
        var item = new SceneObject(name, parent);
        // Hangs from the upper left corner with y counted downwards: x = -100 and a width of 100
        // put the middle at -50, which is -62.5 in pixels.
        item.NeedArea().Place(new Hang(new Vector2(0, 1), new Vector2(x, y)), width, height);
        if (touches)
        {
            item.Add<TouchArea>();
            item.Add<Button>().Clicked += () => log.Add(name);
        }
        return item;
    }

    /// <summary>
    /// The label is set before the field is added, and Begin is called at once, so the field can be
    /// used without a frame in between.
    /// </summary>
    TextField Field(string name, float y, SceneObject? parent = null)
    {
        var item = new SceneObject(name, parent);
        item.NeedArea().Place(new Hang(new Vector2(0, 1), new Vector2(100, y)), 400, 64);
        item.Add<Image>();
        var label = new SceneObject("text", item).Add<Text>();
        var field = new TextField { Label = label };
        item.Add(field);
        item.Begin();
        return field;
    }

    /// <summary>
    /// Press and release come in the same frame, so a click needs just one step.
    /// </summary>
    static void Click(Vector2 at) => Game.Step(1.0 / 60, [Down(at), Up(at)]);
    static InputEvent Down(Vector2 at) => new(InputKind.TouchDown) { Position = at };
    static InputEvent Move(Vector2 at) => new(InputKind.TouchMove) { Position = at };
    static InputEvent Up(Vector2 at) => new(InputKind.TouchUp) { Position = at };
}
