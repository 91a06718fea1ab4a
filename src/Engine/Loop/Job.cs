using System.Runtime.CompilerServices;

namespace Qov.Engine;

/// <summary>
/// Work on another thread that a routine can wait for: <c>yield return job;</c>. What it gives is read on the main thread.
/// </summary>
public sealed class Job<T>(string what) : IOperation
{
    readonly long begun = Clock.Frame;
    volatile bool done;

    public bool IsDone => done && InFlight.CanShow(begun);

    /// <summary>Once done; nothing if the work failed.</summary>
    public T? Result { get; private set; }

    public Exception? Error { get; private set; }

    internal void Run(Func<T> work) =>
        ThreadPool.UnsafeQueueUserWorkItem(new Errand(() => Do(work), InFlight.Begin(what)), preferLocal: false);

    void Do(Func<T> work)
    {
        try
        {
            Result = work();
        }
        catch (Exception error)
        {
            Error = error;
        }
        done = true;
    }

    /// <summary>With nothing in flight no worker holds what it has made: so whoever counts what is left finds nothing else.</summary>
    sealed class Errand(Action work, InFlight.Mark inFlight) : IThreadPoolWorkItem
    {
        Action? work = work;

        public void Execute()
        {
            Do();
            inFlight.Dispose();
        }

        [MethodImpl(MethodImplOptions.NoInlining)]
        void Do()
        {
            work!();
            work = null;
        }
    }

    public override string ToString() => what;
}

public static class Job
{
    /// <param name="what">What it is, for the log.</param>
    public static Job<T> Run<T>(string what, Func<T> work)
    {
        var job = new Job<T>(what);
        job.Run(work);
        return job;
    }
}
