using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Qov.Engine;

/// <summary>No window can be opened here. The message is one line that says why.</summary>
public sealed class NoDisplayException(string message) : Exception(message);

/// <summary>The window of the program, with its input. Belongs to the thread that opened it.</summary>
public sealed unsafe partial class Window : IDisposable
{
    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;

    /// <summary>A hidden one is for taking pictures: on Linux it needs no display.</summary>
    public Window(string title, int width, int height, bool hidden = false)
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8); // with it, quick clicks come twice
        if (hidden && OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        else if (OperatingSystem.IsLinux() && !Has("DISPLAY") && !Has("WAYLAND_DISPLAY"))
            throw new NoDisplayException("No window can be opened: there is no display."); // asked itself, SDL's drivers complain at length
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoDisplayException($"No window can be opened: {SDL_GetError()}.");
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD); // without it, one plays with what else there is

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | (hidden ? SDL_WindowFlags.SDL_WINDOW_HIDDEN : 0);
        if (!hidden)
            (width, height) = FitDisplay(width, height);
        window = SDL_CreateWindow(title, width, height, flags);
        context = window == null ? null : SDL_GL_CreateContext(window);
        if (context == null)
        {
            string reason = SDL_GetError()?.TrimEnd('.') ?? "unknown reason";
            Dispose();
            throw new NoDisplayException($"The game needs OpenGL 3.3. A newer graphics driver may help. ({reason}.)");
        }
        SDL_GL_SetSwapInterval(0); // the frame limiter sets the pace
        Graphics = new GraphicsDevice(name => SDL_GL_GetProcAddress(name));
        SDL_SetWindowMinimumSize(window, 480, 270);
        Device.Window = this;
    }

    public GraphicsDevice Graphics { get; }

    /// <summary>In pixels, which are finer than the system's units on some displays.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (Math.Max(1, width), Math.Max(1, height));
        }
    }

    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(window, value);
    }

    internal string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    internal void KeepAwake(bool on) => _ = on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();

    internal void AskForAttention() => SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);

    internal bool OpenAddress(string address) => SDL_OpenURL(address);

    internal void BeginText(Rect area)
    {
        var (width, height) = Size;
        var place = Picture.In(width, height);
        float scale = place.Width / Picture.Width, density = SDL_GetWindowPixelDensity(window);
        var box = new SDL_Rect
        {
            x = (int)((place.X + area.X * scale) / density),
            y = (int)((place.Bottom - (area.Y + area.Height) * scale) / density),
            w = (int)(area.Width * scale / density),
            h = (int)(area.Height * scale / density),
        };
        SDL_SetTextInputArea(window, &box, 0);
        if (!SDL_TextInputActive(window))
            SDL_StartTextInput(window);
    }

    internal void EndText() => SDL_StopTextInput(window);

    /// <summary>Trouble in a window of the system's own, which needs no OpenGL, until the player closes it.</summary>
    public static void Tell(string trouble) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Qov", trouble, null);

    /// <summary>Shows what was drawn.</summary>
    public void Present() => SDL_GL_SwapWindow(window);

    public void Dispose()
    {
        if (Device.Window == this)
            Device.Window = null;
        if (context != null)
            SDL_GL_DestroyContext(context);
        if (window != null)
            SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO); // not the gamepads: Wine may still run code of theirs that would be unloaded
    }

    static bool Has(string variable) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));

    /// <summary>A small display gets a smaller window of the same shape.</summary>
    static (int Width, int Height) FitDisplay(int width, int height)
    {
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room))
            return (width, height);
        float scale = Math.Min(1, Math.Min(room.w * 0.96f / width, room.h * 0.92f / height));
        return ((int)(width * scale), (int)(height * scale));
    }
}
