using System.Diagnostics;
using GwSystem.GwIO;
using Qov.Engine;

namespace Qov.Content;

/// <summary>What a build came to.</summary>
/// <param name="Changed">False when everything stood there already.</param>
public sealed record ContentResult(IReadOnlyList<Problem> Problems, bool Changed, TimeSpan Time)
{
    public bool IsGood => Problems.Count == 0;
}

/// <summary>Turns the content folder into what the client loads. What hasn't changed isn't made again.</summary>
public static class ContentBuild
{
    /// <summary>So long another program that makes this content may be silent.</summary>
    static readonly TimeSpan longestSilence = TimeSpan.FromMinutes(5);

    /// <summary>Nothing would have to be made.</summary>
    public static bool IsCurrent() => ContentOptions.IsCarried || new BuildStamp(new ContentOptions()).IsCurrent();

    /// <summary>All files are there that a published game brings.</summary>
    public static bool IsWhole()
    {
        var options = new ContentOptions();
        return Directory.Exists(options.World) && File.Exists(ContentKeys.FileIn(options)) && Manifest.IsWhole(options);
    }

    /// <summary>What each file that players can download was made with, by its name there.</summary>
    public static Dictionary<string, string> Sums() =>
        Manifest.Read(new ContentOptions()).Values.Where(static made => !made.IsOwn)
            .ToDictionary(static made => Path.GetFileName(made.File), static made => made.Md5);

    /// <summary>Of a file that players can download, as it is now; null if it isn't there.</summary>
    public static string? SumOf(string file)
    {
        string path = Path.Combine(new ContentOptions().Served, file);
        return File.Exists(path) ? Manifest.SumOf(path) : null;
    }

    /// <summary>Something in the built content is damaged: the next build looks at every file.</summary>
    public static void Distrust(ContentOptions? options = null) => new BuildStamp(options ?? new ContentOptions()).Remove();

    public static ContentResult Run(ContentOptions? options = null)
    {
        options ??= new ContentOptions();
        long start = Stopwatch.GetTimestamp();
        var stamp = new BuildStamp(options);
        if (!options.CheckOnly && stamp.IsCurrent())
            return new ContentResult([], false, Stopwatch.GetElapsedTime(start));

        using var news = new BuildNews(options, stamp.Key);
        using var turn = options.CheckOnly ? null : TakeTurn(options.Output, news);
        if (turn is not null && stamp.IsCurrent())
            return new ContentResult([], false, Stopwatch.GetElapsedTime(start)); // another program has just done it

        var problems = new Problems();
        var source = new ContentSource(options, problems);
        var cache = new BuildCache(options.Cache);
        var opening = new OpeningArchive(options, source, cache);
        source.Read(options.CheckOnly ? null : opening.DrawAhead,
            options.IsAwaited ? () => opening.Begin(() => options.News?.Invoke(BuildNews.Opening)) : null);
        source.Check();
        if (options.CheckOnly)
            source.CheckArchives();
        if (problems.Count == 0 && !options.CheckOnly)
        {
            stamp.Remove();
            Directory.CreateDirectory(options.App);
            string missing = Path.Combine(options.App, ApplicationArchive.MissingFile), names = string.Join('\n', source.Missing);
            if (WholeFile.ReadText(missing) != names)
                WholeFile.Write(missing, names);
            try
            {
                new ArchiveWriter(options, cache, problems, news).Write(source.Archives, source.Pieces, source.Files);
            }
            catch (IOException error) when (DiskUtil.IsFull(error))
            {
                problems.Add(new Place(options.Output), "disk", "there is no room left");
            }
            if (problems.Count == 0)
            {
                cache.Clean();
                opening.End();
                source.WriteSchema(Path.Combine(options.Output, "scenes.xsd"));
                stamp.Save();
            }
        }
        return new ContentResult(problems.All, true, Stopwatch.GetElapsedTime(start));
    }

    /// <summary>Several programs may start at once, as tests do: one builds, the others hear from it meanwhile.</summary>
    static FileStream TakeTurn(string folder, BuildNews news)
    {
        Directory.CreateDirectory(folder);
        for (long heard = Stopwatch.GetTimestamp(); ;)
            try
            {
                return new FileStream(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (Stopwatch.GetElapsedTime(heard) < longestSilence) // after that, something is wrong with the folder
            {
                Thread.Sleep(20);
                if (news.Pass())
                    heard = Stopwatch.GetTimestamp();
            }
    }
}
