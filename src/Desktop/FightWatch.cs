using System.Diagnostics;
using System.Runtime;
using GwSystem.GwObject;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>How a battle went.</summary>
/// <param name="LifeLeft">Of the team, from 0 to 1; only where one fights by hand.</param>
/// <param name="Bytes">So much memory the frames of the fight took.</param>
readonly record struct Fought(bool IsWon, double Seconds, double LifeLeft, long Bytes);

/// <summary>Lets a battle play itself to its end; tells what happens in it and what a frame of it costs.</summary>
/// <param name="save">Takes a picture; null for none.</param>
abstract class FightWatch(Player player, Options options, Action<string>? save)
{
    protected const string Won = "won", Lost = "lost";
    const double LongestWait = 30, SecondsAfterEnd = 9;

    readonly Reel reel = new(options, save);

    protected SightWatch? Sight { get; } = options.HasSight ? new() : null;

    protected Takes? Takes { get; } = Takes.For(options, save);

    TextWriter told = TextWriter.Null;
    double start, lastNews;
    double nextEntrance;
    int frames, entrances;
    readonly List<long> memory = [];
    int collections;
    long ticks, most;
    uint events = 17;
    string news = "nothing";

    protected Options Options => options;
    protected Player Player => player;
    protected HashSet<ObjectHandle> Fallen { get; } = [];

    /// <summary>From the load screen to the first moment of the fight.</summary>
    protected abstract void Begin(Fight fight);

    /// <summary>In each frame: tells what is new. How it ended, once it has.</summary>
    protected abstract string? Look();

    /// <summary>What the stage asks for, and the numbers of those that were met, with commas between them.</summary>
    protected virtual (IReadOnlyList<StarInfo> Missions, string Met) Missions() => ([], "");

    /// <summary>Of the team, from 0 to 1.</summary>
    protected virtual double LifeLeft => 0;

    /// <summary>Whom one should see now: where their middle is.</summary>
    protected virtual IEnumerable<(string Name, System.Numerics.Vector3 Place)> Shown => [];

    /// <summary>Nothing loads, and no result is shown: the next frame must take no memory.</summary>
    protected abstract bool IsInFight { get; }

    /// <summary>A special skill's scene comes or goes, and is loaded meanwhile: all stand still, and the picture is black.</summary>
    static bool IsDark => TransitionUIController.IsFadeOpen && !TransitionUIController.IsFadeAnim;

    /// <summary>How everything stands when nothing goes on.</summary>
    protected virtual string Describe() => "";

    /// <returns>False if nobody has won, or it hung.</returns>
    public static bool Run(Player player, Options options, string stage, Action<string>? save) =>
        Play(player, options, stage, TriedTeam.For(options), save, Console.Out).IsWon;

    /// <param name="change">Makes the battle another one than the server has sent.</param>
    /// <param name="told">Hears what happens.</param>
    public static Fought Play(Player player, Options options, string stage, Action<VorlanQuestSceneManager> change, Action<string>? save,
        TextWriter told)
    {
        GwSystem.GwUtil.Random.Shared.SetSeed(options.Seed);
        AttackDamageCalculator.Dice.SetSeed(options.Seed);
        var fight = new Fight(player);
        fight.Begin(stage, change);
        FightWatch watch = Fight.Battle is null ? new ActionWatch(player, options, save) : new TurnWatch(player, options, save);
        watch.told = told;
        return watch.Run(fight);
    }

    Fought Run(Fight fight)
    {
        GCSettings.LatencyMode = GCLatencyMode.Batch; // a collection in the background counts up to 8 KB that nobody has taken
        fight.Passed = FilmEntrance;
        Begin(fight);
        fight.Passed = null;
        start = lastNews = Clock.Time;
        string? result;
        while ((result = Look()) is null)
        {
            if (Clock.Time - lastNews > LongestWait)
                throw new PlayerException($"nothing has happened for {LongestWait} s; the last was: {news}. {Describe()}");
            Film();
            Step();
            Sight?.Look(Clock.Time - start, Shown);
        }
        double seconds = Clock.Time - start;
        told.WriteLine($"{seconds,6:0.0}  {result}");
        if (result == Won)
            TellMissions();
        double each = ticks * 1000.0 / Stopwatch.Frequency / Math.Max(1, frames), longest = most * 1000.0 / Stopwatch.Frequency;
        string bytes = $"of {memory.Count} in the fight {memory.Count(static bytes => bytes > 0)} took memory, {memory.Sum()} bytes, "
            + $"and garbage was collected {collections} times";
        told.WriteLine($"{frames} frames: {each:0.00} ms each, at most {longest:0.0}; {bytes}; events {events:x8}");
        Sight?.Tell(told);
        // What follows belongs to the film.
        for (double end = Clock.Time + SecondsAfterEnd; (options.Film ?? options.Sound) is not null && Clock.Time < end; player.Step())
            Film();
        VorlanQuestSceneManager.ForgetInterruptedBattles(); // nobody is asked whether to go on with it
        return new(result == Won, seconds, LifeLeft, memory.Sum());
    }

    /// <summary>How they come in, before the first can act: pictures called "in", twice a second.</summary>
    void FilmEntrance()
    {
        const double SecondsBetween = 0.5;
        if (options.Film is null || save is null || LoadingManager.Instance.IsLoading || Clock.Time < nextEntrance)
            return;
        nextEntrance = Clock.Time + SecondsBetween - 0.001;
        save(Path.Combine(options.Film, $"in {entrances++:00}.png"));
    }

    void Film()
    {
        if (Takes is null || Options.Part is not null)
            reel.Turn(Clock.Time - start);
        Takes?.Turn(Clock.Time - start);
    }

    void TellMissions()
    {
        var (missions, numbers) = Missions();
        string[] met = numbers.Split(',');
        foreach (var mission in missions)
        {
            string text = VorlanQuestSceneManager.Instance.MakeMissionText(mission);
            told.WriteLine($"        {(met.Contains($"{(int)mission.starTarget}") ? "met" : "not met")}: {text}");
        }
    }

    /// <summary>One frame, measured. Now and then somebody taps away what waits for a tap.</summary>
    void Step()
    {
        const int FramesBetweenTaps = 30;
        bool isInFight = IsInFight && !IsDark;
        int before = GC.CollectionCount(0);
        long bytes = GC.GetAllocatedBytesForCurrentThread(), begin = Stopwatch.GetTimestamp();
        player.Step();
        long passed = Stopwatch.GetTimestamp() - begin;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        if (isInFight && IsInFight && !IsDark)
        {
            memory.Add(bytes);
            collections += GC.CollectionCount(0) - before;
        }
        ticks += passed;
        most = Math.Max(most, passed);
        if (++frames % FramesBetweenTaps == 0)
            Fight.SkipCuts(player);
    }

    protected double Second => Clock.Time - start;

    /// <summary>Something goes on, though there is nothing to tell.</summary>
    protected void GoOn() => lastNews = Clock.Time;

    protected void Tell(string what)
    {
        news = what;
        lastNews = Clock.Time;
        foreach (char letter in what)
            events = (events ^ letter) * 16777619;
        told.WriteLine($"{Clock.Time - start,6:0.0}  {what}");
    }
}
