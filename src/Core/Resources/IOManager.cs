/*
 * Deletes a folder's contents, files first, then subfolders.
 */
namespace Qov;

public static class IOManager
{
    /// <summary>Empties a folder; the folder itself stays.</summary>
    public static void DeleteAllInDirectory(string directryPath)
    {
        var folder = new DirectoryInfo(directryPath);
        // Enumerating a folder that doesn't exist would throw, so it counts as empty.
        if (!folder.Exists)
            return;
        foreach (var file in folder.EnumerateFiles())
            file.Delete();
        foreach (var inner in folder.EnumerateDirectories())
            inner.Delete(recursive: true);
    }
}
