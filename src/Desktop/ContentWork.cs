using System.Collections.Concurrent;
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
    const string Title = "title", List = "list", File = "file";

    readonly Process process;
    double share;
    volatile bool hasTitle;
    readonly TaskCompletionSource list = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly ConcurrentDictionary<string, TaskCompletionSource<string?>> files = new();

    public ContentWork()
    {
        string program = Path.ChangeExtension(typeof(ContentWork).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
        var start = new ProcessStartInfo(program, [Options.Make]) { RedirectStandardOutput = true, RedirectStandardInput = true };
        int left = Math.Max(1, Environment.ProcessorCount - 1); // one is for the game
        start.Environment["DOTNET_PROCESSOR_COUNT"] = left.ToString(CultureInfo.InvariantCulture);
        start.Environment["DOTNET_TieredCompilation"] = "0"; // loops run long from the first call on
        start.Environment["DOTNET_GCgen0size"] = "0x2000000"; // else it takes gigabytes
        start.Environment["DOTNET_GCConserveMemory"] = "5";
        start.Environment["DOTNET_gcConcurrent"] = "0";
        process = Process.Start(start)!;
        process.OutputDataReceived += (_, line) => Hear(line.Data);
        process.BeginOutputReadLine();
        End = process.WaitForExitAsync();
        End.ContinueWith(_ =>
        {
            list.TrySetResult();
            foreach (var file in files.Values)
                file.TrySetResult(HasFailed ? null : "");
        });
    }

    /// <summary>From 0 to 1.</summary>
    public double Share => Volatile.Read(ref share);

    public Task End { get; }

    /// <summary>It is known what players will download, or nothing more is to be expected.</summary>
    public Task HasList => list.Task;

    /// <summary>Ends when this file can be downloaded, with its sum; it is made before others.</summary>
    public Task<string?> Want(string file)
    {
        if (End.IsCompleted)
            return Task.FromResult(HasFailed ? null : "");
        var ready = files.GetOrAdd(file, static _ => new(TaskCreationOptions.RunContinuationsAsynchronously));
        if (!ready.Task.IsCompleted)
            try
            {
                lock (files)
                {
                    process.StandardInput.WriteLine(file);
                    process.StandardInput.Flush();
                }
            }
            catch (IOException)
            {
            } // it has just ended
        return End.IsCompleted && !ready.Task.IsCompleted ? Task.FromResult(HasFailed ? null : "") : ready.Task;
    }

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
            ListIsMade = static () => Console.WriteLine(List),
            FileIsMade = static (name, sum) => Console.WriteLine($"{File} {name} {sum}"),
            TakeWishes = static want => new Thread(() =>
            {
                while (Console.ReadLine() is { } name)
                    want(name);
                Environment.Exit(1); // the game is gone; what was made by then is kept
            })
            { IsBackground = true }.Start(),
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
        if (line == List)
            list.TrySetResult();
        if (line?.Split(' ') is [File, var name, var sum])
            files.GetOrAdd(name, static _ => new(TaskCreationOptions.RunContinuationsAsynchronously)).TrySetResult(sum);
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
