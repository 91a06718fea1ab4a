using System.Text;
using GwSystem.GwIO;

namespace Qov.Content;

/// <summary>Remembers what the last good build was made of: with the same files and the same tool there is nothing to do.</summary>
sealed class BuildStamp(ContentOptions options)
{
    readonly string file = Path.Combine(options.Output, "built.txt");
    readonly string now = Describe(options);

    /// <summary>Stands for all that the content is made of.</summary>
    public string Key => Piece.KeyOf(now);

    /// <summary>And all that was made is still there, as it was.</summary>
    public bool IsCurrent() => WholeFile.ReadText(file) == now + SumOfLists() && Manifest.IsWhole(options);

    /// <summary>From now on the folder holds some of the old and some of the new.</summary>
    public void Remove() => File.Delete(file);

    public void Save() => WholeFile.Write(file, now + SumOfLists());

    /// <summary>A changed letter in a key or a name would lead the game to files that aren't there.</summary>
    string SumOfLists() => string.Concat(new[] { ContentKeys.FileIn(options), Manifest.FileIn(options) }
        .Select(static list => File.Exists(list) ? Manifest.SumOf(list) + "\n" : "none\n"));

    static string Describe(ContentOptions options)
    {
        var text = new StringBuilder();
        // A scene depends on the classes that it names, so any change of the code counts.
        foreach (var assembly in GameClasses.Assemblies.Append(typeof(Markup).Assembly).Append(typeof(ContentBuild).Assembly))
            text.Append(assembly.GetName().Name).Append(' ').Append(assembly.ManifestModule.ModuleVersionId).Append('\n');
        var files = new DirectoryInfo(options.Source).EnumerateFiles("*", SearchOption.AllDirectories)
            .Select(file => (Name: Path.GetRelativePath(options.Source, file.FullName).Replace('\\', '/'), file));
        foreach (var (name, file) in files.OrderBy(static file => file.Name, StringComparer.Ordinal))
            text.Append($"{name} {file.Length} {file.LastWriteTimeUtc.Ticks}\n");
        return text.ToString();
    }
}
