/*
 * Sends touches to the growth tree's board, one event per frame, and watches the position and
 * scale of what lies inside. The same board goes through a drag, a pinch and a tap in turn, so the
 * tap count also shows that the gestures before left nothing behind.
 */
using System.Numerics;

namespace Qov.Tests.Growth;

/// <summary>The growth tree's board under a player's fingers.</summary>
public sealed class BoardTests : EngineTest
{
    [Fact]
    public void OneFingerMovesItTwoZoomAndNeitherIsATap()
    {
        var board = new SceneObject("board");
        board.NeedArea().Place("center", 1280, 720);
        board.Add<TouchArea>();
        var inside = new SceneObject("inside", board);
        inside.NeedArea();
        var hand = new GrowthTreeScrollRectWrapper { boardImageObj = inside };
        board.Add(hand);
        board.Begin();
        int taps = 0;
        hand.Tapped += () => taps++;
        Game.Step();
        // Read after the first step and before any touch, as the measure for both checks of the
        // scale.
        float usual = inside.LocalScale.X;

        Touch(InputKind.TouchDown, 0, 400);
        Touch(InputKind.TouchMove, 0, 450);
        Touch(InputKind.TouchMove, 0, 600);
        Touch(InputKind.TouchUp, 0, 600);
        // The finger went 200 to the right. The check asks for more than 50, so it doesn't depend
        // on where the drag sets in.
        Assert.True(inside.LocalPosition.X > 50);
        Assert.Equal((usual, 0), (inside.LocalScale.X, taps));

        // The fingers start 200 apart and end 450 apart, from 650 to 1100, which has to enlarge
        // the inside by more than a fifth.
        Touch(InputKind.TouchDown, 0, 700);
        Touch(InputKind.TouchDown, 1, 900);
        Touch(InputKind.TouchMove, 0, 650);
        Touch(InputKind.TouchMove, 1, 950);
        Touch(InputKind.TouchMove, 1, 1100);
        Touch(InputKind.TouchUp, 0, 650);
        Touch(InputKind.TouchUp, 1, 1100);
        Assert.True(inside.LocalScale.X > usual * 1.2f);
        Assert.Equal(0, taps);

        // Down and up at the same point is the one gesture here that counts as a tap.
        Touch(InputKind.TouchDown, 0, 700);
        Touch(InputKind.TouchUp, 0, 700);
        Assert.Equal(1, taps);

        static void Touch(InputKind kind, int finger, float x) =>
            Game.Step(1.0 / 60, [new InputEvent(kind) { Touch = finger, Position = new Vector2(x, 450) }]);
    }
}
