using System.Collections.Concurrent;

namespace Qov.Engine;

/// <summary>
/// One thread of its own decodes all sounds: while a screen loads, the shared workers are busy, and music must not wait for them.
/// </summary>
public sealed class SampleDecoder : IDisposable
{
    readonly BlockingCollection<(Samples Samples, IEnumerator<bool>? Steps)> queue = [];
    readonly Action ready;
    readonly Thread thread;
    volatile bool ended;

    /// <param name="ready">Called, on the decoder's thread, when a sound can begin.</param>
    public SampleDecoder(Action ready)
    {
        this.ready = ready;
        thread = new Thread(Run) { Name = "sound decoder", IsBackground = true, Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>Decodes a sound, once.</summary>
    public void Request(Samples samples)
    {
        if (samples.IsRequested)
            return;
        samples.IsRequested = true;
        queue.Add((samples, null));
    }

    public void Dispose()
    {
        ended = true;
        queue.Add(default);
        thread.Join();
        queue.Dispose();
    }

    /// <summary>Each sound has its turn, half a second long: a click doesn't wait for a symphony.</summary>
    void Run()
    {
        while (true)
        {
            var (samples, steps) = queue.Take();
            if (ended)
                return;
            steps ??= samples.Decode();
            bool couldStart = samples.CanStart;
            if (Step(samples, steps))
                queue.Add((samples, steps));
            if (!couldStart && (samples.CanStart || samples.Failed))
                ready();
        }
    }

    static bool Step(Samples samples, IEnumerator<bool> steps)
    {
        try
        {
            return steps.MoveNext();
        }
        catch (Exception error)
        {
            samples.Fail();
            if (error is not ObjectDisposedException) // its pack was closed: nobody waits for it
                Log.Error("a sound can't be decoded", error);
            return false;
        }
    }
}
