/*
 * Writes the memory use of the process into the Text on its own object each frame, and lists the
 * textures on request. The native figures are not measured but are what remains after the
 * committed managed heap is subtracted.
 */
using System.Diagnostics;

namespace GwSystem.GwDebug;

/// <summary>Shows how much memory the running game takes.</summary>
public partial class GwTerminalProfiler : Component
{
    Text? memoryStatsComponent;

    protected override void OnCreate() => memoryStatsComponent = Get<Text>();

    protected override void OnFrame()
    {
        if (memoryStatsComponent is not null)
            memoryStatsComponent.Value = GetMemoryInfo();
    }

    public string GetMemoryInfo()
    {
        // Passing false reads the total without waiting for a collection; the committed size dates
        // from the last one.
        long managed = GC.GetTotalMemory(false), reserved = GC.GetGCMemoryInfo().TotalCommittedBytes;
        using var process = Process.GetCurrentProcess();
        // A working set of 300 MB with 120 MB reserved shows 180. Max keeps the result at zero or
        // above, as the figures are read at different moments.
        return $"Managed: {Size(managed)} / {Size(reserved)} MB\n" +
            $"Native: {Size(Math.Max(0, process.WorkingSet64 - reserved))} / {Size(Math.Max(0, process.PrivateMemorySize64 - reserved))} MB\n" +
            "Graphics driver: see the platform's profiler";

        static double Size(long bytes) => GwMemoryChecker.Megabytes(bytes);
    }

    /// <summary>A line for each texture that exists, shown or not.</summary>
    public string GetTextureMemoryInfo() =>
        string.Concat(Texture.All.Select(static texture => $"{texture.Name} {GwMemoryChecker.SizeOf(texture)} Bytes\n"));
}
