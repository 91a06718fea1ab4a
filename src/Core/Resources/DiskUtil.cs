namespace Qov;

public static class DiskUtil
{
    /// <summary>Free space in whole megabytes where this folder lies; 0 when it can't be told.</summary>
    public static int StorageAvailableMb(string path) => Folders.FreeMegabytes(path);
}
