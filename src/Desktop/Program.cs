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
    using var window = options.NeedsWindow ? new Window("Qov", 1600, 900, hidden: options.Headless) : null;
    if (options.Times > 1)
        return FightSeries.Run(args, options);
    if (ContentBuild.IsCurrent())
        return new Run(options, window).Start();
    if (window is null || options.Headless)
        return MakeContent() ? new Run(options, window).Start() : 1;
    using var work = new ContentWork();
    return FirstLight.Wait(window, work) ? new Run(options, window, work).Start() : 1;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine($"{error.Message} --headless plays without one.");
    return 1;
}

static bool MakeContent() => ContentWork.Tell(ContentBuild.Run(new ContentOptions
{
    Progress = Console.IsOutputRedirected ? null : static (done, all) => Console.Write($"\rcontent: {done} of {all} "),
})) == 0;
