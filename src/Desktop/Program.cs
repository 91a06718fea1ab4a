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

var content = ContentBuild.Run(new ContentOptions
{
    Progress = Console.IsOutputRedirected ? null : static text => Console.Write($"\r{text} ")
});
if (!content.IsGood)
{
    foreach (var problem in content.Problems)
        Console.Error.WriteLine(problem);
    return 1;
}

try
{
    return new Run(options).Start();
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine($"{error.Message} --headless plays without one.");
    return 1;
}
