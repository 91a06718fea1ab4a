using System.Diagnostics;

namespace Qov.Engine;

/// <summary>
/// Work that runs beside the frames: requests, downloads, jobs of workers. A stepped run waits for it before the next frame,
/// so that such a run neither races ahead of a server nor depends on the machine's speed.
/// </summary>
public static class InFlight
{
    static readonly Dictionary<long, string> work = []; // also the lock
    static long next;

    public static int Count { get { lock (work) return work.Count; } }

    /// <summary>Marks the start of such work; disposing marks its end, from any thread.</summary>
    public static Mark Begin(string what)
    {
        lock (work)
        {
            work.Add(++next, what);
            return new Mark(next);
        }
    }

    /// <summary>
    /// Whether work that began in this frame may be seen as done. In a stepped run that is the next frame's business, however fast the work
    /// was: else who waits for it would go on sometimes in this frame, sometimes in the next.
    /// </summary>
    public static bool CanShow(long begun) => !Clock.Stepped || Clock.Frame != begun;

    /// <summary>
    /// Waits until nothing is in flight. False, with a line in the log, if that takes longer than the limit; nobody waits again for what
    /// was given up.
    /// </summary>
    public static bool Settle(double seconds = 30)
    {
        long start = Stopwatch.GetTimestamp();
        lock (work)
            while (work.Count > 0)
            {
                var left = TimeSpan.FromSeconds(seconds) - Stopwatch.GetElapsedTime(start);
                if (left <= TimeSpan.Zero)
                {
                    Log.Error($"still in flight after {seconds} s: {string.Join(", ", work.Values)}");
                    work.Clear();
                    return false;
                }
                Monitor.Wait(work, left);
            }
        return true;
    }

    public readonly struct Mark(long id) : IDisposable
    {
        public void Dispose()
        {
            lock (work)
            {
                work.Remove(id);
                Monitor.PulseAll(work);
            }
        }
    }
}
