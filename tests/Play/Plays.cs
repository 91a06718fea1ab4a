using System.Diagnostics;
using System.Reflection;
using Qov.Content;
using Qov.Engine;
using Xunit;

namespace Qov.Tests.Play;

/// <summary>Marks a play: a public static method that gets a <see cref="Session"/> with a new player.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PlayAttribute : Attribute;

/// <summary>Runs all plays, several at a time, each in a process and a data folder of its own.</summary>
public sealed class Plays
{
    static readonly MethodInfo[] all =
    [
        .. typeof(Plays).Assembly.GetTypes().SelectMany(static type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
            .Where(static method => method.GetCustomAttribute<PlayAttribute>() is not null),
    ];

    static readonly SemaphoreSlim room = new(Math.Clamp(Environment.ProcessorCount / 2, 1, 4));
    static readonly Lazy<ContentResult> content = new(static () => ContentBuild.Run());
    static readonly Lazy<Dictionary<string, Task<string>>> outcomes =
        new(static () => all.ToDictionary(NameOf, static method => Task.Run(() => RunApart(NameOf(method)))));

    /// <summary>What a play may wait for ends by itself. A loop of its own that never ends would hold up everybody.</summary>
    static readonly TimeSpan Longest = TimeSpan.FromMinutes(10);

    public static TheoryData<string> Names => [.. all.Select(NameOf)];

    [Theory, MemberData(nameof(Names))]
    public async Task Play(string name)
    {
        Assert.Empty(content.Value.Problems);
        if (await outcomes.Value[name] is { Length: > 0 } failure)
            Assert.Fail(failure);
    }

    static string NameOf(MethodInfo method) => $"{method.DeclaringType!.Name}.{method.Name}";

    /// <summary>What went wrong; nothing if all went well.</summary>
    static async Task<string> RunApart(string name)
    {
        await room.WaitAsync();
        string folder = Directory.CreateTempSubdirectory("qov-play-").FullName;
        try
        {
            string program = Path.ChangeExtension(typeof(Plays).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
            using var process = Process.Start(new ProcessStartInfo(program, ["--play", name, folder])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                Environment = { ["http_proxy"] = "http://127.0.0.1:1" }, // as in an office: the way to this machine doesn't lead through it
            })!;
            var output = process.StandardOutput.ReadToEndAsync();
            var errors = process.StandardError.ReadToEndAsync();
            using var patience = new CancellationTokenSource(Longest);
            string end = "";
            try
            {
                await process.WaitForExitAsync(patience.Token);
            }
            catch (OperationCanceledException)
            {
                process.Kill(entireProcessTree: true);
                end = $"It was still playing after {Longest.TotalMinutes} minutes.\n";
            }
            return end == "" && process.ExitCode == 0 ? "" : $"{end}{await errors}\n--- log\n{await output}";
        }
        finally
        {
            room.Release();
            Directory.Delete(folder, true);
        }
    }

    /// <summary>
    /// Runs one play in this process. It fails when the play does, and when the game logged an error that the play did not expect.
    /// </summary>
    public static int Run(string name, string folder)
    {
        Chance.Seed = Luck.SeedOf(name);
        Clock.Stepped = true;
        Clock.SetDate(Luck.Date);
        using var session = new Session(folder);
        try
        {
            all.Single(method => NameOf(method) == name).CreateDelegate<Action<Session>>()(session);
        }
        catch (Exception error)
        {
            Console.Error.WriteLine(error is PlayerException ? $"{error.Message}\n{error.StackTrace}" : error);
            Console.Error.WriteLine($"On the screen: {string.Join(", ", session.Player.ReadAll())}");
            return 1;
        }
        foreach (string error in Log.Errors)
            Console.Error.WriteLine($"logged: {error}");
        return Log.Errors.Count == 0 ? 0 : 1;
    }
}
