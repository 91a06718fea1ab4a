using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

/// <summary>What a batch held the last time.</summary>
sealed class QuadMemory
{
    readonly List<QuadRun> runs = [];
    Quad[] quads = [];
    int count = -1;

    public void Forget()
    {
        runs.Clear(); // keeps no picture alive
        count = -1;
    }

    /// <summary>True if it holds the same again. Remembers it either way.</summary>
    public bool Recalls(QuadBatch batch)
    {
        var now = batch.Waiting;
        bool same = batch.IsWhole && count == now.Length && batch.Runs.Count == runs.Count
            && MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes(quads.AsSpan(0, count)));
        for (int i = 0; same && i < runs.Count; i++)
            same = runs[i] == batch.Runs[i] && runs[i].Texture is not { Changed: true };
        if (same)
            return true;
        if (quads.Length < now.Length)
            quads = new Quad[(int)BitOperations.RoundUpToPowerOf2((uint)now.Length)];
        now.CopyTo(quads);
        count = now.Length;
        runs.Clear();
        runs.AddRange(batch.Runs);
        return false;
    }
}
