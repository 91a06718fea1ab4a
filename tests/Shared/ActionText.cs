/*
 * Builds the game's clips and action sets from their XML once, keeps them as bytes and hands them
 * to the managers that battles ask. Use registers sets and clips, UseKeys the frame events; both
 * read new objects from the bytes, so tests share no objects made here. Machine goes another way:
 * it makes a single set from text that a test supplies. Models and Foes list names for tests to
 * run over.
 */
using GwSystem.GwTool;
using Qov.Content;

namespace Qov.Tests.Battle;

/// <summary>The game's own clips and action sets, as the content build makes them.</summary>
static class ActionText
{
    const string Sets = "actions/sets/";

    /// <summary>
    /// Filled when the class is first used and then kept for the whole process, since the build
    /// reads every XML file.
    /// </summary>
    static readonly (string Path, string Kind, byte[] Bytes)[] assets = Read();

    static (string, string, byte[])[] Read()
    {
        GameClasses.Load();
        var problems = new Problems();
        var clips = ClipBook.Read(Texts("clips"), problems);
        var shared = clips.Clips.Select(static item =>
            ($"clips/{item.clip.Name}.anim".ToLowerInvariant(), "clip", ClipFile.Write(item.clip)));
        var book = new ActionBook(clips, new Known(), problems);
        // ToList writes the shared clips before Read(book) is called. Left as a lazy query, they
        // could be written after the book had worked with the same ClipBook.
        return [.. shared.ToList(), .. Read(book)];
    }

    static IEnumerable<(string, string, byte[])> Read(ActionBook book)
    {
        // The book must have read its texts before it is asked for assets. Make runs only as the
        // caller goes through the result.
        book.Read(Texts("actions"));
        return book.Assets().Select(static asset => (asset.Path, asset.Kind, asset.Make()));
    }

    /// <summary>All models that have sets of their own in the action battle.</summary>
    public static IEnumerable<string> Models => assets.Where(static asset => asset.Path.StartsWith(Sets, StringComparison.Ordinal))
        .Select(static asset => asset.Path[Sets.Length..]).Where(static model => model != "common");

    /// <summary>The models of those whom nobody owns.</summary>
    public static TheoryData<string> Foes =>
        [.. File.ReadLines(Path.Combine(GameTables.ContentFolder, "server", "foes.csv"))
            .Where(static line => line is not "" && line[0] != '#').Skip(1).SelectMany(static line => line.Split(',')[1].Split(' '))];

    /// <summary>
    /// Ordinal order keeps the build the same whatever order the file system or the culture would
    /// give.
    /// </summary>
    static IEnumerable<(string file, string text)> Texts(string folder) =>
        Directory.EnumerateFiles(Path.Combine(GameTables.ContentFolder, folder), "*.xml").Order(StringComparer.Ordinal)
            .Select(static file => (Path.GetFileName(file), File.ReadAllText(file)));

    /// <summary>A set that stands nowhere else.</summary>
    /// <param name="states">As they are written.</param>
    public static MachineTemplate Machine(string states, string name = "TEST")
    {
        var problems = new Problems();
        var machine = new MachineReader(problems).Read(Markup.Read("test", $"<Machine name=\"TEST\">{states}</Machine>", problems)!);
        Assert.Empty(problems.All);
        // Written to bytes and read back, so a test gets the set in the form that has passed
        // through the file format. Only one was written, hence the first.
        return MachineFile.Read(MachineText.Write([(name, machine)]))[0];
    }

    /// <summary>And what happens in clips: blows, above all. Nothing is seen or heard.</summary>
    public static void UseKeys()
    {
        FrameEventManager.CreateInstance();
        // The type is registered before the loop has AuthoredFile read it.
        AuthoredFile.Register<FrameEventAssetData>();
        foreach (var (path, kind, bytes) in assets)
            if (kind == nameof(FrameEventAssetData))
            {
                var keys = AuthoredFile.Read<FrameEventAssetData>(bytes);
                // Empties the lists of the object just read; the bytes in assets keep theirs, so
                // each call has to do this again.
                keys.EFCTList.Clear();
                keys.SUNDList.Clear();
                FrameEventManager.Instance.RegistFrameEventData(path, keys);
            }
    }

    /// <summary>From now on characters find them.</summary>
    public static void Use()
    {
        StatueActionResourceManager.CreateInstance();
        var store = StatueActionResourceManager.Instance;
        // Nothing registered by an earlier call may remain beside the new entries.
        store.Clear();
        // The order of the branches matters. Both "common" paths also match the prefixes after
        // them, and the shared clips also have the kind "clip", so the narrower test must come
        // first.
        foreach (var (path, kind, bytes) in assets)
            if (path == "actions/sets/common")
                store.RegistCommonActionSetData(ActionSetSet.Read(bytes), BattleType.Battle);
            else if (path == "actions/turn/common")
                store.RegistCommonActionSetData(ActionSetSet.Read(bytes), BattleType.DTBattle);
            else if (path.StartsWith(Sets, StringComparison.Ordinal))
                store.RegistStatueActionSetData("test", path, ActionSetSet.Read(bytes));
            else if (path.StartsWith("actions/turn/", StringComparison.Ordinal))
                store.RegistStatueActionSetData("dt_test", path, ActionSetSet.Read(bytes));
            else if (path.StartsWith("clips/", StringComparison.Ordinal)) // as archives have them: in small letters, in folders
            {
                // "clips/run.anim" has two parts and is common to all; a path with a further
                // folder has more and goes to the statues.
                if (path.Split('/').Length == 2)
                    store.RegistCommonAnimationClip(path, ClipFile.Read(bytes));
                else
                    store.RegistStatueAnimationClip("test", path, ClipFile.Read(bytes));
            }
            else if (kind == "clip")
            {
                // Read twice, so that each of the two folders gets a clip object of its own.
                store.RegistCommonAnimationClip("/human/medium/", ClipFile.Read(bytes));
                store.RegistCommonAnimationClip("/wexel/medium/", ClipFile.Read(bytes));
            }
            else if (path.StartsWith("actions/clips/", StringComparison.Ordinal))
                store.RegistStatueAnimationClip("test", path, AnimationClipSet.Read(bytes));
    }
}
