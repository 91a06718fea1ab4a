/*
 * Drives buttons, pictures, gauges, text boxes, input fields, toggles, digit strips and touch
 * gestures frame by frame, and compares what they show and report. The helpers at the end build
 * small scene objects, the player or raw input events act on them, and callbacks write to log,
 * whose order is then checked. Touch locks are static state of UIManager, so a lock that one step
 * leaves behind affects the next tap in the same test. Components added with their settings are
 * followed by a call of Begin on their object.
 */
using System.Numerics;
using GwSystem.GwText;
using GwSystem.GwTouch;
using GwSystem.GwUI;

namespace Qov.Tests.Ui;

public class WidgetTests : EngineTest
{
    readonly Player player = new() { Patience = 1 };
    readonly List<string> log = [];

    public WidgetTests()
    {
        TimeManager.CreateInstance();
        TextManager.CreateInstance().Clear();
        new SceneObject("clock", scene: Scene.Permanent).Add<Ticker>();
    }

    /// <summary>Does what the root does for the managers that widgets ask.</summary>
    sealed class Ticker : Component
    {
        protected internal override void OnFrame() => TimeManager.Instance.OnFrame();
    }

    /// <summary>
    /// What is taken (+), given back (-), put aside ([), brought back (]), cleared (0, or d for the default alone), and what is held in the
    /// end.
    /// </summary>
    [Theory]
    [InlineData("+A +A -A", "")]
    [InlineData("+A [ +B ]", "A")]
    [InlineData("+A [ -A ]", "")]
    [InlineData("+A [ +B [ ]", "B")]
    [InlineData("+DefaultLock +A [ +DefaultLock +B d ]", "B")]
    [InlineData("+A [ +B 0 ]", "")]
    [InlineData("] +A -B", "A")]
    public void LocksAreNames(string steps, string held)
    {
        // Bringing back replaces what is held: in +A [ +B ] the A returns and B is lost. Only one
        // set can be aside, so a second [ overwrites the first, and +A [ +B [ ] ends with B. A
        // release also reaches the set aside, or A would come back in +A [ -A ]. Clearing the
        // default forgets that set as well, so the last ] finds nothing to return and B stays.
        foreach (string step in steps.Split(' '))
            (step[0] switch
            {
                '+' => () => UIManager.LockButtonTouch(step[1..]),
                '-' => () => UIManager.ReleaseButtonTouch(step[1..]),
                '[' => UIManager.TmpReleaseAllButtonTouch,
                ']' => UIManager.TmpReturnAllButtonTouch,
                'd' => UIManager.ClearDefault,
                _ => (Action)UIManager.Clear,
            })();
        // Each held name is followed by a comma, the last one too.
        Assert.Equal("Button Touch Lock : " + (held == "" ? "" : held + ","), UIManager.ToString());
        Assert.Equal(held != "", UIManager.ButtonTouchLock);
    }

    // Buttons

    [Fact]
    public void AButtonTakesTheLockAndFiresItsTriggersInTurn()
    {
        var chest = new SceneObject("chest").Add<Animator>();
        chest.Template = new AnimatorTemplate("Chest", new AnimatorState("Wait"), new AnimatorState("A"), new AnimatorState("B"),
            new AnimatorState("C"));
        var button = Button("open", 0);
        button.playAnimationObject = chest.Object;
        button.triggerInfoList = [.. "ABC".Select(name => new TriggerAnimationInfo { animationStateName = name.ToString() })];
        // The first tap plays the second trigger, and after the last one the turn comes round to
        // A.
        foreach (char expected in "BCA")
        {
            player.Tap("open");
            player.Step();
            Assert.Equal(expected.ToString(), chest.StateName);
        }
        Assert.False(UIManager.ButtonTouchLock); // nobody hears of the click

        // With a listener the click keeps DefaultLock until someone releases it. The second tap,
        // forced under that lock, therefore does nothing, and an ordinary tap throws.
        // NotUseButtonTouchLock makes the button ignore the lock, which brings the count to 2.
        button.SetOnClickEvent(() => log.Add("open"));
        player.Tap("open");
        Assert.True(UIManager.IsLockButtonTouch(UIManager.DefaultLockName));
        player.Tap("open", underLocks: true);
        Assert.Equal(["open"], log);
        Assert.Contains("touch lock: DefaultLock", Assert.Throws<PlayerException>(() => player.Tap("open")).Message);
        button.NotUseButtonTouchLock = true;
        player.Tap("open", underLocks: true);
        Assert.Equal(2, log.Count);
    }

