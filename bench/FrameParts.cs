using Qov.Engine;

namespace Qov.Bench;

/// <summary>What single parts of a picture cost or save: the same frames with and without each, in one run.</summary>
static class FrameParts
{
    const int Moments = 10, Frames = 3;

    static readonly (string Name, FramePart Part)[] parts =
    [
        ("no coarse meshes", FramePart.CoarseMeshes), ("background painted anew", FramePart.KeptBackdrop),
        ("grain of stone between two sizes", FramePart.GrainOfOneSize),
        ("no copy to the screen", FramePart.Copy), ("no shadows", FramePart.Shadows), ("no glow", FramePart.Glow),
        ("no statues", FramePart.Statues), ("no widgets", FramePart.Widgets),
    ];

    public static void Tell(string screen, Window window, SceneRenderer renderer)
    {
        double usual = 0, smooth = 0;
        double[] without = new double[parts.Length];
        for (int moment = 0; moment < Moments; moment++)
        {
            for (int i = 0; i < 40; i++)
                Game.Step(1.0 / 60);
            Paint(FramePart.None); // the first pictures of a moment take longer
            usual += Paint(FramePart.None) / 2;
            for (int i = 0; i < parts.Length; i++)
                without[i] += Paint(parts[i].Part);
            usual += Paint(FramePart.None) / 2;
            if (!renderer.IsSmooth)
            {
                renderer.IsSmooth = true;
                smooth += Paint(FramePart.None);
                renderer.IsSmooth = false;
            }
        }
        Console.WriteLine($"{screen}: {usual / Moments:0.0} ms of processor a frame. Of that it takes");
        for (int i = 0; i < parts.Length; i++)
            Console.WriteLine($"  {without[i] / usual:0.00} {parts[i].Name}");
        if (smooth > 0)
            Console.WriteLine($"  {smooth / usual:0.00} with four samples a pixel");

        double Paint(FramePart leftOut)
        {
            QualitySettings.LeftOut = leftOut;
            Draw(); // makes what it needs
            Draw();
            var start = Environment.CpuUsage.TotalTime;
            for (int i = 0; i < Frames; i++)
                Draw();
            QualitySettings.LeftOut = FramePart.None;
            return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / Frames;
        }

        void Draw()
        {
            renderer.Refresh();
            renderer.Draw(1600, 900);
            window.Graphics.Gl.Finish();
        }
    }
}
