using System.Buffers;

namespace Qov;

/// <summary>
/// Takes what is written into memory that is used again: only what is kept of it costs anything. One such piece stays, not one for
/// each thread.
/// </summary>
sealed class SpareWriter(int expected) : IBufferWriter<byte>, IDisposable
{
    const int LargestKept = 8 << 20;

    static byte[]? spare;

    byte[] buffer = Interlocked.Exchange(ref spare, null) ?? new byte[expected];
    int count;

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, count);

    public void Advance(int more) => count += more;

    public Span<byte> GetSpan(int sizeHint = 0) => GetMemory(sizeHint).Span;

    public Memory<byte> GetMemory(int sizeHint = 0)
    {
        if (buffer.Length - count < Math.Max(sizeHint, 1))
            Array.Resize(ref buffer, Math.Max(buffer.Length * 2, count + sizeHint));
        return buffer.AsMemory(count);
    }

    /// <summary>What was written is gone from here on.</summary>
    public void Dispose()
    {
        if (buffer.Length is > 0 and <= LargestKept)
            Volatile.Write(ref spare, buffer);
        buffer = [];
    }
}
