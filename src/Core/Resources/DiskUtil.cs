namespace Qov;

public static class DiskUtil
{
    /// <summary>Tells the free space of a folder in whole megabytes. Tests say how full the disk is.</summary>
    public static Func<string, int> Measure { get; set; } = Folders.FreeMegabytes;

    /// <summary>Free space in whole megabytes where this folder lies; 0 when it can't be told.</summary>
    public static int StorageAvailableMb(string path) => Measure(path);
}
