using Qov.Engine;

namespace Qov.Bench;

/// <summary>What single parts of a picture cost or save: the same frames with and without each, in one run.</summary>
static class FrameParts
{
    const int Moments = 8, Rounds = 10;

    static readonly (string Name, FramePart Part)[] parts =
    [
        ("as it is", FramePart.None), ("no coarse meshes", FramePart.CoarseMeshes), ("background painted anew", FramePart.KeptBackdrop),
        ("grain of stone between two sizes", FramePart.GrainOfOneSize), ("no copy to the screen", FramePart.Copy),
        ("no shadows", FramePart.Shadows), ("no glow", FramePart.Glow), ("no statues", FramePart.Statues), ("no room", FramePart.Room),
        ("no sparks", FramePart.Sparks), ("no widgets", FramePart.Widgets),
    ];

    /// <param name="goTo">Shows the moment of this number, and leaves it standing.</param>
    public static void Tell(string screen, Window window, SceneRenderer renderer, Action<int> goTo)
    {
        double[] all = new double[parts.Length];
        double smooth = 0;
        for (int moment = 0; moment < Moments; moment++)
        {
            goTo(moment);
            // In turn, and only the least counts: then it is right to a hundredth, however busy the machine is.
            double[] least = [.. parts.Select(static _ => double.PositiveInfinity)];
            for (int round = 0; round < Rounds; round++)
                for (int i = 0; i < parts.Length; i++)
                    least[i] = Math.Min(least[i], Paint(parts[i].Part));
            for (int i = 0; i < parts.Length; i++)
                all[i] += least[i];
            renderer.IsSmooth = !renderer.IsSmooth;
            smooth += Enumerable.Range(0, Rounds).Min(_ => Paint(FramePart.None));
            renderer.IsSmooth = !renderer.IsSmooth;
        }
        Console.WriteLine($"{screen}: {all[0] / Moments:0.0} ms of processor a frame. Of that it takes");
        for (int i = 1; i < parts.Length; i++)
            Console.WriteLine($"  {all[i] / all[0]:0.00} {parts[i].Name}");
        Console.WriteLine($"  {smooth / all[0]:0.00} {(renderer.IsSmooth ? "one sample" : "four samples")} a pixel");

        double Paint(FramePart leftOut)
        {
            QualitySettings.LeftOut = leftOut;
            renderer.Refresh();
            var start = Environment.CpuUsage.TotalTime;
            renderer.Draw(1600, 900);
            window.Graphics.Gl.Finish();
            QualitySettings.LeftOut = FramePart.None;
            return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
        }
    }
}
