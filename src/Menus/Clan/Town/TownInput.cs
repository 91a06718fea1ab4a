using System.Numerics;

namespace Qov;

/// <summary>How the player leads his figure through the town: by the stick on the screen, by keys, and by a touch on himself.</summary>
static class TownInput
{
    static readonly (Key Key, Vector2 Way)[] keys =
    [
        (Key.W, Vector2.UnitY), (Key.Up, Vector2.UnitY), (Key.S, -Vector2.UnitY), (Key.Down, -Vector2.UnitY),
        (Key.D, Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.A, -Vector2.UnitX), (Key.Left, -Vector2.UnitX),
    ];

    /// <summary>As long as 1 he runs.</summary>
    public static Vector2 Stick
    {
        get
        {
            var touch = TouchManager.Instance;
            if (touch.VirtualKeyTouchDown)
                return touch.StickDir * touch.StickStrength;
            if (PointerEvents.Focus is not null)
                return default; // he types
            var way = Vector2.Zero;
            foreach (var (key, step) in keys)
                if (Input.IsDown(key))
                    way += step;
            return way == Vector2.Zero ? way : Vector2.Normalize(way);
        }
    }
}
