/*
 * Gathers the content folder into a list of pieces for archives and a list of files that go out as
 * they are, and notes every mistake with its place. Read goes first and fills the shared state:
 * names that exist are put into the register of known names, label texts into a dictionary, and
 * each asset gets its archive from the lines of archives.txt. Check comes after it, since it
 * compares what scenes and the server's tables name with that register. Costly assets are kept as
 * a key and a function, so reading stays quick and the making is left to whoever writes the
 * archives.
 */
using GwSystem.GwText;
using Qov.dtbattle;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Reads and checks the content folder; knows what has to be made of it.</summary>
sealed class ContentSource
{
    readonly ContentOptions options;
    readonly Problems problems;
    readonly ArchiveMap map;
    readonly string root;
    readonly Known known = new();
    /// <summary>
    /// By name, filled by ReadAnimators; Check hands them to SceneCheck, so it must not run before
    /// Read.
    /// </summary>
    Dictionary<string, CompiledAnimator> animators = [];
    /// <summary>
    /// Stays empty without a palette.svg. ReadPictures sets it, and films, pictures and scripts
    /// take it from here, so they have to be read afterwards.
    /// </summary>
    string palette = "";
    readonly Dictionary<string, string> texts = [];
    readonly List<CompiledScene> effectFiles = [];

    public ContentSource(ContentOptions options, Problems problems)
    {
        this.options = options;
        this.problems = problems;
        // Only the folder's last name: messages say "content/texts/a.txt" wherever the project
        // lies, and Inner and ReadScripts cut the same prefix off again.
        root = Path.GetFileName(options.Source);
        GameClasses.Load();
        string archives = Path.Combine(options.Source, "archives.txt");
        // Without an archives.txt one line stands in for it, with the application's own archive
        // for the pattern **.
        string lines = File.Exists(archives) ? File.ReadAllText(archives) : $"{ResourceConst.InAppAssetBundleName} : **";
        map = ArchiveMap.Read(Title("archives.txt"), lines, problems);
    }

    /// <summary>
    /// Worked out from Pieces whenever it is enumerated: the statues' archives are in it only once
    /// the figures are read. Union drops names that come twice.
    /// </summary>
    public IEnumerable<string> Archives => map.Archives.Union(SceneArchives.All).Union(StatueArchives());

    public Problems Problems => problems;

    public List<Piece> Pieces { get; } = [];

    /// <summary>
    /// Set by ReadScenes to those from the scenes folder, then replaced by Read with a list that
    /// has the scenes of the maps at its end.
    /// </summary>
    public IReadOnlyList<CompiledScene> Scenes { get; private set; } = [];

    /// <summary>And what else is written as scenes are.</summary>
    public IReadOnlyList<CompiledScene> Effects => effectFiles;

    /// <summary>Sound packs and films.</summary>
    public List<ContentFile> Files { get; private set; } = [];

    /// <summary>
    /// Reads the kit folder again at each call. Read makes one and passes it on, so that scenes,
    /// effects, objects and maps share the same kit.
    /// </summary>
    public SceneCompiler Compiler() => new(Texts("kit"));

    /// <summary>The scenes whose name holds this word.</summary>
    public IEnumerable<CompiledScene> Compile(string word)
    {
        // One compiler for all matches, as the query runs only when the caller enumerates it and
        // would otherwise read the kit for each scene.
        var compiler = Compiler();
        return Texts("scenes")
            .Where(scene => Path.GetFileNameWithoutExtension(scene.file).Contains(word, StringComparison.OrdinalIgnoreCase))
            .Select(scene => compiler.Compile(scene.file, scene.text));
    }

