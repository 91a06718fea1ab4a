using System.Collections.Concurrent;

namespace Qov.Content;

/// <summary>Work of very different length on all processors: each takes the next piece as soon as it is free.</summary>
static class SideBySide
{
    /// <summary>More at once would all begin something and wait for threads inside it.</summary>
    static readonly ParallelOptions all = new() { MaxDegreeOfParallelism = Environment.ProcessorCount };

    /// <summary>Something else has to be done meanwhile, on one processor, and everybody waits for that.</summary>
    static readonly ParallelOptions some = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 2) };

    public static void Run(IEnumerable<Action> work, bool isBeside = false) =>
        Parallel.ForEach(Partitioner.Create(work, EnumerablePartitionerOptions.NoBuffering), isBeside ? some : all,
            static piece => piece());
}
