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

    internal void Run(Func<T> work)
    {
        var inFlight = InFlight.Begin(what);
        ThreadPool.UnsafeQueueUserWorkItem(_ =>
        {
            using var end = inFlight;
            try
            {
                Result = work();
            }
            catch (Exception error)
            {
                Error = error;
            }
            done = true;
        }, null);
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
