using System.Numerics;

namespace Qov.Engine;

public enum InputKind
{
    TouchDown, TouchMove, TouchUp, TouchCancel,

    /// <summary>The mouse moves with no button held.</summary>
    Hover,
    Wheel,
    KeyDown, KeyUp,

    /// <summary>A gamepad's stick stands elsewhere: its position is its way, of length 1 at most.</summary>
    Stick,

    /// <summary>Finished text from the keyboard or an input method.</summary>
    Text,

    /// <summary>Text that is still being composed, shown in the field but not yet part of it.</summary>
    Composition,

    Minimised, Restored, Close,
}

public enum Key
{
    None, Back, Enter, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown, Space,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,

    /// <summary>A gamepad's buttons by where they lie; its start button is the back key.</summary>
    PadSouth, PadEast, PadWest, PadNorth, PadLeft, PadRight, PadLeftTrigger, PadRightTrigger, PadRightStick, PadView,
    PadCrossLeft, PadCrossUp, PadCrossRight, PadCrossDown,
}

/// <summary>What the player has in his hands. A mouse belongs to the keyboard.</summary>
public enum InputDevice { Keyboard, Gamepad, Fingers }

/// <summary>
/// One thing that the player did, from the window or from a test. Positions are points of the logical picture, 1600 by 900,
/// counted from the lower left corner. The mouse's left button is touch 0.
/// </summary>
public readonly record struct InputEvent(InputKind Kind)
{
    public int Touch { get; init; }
    public Vector2 Position { get; init; }

    public InputDevice Device { get; init; }

    /// <summary>Steps of the wheel.</summary>
    public Vector2 Wheel { get; init; }

    public Key Key { get; init; }
    public bool Control { get; init; }
    public bool Shift { get; init; }
    public bool IsRepeat { get; init; }
    public string? Text { get; init; }

    /// <summary>Where the caret stands in a composition.</summary>
    public int Caret { get; init; }
}
