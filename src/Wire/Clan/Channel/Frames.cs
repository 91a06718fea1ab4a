namespace Qov.Socket;

/// <summary>Cuts what arrives on one connection into messages, and makes the bytes of those that leave.</summary>
public sealed class Frames
{
    /// <summary>The longest body that anybody sends. Who announces more would have the other side wait for ever.</summary>
    public const int LongestBody = 1 << 20;

    readonly UnreadBytes unread = new();

    public void Add(ReadOnlySpan<byte> bytes) => unread.Add(bytes);

    public bool IsEmpty => unread.Count == 0;

    /// <summary>Takes the next message if it is there whole. Its body is still scrambled.</summary>
    /// <exception cref="InvalidDataException">It announces a body that is too long: nothing after it can be trusted.</exception>
    public bool TryTake(out Header header, out byte[] body)
    {
        header = null!;
        body = [];
        if (!Header.checkHeader(unread))
            return false;
        header = Header.readHeader(unread.Span)!;
        int size = header.HeaderInfo.size;
        if (size > LongestBody)
            throw new InvalidDataException($"a message of {size} bytes");
        if (unread.Count < Header.HEADER_SIZE + size)
            return false;
        body = unread.Span.Slice(Header.HEADER_SIZE, size).ToArray();
        unread.Drop(Header.HEADER_SIZE + size);
        return true;
    }

    public static byte[] Make(Header.HeaderData info, SocketRecord record, string? key)
    {
        byte[] body = CryptUtil.CryptBytes(PackWriter.ToBytes(record), key);
        info.pid = (int)ProtocolUtil.KindOf(record);
        info.size = body.Length;
        return [.. Header.CreateHeader(info), .. body];
    }
}
