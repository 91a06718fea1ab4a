using Qov.Content;
using Qov.Desktop;
using Qov.Engine;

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
    return MakeContent(static (done, all) => Console.WriteLine($"{done} {all}"));
try
{
    using var window = options.NeedsWindow ? new Window("Qov", 1600, 900, hidden: options.Headless) : null;
    if (options.Times > 1)
        return FightSeries.Run(args, options);
    bool isMade = ContentBuild.IsCurrent() || (window is null || options.Headless
        ? MakeContent(Console.IsOutputRedirected ? null : static (done, all) => Console.Write($"\rcontent: {done} of {all} ")) == 0
        : FirstLight.Build(window));
    return isMade ? new Run(options, window).Start() : 1;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine($"{error.Message} --headless plays without one.");
    return 1;
}

static int MakeContent(Action<int, int>? progress)
{
    var content = ContentBuild.Run(new ContentOptions { Progress = progress });
    foreach (var problem in content.Problems)
        Console.Error.WriteLine(problem);
    return content.IsGood ? 0 : 1;
}
