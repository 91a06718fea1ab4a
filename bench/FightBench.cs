/*
 * Measures a fight that runs by itself, first its logic and then its painting. Step advances the
 * game in fixed steps of a sixtieth of a second and gathers time and allocated memory, once to
 * warm up and once to be printed. After that FixedFight takes over, and the same moments of the
 * fight are painted at two quality levels, measured in processor time.
 */
using System.Diagnostics;
using GwSystem.GwObject;
using Qov.Desktop;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>Ten that fight, with their minds, blows, shots and sparks: what a frame costs, without its picture and with it.</summary>
static class FightBench
{
    /// <summary>
    /// Each is 18,000 steps, five minutes of fighting at 60 a second.
    /// </summary>
    const int WarmUp = 5 * 60 * 60, Frames = 5 * 60 * 60;
    const int Rounds = 12, PaintedFrames = 12;

    public static void Run()
    {
        using var window = new Window("bench", 1600, 900, hidden: true);
        using var client = FixedFight.Show();
        Step(WarmUp, out _, out _, out _, out _);
        Step(Frames, out long ticks, out long most, out long memory, out int still);
        double unit = 1000.0 / Stopwatch.Frequency;
        Console.WriteLine($"ten that fight: {ticks * unit / Frames:0.00} ms, {most * unit:0.0} at most; {memory / Frames} bytes, "
            + $"{100 * still / Frames} of 100 frames take none");

        var renderer = new SceneRenderer(window.Graphics);
        FixedFight.TakeOver();
        FrameParts.Tell("ten that fight", window, renderer, FixedFight.GoTo);
        Paint(Quality.Standard); // the first pictures take longer
        double usual = 0, low = 0;
        for (int round = 0; round < Rounds; round++)
        {
            // Both levels paint the same moment, as the game isn't stepped between them; each
            // round adds its share of the average.
            FixedFight.GoTo(round);
            usual += Paint(Quality.Standard) / Rounds;
            low += Paint(Quality.Low) / Rounds;
        }
        Console.WriteLine($"painted: {usual:0} ms of processor a frame; \"Low\" {low:0} ms, {low / usual:0.00} of it");

        double Paint(Quality level)
        {
            QualitySettings.Level = level;
            QualitySettings.Sharpness = level == Quality.Low ? 0.5f : 1;
            // Processor time counts all threads of the process, so work that is spread over
            // several threads is counted in full, unlike with a stopwatch.
            var start = Environment.CpuUsage.TotalTime;
            for (int i = 0; i < PaintedFrames; i++)
            {
                renderer.Draw(1600, 900);
                window.Graphics.Gl.Finish();
            }
            return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / PaintedFrames;
        }
    }

    /// <summary>
    /// Memory is what this thread alone allocated, and still counts the steps in which that was
    /// nothing.
    /// </summary>
    static void Step(int frames, out long ticks, out long most, out long memory, out int still)
    {
        ticks = 0;
        most = 0;
        memory = 0;
        still = 0;
        for (int i = 0; i < frames; i++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            Game.Step(1.0 / 60);
            long passed = Stopwatch.GetTimestamp() - start;
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            (ticks, most, memory) = (ticks + passed, Math.Max(most, passed), memory + bytes);
            still += bytes == 0 ? 1 : 0;
            // Runs after both readings, so healing isn't part of the measured step.
            GameObjectManager.Instance.CheckAllObject(KeepUp, GameObjectManager.ObjectType.Normal);
        }
    }

    /// <summary>Nobody falls for good.</summary>
    static bool KeepUp(ObjectHandle handle, QovObject item)
    {
        // Whoever is below half gets full health again, which keeps the number of fighters, and so
        // the load, steady over the whole run.
        if (item.Status is { } status && status.GetLeftHpRate() < 0.5f)
            status.SetHp(status.GetHpMax());
        return true;
    }
}
