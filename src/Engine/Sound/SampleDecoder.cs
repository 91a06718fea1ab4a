namespace Qov.Engine;

/// <summary>One thread of its own decodes all sounds: while a screen loads, the shared workers are busy, and music must not wait for them.</summary>
public sealed class SampleDecoder : IDisposable
{
    readonly record struct Job(Samples Samples, IEnumerator<bool> Steps);

    readonly Lock gate = new();
    readonly LinkedList<Job> urgent = new(), later = new();
    readonly HashSet<Samples> known = [];
    readonly SemaphoreSlim work = new(0);
    readonly Thread thread;
    volatile bool ended;

    public SampleDecoder()
    {
        thread = new Thread(Run) { Name = "sound decoder", IsBackground = true, Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>Decodes a sound: before all others if it is to be heard now, else when there is time.</summary>
    public void Request(Samples samples, bool now)
    {
        if (samples.Ready == samples.Frames || samples.Failed)
            return;
        lock (gate)
        {
            bool hurry = now && !samples.Wanted;
            samples.Wanted |= now;
            if (known.Add(samples))
                (now ? urgent : later).AddLast(new Job(samples, samples.Decode()));
            else if (!hurry || !Hurry(samples))
                return;
        }
        work.Release();
    }

    public void Dispose()
    {
        ended = true;
        work.Release();
        thread.Join();
        work.Dispose();
    }

    bool Hurry(Samples samples)
    {
        for (var node = later.First; node != null; node = node.Next)
        {
            if (node.Value.Samples != samples)
                continue;
            later.Remove(node);
            urgent.AddLast(node);
            return true;
        }
        return false;
    }

    void Run()
    {
        while (true)
        {
            work.Wait();
            while (!ended && Take(out var job))
                Step(job);
            if (ended)
                return;
        }
    }

    bool Take(out Job job)
    {
        lock (gate)
        {
            var list = urgent.Count > 0 ? urgent : later;
            job = list.First?.Value ?? default;
            if (list.Count == 0)
                return false;
            list.RemoveFirst();
            return true;
        }
    }

    void Step(Job job)
    {
        bool more = false;
        try
        {
            more = job.Steps.MoveNext();
        }
        catch (Exception e)
        {
            job.Samples.Fail();
            if (e is not ObjectDisposedException) // its pack was closed: nobody waits for it
                Log.Error("a sound can't be decoded", e);
        }
        lock (gate)
        {
            if (more)
                (job.Samples.Wanted ? urgent : later).AddLast(job);
            else
                known.Remove(job.Samples);
        }
    }
}
