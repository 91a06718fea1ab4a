using System.Collections;
using System.Runtime.InteropServices;

namespace GwSystem.GwUtil;

/// <summary>What the program holds without using it. Without a window nobody plays for hours, and nothing is returned.</summary>
static class SpareMemory
{
    const long Much = 24 << 20;

    /// <summary>Returns it to the system.</summary>
    /// <param name="atOnce">All of it, which takes a frame's time: for moments when nobody sees that the game stands still.</param>
    public static void GiveBack(bool atOnce)
    {
        if (Device.Window is null)
            return;
        if (atOnce)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        else
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        Trim();
    }

    /// <summary>
    /// Does so again when a screen stands there: what it needed to come up is over, and the last one's pictures have left the graphics
    /// memory. Ends without it when this no longer holds.
    /// </summary>
    public static IEnumerator GiveBackLater(Func<bool> stands)
    {
        const float Settled = 2, Freed = 0.5f;
        if (Device.Window is null)
            yield break;
        yield return Wait.RealSeconds(Settled);
        if (!stands())
            yield break;
        var heap = GC.GetGCMemoryInfo(GCKind.Any);
        if (heap.TotalCommittedBytes - (heap.HeapSizeBytes - heap.FragmentedBytes) > Much)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        yield return Wait.RealSeconds(Freed);
        _ = Task.Run(Trim); // beside the frames
    }

    static void Trim()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out nint library))
            return; // elsewhere the system does so by itself
        if (NativeLibrary.TryGetExport(library, "malloc_trim", out nint trim))
            Marshal.GetDelegateForFunctionPointer<Trimmer>(trim)(0);
        NativeLibrary.Free(library);
    }

    delegate int Trimmer(nint kept);
}
