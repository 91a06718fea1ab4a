using System.Numerics;

namespace Qov.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

public readonly record struct Touch(int Id, Vector2 Position, Vector2 Start, Vector2 Move, TouchPhase Phase)
{
    /// <summary>The phase of the next frame, if nothing happens.</summary>
    internal TouchPhase Next { get; init; } = TouchPhase.Stationary;
}

/// <summary>What the player touches and presses, as it stands for the whole frame.</summary>
public static class Input
{
    static readonly List<Touch> touches = [];
    static readonly HashSet<Key> down = [], pressed = [];

    /// <summary>A touch that ended stays in the list for one frame.</summary>
    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>When off, only touch 0 counts.</summary>
    public static bool MultiTouch { get; set; }

    /// <summary>Where the player's hand is, or was last; a mouse also while nothing is pressed.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>The way of a gamepad's stick, y upwards, of length 1 at most.</summary>
    public static Vector2 Stick { get; private set; }

    /// <summary>What was used last.</summary>
    public static InputDevice Device { get; private set; }

    /// <summary>The back key, pressed in this frame.</summary>
    public static bool BackPressed => pressed.Contains(Key.Back);

    public static bool IsDown(Key key) => down.Contains(key);
    public static bool IsPressed(Key key) => pressed.Contains(key);

    /// <summary>Somebody has answered the key: to all others it was not pressed in this frame.</summary>
    public static void Use(Key key) => pressed.Remove(key);

    /// <summary>Forgets which keys are held. Touches go on, or their ends would never be told.</summary>
    public static void ReleaseKeys()
    {
        down.Clear();
        pressed.Clear();
        Stick = default;
    }

    /// <summary>The player has put the window away: nobody will tell any more when he lets go.</summary>
    internal static void ReleaseAll()
    {
        ReleaseKeys();
        for (int i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Cancelled };
    }

    internal static void Reset()
    {
        touches.Clear();
        Device = default;
        Pointer = default;
        ReleaseKeys();
        MultiTouch = false;
    }

    /// <summary>The frame begins: what ended is gone, what moved rests.</summary>
    internal static void BeginFrame()
    {
        pressed.Clear();
        touches.RemoveAll(static touch => touch.Phase >= TouchPhase.Ended);
        for (int i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = touches[i].Next, Move = default };
    }

    internal static void Take(in InputEvent e)
    {
        if (e.Kind is InputKind.TouchDown or InputKind.KeyDown or InputKind.Stick)
            Device = e.Device;
        if (e.Kind is InputKind.TouchDown or InputKind.TouchMove or InputKind.Hover)
            Pointer = e.Position;
        switch (e.Kind)
        {
            case InputKind.TouchDown when MultiTouch || e.Touch == 0:
                if (IndexOf(e.Touch) is var old and >= 0)
                    touches.RemoveAt(old);
                touches.Add(new Touch(e.Touch, e.Position, e.Position, default, TouchPhase.Began));
                break;
            case InputKind.TouchMove or InputKind.TouchUp or InputKind.TouchCancel:
                int at = IndexOf(e.Touch);
                if (at < 0)
                    break;
                var touch = touches[at];
                var phase = e.Kind switch
                {
                    InputKind.TouchUp => TouchPhase.Ended,
                    InputKind.TouchCancel => TouchPhase.Cancelled,
                    _ => TouchPhase.Moved,
                };
                touch = touch with { Position = e.Position, Move = touch.Move + e.Position - touch.Position };
                // The frame in which it began shows that, also of a tap that is shorter than a frame.
                touches[at] = touch.Phase != TouchPhase.Began ? touch with { Phase = phase }
                    : phase == TouchPhase.Moved ? touch : touch with { Next = phase };
                break;
            case InputKind.KeyDown:
                down.Add(e.Key);
                if (!e.IsRepeat)
                    pressed.Add(e.Key);
                break;
            case InputKind.KeyUp:
                down.Remove(e.Key);
                break;
            case InputKind.Stick:
                Stick = e.Position;
                break;
        }

        static int IndexOf(int id)
        {
            int at = touches.Count - 1;
            while (at >= 0 && touches[at].Id != id)
                at--;
            return at;
        }
    }
}