    /// <summary>Reads everything and puts it together. May run beside the game, unlike the check.</summary>
    /// <param name="begin">Called as soon as pictures, films and sounds are known, which take longest to make.</param>
    /// <param name="open">Called as soon as all is known that comes with the application.</param>
    public void Read(Action? begin = null, Action? open = null)
    {
        // An empty folder means the whole source, so a missing.txt may lie in any folder of it.
        // Read before all else, so that the register knows these names before the first check
        // asks.
        foreach (var (file, text) in Texts("", "missing.txt"))
            known.ReadMissing(file, text, problems);
        // Before ReadFiles, which hands the palette found here to the films.
        ReadPictures();
        ReadFiles();
        begin?.Invoke();
        var compiler = Compiler();
        // Compiling needs only the kit and the scenes' texts, nothing that the next four steps
        // find out, so it can go on beside them.
        var scenes = Task.Run(() => CompileScenes(compiler)); // meanwhile
        ReadLabels();
        ReadTables();
        ReadAnimators();
        ReadCameras();
        // Result waits for the compiling to end. Only now are scenes entered in Pieces and the
        // register, on this thread and in the order of their files.
        ReadScenes(compiler, scenes.Result);
        open?.Invoke();
        // After ReadTables, because the actions that are read along with the figures depend on the
        // sets that the tables ask for.
        ReadFigures();
        // ReadScenes has set the list already; the maps' scenes are appended so that Check and the
        // schema see them as well.
        Scenes = [.. Scenes, .. ReadMaps(compiler)];
        ReadScripts();
    }

    void ReadFiles()
    {
        var movies = new MovieBuild(options.Source, palette, problems);
        foreach (var (file, text) in Texts("movies"))
            movies.Read(file, text, known);
        Files = [.. movies.Files, .. SoundBuild.Read(options.Source, known, problems)];
    }

    /// <summary>Looks for what would fail in play. Plays animators and lays out texts with the engine's own means.</summary>
    public void Check()
    {
        var names = new SceneCheck(known, animators, Scenes);
        var layout = new LayoutCheck(TextOf);
        foreach (var scene in Scenes)
        {
            names.Run(scene);
            layout.Run(scene);
            // Each scene keeps its own problems until here. Passing them on after both checks
            // takes along whatever these have noted with the scene.
            problems.Add(scene.Problems);
        }
        foreach (var effects in effectFiles)
        {
            names.Run(effects);
            // Brings over, among others, what Add noted about nameless or doubled effects. Without
            // this they would not count, and the build would go on to write.
            problems.Add(effects.Problems);
        }
        foreach (var (file, text) in Texts("server", "*areas.csv").Concat(Texts("server", "raids.csv")))
            new StageCheck(known, problems).Run(file, text);
        // Must precede the two checks below: it still adds names from the server's tables and asks
        // for others.
        CheckWorld();
        known.CheckWanted(problems);
        known.CheckMissing(problems);
    }

    /// <summary>The server's tables look after themselves; what they name of the client's is looked for here.</summary>
    void CheckWorld()
    {
        string folder = Path.Combine(options.Source, "server");
        // Without the server's folder there is nothing to compare, and its pages, stages and
        // statues stay unknown.
        if (!Directory.Exists(folder))
            return;
        string pages = Path.Combine(folder, "pages");
        // Known by the path below pages, with a slash in front: pages/help/a.html becomes
        // "/help/a.html".
        foreach (string page in Directory.Exists(pages) ? Directory.GetFiles(pages, "*.html", SearchOption.AllDirectories) : [])
            known.Add("page", "/" + Path.GetRelativePath(pages, page).Replace('\\', '/'));
        var world = new Server.World(new Server.ServerOptions { DataFolder = "", WorldFolder = folder });
        foreach (var statue in world.Statues.Values.Concat(world.Foes.Values))
        {
            known.Add("statue", statue.statueId);
            // The part before the first underscore: "12_3" gives "12", so several statues of one
            // person lead to the same names below, which are then added again.
            string person = statue.statueId.Split('_')[0];
            // Both the common scene and the one for this person become known, such as "SpSkill"
            // and "SpSkill_12".
            foreach (string scene in (string[])["SpSkill", "SpPose"])
            {
                known.Add(CameraBook.Scene, scene);
                known.Add(CameraBook.Scene, $"{scene}_{person}");
            }
            // Only the last part of the id counts: for person "12" a skill "x_y_3" is known as "12
            // SKILL_3". The second loop does the same for battles in turns, under a kind of its
            // own.
            foreach (var skill in statue.skillList)
                known.Add(ActionBook.SkillByHand, $"{person} SKILL_{skill.skillId.Split('_')[^1]}");
            foreach (var skill in statue.dtSkillList)
                known.Add(ActionBook.SkillInTurns, $"{person} SKILL_{skill.skillId.Split('_')[^1]}");
        }
        foreach (string hazard in world.Gimmicks.Keys)
            known.Add(TableNames.Thrower, hazard);
        foreach (var stage in world.Stages)
            known.Add("stage", stage.stageId);
        var references = world.References;
        foreach (var slip in references.Check())
            problems.Add(PlaceOf(slip), "table", slip.Text);
        // Names that the tables can't find among themselves to be sure of, such as the client's,
        // are asked of the register filled above.
        foreach (var (kind, name, slip) in references.Elsewhere)
            known.Require(kind, name, PlaceOf(slip), "table", problems);

        // Turns the full path of a slip into the form that Title gives, so that messages about
        // tables look like the others.
        Place PlaceOf(Server.Slip slip) =>
            new($"{root}/{Path.GetRelativePath(options.Source, slip.File).Replace('\\', '/')}", slip.Line, slip.Column);
    }

