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
    /// <summary>Each piece is told, and the longest takes seconds: after that it hangs.</summary>
    static readonly TimeSpan longestSilence = TimeSpan.FromMinutes(5);

    readonly Process process;
    readonly Timer patience;
    readonly ConcurrentDictionary<string, TaskCompletionSource<string?>> files = new();
    readonly ConcurrentDictionary<string, bool> asked = new();
    double share;
    volatile bool hasOpening, hasTitle, hasEnded;
    volatile int exitCode;

    public ContentWork()
    {
        string program = Path.ChangeExtension(typeof(ContentWork).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
        var start = new ProcessStartInfo(program, [Options.Make]) { RedirectStandardOutput = true, RedirectStandardInput = true };
        int left = Math.Max(1, Environment.ProcessorCount - 1); // one is for the game
        start.Environment["DOTNET_PROCESSOR_COUNT"] = left.ToString(CultureInfo.InvariantCulture);
        start.Environment["DOTNET_TC_CallCountingDelayMs"] = "0"; // what is called often is compiled well at once
        start.Environment["DOTNET_GCgen0size"] = "0x2000000"; // else it takes gigabytes
        start.Environment["DOTNET_gcConcurrent"] = "0";
        start.Environment["MALLOC_ARENA_MAX"] = "2";
        process = Process.Start(start)!;
        patience = new Timer(_ => process.Kill(), null, longestSilence, Timeout.InfiniteTimeSpan);
        process.OutputDataReceived += (_, line) => Hear(line.Data);
        process.BeginOutputReadLine();
        End = WaitForEnd();
    }

    /// <summary>How much is there of what logo and title need, from 0 to 1.</summary>
    public double Share => Volatile.Read(ref share);

    /// <summary>All is made, or as much as can be.</summary>
    public Task End { get; }

    public bool HasEnded => hasEnded;

    /// <summary>All is there that the logo needs.</summary>
    public bool HasOpening => hasOpening || hasTitle;

    /// <summary>All is there that logo and title need, and it is known what players will download.</summary>
    public bool HasTitle => hasTitle;

    /// <summary>It ended in the middle: the system may have taken its memory.</summary>
    public bool IsBroken => hasEnded && exitCode is not (0 or 1);

    /// <summary>
    /// Makes this file before others. Ends when it can be downloaded, with its sum; with null if it can't be made, or if all has ended.
    /// </summary>
    public Task<string?> Want(string file)
    {
        var ready = files.GetOrAdd(file, static _ => new(TaskCreationOptions.RunContinuationsAsynchronously));
        if (!ready.Task.IsCompleted && asked.TryAdd(file, true))
            try
            {
                lock (files)
                {
                    process.StandardInput.WriteLine(file);
                    process.StandardInput.Flush();
                }
            }
            catch (Exception error) when (error is IOException or InvalidOperationException)
            {
                // It has just ended.
            }
        if (hasEnded)
            ready.TrySetResult(null);
        return ready.Task;
    }

    /// <summary>Whether this file can be downloaded. Nobody is in a hurry for it.</summary>
    public bool Has(string file) => hasEnded || (files.TryGetValue(file, out var ready) && ready.Task.IsCompleted);

    /// <summary>What the process itself does.</summary>
    public static int Make()
    {
        var wishes = new ConcurrentQueue<string>();
        new Thread(() =>
        {
            while (Console.ReadLine() is { } file)
                wishes.Enqueue(file);
            Console.Error.WriteLine("The input has ended, and with it whoever waited for the content. What was made by then is kept.");
            Environment.Exit(2);
        })
        { IsBackground = true }.Start();
        return Tell(ContentBuild.Run(new ContentOptions { IsAwaited = true, News = Console.WriteLine, Wishes = wishes }));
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
        patience.Change(longestSilence, Timeout.InfiniteTimeSpan);
        switch (line?.Split(' '))
        {
            case [BuildNews.Opening]:
                hasOpening = true;
                break;
            case [BuildNews.Title, var done, var all]:
                Volatile.Write(ref share, Math.Max(share, double.Parse(done) / Math.Max(1, double.Parse(all))));
                hasTitle |= done == all;
                break;
            case [BuildNews.Finished or BuildNews.Kept, var name, var sum, ..]:
                Answer(name, sum);
                break;
            case [BuildNews.Lost, var name]:
                Answer(name, null);
                break;
        }

        void Answer(string name, string? sum) =>
            files.GetOrAdd(name, static _ => new(TaskCreationOptions.RunContinuationsAsynchronously)).TrySetResult(sum);
    }

    async Task WaitForEnd()
    {
        await process.WaitForExitAsync();
        await patience.DisposeAsync();
        exitCode = process.ExitCode;
        hasTitle |= exitCode == 0; // another program had made it
        hasEnded = true;
        foreach (var file in files.Values)
            file.TrySetResult(null);
    }

    /// <summary>What was made by then is kept; the next start goes on from there.</summary>
    public void Dispose()
    {
        if (!hasEnded)
            process.Kill();
    }
}
