/*
 * Pushes hand-made SDL events and checks what Window.Pump makes of them, written as one string.
 * Push puts an event into SDL's queue, and Read takes the results from the window and formats
 * them. Pump does both in a single fixture.Run, so no other test's work falls between. Expected
 * positions follow x * 2 and (525 - y) * 2 from window points.
 */
using System.Text;
using SDL;

namespace Qov.Tests;

/// <summary>The window is 800 by 600: the picture has bars of 75 above and below, and two points a pixel.</summary>
public unsafe class InputTests(WindowFixture fixture)
{
    [Fact]
    public void Clicks_shorter_than_a_frame_all_arrive_in_order()
    {
        string events = Pump(() =>
        {
            for (int i = 1; i <= 2; i++)
            {
                Push(new SDL_MouseButtonEvent
                {
                    type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, down = true, x = 100 * i,
                    y = 75
                });
                Push(new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 100 * i, y = 525 });
                Push(new SDL_MouseButtonEvent { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, button = 1, x = 100 * i, y = 525 });
                // nothing is held: it only hovers
                Push(new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 5, y = 5 });
            }
        });
        // Y counts from the lower edge of the picture: 75 gives 900 and 525 gives 0. The hover at
        // y 5 lies in the upper bar and still arrives, as 1040.
        Assert.Equal("TouchDown 0 200,900; TouchMove 0 200,0; TouchUp 0 200,0; Hover 0 10,1040; TouchDown 0 400,900; TouchMove 0 400,0; TouchUp 0 400,0; Hover 0 10,1040", events);
    }

    [Fact]
    public void Fingers_are_numbered_from_0_and_numbers_are_used_again()
    {
        string events = Pump(() =>
        {
            Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 71);
            Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 72);
            Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 71);
            Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 73);
            Finger(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 72);
        });
        // 71 gets 0 and 72 gets 1. When 71 lifts, 0 is free and goes to 73, while 72 keeps 1 until
        // it is cancelled.
        Assert.Equal("TouchDown 0 800,450; TouchDown 1 800,450; TouchUp 0 800,450; TouchDown 0 800,450; TouchCancel 1 800,450", events);

        static void Finger(SDL_EventType type, ulong id) =>
            Push(new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)id, x = 0.5f, y = 0.5f });
    }

    [Fact]
    public void Composed_text_comes_with_its_caret()
    {
        byte[] text = Encoding.UTF8.GetBytes("𠮷野家\0");
        string events = fixture.Run(window =>
        {
            // The events carry only the pointer, so the bytes stay pinned until Read has pumped
            // them.
            fixed (byte* first = text)
            {
                Push(new SDL_TextEditingEvent { type = SDL_EventType.SDL_EVENT_TEXT_EDITING, text = first, start = 2 });
                Push(new SDL_TextInputEvent { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = first });
                return Read(window);
            }
        });
        Assert.Equal("Composition 𠮷野家 3; Text 𠮷野家 0", events); // the first character is two halves long
    }

    string Pump(Action push) => fixture.Run(window =>
    {
        push();
        return Read(window);
    });

    static string Read(Window window)
    {
        var events = new List<InputEvent>();
        window.Pump(events);
        return string.Join("; ", events.Select(e => e.Text is null
            ? $"{e.Kind} {e.Touch} {e.Position.X:0},{e.Position.Y:0}" : $"{e.Kind} {e.Text} {e.Caret}"));
    }

    /// <summary>
    /// T has to be one of the structs that SDL_Event unites: it is laid over the start of a zeroed
    /// event, and its type tells SDL how to read the rest.
    /// </summary>
    static void Push<T>(T part) where T : unmanaged
    {
        SDL_Event e = default;
        *(T*)&e = part;
        SDL3.SDL_PushEvent(&e);
    }
}
