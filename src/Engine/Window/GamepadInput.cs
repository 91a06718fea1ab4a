/*
 * Turns SDL's gamepad events into the kind of input events that the keyboard makes, and adds them
 * to the list of Pump, which hands over whatever its own cases don't take. Buttons go through a
 * table, triggers become keys at a threshold, and the left stick becomes a direction. Stick and
 * triggers have one state for the whole window, not one per pad, and tell something only when that
 * state changes.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_GamepadButton;

namespace Qov.Engine;

// Gamepads: all that are plugged in speak as one.
public sealed unsafe partial class Window
{
    const float DeadZone = 0.2f, TriggerPoint = 0.5f;

    /// <summary>
    /// A button that isn't listed gives no event. Start shares Key.Back with Escape.
    /// </summary>
    static readonly Dictionary<SDL_GamepadButton, Key> buttons = new()
    {
        [SDL_GAMEPAD_BUTTON_SOUTH] = Key.PadSouth, [SDL_GAMEPAD_BUTTON_EAST] = Key.PadEast,
        [SDL_GAMEPAD_BUTTON_WEST] = Key.PadWest, [SDL_GAMEPAD_BUTTON_NORTH] = Key.PadNorth,
        [SDL_GAMEPAD_BUTTON_LEFT_SHOULDER] = Key.PadLeft, [SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER] = Key.PadRight,
        [SDL_GAMEPAD_BUTTON_RIGHT_STICK] = Key.PadRightStick,
        [SDL_GAMEPAD_BUTTON_BACK] = Key.PadView, [SDL_GAMEPAD_BUTTON_START] = Key.Back,
        [SDL_GAMEPAD_BUTTON_DPAD_LEFT] = Key.PadCrossLeft, [SDL_GAMEPAD_BUTTON_DPAD_RIGHT] = Key.PadCrossRight,
        [SDL_GAMEPAD_BUTTON_DPAD_UP] = Key.PadCrossUp, [SDL_GAMEPAD_BUTTON_DPAD_DOWN] = Key.PadCrossDown,
    };

    /// <summary>
    /// As pushed, before the dead zone: X and Y come in separate events, so the other half must be
    /// kept.
    /// </summary>
    Vector2 stick;
    bool leftTrigger, rightTrigger;

    void TakeGamepad(in SDL_Event e, List<InputEvent> events)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                // Only an opened pad sends its buttons and axes.
                SDL_OpenGamepad(e.gdevice.which); // closed with the program
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP
                when buttons.TryGetValue(e.gbutton.Button, out var key):
                Press(key, e.gbutton.down, events);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                float value = e.gaxis.value / 32767f;
                switch (e.gaxis.Axis)
                {
                    case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX: Push(stick with { X = value }, events); break;
                    // SDL counts downwards; here up is positive.
                    case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY: Push(stick with { Y = -value }, events); break;
                    case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER: Pull(ref leftTrigger, value, Key.PadLeftTrigger, events); break;
                    case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER: Pull(ref rightTrigger, value, Key.PadRightTrigger, events); break;
                }
                break;
        }
    }

    /// <summary>One that lies still is never quite in its middle.</summary>
    void Push(Vector2 pushed, List<InputEvent> events)
    {
        // Trembling inside the dead zone compares zero with zero and adds nothing; coming back
        // into it adds one event with position zero.
        var (before, now) = (Live(stick), Live(pushed));
        stick = pushed;
        if (before != now)
            events.Add(new InputEvent(InputKind.Stick) { Position = now, Device = InputDevice.Gamepad });

        // A push of (0.1, 0.1) is 0.14 long and counts as none; (1, 1) is shortened to (0.71,
        // 0.71); (0.6, 0) stays.
        static Vector2 Live(Vector2 way) => way.Length() < DeadZone ? default : way / MathF.Max(1, way.Length());
    }

    static void Pull(ref bool isDown, float value, Key key, List<InputEvent> events)
    {
        // The comparison with the threshold binds first: values of 0.3, 0.7 and 0.9 give a single
        // KeyDown, at 0.7.
        if (isDown == value > TriggerPoint)
            return;
        isDown = !isDown;
        Press(key, isDown, events);
    }

    static void Press(Key key, bool isDown, List<InputEvent> events) =>
        events.Add(new InputEvent(isDown ? InputKind.KeyDown : InputKind.KeyUp) { Key = key, Device = InputDevice.Gamepad });
}
