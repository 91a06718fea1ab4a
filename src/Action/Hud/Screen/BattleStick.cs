using System.Numerics;

namespace Qov;

/// <summary>The way that the player pushes: with the stick on the screen, a gamepad's, or keys.</summary>
sealed class BattleStick
{
    const float StepFlick = GameConst.StepInptuFlickMagnitudeThreshold * 1.5f;

    bool stepsAside;

    /// <summary>In the next frame.</summary>
    public void StepAside() => stepsAside = true;

    /// <summary>Tells the battle how it stands in this frame.</summary>
    public void Push()
    {
        var touch = TouchManager.Instance;
        var (way, strength, flick) = (touch.StickDir, touch.StickStrength, touch.VirtualKeyFlickVelocity);
        if (strength == 0 && TouchManager.PushedByHand is var pushed && pushed != default)
        {
            way = Vector2.Normalize(pushed);
            strength = pushed.Length();
        }
        if (stepsAside)
            flick = (way == default ? -Vector2.UnitY : way) * StepFlick;
        stepsAside = false;
        bool isTouched = strength > 0 || touch.VirtualKeyTouchDown;
        GamePlayPadManager.Instance.VirtualPadInputExist = strength > 0 || flick != default; // a thumb may rest while minds play
        BattleManager.Instance.PushStickChangeEvent(way, flick, strength, isTouched);
    }
}
