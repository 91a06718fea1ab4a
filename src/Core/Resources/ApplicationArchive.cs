namespace Qov;

/// <summary>The scenes and assets that came with the application: what is needed before anything was downloaded.</summary>
public static class ApplicationArchive
{
    public static Archive? Current { get; private set; }

    /// <summary>Makes its scenes known. The program does so before it loads its first scene.</summary>
    public static void Open()
    {
        Current?.Dispose();
        Current = Archive.Open(Path.Combine(Folders.Application, ResourceConst.InAppAssetBundleName));
        Scenes.Sources.Add(Current);
    }
}
