/*
 * Builds a grid of 175 cells, each with an icon and two labels, and times frames of it without a
 * window or renderer. Run makes the tree once and the four cases share it: Tell steps the game,
 * does the case's own action after each step, and prints the least time and the mean memory. The
 * order of the cases counts, since the slide started for the second one loops and isn't stopped
 * for those after it.
 */
using System.Diagnostics;
using System.Numerics;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>What a menu of 700 objects costs a frame: at rest, while a window moves in, and while everything is laid out anew.</summary>
static class MenuBench
{
    const int Rows = 35, Columns = 5, Frames = 600;

    public static void Run()
    {
        Game.Start(stepped: true);
        var button = new AnimatorTemplate("Button", [.. new[] { "Normal", "Pressed", "Disabled" }.Select(name =>
            new AnimatorState(name) { Time = 0.1f, Tracks = [new(AnimatorProperty.Scale, 1)] })]);
        var root = new SceneObject("menu");
        var area = root.NeedArea();
        area.Flow = Flow.Grid;
        area.Columns = Columns;
        area.Gap = new Vector2(4);
        for (int i = 0; i < Rows * Columns; i++)
        {
            var cell = new SceneObject($"cell{i}", root);
            cell.NeedArea().Flow = Flow.Row;
            cell.Add<Image>();
            cell.Add<Button>();
            cell.Add<Animator>().Template = button;
            new SceneObject("icon", cell).Add<Image>().Area.Place("center", 16, 16);
            new SceneObject("name", cell).Add<Text>().Value = "A statue";
            new SceneObject("level", cell).Add<Text>().Value = $"Lv {i}";
        }
        var slide = root.Add<Animator>();
        slide.Template = new AnimatorTemplate("Slide", new AnimatorState("Rest"),
            new AnimatorState("Move")
            {
                Time = 1, Loops = true,
                Tracks = [new(AnimatorProperty.X, -40, 40), new(AnimatorProperty.Alpha, 0, 1)]
            });
        Game.Step();

        Tell("at rest", static () => { });
        slide.SetTrigger("Move");
        // Nothing is painted here, so the place of the very last label, below the sliding root, is
        // asked for outright.
        Tell("moving", () => _ = root.Children[^1].Children[^1].World);
        Tell("laid out anew", () =>
        {
            // The gap changes between 4 and 5 as the frame number goes from even to odd, so the
            // grid can't keep its last layout; then one label in each cell is asked for its place.
            area.Gap = new Vector2(4 + Clock.Frame % 2);
            foreach (var cell in root.Children)
                _ = cell.Children[^1].World;
        });
        Tell("looked for a touch", static () => CanvasTree.Find(new Vector2(800, 450)));
    }

    static void Tell(string what, Action each)
    {
        for (int i = 0; i < Frames; i++)
            Frame();
        // The least time leaves out frames that something else disturbed; memory is summed over
        // all the timed frames, and for this thread only.
        double least = double.MaxValue;
        long memory = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Frames; i++)
        {
            long start = Stopwatch.GetTimestamp();
            Frame();
            least = Math.Min(least, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        // The 700 objects are 35 x 5 cells of four, without the root. Bytes are divided as whole
        // numbers: 599 over 600 frames would print as 0.
        Console.WriteLine($"menu of {Rows * Columns * 4} objects, {what}: {least:0.000} ms a frame, {(GC.GetAllocatedBytesForCurrentThread() - memory) / Frames} bytes");

        void Frame()
        {
            Game.Step();
            each();
        }
    }
}
