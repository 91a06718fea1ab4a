/*
 * Merges the screen stick, Input.Stick and the keys into one push per frame. Push takes the touch
 * stick first, asks PushedByHand only while that one's strength is 0, and passes the result to the
 * BattleManager. StepAside just sets a flag, which the next Push turns into a flick and clears.
 */
using System.Numerics;

namespace Qov;

/// <summary>The way that the player pushes: with the stick on the screen, a gamepad's, or keys.</summary>
sealed class BattleStick
{
    /// <summary>
    /// Above the threshold, since GamePlayPad.StepFlick asks for strictly more than it.
    /// </summary>
    const float StepFlick = GameConst.StepInptuFlickMagnitudeThreshold * 1.5f;

    static readonly (Key key, Key same, Vector2 way)[] ways =
    [
        (Key.W, Key.Up, new(0, 1)), (Key.S, Key.Down, new(0, -1)), (Key.A, Key.Left, new(-1, 0)), (Key.D, Key.Right, new(1, 0)),
    ];

    bool stepsAside;

    /// <summary>In the next frame.</summary>
    public void StepAside() => stepsAside = true;

    /// <summary>Tells the battle how it stands in this frame.</summary>
    public void Push()
    {
        var touch = TouchManager.Instance;
        var (way, strength, flick) = (touch.StickDir, touch.StickStrength, touch.VirtualKeyFlickVelocity);
        // Opposite keys cancel to zero, which must not be normalized. W with D gives (1, 1), whose
        // length 1.41 is capped to 1.
        if (strength == 0 && PushedByHand() is var pushed && pushed != default)
            (way, strength) = (Vector2.Normalize(pushed), MathF.Min(1, pushed.Length()));
        // Without a direction the step goes backwards, to (0, -1).
        if (stepsAside)
            flick = (way == default ? -Vector2.UnitY : way) * StepFlick;
        stepsAside = false;
        bool isTouched = strength > 0 || touch.VirtualKeyTouchDown;
        GamePlayPadManager.Instance.VirtualPadInputExist = isTouched || flick != default;
        BattleManager.Instance.PushStickChangeEvent(way, flick, strength, isTouched);
    }

    static Vector2 PushedByHand()
    {
        var pushed = Input.Stick;
        foreach (var (key, same, way) in ways)
            if (Input.IsDown(key) || Input.IsDown(same))
                pushed += way;
        return pushed;
    }
}
