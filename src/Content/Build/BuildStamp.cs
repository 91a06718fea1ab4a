using System.Text;
using GwSystem.GwIO;

namespace Qov.Content;

/// <summary>Remembers what the last good build was made of: with the same files and the same tool there is nothing to do.</summary>
sealed class BuildStamp(ContentOptions options)
{
    readonly string file = Path.Combine(options.Output, "built.txt");
    readonly string now = Describe(options);

    public bool IsCurrent() => File.Exists(file) && File.ReadAllText(file) == now;

    /// <summary>From now on the folder holds some of the old and some of the new.</summary>
    public void Remove() => File.Delete(file);

    public void Save() => WholeFile.Write(file, now);

    static string Describe(ContentOptions options)
    {
        var text = new StringBuilder();
        // A scene depends on the classes that it names, so any change of the code counts.
        foreach (var assembly in GameClasses.Assemblies.Append(typeof(ContentBuild).Assembly))
            text.Append(assembly.GetName().Name).Append(' ').Append(assembly.ManifestModule.ModuleVersionId).Append('\n');
        var files = new DirectoryInfo(options.Source).EnumerateFiles("*", SearchOption.AllDirectories);
        foreach (var file in files.OrderBy(file => file.FullName, StringComparer.Ordinal))
            text.Append($"{file.FullName[options.Source.Length..]} {file.Length} {file.LastWriteTimeUtc.Ticks}\n");
        return text.ToString();
    }
}
