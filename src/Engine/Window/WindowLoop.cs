using System.Diagnostics;

namespace Qov.Engine;

/// <summary>The game in a window: takes the player's input, runs a frame, shows it, and keeps the pace.</summary>
public sealed class WindowLoop(Window window)
{
    readonly List<InputEvent> input = [];
    readonly FrameLimiter limiter = new();
    readonly SceneRenderer renderer = new(window.Graphics);
    double seconds = 1.0 / 60;
    long drawn;
    int drawnChange;

    /// <summary>While the next screen is awaited, frames follow each other at once: loading takes some dozen of them.</summary>
    const int HurriedRate = 500;

    /// <summary>Until the player closes the window or the game ends itself.</summary>
    public void Run()
    {
        while (!Game.IsOver)
            Frame();
        Game.End();
    }

    /// <summary>Runs one frame, with input of others beside the player's.</summary>
    public void Frame(IReadOnlyList<InputEvent>? others = null)
    {
        input.Clear();
        window.Pump(input);
        if (others is not null)
            input.AddRange(others);
        if (Game.StandsStill && !input.Exists(static e => e.Kind is InputKind.Restored or InputKind.Close))
        {
            seconds = limiter.Wait(Clock.FrameRate);
            return;
        }
        Game.Step(seconds, input);
        bool isInHurry = Game.IsInHurry || Changeover.Covers;
        if (!Game.IsPaused && (!isInHurry || IsDue))
            Draw();
        seconds = limiter.Wait(isInHurry ? HurriedRate : Clock.FrameRate);
    }

    /// <summary>In a hurry not every frame is shown, but always the first: it keeps what the old screen looked like.</summary>
    bool IsDue => drawnChange != Changeover.Number || Stopwatch.GetElapsedTime(drawn).TotalSeconds >= 1.0 / Clock.FrameRate;

    /// <summary>Shows the frame as it stands, for whoever steps the game himself.</summary>
    public void Draw()
    {
        var (width, height) = window.Size;
        if (window.IsUncovered)
            renderer.Refresh();
        window.IsUncovered = false;
        drawnChange = Changeover.Number;
        if (renderer.Draw(width, height))
            window.Present();
        drawn = Stopwatch.GetTimestamp(); // drawing may take longer than a frame lasts: loading gets its share all the same
    }

    /// <summary>Saves the logical picture as it now stands, as a PNG file.</summary>
    public void SavePicture(string file) => File.WriteAllBytes(file, renderer.TakePicture());
}
