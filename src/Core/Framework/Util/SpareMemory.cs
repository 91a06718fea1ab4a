using System.Runtime.InteropServices;

namespace GwSystem.GwUtil;

/// <summary>What the program holds without using it.</summary>
static class SpareMemory
{
    /// <summary>Returns it to the system.</summary>
    /// <param name="atOnce">All of it, which takes a frame's time: for moments when nobody sees that the game stands still.</param>
    public static void GiveBack(bool atOnce)
    {
        if (atOnce)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        else
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out nint library))
        {
            if (NativeLibrary.TryGetExport(library, "malloc_trim", out nint trim)) // elsewhere the system does so by itself
                Marshal.GetDelegateForFunctionPointer<Trim>(trim)(0);
            NativeLibrary.Free(library);
        }
    }

    delegate int Trim(nint kept);
}
