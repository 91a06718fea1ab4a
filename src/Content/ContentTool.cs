/*
 * Turns the words of a command line into one call of the content's builders, checkers or picture
 * makers. Run takes out the folder options, matches the remaining words and hands on the method's
 * result as exit code: 0 if it went well, 1 if it failed, 2 if the words fit no command. The
 * commands share nothing but the options, which are copied with changes and not altered in place.
 */
using System.Globalization;

namespace Qov.Content;

/// <summary>The command line: <c>dotnet run --project src/Content -- build</c>.</summary>
static class ContentTool
{
    /// <summary>
    /// Shown for help and for words that fit no command. A new case in Run needs its line here.
    /// </summary>
    const string Help = """
        content build                      builds what changed; --from FOLDER --to FOLDER
        content check                      only looks for mistakes
        content new SCENE CONTROLLER       begins a scene with a widget for each field of a class
        content skill STATUE MOVE          gives a statue one more skill, such as: skill 4080 MOON_FALL
        content wires SCENE                what each field finds
        content show SCENE FILE [OBJECT]   a picture of a scene, with that window open
        content pictures FILE [WORD]       all pictures, or those with WORD in their path, on one PNG
        content effects FILE NAME...       moments in the lives of effects, each a row; slash@1 plays one metre high
        content figures FILE NAME...       figures as home shows them, their faces, and as small as in battles
        content moves FILE CLIP            moments of a clip, such as ATTACK_1 or 4000/SKILL_01
        content listen NAME FILE           a piece of music, such as home, or a sound, such as WIN_OPEN, as OGG file
        content hear NAME [PICTURE]        the same in numbers, for who can't listen; also a WAV file that the game's --sound has written
        """;

    public static int Run(string[] args)
    {
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        // The count overwrites its own line with \r, which would only litter a file or pipe, so
        // redirected output gets none.
        var options = new ContentOptions
        {
            Progress = Console.IsOutputRedirected
            ? null : static (done, all) => Console.Write($"\rcontent: {done} of {all} ")
        };
        var words = new List<string>();
        // The options may stand anywhere among the words, and ++i skips the folder that belongs to
        // them. An option at the very end, without a folder, stays a word: build --from fits no
        // case and shows the help.
        for (int i = 0; i < args.Length; i++)
            if (args[i] == "--from" && i + 1 < args.Length)
                options = options with { Source = Path.GetFullPath(args[++i]) };
            else if (args[i] == "--to" && i + 1 < args.Length)
                options = options with { Output = Path.GetFullPath(args[++i]) };
            else
                words.Add(args[i]);

        // A pattern without .. fits only that exact number of words. The _ before .. asks for at
        // least one name, so effects out.png alone shows the help. No words at all mean build.
        switch (words)
        {
            case [] or ["build"]:
                return Build(options);
            case ["check"]:
                return Build(options with { CheckOnly = true });
            case ["pictures", var output, ..]:
                ContactSheet.Draw(Path.Combine(options.Source, "pictures"), words.ElementAtOrDefault(2) ?? "", output);
                return 0;
            case ["new", var scene, var controller]:
                return New(options, scene, controller);
            case ["skill", var statue, var move]:
                return Skill(options, statue, move);
            case ["effects", var output, _, ..]:
                return Effects(options, words[2..], output);
            case ["figures", var output, _, ..]:
                return FigureSheet.Save(options, words[2..], output);
            case ["moves", var output, var clip]:
                return MovesPicture.Save(options, clip, output);
            case ["show", var scene, var output, ..]:
                return Show(options, scene, output, words.ElementAtOrDefault(3));
            case ["listen", var name, var output]:
                return Listen(options, name, output);
            case ["hear", var name, ..]:
                return Hear(options, name, words.ElementAtOrDefault(2));
            case ["wires", var word]:
                return Wires(options, word);
            default:
                Console.WriteLine(Help);
                return words is ["help"] ? 0 : 2;
        }
    }

    static int Listen(ContentOptions options, string name, string output) =>
        Play(options, name, sound => File.WriteAllBytes(output, OggFile.Write(sound, mono: false)));

    /// <summary>
    /// The numbers go to the console in any case; the picture is only saved if a file was named for
    /// it.
    /// </summary>
    static int Hear(ContentOptions options, string name, string? picture) => Play(options, name, sound =>
    {
        SoundPicture.Tell(sound, Console.Out);
        if (picture is not null)
            SoundPicture.Save(sound, picture);
    });

    /// <summary>
    /// Finds a sound and hands it to the listener, for Listen and Hear alike. The result is 1 if
    /// there is no such sound or its text has a mistake, which is printed with its place.
    /// </summary>
    static int Play(ContentOptions options, string name, Action<StereoSound> listener)
    {
        try
        {
            // An existing file wins over a piece or sound of the same name and is read as a wave
            // file.
            if ((File.Exists(name) ? SoundPicture.ReadWave(name) : SoundBuild.Play(options.Source, name)) is { } sound)
            {
                listener(sound);
                return 0;
            }
            Console.WriteLine($"there is no piece and no sound '{name}'");
        }
        catch (SoundTextException slip)
        {
            Console.WriteLine(new Problem(slip.Place, "sound", slip.Message));
        }
        return 1;
    }

