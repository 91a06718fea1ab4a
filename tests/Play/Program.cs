using Qov;
using Qov.Tests.Play;

// A play runs in a process of its own, since one process holds one game.
if (args is ["--play", var name, var folder])
    return Plays.Run(name, folder);
return args.Any(static arg => arg is "--server" or "--internal-msbuild-node")
    ? await Xunit.MicrosoftTestingPlatform.TestPlatformTestFramework.RunAsync(args, SelfRegisteredExtensions.AddSelfRegisteredExtensions)
    : await Xunit.Runner.InProc.SystemConsole.ConsoleRunner.Run(args);
