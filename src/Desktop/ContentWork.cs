using System.Diagnostics;
using System.Globalization;
using Qov.Content;

namespace Qov.Desktop;

/// <summary>
/// Makes the content in a process of its own, since that tries out scenes as it makes them, and a process plays one game. The game may
/// begin as soon as what the title needs is there.
/// </summary>
sealed class ContentWork : IDisposable
{
    const string Title = "title";

    readonly Process process;
    double share;
    volatile bool hasTitle;

    public ContentWork()
    {
        string program = Path.ChangeExtension(typeof(ContentWork).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
        var start = new ProcessStartInfo(program, [Options.Make]) { RedirectStandardOutput = true };
        int left = Math.Max(1, Environment.ProcessorCount - 1); // one is for the game
        start.Environment["DOTNET_PROCESSOR_COUNT"] = left.ToString(CultureInfo.InvariantCulture);
        process = Process.Start(start)!;
        process.OutputDataReceived += (_, line) => Hear(line.Data);
        process.BeginOutputReadLine();
        End = process.WaitForExitAsync();
    }

    /// <summary>From 0 to 1.</summary>
    public double Share => Volatile.Read(ref share);

    public Task End { get; }

    /// <summary>Or nothing more is to be expected.</summary>
    public bool HasTitle => hasTitle || End.IsCompleted;

    /// <summary>There were mistakes, which have been told.</summary>
    public bool HasFailed => End.IsCompleted && process.ExitCode != 0;

    /// <summary>What the process itself does. Tells how far it is: "120 800", so many of all.</summary>
    public static int Make()
    {
        var content = ContentBuild.Run(new ContentOptions
        {
            Progress = static (done, all) => Console.WriteLine($"{done} {all}"),
            TitleIsMade = static () => Console.WriteLine(Title),
        });
        return Tell(content);
    }

    /// <summary>The mistakes, if there are any.</summary>
    public static int Tell(ContentResult content)
    {
        foreach (var problem in content.Problems)
            Console.Error.WriteLine(problem);
        return content.IsGood ? 0 : 1;
    }

    void Hear(string? line)
    {
        hasTitle |= line == Title;
        if (line?.Split(' ') is [var done, var all] && int.TryParse(done, out int made) && int.TryParse(all, out int whole))
            Volatile.Write(ref share, Math.Max(share, (double)made / whole));
    }

    /// <summary>What was made by then is kept; the next start goes on from there.</summary>
    public void Dispose()
    {
        if (!process.HasExited)
            process.Kill();
        process.Dispose();
    }
}