    static int Build(ContentOptions options)
    {
        var result = ContentBuild.Run(options);
        // Ends the line on which the progress was counting, or the first message would be written
        // over it.
        if (result.Changed && options.Progress is not null)
            Console.WriteLine();
        foreach (var problem in result.Problems)
            Console.WriteLine(problem);
        string end = result.Changed ? "built" : "nothing to do";
        // Mistakes outrank the rest: a build that changed something and found two problems ends
        // with "2 mistakes" and the code 1.
        if (!result.IsGood)
            end = $"{result.Problems.Count} mistakes";
        else if (options.CheckOnly)
            end = "all good";
        Console.WriteLine($"content: {end}, {result.Time.TotalSeconds:0.00} s");
        return result.IsGood ? 0 : 1;
    }

    static int New(ContentOptions options, string scene, string controller)
    {
        string file = Path.Combine(options.Source, "scenes", scene + ".xml");
        var compiler = new ContentSource(options, new Problems()).Compiler();
        // An existing scene is left as it is, and the name must lead to exactly one class, which
        // the pattern puts into type.
        if (File.Exists(file) || new ClassSet().Find(controller) is not [var type])
        {
            Console.WriteLine(File.Exists(file)
                ? $"{file} exists" : $"there is no component class {controller}{Problems.Suggest(controller, new ClassSet().Names)}");
            return 1;
        }
        File.WriteAllText(file, NewScene.Write(type, compiler));
        Console.WriteLine(file);
        return 0;
    }

    static int Skill(ContentOptions options, string statue, string move)
    {
        // A statue that isn't a number goes on as 0. Null in return means that it failed, and
        // problem then tells why.
        var told = NewSkill.Write(options.Source, int.TryParse(statue, out int number) ? number : 0, move, out string problem);
        Console.WriteLine(told is null ? problem : string.Join('\n', told));
        return told is null ? 1 : 0;
    }

    static int Show(ContentOptions options, string name, string output, string? open)
    {
        var source = new ContentSource(options, new Problems());
        source.Read();
        source.Check();
        // The name may fit several scenes, and the shortest wins: with Shop and ShopItems it is
        // Shop. MinBy gives null if there are none.
        if (source.Compile(name).MinBy(scene => scene.Name.Length) is not { } scene)
        {
            Console.WriteLine($"there is no scene {name}");
            return 1;
        }
        // Mistakes are told but don't keep the picture from being made, nor do they change the
        // exit code.
        foreach (var problem in scene.Problems.All)
            Console.WriteLine(problem);
        ScenePicture.Save(scene, source, options, open, output);
        return 0;
    }

    static int Effects(ContentOptions options, List<string> names, string output)
    {
        var problems = new Problems();
        var source = new ContentSource(options, problems);
        source.Read();
        source.Check();
        // Problems elsewhere in the content don't matter for this picture and aren't shown.
        foreach (var problem in problems.All.Where(static problem => problem.Place.File.Contains("/effects/")))
            Console.WriteLine(problem);
        var effects = new List<(Piece, float)>();
        // slash@1 splits into the name slash and the height 1; without @ the height is 0. The name
        // must match exactly, without folder and extension. The first unknown one ends the command
        // before a picture is written.
        foreach (string[] name in names.Select(static name => name.Split('@')))
            if (source.Pieces.Find(piece => piece.Kind == "object"
                && Path.GetFileNameWithoutExtension(piece.Name) == name[0]) is { } effect)
                effects.Add((effect, name.Length > 1 ? float.Parse(name[1]) : 0));
            else
            {
                var all = source.Pieces.Where(static piece => piece.Kind == "object")
                    .Select(static piece => Path.GetFileNameWithoutExtension(piece.Name));
                Console.WriteLine($"there is no effect {name[0]}{Problems.Suggest(name[0], all)}");
                return 1;
            }
        EffectPicture.Save(effects, source, options, output);
        return 0;
    }

    static int Wires(ContentOptions options, string word)
    {
        // Prints the parts that found something for their fields, leaving out components of the
        // engine's own assembly. A word that fits no scene prints nothing and still gives 0.
        foreach (var scene in new ContentSource(options, new Problems()).Compile(word))
            foreach (var part in scene.Roots.SelectMany(Parts))
                if (part.Finds.Count > 0 && part.Class.Type.Assembly != typeof(Engine.Component).Assembly)
                {
                    Console.WriteLine($"{scene.Name}: {part}");
                    foreach (var (field, found) in part.Finds)
                        Console.WriteLine($"  {field,-32} {found}");
                }
        return 0;

        static IEnumerable<Part> Parts(Node node) => node.Parts.Concat(node.Children.SelectMany(Parts));
    }
}
