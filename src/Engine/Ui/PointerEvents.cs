namespace Qov.Engine;

/// <summary>Brings what the player does to the widgets, during the input step of the frame.</summary>
static class PointerEvents
{
    public static void Take(in InputEvent e) { }

    /// <summary>Once a frame, for what is held.</summary>
    public static void Hold() { }

    public static void Reset() { }
}
