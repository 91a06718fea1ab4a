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

try
{
    using var window = options.NeedsWindow ? new Window("Qov", 1600, 900, hidden: options.Headless) : null;
    var content = window is null || options.Headless ? ContentBuild.Run(new ContentOptions
    {
        Progress = Console.IsOutputRedirected ? null : static (done, all) => Console.Write($"\rcontent: {done} of {all} "),
    }) : FirstLight.Build(window);
    if (content is null)
        return 0; // closed before it had begun
    if (!content.IsGood)
    {
        foreach (var problem in content.Problems)
            Console.Error.WriteLine(problem);
        return 1;
    }
    return new Run(options, window).Start();
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine($"{error.Message} --headless plays without one.");
    return 1;
}
