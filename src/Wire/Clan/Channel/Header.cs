using static System.Buffers.Binary.BinaryPrimitives;

namespace Qov.Socket;

/// <summary>What stands before each message's body, open for everybody to read.</summary>
public sealed class Header(Header.HeaderData headerInfo)
{
    public const int HEADER_SIZE = 26;
    public const int HEADER_MAGIC_LEN = 4;
    public const string HEADER_MAGIC = "GLPH";
    public static readonly byte[] HEADER_MAGIC_BYTES = "GLPH"u8.ToArray();

    public struct HeaderData
    {
        public long version;
        public short platform;

        /// <summary>The bytes of the body that follows.</summary>
        public int size;

        /// <summary>A <see cref="PRTID"/>.</summary>
        public int pid;

        public int userId;

        /// <summary>No sender means a number below zero.</summary>
        public readonly bool IsValid => version >= 0 && platform >= 0 && size >= 0 && pid >= 0 && userId >= 0;
    }

    public HeaderData HeaderInfo => headerInfo;

    public static byte[] CreateHeader(HeaderData info)
    {
        byte[] bytes = new byte[HEADER_SIZE];
        HEADER_MAGIC_BYTES.CopyTo(bytes, 0);
        WriteInt64LittleEndian(bytes.AsSpan(4), info.version);
        WriteInt16LittleEndian(bytes.AsSpan(12), info.platform);
        WriteInt32LittleEndian(bytes.AsSpan(14), info.size);
        WriteInt32LittleEndian(bytes.AsSpan(18), info.pid);
        WriteInt32LittleEndian(bytes.AsSpan(22), info.userId);
        return bytes;
    }

    /// <summary>The bytes begin with the magic. Nothing if they are too few.</summary>
    public static Header? readHeader(ReadOnlySpan<byte> bytes) => bytes.Length < HEADER_SIZE ? null : new(new()
    {
        version = ReadInt64LittleEndian(bytes[4..]),
        platform = ReadInt16LittleEndian(bytes[12..]),
        size = ReadInt32LittleEndian(bytes[14..]),
        pid = ReadInt32LittleEndian(bytes[18..]),
        userId = ReadInt32LittleEndian(bytes[22..]),
    });

    /// <summary>Whether the unread bytes begin with a header now. Drops what stands before one, and one that can't be.</summary>
    public static bool checkHeader(UnreadBytes unread)
    {
        if (unread.Count <= HEADER_SIZE)
            return false;
        int start = unread.Span.IndexOf(HEADER_MAGIC_BYTES);
        unread.Drop(start >= 0 ? start : unread.Count - (HEADER_MAGIC_LEN - 1)); // the last ones may begin a magic
        if (start < 0 || unread.Count <= HEADER_SIZE)
            return false;
        if (readHeader(unread.Span)!.HeaderInfo.IsValid)
            return true;
        unread.Drop(HEADER_SIZE);
        return false;
    }
}
