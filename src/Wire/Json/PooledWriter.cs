/*
 * Collects bytes in an array rented from the shared pool. The caller takes GetMemory or GetSpan,
 * fills it and calls Advance; Written shows the result until Dispose gives the array back.
 */
using System.Buffers;

namespace Qov;

/// <summary>Takes what is written into memory that goes round: only what is kept of it costs anything.</summary>
sealed class PooledWriter(int expected) : IBufferWriter<byte>, IDisposable
{
    byte[] buffer = ArrayPool<byte>.Shared.Rent(expected);
    int count;

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, count);

    public void Advance(int more) => count += more;

    public Span<byte> GetSpan(int sizeHint = 0) => GetMemory(sizeHint).Span;

    public Memory<byte> GetMemory(int sizeHint = 0)
    {
        if (buffer.Length - count < Math.Max(sizeHint, 1))
        {
            // With 4096 bytes, 4000 of them used and 200 asked for, only 96 are free, so Max(8192,
            // 4200) is rented.
            byte[] larger = ArrayPool<byte>.Shared.Rent(Math.Max(buffer.Length * 2, count + sizeHint));
            Written.CopyTo(larger);
            ArrayPool<byte>.Shared.Return(buffer);
            buffer = larger;
        }
        return buffer.AsMemory(count);
    }

    public void Dispose()
    {
        ArrayPool<byte>.Shared.Return(buffer);
        // Another renter may now own the array, so the reference is dropped.
        buffer = [];
    }
}
