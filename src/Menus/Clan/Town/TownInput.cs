using System.Numerics;

namespace Qov;

/// <summary>How the player leads his figure through the town: by the stick on the screen, a gamepad's, or keys.</summary>
static class TownInput
{
    /// <summary>As long as 1 he runs.</summary>
    public static Vector2 Stick
    {
        get
        {
            if (TouchManager.Instance is { VirtualKeyTouchDown: true } touch)
                return touch.StickDir * touch.StickStrength;
            return PointerEvents.Focus is null ? TouchManager.PushedByHand : default; // who types doesn't walk
        }
    }
}
