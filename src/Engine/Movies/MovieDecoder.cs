/*
 * A worker thread decodes pictures into a fixed set of buffers, and Show hands the due one to a
 * texture. Buffers go round from free through the worker to ready and back, so a worker without a
 * free one waits for Show. The gate guards both collections, next and ended; each change that the
 * other side may wait for is followed by a pulse.
 */
namespace Qov.Engine;

/// <summary>Decodes the pictures of a film a little ahead of the moment when they are due.</summary>
sealed class MovieDecoder : IDisposable
{
    const int Ahead = 3;

    readonly AviFile film;
    readonly Thread thread;
    readonly object gate = new();
    readonly Queue<(int Frame, byte[] Pixels)> ready = new();
    readonly Stack<byte[]> free = new();
    /// <summary>
    /// Next is the picture the worker takes up next, last the one shown; -1 lets picture 0 count as
    /// new.
    /// </summary>
    int next, last = -1;
    bool ended;

    public MovieDecoder(AviFile film)
    {
        this.film = film;
        for (int i = 0; i < Ahead; i++)
            free.Push(new byte[film.Width * film.Height * 4]);
        thread = new Thread(Run) { Name = "movie", IsBackground = true };
        thread.Start();
    }

    /// <summary>Why it has stopped.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Shows the latest picture that is due. False if there is no new one.</summary>
    public bool Show(int due, Texture texture)
    {
        if (due <= last)
            return false;
        lock (gate)
        {
            next = Math.Max(next, due);
            // A stepped run looks the same on any machine.
            while (Clock.Stepped && Error is null && !ready.Any(picture => picture.Frame >= due))
            {
                // Old pictures may hold all the buffers; unless they are freed, the worker and
                // this loop would wait for each other.
                FreeOld(due);
                Monitor.Wait(gate);
            }
            (int Frame, byte[] Pixels) shown = default;
            // With 4, 5 and 6 ready and 5 due, 4 is dropped, 5 shown and 6 kept.
            while (ready.TryPeek(out var picture) && picture.Frame <= due)
            {
                if (shown.Pixels is not null)
                    free.Push(shown.Pixels);
                shown = ready.Dequeue();
            }
            if (shown.Pixels is null)
                return false;
            last = shown.Frame;
            texture.Update(shown.Pixels);
            free.Push(shown.Pixels);
            Monitor.PulseAll(gate);
            return true;
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            ended = true;
            Monitor.PulseAll(gate);
        }
        // Joined outside the lock, since the worker needs the gate to finish, and before the film
        // it reads is closed.
        thread.Join();
        film.Dispose();
    }

    void FreeOld(int due)
    {
        while (ready.TryPeek(out var picture) && picture.Frame < due)
            free.Push(ready.Dequeue().Pixels);
        Monitor.PulseAll(gate);
    }

    void Run()
    {
        try
        {
            while (Begin(out int frame, out byte[]? pixels))
            {
                // Decoded outside the lock, so that Show need not wait for it.
                ImageFile.Decode(film.Read(frame), pixels);
                lock (gate)
                {
                    ready.Enqueue((frame, pixels!));
                    Monitor.PulseAll(gate);
                }
            }
        }
        catch (Exception error)
        {
            lock (gate)
            {
                Error = error;
                Monitor.PulseAll(gate);
            }
        }
    }

    /// <summary>Waits for a free buffer. Pictures that are too late already are left out.</summary>
    bool Begin(out int frame, out byte[]? pixels)
    {
        lock (gate)
        {
            pixels = null;
            // After the last picture the worker sleeps here until Dispose.
            while (!ended && (next >= film.Count || !free.TryPop(out pixels)))
                Monitor.Wait(gate);
            frame = next++;
            return !ended;
        }
    }
}