    /// <summary>Only of the whole content: a part of it leaves lines unused.</summary>
    public void CheckArchives() => map.CheckUsed(problems);

    public IEnumerable<string> Missing => known.Missing;

    /// <summary>For the editors: what may stand in a scene.</summary>
    public void WriteSchema(string file) =>
        SceneSchema.Write(file, Compiler().Kit, Scenes.SelectMany(scene => scene.Templates),
            known.Names("animator"), known.Names("sprite"));

    void ReadLabels()
    {
        // Kept until all files are read, because a text may refer to a label that stands in a
        // later file.
        var written = new List<(Place Place, string Text)>();
        foreach (var (file, source) in Texts("texts", "*.txt"))
        {
            var table = new TextData();
            foreach (var (label, text, line) in LabelTable.Read(file, source, problems))
            {
                written.Add((new Place(file, line), text));
                table.SetText(label, text);
                known.Add("text", label);
                // If a label comes twice, the first text stays, in the order of the files; TextOf
                // and the layout check see that one.
                texts.TryAdd(label, text);
            }
            Add(file, Inner(file), TextData.AssetKind, table.Write());
        }
        foreach (var (place, text) in written)
            if (Blanks.Slip(text, texts.ContainsKey) is { } slip)
                problems.Add(place, "text", slip);
    }

    void ReadTables()
    {
        var atTitle = new TitleTables();
        var names = new TableNames(known, problems);
        // A table that can't be read gives null and is left out.
        foreach (var (file, source) in Texts("tables", "*.csv"))
            if (DataTable.Read(file, source, problems, out var written) is { } table)
            {
                atTitle.Check(file, table, problems);
                names.Read(file, table, written);
                Add(file, Inner(file), table.GetType().Name, Json.ToBytes(table).ToArray());
            }
    }

    /// <summary>
    /// Cuts off the root and its slash: "content/tables/a.csv" becomes "tables/a.csv", the form
    /// that archives.txt is searched with.
    /// </summary>
    string Inner(string file) => file[(root.Length + 1)..];

    /// <summary>The text of a label, in any table.</summary>
    public string? TextOf(string label) => texts.GetValueOrDefault(label);

    /// <summary>
    /// AsOrdered keeps the order of the files though many are compiled at once, so that pieces and
    /// messages come out alike each time.
    /// </summary>
    List<CompiledScene> CompileScenes(SceneCompiler compiler) =>
        [.. Texts("scenes").AsParallel().AsOrdered().Select(scene => compiler.Compile(scene.file, scene.text))];

