/*
 * Times the two halves of making a screen: compiling its text with the kit, and building objects
 * from the compiled bytes. Run compiles a scene of 100 buttons once, builds it once for the cost
 * of a first time, then 200 times for a mean, and at last compiles the same text 20 times.
 */
using System.Diagnostics;
using System.Text;
using Qov.Content;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>What a screen costs from its text to living objects.</summary>
static class SceneBench
{
    const int Objects = 300, Rounds = 200;

    public static void Run()
    {
        var kit = new SceneCompiler(Directory.EnumerateFiles(Path.Combine(new ContentOptions().Source, "kit"))
            .Select(file => (file, File.ReadAllText(file))));
        var text = new StringBuilder("<Scene>");
        for (int i = 0; i < Objects / 3; i++) // a button is three objects
            text.Append("<Button name=\"b").Append(i).Append("\" sample=\"x\"><Group/></Button>");
        text.Append("</Scene>");
        var scene = kit.Compile("Bench.xml", text.ToString());

        // Set before the first build, so that writing out messages isn't part of the times.
        Log.Sink = static (_, _) => { }; // its pictures are not here
        _ = new Text { Value = "x" }; // loads the font, which every program does once
        long start = Stopwatch.GetTimestamp();
        new SceneFile(scene.Bytes).Build(new Scene("first"));
        double first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        start = Stopwatch.GetTimestamp();
        // Each round reads the bytes with a new SceneFile into a new Scene, so reading is timed
        // along with building.
        for (int i = 0; i < Rounds; i++)
            new SceneFile(scene.Bytes).Build(new Scene("bench"));
        Console.WriteLine($"scene of {Objects} objects ({scene.Bytes.Length / 1024} KB): {Stopwatch.GetElapsedTime(start).TotalMilliseconds / Rounds:0.00} ms, the first time {first:0.0} ms");
        start = Stopwatch.GetTimestamp();
        // The text was compiled once above, so the cost of a first time stays out of this mean.
        for (int i = 0; i < 20; i++)
            kit.Compile("Bench.xml", text.ToString());
        Console.WriteLine($"its text, expanded and wired: {Stopwatch.GetElapsedTime(start).TotalMilliseconds / 20:0.0} ms");
    }
}
