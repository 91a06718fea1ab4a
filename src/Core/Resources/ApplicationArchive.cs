namespace Qov;

/// <summary>The scenes and assets that came with the application: what is needed before anything was downloaded.</summary>
public static class ApplicationArchive
{
    /// <summary>Names the things that the game asks for and whose content is still to come.</summary>
    public const string MissingFile = "missing.txt";

    /// <summary>All that the logo shows. A first start begins with it, while the whole is still being made.</summary>
    public const string OpeningFile = "opening";

    static bool isPart;

    public static Archive? Current { get; private set; }

    /// <summary>Makes its scenes known. The program does so before it loads its first scene.</summary>
    public static void Open(bool isPart = false)
    {
        if (Current is { } old)
        {
            Scenes.Sources.Remove(old);
            old.Dispose();
        }
        ApplicationArchive.isPart = isPart;
        Current = Archive.Open(Path.Combine(Folders.Application, isPart ? OpeningFile : ResourceConst.InAppAssetBundleName));
        Scenes.Sources.Add(Current);
        string missing = Path.Combine(Folders.Application, MissingFile);
        if (File.Exists(missing))
            Log.ExpectedMissing.UnionWith(File.ReadLines(missing));
    }

    /// <summary>Opens the whole, which is there now. What the logo has shown stays as it is.</summary>
    public static void BecomeWhole()
    {
        if (isPart)
            Open();
    }
}
