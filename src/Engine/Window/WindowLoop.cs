namespace Qov.Engine;

/// <summary>The game in a window: takes the player's input, runs a frame, shows it, and keeps the pace.</summary>
public sealed class WindowLoop(Window window)
{
    readonly List<InputEvent> input = [];
    readonly FrameLimiter limiter = new();
    readonly SceneRenderer renderer = new(window.Graphics);
    double seconds = 1.0 / 60;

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
        Game.Step(seconds, input);
        if (!Game.IsPaused)
            Draw();
        seconds = limiter.Wait(Clock.FrameRate);
    }

    /// <summary>Shows the frame as it stands, for whoever steps the game himself.</summary>
    public void Draw()
    {
        var (width, height) = window.Size;
        if (window.IsUncovered)
            renderer.Refresh();
        window.IsUncovered = false;
        if (renderer.Draw(width, height))
            window.Present();
    }

    /// <summary>Saves the logical picture as it now stands, as a PNG file.</summary>
    public void SavePicture(string file) => File.WriteAllBytes(file, renderer.TakePicture());
}