    [Theory]
    [InlineData(1.4, "down held up click")]
    [InlineData(2, "down held long held up click")]
    public void ALongPressComesOnceAndTheClickToo(double seconds, string expected)
    {
        var button = Button("hold", 0);
        button.downCallEvent = _ => Note("down");
        button.touchingCallEvent = () => Note("held");
        button.longPressedCallEvent = () => Note("long");
        button.upCallEvent = _ => Note("up");
        button.SetOnClickEvent(() => Note("click"));
        // The long press falls due somewhere between 1.4 and 2 seconds; the holding goes on after
        // it, so held appears a second time.
        player.Hold("hold", seconds);
        Assert.Equal(expected, string.Join(' ', log));

        void Note(string what)
        {
            // Holding is reported again and again, so a repeat of the last word is left out;
            // otherwise the log would depend on the number of frames.
            if (log.LastOrDefault() != what)
                log.Add(what);
        }
    }

    [Fact]
    public void AButtonThatIsLetGoUnderALockIsNotHeld()
    {
        var button = Button("hold", 0);
        int held = 0;
        button.touchingCallEvent = () => held++;
        // The lock is taken while the finger is still down, so the lift happens under it. Once it
        // is released, five more frames must not add to the count.
        button.longPressedCallEvent = () => UIManager.LockButtonTouch("window");
        player.Hold("hold", 2);
        UIManager.ReleaseButtonTouch("window");
        int before = held;
        player.Step(5);
        Assert.Equal(before, held);
    }

    [Fact]
    public void AWidgetShowsThatItsGroupIsOff()
    {
        var panel = new SceneObject("panel");
        var group = panel.Add<CanvasGroup>();
        var item = new SceneObject("item", panel);
        item.Add<Button>();
        var animator = item.Add<Animator>();
        animator.Template = new AnimatorTemplate("Button", new AnimatorState("Normal"), new AnimatorState("Pressed"),
            new AnimatorState("Disabled"));
        player.Step(2);
        // Only the group on the parent is switched off, not the button itself; the item must
        // notice this and play its Disabled state.
        group.Interactable = false;
        player.Step(2);
        Assert.Equal("Disabled", animator.StateName);
    }

    [Fact]
    public void AStateClicksTheButtonOnce()
    {
        var button = Button("auto", 0);
        var animator = button.Object.Add<Animator>();
        animator.Template = new AnimatorTemplate("Auto", new AnimatorState("Wait"), new AnimatorState("End"));
        button.checkAnimator = animator;
        var other = new SceneObject("other");
        // This button has no touch area: it is clicked by its animator arriving in End. The state
        // is reached twice, with Wait in between, and only the first arrival may be logged.
        other.Add(new TestButton { eventCallState = "End", checkAnimator = animator });
        other.Begin();
        other.Get<TestButton>()!.SetOnClickEvent(() => log.Add("end"));
        player.Step();
        Assert.Empty(log);
        animator.SetTrigger("End");
        player.Step(5);
        animator.SetTrigger("Wait");
        player.Step(2);
        animator.SetTrigger("End");
        player.Step(5);
        Assert.Equal(["end"], log);
    }

