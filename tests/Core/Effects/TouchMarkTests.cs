/*
 * Feeds touches to the controller that marks them on the screen and reads the result from the
 * names of the playing effects. The constructor makes one pool for each kind of mark, builds the
 * overlay with its camera and picture, and puts a button in the middle of the screen. Touches on
 * the button, beside it and across the screen then lead to different marks.
 */
using System.Numerics;
using GwSystem.GwGraphics;
using GwSystem.GwUI;

namespace Qov.Tests.Effects;

public class TouchMarkTests : EffectTest
{
    const string Tap = ResourceConst.TouchDownEffectName, Press = ResourceConst.TouchButtonEffectName,
        Trail = ResourceConst.TouchTraceEffectName;

    readonly TouchEffectUIController marks;

    public TouchMarkTests()
    {
        // Just the trail loops, as it lasts as long as the drag; the other two end by themselves.
        foreach (string name in new[] { Tap, Press, Trail })
            Effects.CreateEffectPool(name, Sparks(loops: name == Trail), 1, EffectManager.NotEnoughMode.Increase);
        var overlay = new SceneObject("TouchEffectUI");
        var inner = new SceneObject("rootObj", overlay);
        var camera = new SceneObject("camera", inner).Add<Camera>();
        camera.FlatHeight = 9;
        var picture = new SceneObject("picture", inner).Add<RawImage>();
        // The picture lies over the screen and would otherwise take the touches meant for the
        // button.
        picture.TakesTouches = false;
        marks = new TouchEffectUIController { camera = camera, rootObj = inner, touchEffectOffscreen = picture };
        // The controller has its camera, root and picture before it joins the overlay and begins.
        overlay.Add(marks);
        overlay.Begin();

        var button = new SceneObject("button").Add<TouchArea>();
        button.Object.NeedArea().Place("center", 200, 100);
        button.Object.Add(new ButtonTouchEvent { isCallStaticEvent = true });
        button.Object.Begin();
        Game.Step();
        Clock.Scale = 0; // a paused game takes touches too
    }

    static void Touch(InputKind kind, float x, float y) => Game.Step(input: [new InputEvent(kind) { Position = new Vector2(x, y) }]);

    /// <summary>
    /// Sorted, and with one name for each copy, so a mark that was played twice shows as well as a
    /// wrong one.
    /// </summary>
    static string Marks => string.Join(' ', Playing.Select(effect => effect.Name).Order());

    [Fact]
    public void A_tap_a_press_and_a_drag_leave_one_mark_each()
    {
        Touch(InputKind.TouchDown, 100, 100);
        Game.Step();
        Touch(InputKind.TouchUp, 100, 100);
        Assert.Equal(Tap, Marks);
        Assert.True(marks.touchEffectOffscreen.Enabled);
        Step(0.7);
        Assert.Equal("", Marks);
        Assert.False(marks.touchEffectOffscreen.Enabled || marks.camera.Enabled, "nothing is laid over the screen any more");

        // The middle of the screen is inside the button's 200 by 100, so the press mark comes in
        // place of the tap mark.
        Touch(InputKind.TouchDown, 800, 450);
        Assert.Equal(Press, Marks);
        Step(0.7);
        Touch(InputKind.TouchMove, 900, 450);
        // 900 pixels are 9 units high, so a unit is 100 pixels. From the middle at (800, 450) this
        // is (800 / 100, 450 / 100) = (8, 4.5).
        Touch(InputKind.TouchMove, 1600, 900);
        Assert.Equal(Trail, Marks);
        Assert.Equal(new Vector2(8, 4.5f), new Vector2(Playing[0].Object.Position.X, Playing[0].Object.Position.Y)); // the picture's corner
        Touch(InputKind.TouchUp, 1600, 900);
        Step(0.4);
        Assert.Equal(Trail, Marks); // it fades
        // A looping trail wouldn't end alone. The release ends it, with a fade that is over 0.6
        // seconds later.
        Step(0.2);
        Assert.Equal("", Marks);
    }

    [Fact]
    public void Battles_hide_the_marks()
    {
        TouchEffectUIController.messageManager.PushEvent(TouchEffectUIController.MessageType.UIOff, 0);
        Touch(InputKind.TouchDown, 100, 100);
        Assert.Equal("", Marks);
        TouchEffectUIController.messageManager.PushEvent(TouchEffectUIController.MessageType.UIOn, 0);
        // The first touch is still down; it is lifted so that the next one counts as new.
        Touch(InputKind.TouchUp, 100, 100);
        Touch(InputKind.TouchDown, 100, 100);
        Assert.Equal(Tap, Marks);
    }

    public override void Dispose()
    {
        // The controller goes, with a frame to carry that out, while the engine is still there.
        marks.Object.Destroy();
        Game.Step();
        base.Dispose();
    }
}
