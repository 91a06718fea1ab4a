namespace Qov.Engine;

/// <summary>What the machine offers beside its screen. Without a window it answers too, from memory.</summary>
public static class Device
{
    static string clipboard = "";
    static bool keepsAwake;

    /// <summary>The window that the game runs in, if there is one.</summary>
    public static Window? Window { get; internal set; }

    /// <summary>The window's size in pixels, or that of the logical picture.</summary>
    public static (int Width, int Height) ScreenSize => Window?.Size ?? ((int)Picture.Width, (int)Picture.Height);

    public static string Clipboard
    {
        get => Window?.Clipboard ?? clipboard;
        set
        {
            clipboard = value;
            if (Window != null)
                Window.Clipboard = value;
        }
    }

    /// <summary>The display does not go dark by itself.</summary>
    public static bool KeepsAwake
    {
        get => keepsAwake;
        set
        {
            keepsAwake = value;
            Window?.KeepAwake(value);
        }
    }

    /// <summary>Has the system mark the window, if it lies behind others, until the player looks at it.</summary>
    public static void AskForAttention() => Window?.AskForAttention();

    /// <summary>The last web address that was opened.</summary>
    public static string OpenedAddress { get; private set; } = "";

    /// <summary>
    /// A field has the focus: keys become text. The area, in points of the logical picture, is where the system shows its candidates.
    /// </summary>
    public static void BeginText(Rect area) => Window?.BeginText(area);

    public static void EndText() => Window?.EndText();

    /// <summary>Opens a web page or a new mail in the player's own programs. Other kinds of addresses are refused.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) || uri.Scheme is not ("https" or "http" or "mailto"))
            return false;
        OpenedAddress = address;
        return Window?.OpenAddress(address) ?? true;
    }
}