    [Fact]
    public void PicturesFadeInAndBeginAnewWhenShownAgain()
    {
        var item = new SceneObject("picture");
        var image = item.Add<Image>();
        item.Add(new BaseImgScript { fadeInTimeSec = 0.5f, fadeInWaitTimeSec = 0.1f });
        item.Begin();
        var box = item.Get<BaseImgScript>()!;
        var sprite = new Sprite(Texture.FromPixels(1, 1, new byte[4]));
        box.SetSprite(sprite);
        Assert.Equal((0f, sprite), (image.Color.A, image.Sprite));
        // At 60 frames a second the wait takes 6 frames and the fade 30. Alpha is at one half
        // after 20 frames, and the 40 frames after the restart are more than the 36 that both need
        // together.
        player.Step(6 + 14);
        Assert.Equal(0.5f, image.Color.A, 0.001);
        // Hiding and showing again starts wait and fade from the beginning, though the sprite is
        // the same.
        item.Active = false;
        item.Active = true;
        Assert.Equal(0, image.Color.A);
        player.Step(40);
        Assert.Equal(1, image.Color.A);

        item.Active = false;
        box.SetSprite(sprite);
        Assert.Equal(1, image.Color.A); // nobody sees it coming
    }

    [Theory]
    [InlineData(30, 100, 360, 0.3f, 2)]
    [InlineData(30, 100, 180, 0.15f, 1)]
    [InlineData(200, 100, 360, 1f, 3)]
    [InlineData(0, 0, 360, 0f, 0)]
    public void AGaugeHasTheColourOfItsShare(double value, double most, float turn, float expected, int colour)
    {
        // The fill is the share times turn / 360, kept at 1 or below: 30 of 100 on a half turn
        // gives 0.15. The colour follows that fill and not the bare share, as the first threshold
        // not below it: 30 percent takes the one for 50, 15 percent the one for 20. With a maximum
        // of 0 the fill is 0 and the image stays white.
        Color[] colours = [Color.White, new(1, 0, 0), new(1, 1, 0), new(0, 1, 0)];
        var image = new SceneObject("gauge").Add<Image>();
        image.Fill = Fill.Clockwise;
        image.Object.Add(new BaseImgScript
        {
            eulerMax = turn,
            colorInfoList = [.. new[] { 20, 50, 100 }.Select((percent, i) =>
                new ColorSettingInfo { thresholdMax = percent, color = colours[i + 1] })],
        });
        image.Object.Begin();
        image.Get<BaseImgScript>()!.SettingUpdate(value, most);
        Assert.Equal((expected, colours[colour]), (image.FillAmount, image.Color));
    }

    // Texts

    public static TheoryData<string, Action<GwBaseTextBoxScript>> NumberForms => new()
    {
        { "Lv007", box => { box.frontString = "Lv"; box.SetIntegerText(7, 3); } },
        { "1234", box => box.SetIntegerText(1234, 3) },
        { "-5", box => box.SetLongText(-5) },
        { "999+", box => { Cap(box); box.SetLongText(1500); } },
        { "999", box => { Cap(box); box.SetLongText(999); } },
        { "00999+", box => { Cap(box); box.SetNumberText(1500, 5); } },
        { "0!", box => { (box.checkMaxNumber, box.maxNumber, box.addStringToOverMaxNumber) = (true, "many", "!"); box.SetLongText(3); } },
        { "2.5", box => box.SetNumberText(2.5f) },
        { "0.3333333", box => box.SetNumberText(1 / 3f) },
        { "03", box => box.SetNumberText(3, 2) },
        { "1.2", box => box.SetDoubleText(1.2345, 0, 1) },
        { "1.2345", box => box.SetDoubleText(1.2345, 0, 0) },
        { "2.0", box => box.SetDoubleText(1.96, 0, 1) },
        { "0.13", box => box.SetDoubleText(0.125, 0, 2) },
        { "05", box => box.SetDoubleText(5, 2, 0) },
        { "999.0+", box => { Cap(box); box.SetDoubleText(1000.5, 0, 1); } },
        { "01:02:05", box => box.SetTimeText(3725) },
        { "25:00:00", box => { box.frontString = "never"; box.SetTimeText(90000); } },
        { "00:01:00", box => box.SetTimeText(59.9996) },
        { "T17:05:09", box => { box.frontString = "T"; box.SetTimeText(new DateTime(2026, 1, 2, 17, 5, 9)); } },
        { "+0", box => UIUtil.SetNumberText(box, 0, true) },
        { "+Lv12", box => { box.frontString = "Lv"; UIUtil.SetNumberText(box, 12, true); } },
        { "-5", box => UIUtil.SetNumberText(box, -5, true) },
    };

