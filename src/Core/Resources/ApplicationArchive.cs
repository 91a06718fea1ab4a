namespace Qov;

/// <summary>The scenes and assets that came with the application: what is needed before anything was downloaded.</summary>
public static class ApplicationArchive
{
    /// <summary>Names the things that the game asks for and whose content is still to come.</summary>
    public const string MissingFile = "missing.txt";

    public static Archive? Current { get; private set; }

    /// <summary>Makes its scenes known. The program does so before it loads its first scene.</summary>
    public static void Open()
    {
        Current?.Dispose();
        Current = Archive.Open(Path.Combine(Folders.Application, ResourceConst.InAppAssetBundleName));
        Scenes.Sources.Add(Current);
        string missing = Path.Combine(Folders.Application, MissingFile);
        if (File.Exists(missing))
            Log.ExpectedMissing.UnionWith(File.ReadLines(missing));
    }
}