    void ReadScenes(SceneCompiler compiler, IReadOnlyList<CompiledScene> compiled)
    {
        problems.Add(compiler.KitProblems);
        Scenes = compiled;
        foreach (var scene in Scenes)
        {
            // Being known isn't enough for a double, as a name can get into the register by other
            // ways; a piece of the same name must be there too. Hence the test before both are
            // added.
            if (known.Has("scene", scene.Name) && Pieces.Exists(piece => piece.Kind == "scene" && piece.Name == scene.Name))
                problems.Add(new Place(scene.File), "archive", $"there are two scenes {scene.Name}");
            known.Add("scene", scene.Name);
            // Things directly below a root are known as places: "Gate" in the scene "Town" is
            // "Town/Gate".
            foreach (var item in scene.Roots.SelectMany(static root => root.Children))
                known.Add("place", $"{scene.Name}/{item.Name}");
            // The archive comes from SceneArchives, not from archives.txt, so no line there has to
            // fit a scene.
            Pieces.Add(Piece.Ready(scene.File, SceneArchives.Find(scene.Name), scene.Name, "scene", "", scene.Bytes));
        }
        foreach (var (file, text) in Texts("effects"))
            Add(compiler.Compile(file, text, "Effects"));
        foreach (var (file, text) in Texts("objects"))
            Add(compiler.Compile(file, text, "Objects"), "object");
    }

    /// <summary>Each scene of a map has an archive of its own, with what it shows.</summary>
    List<CompiledScene> ReadMaps(SceneCompiler compiler)
    {
        var maps = new MapBook(compiler, problems);
        foreach (var (file, text) in Texts("maps"))
            maps.Read(file, text);
        maps.Places.ForEach(place => known.Add("place", place));
        foreach (var scene in maps.Scenes)
        {
            // The scene "t01_base" makes "t01" known as something that can be in town.
            if (scene.Name.EndsWith("_base", StringComparison.Ordinal))
                known.Add(TableNames.InTown, scene.Name[..^"_base".Length]);
            known.Add("scene", scene.Name);
            // The archive's name is in lower case, while the asset keeps the scene's own spelling.
            Pieces.Add(Piece.Ready(scene.File, ArchiveMap.FullName(scene.Name.ToLowerInvariant()), scene.Name, "scene", "", scene.Bytes));
        }
        foreach (var (file, scene, name, key, make) in maps.Models)
        {
            known.Add(nameof(SceneryModel).ToLowerInvariant(), name);
            // Builds the archive's name just as for the scene above, so a model lies in the
            // archive of the scene that shows it.
            Pieces.Add(new Piece(file, ArchiveMap.FullName(scene.ToLowerInvariant()), $"{name}.room", "scenery", name, key, make));
        }
        return maps.Scenes;
    }

    /// <summary>A file holds several, which may share templates.</summary>
    void Add(CompiledScene effects, string kind = "effect")
    {
        effectFiles.Add(effects);
        foreach (var effect in effects.Roots)
        {
            // The effect is added below all the same; the problem keeps the build from writing
            // anything.
            if (effect.Name == "")
                effects.Problems.Add(effect.Place, kind, $"an {kind} needs a name");
            else if (known.Names(kind).Contains(effect.Name))
                effects.Problems.Add(effect.Place, kind, $"there are two {kind}s '{effect.Name}'");
            // Only after the test for doubles, or each effect would find itself.
            known.Add(kind, effect.Name);
            // Each root is written alone, as an asset of its own: "Spark" in the file "Fire" gets
            // the path "effects/Fire/Spark".
            Add(effects.File, $"{kind}s/{effects.Name}/{effect.Name}", "object", SceneWriter.Write([effect]));
        }
    }

