using GwSystem.GwIO;
using Qov.Engine;
using static Qov.SceneChangeParam;

namespace Qov.Content;

/// <summary>
/// What the logo shows, in an archive of its own. A first start begins with it while all else is still being read and drawn. Then comes
/// the film, so that it is there when the logo has been seen.
/// </summary>
sealed class OpeningArchive(ContentOptions options, ContentSource source, BuildCache cache)
{
    /// <summary>The file of effects that a touch leaves.</summary>
    const string Marks = "touch";

    static readonly HashSet<string> scenes =
        ["Manager", .. AppMain.Overlays, .. SceneData.SceneSettings[ScneType.Logo].sceneNameList];

    Task work = Task.CompletedTask;

    /// <summary>
    /// Once all pictures are known, but nothing of the scenes: reading goes on beside, so only what comes with the application is drawn,
    /// first what the logo's scenes name.
    /// </summary>
    public void DrawAhead()
    {
        string text = string.Concat(source.Texts("scenes")
            .Where(static scene => scenes.Contains(Path.GetFileNameWithoutExtension(scene.file))).Select(static scene => scene.text));
        var pictures = Own().OrderBy(picture => text.Contains($"\"{picture.ShortName}\"", StringComparison.Ordinal) ? 0 : 1).ToList();
        Task.Run(() => SideBySide.Run(pictures.Select(piece => (Action)(() => cache.TryMake(piece))), isBeside: true));
    }

    /// <summary>
    /// Once all is known that comes with the application. What is wrong with it is told when the whole archive is put together.
    /// </summary>
    /// <param name="isThere">Called when the archive can be opened.</param>
    public void Begin(Action isThere)
    {
        var shown = Shown();
        List<Piece> pieces = [.. Own().Where(piece => piece.Kind != "sprite" || shown.Contains(piece.ShortName))];
        var films = source.Files.FindAll(static file => file.IsFilm);
        work = Task.Run(() =>
        {
            BuildCache.Try(() =>
            {
                Write(pieces);
                isThere();
            });
            SideBySide.Run(films.Select(film => (Action)(() => BuildCache.Try(() => film.Make(cache, 0)))), isBeside: true);
        });
    }

    void Write(List<Piece> pieces)
    {
        var bytes = new byte[pieces.Count][];
        SideBySide.Run(pieces.Select((piece, i) => (Action)(() => bytes[i] = cache.Get(piece.Key, piece.Make))));
        Directory.CreateDirectory(options.App);
        WholeFile.Write(Path.Combine(options.App, ApplicationArchive.OpeningFile),
            Archive.Write(pieces.Select((piece, i) => new ArchiveItem(piece.Name, piece.Kind, bytes[i], piece.ShortName))));
    }

    /// <summary>Once the whole archive is there.</summary>
    public void End()
    {
        work.Wait();
        File.Delete(Path.Combine(options.App, ApplicationArchive.OpeningFile));
    }

    IEnumerable<Piece> Own() => source.Pieces.Where(static piece => piece.Archive == ResourceConst.InAppAssetBundleName);

    /// <summary>All names that the logo's scenes and the marks of touches hold: one that is no picture does no harm.</summary>
    HashSet<string> Shown()
    {
        var names = new HashSet<string>();
        foreach (var scene in source.Scenes.Where(static scene => scenes.Contains(scene.Name))
            .Concat(source.Effects.Where(static effects => effects.Name == Marks)))
            scene.Roots.ForEach(Each);
        return names;

        void Each(Node node)
        {
            foreach (var part in node.Parts)
                Add(part.Values.Values);
            node.Children.ForEach(Each);
        }

        void Add(IEnumerable<object?> values)
        {
            foreach (object? value in values)
                switch (value)
                {
                    case string name: names.Add(name); break;
                    case RecordValue record: Add(record.Values.Values); break;
                    case List<object?> list: Add(list); break;
                }
        }
    }
}
