using System.Collections;
using System.Globalization;
using System.Runtime.InteropServices;
using GwSystem.GwEditor;
using GwSystem.GwFrameWork;
using Qov.Content;
using Qov.Engine;
using Viewer;
using StoreException = Qov.Server.StoreException;

namespace Qov.Desktop;

/// <summary>One run of the program as the command line asked for it.</summary>
/// <param name="window">Null if nobody needs one.</param>
/// <param name="work">What a first start still makes while the player sees the title.</param>
sealed class Run(Options options, Window? window, ContentWork? work = null)
{
    const double SecondsBetweenTaps = 1.5;

    /// <summary>It ended since what the title shows couldn't be made.</summary>
    public bool LacksContent { get; private set; }

    /// <summary>0 when it got where it should and nothing was logged as an error.</summary>
    public int Start()
    {
        try
        {
            return Play();
        }
        catch (StoreException error)
        {
            Console.Error.WriteLine(error.Message);
            if (window is null || options.Headless)
                return 1;
            using var client = Client.Tell(error);
            new WindowLoop(window).Run();
            return 1;
        }
    }

    /// <summary>Whoever goes there sees all that a player finds there one day.</summary>
    static readonly string[] opened = ["Evolution", "VorlanDungeon"];

    int Play()
    {
        BattleBench.Current = options.Bench with { IsFilmed = options.Film is not null };
        using var place = options.Ends || options.Scene is not null ? null : Client.Reserve(options.Data ?? Folders.Data);
        bool opensAll = options.Battle is not null || Road.IsStage(options.Go)
            || opened.Any(screen => options.Go?.StartsWith(screen, StringComparison.Ordinal) == true);
        using var client = options.Scene is null
            ? new Client(options.Data, stepped: options.Headless && options.Walk is null, options.Server, opensAll, work)
            : Client.Show(options.Scene, options.Headless);
        if (work is { HasTitle: false })
            new SceneObject("content", scene: Scene.Permanent).Add<BlankComponent>().Start(WaitForTitle(work));
        if (options.HasClock)
            new SceneObject("clock", scene: Scene.Permanent).Add<StartClock>();
        using var recording = options.Sound is null ? null : new Recording(options.Sound);
        if (!options.Headless && recording is null)
            Sounds.Open();
        if (!options.Ends && work is null && !ContentOptions.IsCarried)
            LiveContent.Start(delay: 5); // whoever writes screens sees them change
        var loop = window is null ? null : new WindowLoop(window);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, CloseWindow);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, CloseWindow);
        if (options.Go is null && !options.Ends)
        {
            loop!.Run();
            return 0;
        }

        // Nobody watches the way there, so only the last frames are drawn.
        var player = new Player(loop is null || (options.Headless && options.Walk is null) ? null : loop.Frame);
        if (options.Pictures is not null)
            return SaveAll(player, loop!, options.Pictures);
        if (options is { Bench.Moment: not null, Film: not null })
            return Film(() => FilmMoment(player, Frames(loop)!));
        try
        {
            var road = new Road(player);
            if (options.Go is not null)
                road.To(options.Go);
            if (options is { Go: not null, Battle: null, Story: null } && (options.Film ?? options.Sound) is not null)
                return Film(() => FilmScreen(loop));
            road.Rest();
            if (options.Walk is { } buttons)
                WalkWatch.Run(player, road, buttons.Split(' '));
            if (options.Bench.Seconds is { } seconds)
                return WatchBench(player, loop, seconds);
            if (options.Story is { } story)
            {
                if (options.Battle is { } ground)
                    Enter(player, ground);
                Tell(player, loop, story);
            }
            else if (options is { Battle: { } stage, Ends: true, Picture: null })
                return Watch(player, loop, stage);
            else if (options is { Battle: { } whole, Area: { } area })
                Preview(player, whole, area.Number, area.Level);
            else if (options.Battle is not null)
                Enter(player, options.Battle);
            if (options.Picture is not null)
                Save(loop!, options.Picture);
        }
        catch (PlayerException error)
        {
            Console.Error.WriteLine($"Stopped on the way{(options.Go is null ? "" : $" to {options.Go}")}: {error.Message}");
            return 1;
        }
        if (!options.Ends)
            loop!.Run();
        return Log.Errors.Count == 0 ? 0 : 1;
    }

    /// <summary>The logo is seen before it is known whether the content can be made.</summary>
    IEnumerator WaitForTitle(ContentWork work)
    {
        while (!work.HasTitle && !work.HasEnded)
            yield return null;
        LacksContent = !work.HasTitle;
        if (LacksContent)
            Game.Quit();
    }

    /// <summary>Up to the player's first command.</summary>
    void Enter(Player player, string stage)
    {
        var fight = new Fight(player);
        fight.Begin(stage, TriedTeam.For(options));
        fight.UntilActs();
        player.StepSeconds(1);
    }

    /// <summary>One area, with a team that has grown so far.</summary>
    static void Preview(Player player, string stage, int number, int level)
    {
        var team = new LevelEditorTeamSettings { level = level };
        var editor = new SceneObject("preview", scene: Scene.Permanent).Add<LevelEditorController>();
        editor.StartPreview([], stage, $"{stage}_{number:00}", teamNo: 1, team, team, team);
        player.Wait(() => editor.vorlanQuest is not null, $"area {number} of {stage}");
        player.StepSeconds(1);
    }

    void Tell(Player player, WindowLoop? loop, string story)
    {
        if (options.Film is null || loop is null)
        {
            new StoryWatch(player, null).Run(story, null);
            return;
        }
        Directory.CreateDirectory(options.Film);
        new StoryWatch(player, file => Save(loop, file)).Run(story, options.Film);
        ContactSheet.Join(options.Film, Path.Combine(options.Film, "all.png"));
    }

    /// <summary>What a screen does from its first moment, or from a touch, on.</summary>
    bool FilmScreen(WindowLoop? loop)
    {
        double[] part = [.. (options.Part ?? "0 10").Split(' ').Select(static text => double.Parse(text, CultureInfo.InvariantCulture))];
        var reel = new Reel(options, Frames(loop));
        double begin = Clock.RealTime;
        var player = new Player(input =>
        {
            Game.Step(input: input);
            if (Changeover.Covers)
                loop?.Draw(); // the old screen is kept as it was drawn last
            reel.Turn(Clock.RealTime - begin);
        });
        var touched = new Queue<string>(options.Tap?.Split(", ") ?? []);
        for (double next = begin; Clock.RealTime - begin <= part[1]; player.Step())
            if (Clock.RealTime >= next && touched.TryPeek(out string? name) && (next == begin || player.CanTap(name)))
            {
                player.Tap(touched.Dequeue());
                next = Clock.RealTime + SecondsBetweenTaps;
            }
        return true;
    }

    int Watch(Player player, WindowLoop? loop, string stage) => Film(() => FightWatch.Run(player, options, stage, Frames(loop)));

    int WatchBench(Player player, WindowLoop? loop, double seconds) => Film(() =>
    {
        new BenchWatch(player, options, Frames(loop)).Run(seconds);
        return true;
    });

    /// <summary>The pictures that it takes are joined on one sheet.</summary>
    int Film(Func<bool> run)
    {
        if (options.Film is not null)
            Directory.CreateDirectory(options.Film);
        bool isGood = run();
        if (options is { Film: not null, Moves: null })
            ContactSheet.Join(options.Film, Path.Combine(options.Film, "all.png"));
        return isGood && Log.Errors.Count == 0 ? 0 : 1;
    }

    /// <summary>A moment of the bench, from the beginning of its set on.</summary>
    bool FilmMoment(Player player, Action<string> save)
    {
        double[] part = [.. (options.Part ?? "0 1 15").Split(' ').Select(static text => double.Parse(text, CultureInfo.InvariantCulture))];
        GwSystem.GwUtil.Random.Shared.SetSeed(options.Seed);
        AttackDamageCalculator.Dice.SetSeed(options.Seed);
        double next = part[0];
        for (int pictures = 0; BattleBench.Played <= part[1] && !(BattleBench.Played > 0 && Clock.Scale == 0); player.Step())
        {
            if (BattleBench.Played <= 0 || BattleBench.Played < next - 0.001)
                continue;
            next += 1 / part[2];
            save(Path.Combine(options.Film!, $"{pictures++:0000}.png"));
        }
        return true;
    }

    /// <summary>Draws a frame where it stands, into a file.</summary>
    static Action<string>? Frames(WindowLoop? loop) => loop is null ? null : file =>
    {
        loop.Draw();
        loop.SavePicture(file);
    };

    static void Save(WindowLoop loop, string file)
    {
        loop.Frame();
        loop.Frame(); // what the first one asked for, such as letters, is there now
        loop.SavePicture(file);
    }

    /// <summary>
    /// One after another in one run, then all on one sheet. One that can't be reached is told; the others come all the same.
    /// </summary>
    static int SaveAll(Player player, WindowLoop loop, string folder)
    {
        Directory.CreateDirectory(folder);
        var road = new Road(player);
        int failed = 0;
        foreach (string screen in Road.All)
            try
            {
                road.To(screen);
                road.Rest();
                Save(loop, Path.Combine(folder, screen + ".png"));
            }
            catch (PlayerException error)
            {
                Console.Error.WriteLine($"{screen}: {error.Message}.");
                failed++;
            }
        ContactSheet.Join(folder, Path.Combine(folder, "all.png"));
        return failed == 0 && Log.Errors.Count == 0 ? 0 : 1;
    }

    /// <summary>
    /// Ctrl+C and the like end the game as a closed window does, with all that is saved then. Asked once more, it ends at once.
    /// </summary>
    void CloseWindow(PosixSignalContext signal)
    {
        signal.Cancel = !options.Ends && !Game.IsOver;
        Game.Quit();
    }
}