    /// <summary>
    /// The limit is given as text and is read in spite of the spaces around it.
    /// </summary>
    static void Cap(GwBaseTextBoxScript box) => (box.checkMaxNumber, box.maxNumber, box.addStringToOverMaxNumber) = (true, " 999 ", "+");

    /// <summary>
    /// Padding never shortens a number, and the front string comes before the zeros. A number above
    /// the limit is replaced by the limit, and the added string follows the padded digits; a number
    /// equal to the limit is left alone. A limit that can't be read, such as many, counts as 0.
    /// With 0 decimals a double keeps all its digits; otherwise halves are rounded up, so 0.125
    /// becomes 0.13.
    /// </summary>
    [Theory, MemberData(nameof(NumberForms))]
    public void NumbersAndTimesHaveFixedForms(string expected, Action<GwBaseTextBoxScript> set)
    {
        var box = TextBox("number");
        set(box);
        // Seconds are split into hours, minutes and seconds: 3725 is 3600 + 120 + 5. Hours run on
        // past 24, 59.9996 is rounded up to a full minute, and the front string is used for a
        // DateTime but not for seconds. A signed number puts the plus before the front string, and
        // zero gets one too.
        Assert.Equal(expected, box.Get<Text>()!.Value);
    }

    [Fact]
    public void ATextOfCodeIsNotOverwrittenByTheDefault()
    {
        var data = new TextData();
        data.SetText("Title_Start", "Wake them");
        TextManager.Instance.RegistTextData(data);
        BaseTextBox hidden = TextBox("hidden"), plain = TextBox("plain");
        // The text is set while the object is hidden, before it has been shown for the first time.
        // Showing it must not bring in the default label, while plain, which was never set, takes
        // its label.
        hidden.Object.Active = false;
        hidden.defaultTextLabel = plain.defaultAndroidTextLabel = "Title_Start";
        hidden.SetText("set by code");
        player.Step();
        hidden.Object.Active = true;
        player.Step();
        Assert.Equal(("set by code", "Wake them"), (hidden.GetText(), plain.GetText()));
    }

    [Fact]
    public void AFieldLocksTheRestUntilThePressElsewhere()
    {
        var field = Field("field", 200);
        var other = Field("other", 300);
        Button("ok", 0).SetOnClickEvent(() => log.Add(field.GetText()));
        player.Tap("field");
        // The lock carries the id of the field, so two fields never share a name.
        Assert.True(UIManager.IsLockButtonTouch($"CustomInputField Lock {field.inputField!.Id}"));
        player.Type("エイヴァ");
        player.Tap("ok"); // once
        Assert.Equal(["エイヴァ"], log);
        // The click on ok has a listener and so leaves DefaultLock behind, which would block the
        // next tap on a field.
        UIManager.Clear();

        player.Tap("field");
        player.Tap("other");
        Assert.Equal((false, true), (field.inputField.IsEditing, other.inputField!.IsEditing));
        // The field is destroyed while it is being edited, and its lock has to go with it or
        // CheckIdle fails.
        other.Object.Destroy();
        player.Step();
        Player.CheckIdle();

        UIManager.LockButtonTouch("request");
        player.Tap("field", underLocks: true);
        Assert.False(field.inputField.IsEditing);
    }

    // Toggles

