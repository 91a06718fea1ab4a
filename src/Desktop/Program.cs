/*
 * Turns the command line into one run of the game and an exit code, 2 for arguments that can't be
 * parsed. The state of the content picks the path: if it is current, a Run starts at once; a
 * headless start makes it first; otherwise ContentWork makes it while FirstLight holds the window,
 * and Run takes over the unfinished work.
 */
using Qov.Content;
using Qov.Desktop;
using Qov.Engine;

if (args.Contains("--help"))
{
    Console.WriteLine(Options.Help);
    return 0;
}

Options options;
try
{
    options = Options.Parse(args);
}
catch (ArgumentException error)
{
    Console.Error.WriteLine($"{error.Message}\n{Options.Help}");
    return 2;
}

if (options.Makes)
    return ContentWork.Make();
try
{
    int width = options.Moves is null ? 1600 : 1066; // its sheets show half of that
    // Whole-number division: 1600 gives a height of 900, 1066 gives 599.
    using var window = options.NeedsWindow ? new Window("Qov", width, width * 9 / 16, hidden: options.Headless) : null;
    if (options.Times > 1)
        return FightSeries.Run(args, options);
    // A headless run may still own a hidden window, so this, not window, tells whether somebody is
    // watching.
    var player = options.Headless ? null : window;
    if (ContentOptions.IsCarried && !ContentBuild.IsWhole())
        return FirstLight.Tell(player, "This copy of the game is damaged.", "Copy or unpack it once more.");
    if (ContentBuild.IsCurrent())
        return new Run(options, window).Start();
    if (player is null)
        return MakeContent() ? new Run(options, window).Start() : 1;
    using var work = new ContentWork();
    if (FirstLight.Wait(player, work))
    {
        var run = new Run(options, window, work);
        int end = run.Start();
        // Only set during Start, so it must be read after it.
        if (!run.LacksContent)
            return end;
    }
    return !work.HasEnded ? 1 : FirstLight.Tell(player, "The museum could not be furnished.",
        "Is there room left on this device? What is wrong stands where the game was started.");
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine($"{error.Message} --headless plays without one.");
    if (!options.Ends)
        Window.Tell(error.Message); // whoever opened the game with the mouse sees no other words
    return 1;
}

static bool MakeContent() => ContentWork.Tell(ContentBuild.Run(new ContentOptions
{
    Progress = Console.IsOutputRedirected ? null : static (done, all) => Console.Write($"\rcontent: {done} of {all} "),
})) == 0;
