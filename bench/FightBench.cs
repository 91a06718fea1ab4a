using System.Diagnostics;
using GwSystem.GwObject;
using Qov.Desktop;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>Ten that fight, with their minds, blows, shots and sparks: what a frame costs, without drawing it.</summary>
static class FightBench
{
    const int WarmUp = 10 * 60 * 60, Frames = 10 * 60 * 60;

    public static void Run()
    {
        BattleBench.Current = new()
        {
            Seconds = double.PositiveInfinity,
            IsFilmed = true,
            Foes = "4010 guard, 4020 lens, 4080 guard, 4110 guard, 3040 guard, 4000 guard, 4010 guard, 4020 lens, 4080 guard",
        };
        using var client = Client.Show("BattleBenchUI", stepped: true);
        Step(WarmUp, out _, out _, out _, out _);
        Step(Frames, out long ticks, out long most, out long memory, out int still);
        double unit = 1000.0 / Stopwatch.Frequency;
        Console.WriteLine($"ten that fight: {ticks * unit / Frames:0.00} ms, {most * unit:0.0} at most; {memory / Frames} bytes, "
            + $"{100 * still / Frames} of 100 frames take none");
    }

    static void Step(int frames, out long ticks, out long most, out long memory, out int still)
    {
        (ticks, most, memory, still) = (0, 0, 0, 0);
        for (int i = 0; i < frames; i++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            Game.Step(1.0 / 60);
            long passed = Stopwatch.GetTimestamp() - start;
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            (ticks, most, memory) = (ticks + passed, Math.Max(most, passed), memory + bytes);
            still += bytes == 0 ? 1 : 0;
            GameObjectManager.Instance.CheckAllObject(KeepUp, GameObjectManager.ObjectType.Normal);
        }
    }

    /// <summary>Nobody falls for good.</summary>
    static bool KeepUp(ObjectHandle handle, QovObject item)
    {
        if (item.Status is { } status && status.GetLeftHpRate() < 0.5f)
            status.SetHp(status.GetHpMax());
        return true;
    }
}