    [Fact]
    public void TogglesOfAGroupFollowTheirFlags()
    {
        var root = new SceneObject("group");
        root.Add<ToggleGroup>();
        var group = new BaseToggleGroup();
        for (int i = 0; i < 3; i++)
        {
            var item = Area($"tab{i}", i * 200);
            item.Add<Toggle>();
            item.Add<BaseToggle>();
            var shown = new SceneObject("shown", item);
            group.toggleList.Add(new ToggleInfo { toggle = item.Get<Toggle>(), toggleTriggerObject = shown });
        }
        group.toggleList[0].toggle!.IsOn = true;
        root.Add(group);
        root.Begin();
        player.Step();
        for (int i = 0; i < 3; i++)
        {
            // A copy for each round, since the lambdas would otherwise share the loop variable and
            // all report 3.
            int tab = i;
            group.AddListener(i, on => log.Add($"{tab}{(on ? "+" : "-")}"));
        }
        group.GetToggle(1)!.Get<BaseToggle>()!.ignoreRegistFuncOnOFFChanged = true;

        player.Tap("tab1");
        // The tap on tab1 tells both changes, first the tab that goes off. This call moves the
        // flag to tab 2 without a word to the listeners, yet the shown objects follow.
        group.SetIsOnTrigger(2, true, true);
        Assert.Equal("0- 1+", string.Join(' ', log));
        Assert.Equal([false, false, true], group.toggleList.Select(info => info.toggleTriggerObject!.Active));

        UIManager.LockButtonTouch("request");
        player.Tap("tab0", underLocks: true);
        Assert.Equal((2, true), (log.Count, group.GetToggle(0)!.IsOn)); // it changes, but nobody hears of it
        // An index outside the list is ignored when setting, and gives null when asking.
        group.SetIsOnTrigger(7, true);
        Assert.Null(group.GetToggle(-1));
    }

    [Theory]
    [InlineData(42, false, "0 0 4 2")]
    [InlineData(42, true, "- - 4 2")]
    [InlineData(0, true, "- - - 0")]
    [InlineData(1005, true, "1 0 0 5")]
    public void FiguresAreCutFromTheirStrip(long value, bool hideZeros, string expected)
    {
        var item = new SceneObject("figures");
        item.Add(new BaseFigureBox
        {
            maxDigit = 4, useDigitTextureWidth = 10, useDigitTextureHeight = 20, startV = 0.5f, disableZeroPadding = hideZeros,
            texture = Texture.FromPixels(100, 80, new byte[100 * 80 * 4]),
        });
        item.Begin();
        item.Get<BaseFigureBox>()!.SetValue(value);
        // Each figure is 10 of 100 pixels wide, so Uv.X times 10 is the digit itself. Hiding turns
        // off leading zeros only: 1005 keeps its inner ones, and 0 keeps its last figure.
        Assert.Equal(expected, string.Join(' ', item.Children.Select(digit =>
            digit.Active ? MathF.Round(digit.Get<RawImage>()!.Uv.X * 10).ToString() : "-")));
        Assert.Equal(0.25f, item.Children[^1].Get<RawImage>()!.Uv.Y);
    }

    // Fingers

    [Theory]
    [InlineData(0.2, 100, 0, "<500, 0>")]
    [InlineData(0.2, -1000, 1, "<-3000, 0>")] // kept between the limits
    [InlineData(0.5, 0, 0, "")] // it rested
    public void AFlickHasTheSpeedOfItsEnd(double seconds, float right, float up, string expected)
    {
        var area = Area("area", 0, 1280);
        // The limits hold for each axis. 1000 points in 0.2 s are 5000 a second and are cut to
        // 3000, while 1 point makes 5 a second, which is below 10 and counts as 0.
        area.Add(new FlickChecker { checkFlickVelocityLimit = true, minFlickVelocity = new(10), maxFlickVelocity = new(3000) });
        area.Begin();
        area.Get<FlickChecker>()!.onFlick = velocity => log.Add($"<{velocity.X:0}, {velocity.Y:0}>");
        if (right == 0)
            player.Hold("area", seconds);
        else
            player.Drag("area", right / Canvas.PointsPerUnit, up / Canvas.PointsPerUnit, seconds - 1 / 60.0);
        player.Step();
        Assert.Equal(expected, string.Join(' ', log));
    }

