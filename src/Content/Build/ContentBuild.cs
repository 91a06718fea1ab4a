using System.Diagnostics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>What a build came to.</summary>
/// <param name="Changed">False when everything stood there already.</param>
public sealed record ContentResult(IReadOnlyList<Problem> Problems, bool Changed, TimeSpan Time)
{
    public bool IsGood => Problems.Count == 0;
}

/// <summary>Turns the content folder into what the client loads.</summary>
public static class ContentBuild
{
    public static ContentResult Run(ContentOptions? options = null)
    {
        options ??= new ContentOptions();
        long start = Stopwatch.GetTimestamp();
        GameClasses.Load();

        var compiler = new SceneCompiler(Texts(options, "kit"));
        var problems = new Problems();
        problems.Add(compiler.KitProblems);
        var scenes = Texts(options, "scenes").AsParallel().AsOrdered().Select(scene => compiler.Compile(scene.file, scene.text)).ToList();
        foreach (var scene in scenes)
            problems.Add(scene.Problems);
        if (problems.Count == 0 && !options.CheckOnly)
        {
            Directory.CreateDirectory(options.App);
            File.WriteAllBytes(Path.Combine(options.App, "inappbundle"), Archive.Write(scenes.Select(scene => new ArchiveItem(scene.Name, "scene", scene.Bytes))));
        }
        return new ContentResult(problems.All, true, Stopwatch.GetElapsedTime(start));
    }

    /// <summary>The XML files of a folder, with the paths that messages give.</summary>
    static List<(string file, string text)> Texts(ContentOptions options, string folder)
    {
        string path = Path.Combine(options.Source, folder);
        if (!Directory.Exists(path))
            return [];
        string root = Path.GetDirectoryName(options.Source)!;
        return [.. Directory.EnumerateFiles(path, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal).Select(file => (Path.GetRelativePath(root, file), File.ReadAllText(file)))];
    }
}