    void ReadScripts()
    {
        var files = Texts("scripts", "*.*");
        string folder = $"{root}/scripts/";
        // Find gives an empty tuple if there is no stage.lua; its null text becomes "".
        string stage = files.Find(file => file.file == folder + "stage.lua").text ?? "";
        var backgrounds = Texts("pictures/bg", "*.svg").ToDictionary(static picture => Path.GetFileNameWithoutExtension(picture.file));
        var book = new ScriptBook(palette, backgrounds, known, problems);
        // Leaves out files that lie directly in scripts, stage.lua among them. With
        // "content/scripts/", 16 letters long, their last slash is at 15; in
        // "content/scripts/a/b.lua" it is at 17.
        var inPacks = files.Where(file => file.file.LastIndexOf('/') > folder.Length);
        // The first folder below scripts names the pack; files in deeper folders belong to it too.
        foreach (var pack in inPacks.GroupBy(file => file.file[folder.Length..].Split('/')[0]))
            book.Read(pack.Key, stage, [.. pack]);
        Pieces.AddRange(book.Pieces);
    }

    void ReadAnimators()
    {
        animators = AnimatorReader.Read(Texts("animators"), problems);
        foreach (var (name, animator) in animators)
        {
            known.Add("animator", name);
            string shortName = SceneAssets.ShortName(typeof(AnimatorTemplate), name);
            Add(animator.Place.File, $"animators/{name}", "animator", AnimatorFile.Write(animator.Template), shortName);
        }
    }

    void ReadPictures()
    {
        string file = Path.Combine(options.Source, "pictures/palette.svg");
        if (File.Exists(file))
            palette = PictureMaker.ReadPalette(File.ReadAllText(file));
        foreach (var (path, text) in Texts("pictures", "*.svg"))
        {
            // "content/pictures/bg/sea.svg" becomes "bg/sea", the name by which a sprite is known.
            // The palette itself is no sprite and is passed over.
            string name = Path.ChangeExtension(path, null)[(root.Length + "/pictures/".Length)..];
            if (name == "palette")
                continue;
            known.Add("sprite", name);
            // Holds all that the result depends on: a changed palette gives every picture a new
            // key, a changed drawing only its own.
            string key = Piece.KeyOf("picture", $"{PictureMaker.Version}", palette, text);
            Add(path, $"pictures/{name}.png", "sprite", name, key, () => PictureMaker.Make(text, palette));
        }
    }

    /// <summary>Whoever loads a statue binds all of these, whether or not they hold anything yet.</summary>
    IEnumerable<string> StatueArchives() =>
        from figure in Pieces
        where figure.Kind == "figure"
        let id = ResourceConst.GetStatuePersonalSituationId(figure.ShortName)
        where id > 0
        from use in Enum.GetValues<ResourceConst.LoadStatueResourceType>()
        from battle in new[] { BattleType.Battle, BattleType.DTBattle }
        from archive in ResourceConst.GetStatueAssetNameList(id, use, battle)
        select archive;

    void ReadFigures()
    {
        var book = ClipBook.Read(Texts("clips"), problems);
        var clips = book.Clips;
        foreach (var (clip, place) in clips)
        {
            known.Add("clip", clip.Name);
            Add(place.File, $"clips/{clip.Name}", "clip", ClipFile.Write(clip));
        }
        ReadActions(book);
        // One key over all clips, since the statues' pictures are painted with the whole list: any
        // changed clip has them all made again.
        string poses = Piece.KeyOf([.. clips.Select(found => ClipFile.Write(found.clip))]);
        foreach (var figure in FigureBook.Read(Texts("figures"), problems))
        {
            string key = Piece.KeyOf("figure", figure.Name, figure.Key);
            // The model is asked for inside the function only, so a figure whose key is in the
            // cache needn't be built for this piece.
            Add(figure.Place.File, $"figures/{figure.Name}", "figure", figure.Name, key, () => figure.Model.Value);
            // Any figure may be named as a figure, a thrower or something in town, so it is known
            // under each of these kinds.
            foreach (string kind in (string[])["figure", TableNames.Thrower, TableNames.InTown])
                known.Add(kind, figure.Name);
            if (figure.Thumbnail == "")
                continue;
            foreach (var (ending, version, paint) in FigurePicture.Kinds)
            {
                string picture = $"statue/{ResourceConst.StatueThumnailPrefix}{figure.Thumbnail}{ending}";
                // The ending and the version of its painter are part of the key, so a new version
                // remakes the pictures of that kind alone.
                string pictureKey = Piece.KeyOf(
                    "statue's picture", $"{PictureMaker.Version}", ending + version, figure.Name, figure.Key, poses);
                known.Add("sprite", picture);
                Add(figure.Place.File, $"figures/{picture}", "sprite", picture, pictureKey,
                    () => paint(FigureFile.Read(figure.Model.Value), clips.ConvertAll(static found => found.clip)));
            }
        }
    }

