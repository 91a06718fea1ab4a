namespace Qov.Socket;

/// <summary>What has arrived and waits for the rest of its message. Bytes are moved only to make room, not with each read.</summary>
public sealed class UnreadBytes
{
    byte[] bytes = new byte[4096];
    int start, end;

    public int Count => end - start;

    public ReadOnlySpan<byte> Span => bytes.AsSpan(start, Count);

    public void Add(ReadOnlySpan<byte> more)
    {
        if (end + more.Length > bytes.Length)
        {
            var old = Span;
            if (Count + more.Length > bytes.Length / 2)
                bytes = new byte[(Count + more.Length) * 2];
            old.CopyTo(bytes);
            start = 0;
            end = old.Length;
        }
        more.CopyTo(bytes.AsSpan(end));
        end += more.Length;
    }

    public void Drop(int count)
    {
        start += count;
        if (start == end)
            start = end = 0;
    }
}
