using System.Collections.Concurrent;

namespace Qov.Content;

/// <summary>Work of very different length on all processors: each takes the next piece as soon as it is free.</summary>
static class SideBySide
{
    /// <summary>More at once would all begin something and wait for threads inside it.</summary>
    static readonly ParallelOptions all = new() { MaxDegreeOfParallelism = Environment.ProcessorCount };

    /// <summary>Something else has to be done meanwhile, on one processor, and everybody waits for that.</summary>
    static readonly ParallelOptions some = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 2) };

    /// <summary>
    /// A large piece, such as the film, shares its own work out as well: without threads for that, it would go on alone until all others
    /// are done.
    /// </summary>
    static SideBySide()
    {
        ThreadPool.GetMinThreads(out int threads, out int ports);
        ThreadPool.SetMinThreads(Math.Max(threads, Environment.ProcessorCount * 3), ports);
    }

    public static void Run(IEnumerable<Action> work, bool isBeside = false) =>
        Parallel.ForEach(Partitioner.Create(work, EnumerablePartitionerOptions.NoBuffering), isBeside ? some : all,
            static piece => piece());
}
