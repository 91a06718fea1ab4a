using System.Diagnostics;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>What thirty voices cost, at their own pitch and at others: as a share of the time that they are heard.</summary>
static class SoundBench
{
    const int Voices = 30, Rate = 48000;

    public static void Run()
    {
        var tone = new Samples(Rate, 2, [.. Enumerable.Range(0, Rate * 2).Select(i => (short)(Math.Sin(i * 0.03) * 900))]);
        foreach (var (what, pitch) in new[] { ("plain", 1f), ("pitched", 1.03f) })
        {
            var mixer = new Mixer(Rate);
            for (int i = 0; i < Voices; i++)
                mixer.Start(new VoiceOrder { Samples = tone, LoopEnd = Rate, Left = 1, Right = 1, Pitch = pitch });
            float[] second = new float[Rate * 2];
            double least = double.MaxValue;
            for (int i = 0; i < 20; i++)
            {
                long start = Stopwatch.GetTimestamp();
                mixer.Render(second);
                least = Math.Min(least, Stopwatch.GetElapsedTime(start).TotalSeconds);
            }
            Console.WriteLine($"{Voices} {what} voices: {least:0.00%} of one processor");
        }
    }
}
