namespace Qov;

public static class DiskUtil
{
    /// <summary>Tells the free space of a folder in whole megabytes. Tests say how full the disk is.</summary>
    public static Func<string, int> Measure { get; set; } = Folders.FreeMegabytes;

    /// <summary>Free space in whole megabytes where this folder lies; 0 when it can't be told.</summary>
    public static int StorageAvailableMb(string path) => Measure(path);

    /// <summary>As Windows and Linux say that there is no room left.</summary>
    public static bool IsFull(Exception error) => error is IOException && (error.HResult & 0xFFFF) is 112 or 39 or 28;
}