    /// <summary>All clips of figures, those for battles too.</summary>
    public List<(Clip clip, Place place)> ReadClips()
    {
        ReadTables(); // they say which sets are asked for
        var clips = ClipBook.Read(Texts("clips"), problems);
        new ActionBook(clips, known, problems).Read(Texts("actions"));
        return clips.Clips;
    }

    void ReadActions(ClipBook clips)
    {
        var book = new ActionBook(clips, known, problems);
        book.Read(Texts("actions"));
        var minds = new MindBook(known, problems);
        minds.Read(Texts("ai"));
        // Assets without clips are made at once. The others wait behind a key of their kind and of
        // the names and texts of their clips, so a change in one of these makes them anew.
        foreach (var asset in book.Assets())
            if (asset.Clips.Count == 0)
                Add(asset.File, asset.Path, asset.Kind, asset.Make());
            else
                Add(asset.File, asset.Path, asset.Kind, "",
                    Piece.KeyOf([asset.Kind, .. asset.Clips.SelectMany(static clip => new[] { clip.Name, clip.Text })]), asset.Make);
        foreach (var (file, path, kind, bytes) in minds.Assets())
            Add(file, path, kind, bytes);
    }

    void ReadCameras()
    {
        var book = new CameraBook(known, problems);
        book.Read(Texts("cameras"));
        foreach (var (file, path, kind, bytes) in book.Assets())
            Add(file, path, kind, bytes);
    }

    /// <summary>
    /// For bytes that are there already. The function is needed because archive and asset names are
    /// known only when the map has found a line.
    /// </summary>
    void Add(string source, string path, string kind, byte[] bytes, string shortName = "") =>
        Add(source, path, (archive, asset) => Piece.Ready(source, archive, asset, kind, shortName, bytes));

    /// <summary>One that takes time, and is made only if there is none of this key.</summary>
    void Add(string source, string path, string kind, string shortName, string key, Func<byte[]> make) =>
        Add(source, path, (archive, asset) => new Piece(source, archive, asset, kind, shortName, key, make));

    /// <summary>
    /// All but scenes, maps' models and script packs go through here. If no line fits the path,
    /// there is a problem instead of a piece, and the asset stays unknown.
    /// </summary>
    void Add(string source, string path, Func<string, string, Piece> piece)
    {
        if (map.Find(path) is var (archive, asset))
        {
            Pieces.Add(piece(archive, asset));
            known.Add("asset", asset);
        }
        else
            problems.Add(new Place(source), "archive", $"no line of archives.txt fits {path}");
    }

    /// <summary>The files of a folder, with the paths that messages give.</summary>
    public List<(string file, string text)> Texts(string folder, string files = "*.xml")
    {
        string path = Path.Combine(options.Source, folder);
        // A folder that isn't there counts as empty, so each kind of content may be left out.
        if (!Directory.Exists(path))
            return [];
        // Sorted letter by letter, without regard to the machine's language or file system: the
        // first of two doubles is then the same everywhere.
        return [.. Directory.EnumerateFiles(path, files, SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(file => (Title(Path.GetRelativePath(options.Source, file)), ReadText(file)))];
    }

    string ReadText(string path)
    {
        const char unreadable = '\uFFFD';
        string text = File.ReadAllText(path);
        if (text.IndexOf(unreadable) is >= 0 and var at)
            problems.Add(new Place(Title(Path.GetRelativePath(options.Source, path)), 1 + text.AsSpan(0, at).Count('\n')), "text",
                "a letter here can't be read: save the file as UTF-8");
        return text;
    }

    string Title(string path) => $"{root}/{path.Replace('\\', '/')}";
}
