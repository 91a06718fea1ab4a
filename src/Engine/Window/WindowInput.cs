/*
 * Empties SDL's event queue into the caller's list of input events; WindowLoop does this at the
 * start of a frame, with a list it has just cleared. Mouse and fingers both become numbered
 * touches, placed in the logical picture by the same helper, and the window's hints keep SDL from
 * making one out of the other. Keys are translated by ranges and a table, and what no case takes
 * goes on to the gamepads. Finger numbers and the mouse button are remembered between calls, since
 * later events depend on them.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Qov.Engine;

public sealed unsafe partial class Window
{
    /// <summary>
    /// Keys that lie outside the ranges of KeyOf. Two codes may share a key, as both Enter keys do.
    /// </summary>
    static readonly Dictionary<SDL_Keycode, Key> keys = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Back, [SDL_Keycode.SDLK_AC_BACK] = Key.Back,
        [SDL_Keycode.SDLK_RETURN] = Key.Enter, [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter,
        [SDL_Keycode.SDLK_TAB] = Key.Tab, [SDL_Keycode.SDLK_SPACE] = Key.Space,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace, [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_LEFT] = Key.Left, [SDL_Keycode.SDLK_RIGHT] = Key.Right,
        [SDL_Keycode.SDLK_UP] = Key.Up, [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_HOME] = Key.Home, [SDL_Keycode.SDLK_END] = Key.End,
        [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp, [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
    };

    /// <summary>
    /// A default id marks a free place. Places are never removed, so the other fingers keep their
    /// numbers when one lifts.
    /// </summary>
    readonly List<SDL_FingerID> fingers = []; // the place in the list is the number of the touch
    /// <summary>
    /// Motion alone doesn't decide between a drag and hovering; the last press or release of the
    /// left button does.
    /// </summary>
    bool mouseIsDown;

    /// <summary>The system has lost what was shown: it has to be drawn again. For whoever draws to switch off.</summary>
    internal bool IsUncovered { get; set; }

    /// <summary>Adds what the player did since the last call, in order.</summary>
    public void Pump(List<InputEvent> events)
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                    events.Add(new InputEvent(InputKind.Close));
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                    events.Add(new InputEvent(InputKind.Minimised));
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                    // No input event: WindowLoop.Draw sees the flag, has the renderer refresh, and
                    // clears it.
                    IsUncovered = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                    IsUncovered = true;
                    // While the game stands still, WindowLoop skips its frames until this event or
                    // Close arrives, so the flag alone would not wake it.
                    events.Add(new InputEvent(InputKind.Restored));
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP
                    when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                    mouseIsDown = e.button.down;
                    // The mouse is touch 0. Other buttons fail the condition above and are
                    // ignored.
                    events.Add(Touch(e.button.down ? InputKind.TouchDown : InputKind.TouchUp, 0, e.button.x, e.button.y));
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                    events.Add(Touch(mouseIsDown ? InputKind.TouchMove : InputKind.Hover, 0, e.motion.x, e.motion.y));
                    break;
                case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                    events.Add(Touch(InputKind.Wheel, 0, e.wheel.mouse_x,
                        e.wheel.mouse_y) with
                    { Wheel = new Vector2(e.wheel.x, e.wheel.y) });
                    break;
                case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION
                    or SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                    TakeFinger(e.tfinger, events);
                    break;
                // Must stand before the general key case, which knows F11 too. Repeats are left
                // out, or holding the key would switch back and forth.
                case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11 && !e.key.repeat:
                    IsFullScreen = !IsFullScreen;
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP when KeyOf(e.key.key) is var key and not Key.None:
                    // A held key goes on sending KeyDown, marked as repeat. Command, or the
                    // Windows key, counts as Control.
                    events.Add(new InputEvent(e.key.down ? InputKind.KeyDown : InputKind.KeyUp)
                    {
                        Key = key,
                        IsRepeat = e.key.repeat,
                        Shift = (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0,
                        Control = (e.key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0,
                    });
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                    // Copied into a string at once, because SDL's own text doesn't outlive the
                    // event for long.
                    events.Add(new InputEvent(InputKind.Text) { Text = Marshal.PtrToStringUTF8((nint)e.text.text) });
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                    string text = Marshal.PtrToStringUTF8((nint)e.edit.text) ?? "";
                    events.Add(new InputEvent(InputKind.Composition) { Text = text, Caret = CaretIn(text, e.edit.start) });
                    break;
                default:
                    TakeGamepad(e, events);
                    break;
            }
    }

    /// <summary>The first finger is touch 0, as the mouse is.</summary>
    void TakeFinger(SDL_TouchFingerEvent e, List<InputEvent> events)
    {
        int touch = fingers.IndexOf(e.fingerID);
        if (touch < 0)
        {
            // A finger whose landing wasn't seen has no number, so its moves and its lifting are
            // dropped.
            if (e.type != SDL_EventType.SDL_EVENT_FINGER_DOWN)
                return;
            // The lowest free number is taken first: if fingers 0 and 1 are down and 0 lifts, the
            // other stays 1 and the next to land becomes 0.
            touch = fingers.IndexOf(default);
            if (touch < 0)
            {
                touch = fingers.Count;
                fingers.Add(default);
            }
            fingers[touch] = e.fingerID;
        }
        var kind = e.type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => InputKind.TouchDown,
            SDL_EventType.SDL_EVENT_FINGER_MOTION => InputKind.TouchMove,
            SDL_EventType.SDL_EVENT_FINGER_UP => InputKind.TouchUp,
            _ => InputKind.TouchCancel,
        };
        // Freed only after the number was looked up, so the event below still carries it.
        if (kind is InputKind.TouchUp or InputKind.TouchCancel)
            fingers[touch] = default;
        // Fingers come as fractions of the window. They are scaled to the system's units, not to
        // pixels, because Touch applies the density itself: 0.5 of 800 units is 400, and at
        // density 2 that is pixel 800.
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        events.Add(Touch(kind, touch, e.x * width, e.y * height) with { Device = InputDevice.Fingers });
    }

    /// <summary>
    /// Takes a place in the system's units, as SDL's mouse events give it, and turns it into pixels
    /// first, since Size and Picture.FromWindow work in those.
    /// </summary>
    InputEvent Touch(InputKind kind, int touch, float x, float y)
    {
        var (width, height) = Size;
        var pixel = new Vector2(x, y) * SDL_GetWindowPixelDensity(window);
        return new InputEvent(kind) { Touch = touch, Position = Picture.FromWindow(pixel, width, height) };
    }

    /// <summary>
    /// Counts from the start of each range, so letters, digits and F keys must follow each other
    /// without gaps in Key: C is 2 after A and gives Key.A + 2. An unknown code gives the enum's
    /// zero value.
    /// </summary>
    static Key KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        _ => keys.GetValueOrDefault(code),
    };

    /// <summary>The system counts whole characters, strings count halves of the rare ones.</summary>
    static int CaretIn(string text, int characters)
    {
        // A rare character followed by "b" is three halves long: 1 gives caret 2, and 2 gives 3.
        // Zero or less gives 0.
        int caret = 0;
        while (characters-- > 0 && caret < text.Length)
            caret += char.IsHighSurrogate(text[caret]) ? 2 : 1;
        // A lone first half at the end would otherwise put the caret one past the text.
        return Math.Min(caret, text.Length);
    }
}