    [Fact]
    public void ALongSwipeThatEndsWithItsLastMoveIsAFlickToo()
    {
        var checker = Area("area", 0, 1280).Add<FlickChecker>();
        checker.onFlick = velocity => log.Add($"{velocity.X:0}");
        for (int i = 0; i <= 19; i++) // 10 points a frame, for more than 0.3 s
        {
            var at = new Vector2(100 + 10 * i, 850);
            InputEvent move = new(i == 0 ? InputKind.TouchDown : InputKind.TouchMove) { Position = at };
            // The last frame carries the move and the lift together. Ten points in a sixtieth of a
            // second make the 600 expected below.
            Game.Step(1.0 / 60, i < 19 ? [move] : [move, new InputEvent(InputKind.TouchUp) { Position = at }]);
        }
        Assert.Equal(["600"], log);
    }

    [Fact]
    public void TheStickFollowsOneFingerOnly()
    {
        Input.MultiTouch = true;
        var area = Area("pad", 0, 640);
        var stick = new SceneObject("stick", area).Add<Joystick>();
        stick.Object.NeedArea().Place(Hang.Center, 100, 100);
        area.Add(new GwTouchEventScript { joystickObj = stick.Object });
        area.Begin();
        var pad = area.Get<GwTouchEventScript>()!;
        player.Step();
        Assert.False(stick.Object.Active);

        Touch(InputKind.TouchDown, 0, 200, 800);
        Touch(InputKind.TouchDown, 1, 400, 800);
        Touch(InputKind.TouchMove, 1, 400, 700);
        // The second finger has already moved down without effect; only this move of the first, 50
        // points to the right, sets direction and strength.
        Touch(InputKind.TouchMove, 0, 250, 800);
        Assert.Equal((new Vector2(1, 0), 0.5f), (pad.StickDir, pad.StickStrength));
        // The stick stays where the first finger came down and does not travel with it.
        Assert.Equal(0, (stick.Object.Area!.ToPicture(Vector2.Zero) - new Vector2(200, 800)).Length(), 0.01);
        Touch(InputKind.TouchUp, 1, 400, 700);
        Assert.True(pad.VirtualKeyTouchDown);
        // The first finger is still down here, so the clearing can't rely on a lift.
        pad.ForceClear();
        Assert.Equal((Vector2.Zero, false), (pad.StickDir, stick.Object.Active));
        Assert.Equal(TouchPhase.Ended, GwTouchEventScript.GetTouchPhase(5));

        // Sends one event in a frame of its own, so events of two fingers never arrive together.
        static void Touch(InputKind kind, int id, float x, float y) =>
            Game.Step(1.0 / 60, [new InputEvent(kind) { Touch = id, Position = new Vector2(x, y) }]);
    }

    // Helpers

    sealed class TestButton : GwBaseImgButtonScript<TriggerAnimationInfo>;

    SceneObject Area(string name, float x, float width = 150)
    {
        var item = new SceneObject(name);
        // At the default width of 150, neighbours 200 apart don't overlap, and a tap meets just
        // one of them.
        item.NeedArea().Place(new Hang(new Vector2(0, 1), new Vector2(x, 0)), width, 100);
        item.Add<TouchArea>();
        return item;
    }

    TestButton Button(string name, float x)
    {
        var item = Area(name, x);
        item.Add<Button>();
        return item.Add<TestButton>();
    }

    static BaseTextBox TextBox(string name)
    {
        var item = new SceneObject(name);
        item.Add<Text>();
        return item.Add<BaseTextBox>();
    }

    BaseInputField Field(string name, float x)
    {
        var item = Area(name, x, 90);
        item.Add(new CustomInputField { Label = new SceneObject("text", item).Add<Text>() });
        item.Add(new BaseInputField());
        item.Begin();
        // The field is linked by hand after Begin, and tests read the id and the editing state
        // through it.
        item.Get<BaseInputField>()!.inputField = item.Get<CustomInputField>();
        return item.Get<BaseInputField>()!;
    }
}
