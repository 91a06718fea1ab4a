using System.Collections.Concurrent;

namespace Qov.Content;

/// <summary>Work of very different length on all processors: each takes the next piece as soon as it is free.</summary>
static class SideBySide
{
    /// <summary>More at once would all begin something and wait for threads inside it.</summary>
    static readonly ParallelOptions all = new() { MaxDegreeOfParallelism = Environment.ProcessorCount };

    public static void Run(IEnumerable<Action> work) =>
        Parallel.ForEach(Partitioner.Create(work, EnumerablePartitionerOptions.NoBuffering), all, static piece => piece());
}
