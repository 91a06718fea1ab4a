using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Qov.Engine;

/// <summary>
/// Named files in one: what a sound binder opens. A wave bank is a pack too, and lies inside another one.
/// <para>"QSND", version, count, length of the index; then for each file name, offset, length and nonce; then the files.
/// A nonce other than 0 marks a file that is enciphered (AES in counter mode, so that any part of it can be read alone).</para>
/// </summary>
public sealed class SoundPack : IDisposable
{
    const uint Tag = 0x444E5351;
    const int Version = 1, HeaderSize = 16, LargestIndex = 1 << 24;

    delegate void Reader(long offset, Span<byte> target);
    readonly record struct Entry(long Offset, int Length, ulong Nonce);

    readonly Dictionary<string, Entry> entries = new(StringComparer.Ordinal);
    readonly Reader read;
    readonly IDisposable? file;

    SoundPack(Reader read, long length, IDisposable? file = null)
    {
        this.read = read;
        this.file = file;
        Span<byte> header = stackalloc byte[HeaderSize];
        if (length < HeaderSize)
            throw new InvalidDataException("Too short for a sound pack.");
        read(0, header);
        int count = BinaryPrimitives.ReadInt32LittleEndian(header[8..]), size = BinaryPrimitives.ReadInt32LittleEndian(header[12..]);
        if (BinaryPrimitives.ReadUInt32LittleEndian(header) != Tag || BinaryPrimitives.ReadInt32LittleEndian(header[4..]) != Version
            || size < 0 || size > LargestIndex || HeaderSize + size > length)
            throw new InvalidDataException("Not a sound pack, or enciphered with another key.");
        var index = new byte[size];
        read(HeaderSize, index);
        using var reader = new BinaryReader(new MemoryStream(index));
        for (int i = 0; i < count; i++)
        {
            string name = reader.ReadString();
            var entry = new Entry(reader.ReadInt64(), reader.ReadInt32(), reader.ReadUInt64());
            if (entry.Offset < HeaderSize + size || entry.Length < 0 || entry.Offset > length - entry.Length)
                throw new InvalidDataException($"'{name}' lies outside of its sound pack.");
            entries[name] = entry;
        }
    }

    public IReadOnlyCollection<string> Names => entries.Keys;

    public static SoundPack Open(string path)
    {
        var file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        try
        {
            return new SoundPack((offset, target) => ReadFully(file, offset, target), RandomAccess.GetLength(file), file);
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    /// <summary>The pack that lies inside this one under a name. It reads through this one, and ends with it.</summary>
    public SoundPack? OpenInner(string name, ulong key)
    {
        if (!entries.TryGetValue(name, out var entry))
            return null;
        var cipher = entry.Nonce == 0 ? null : new Cipher(key, entry.Nonce);
        return new SoundPack((offset, target) => Read(entry, offset, target, cipher), entry.Length);
    }

    /// <summary>A whole file, deciphered; null if the pack has none of that name. From any thread.</summary>
    public byte[]? Read(string name, ulong key = 0)
    {
        if (!entries.TryGetValue(name, out var entry))
            return null;
        var bytes = new byte[entry.Length];
        Read(entry, 0, bytes, entry.Nonce == 0 ? null : new Cipher(key, entry.Nonce));
        return bytes;
    }

    public void Dispose() => file?.Dispose();

    /// <summary>Writes a pack. Files are enciphered if a key is given, except those that <paramref name="plain"/> names.</summary>
    public static void Write(Stream target, IReadOnlyCollection<KeyValuePair<string, byte[]>> files, ulong key = 0,
        Func<string, bool>? plain = null)
    {
        var nonces = files.Select(file => key == 0 || plain?.Invoke(file.Key) == true ? 0 : NonceOf(file.Value)).ToArray();
        int indexSize = files.Sum(file => NameSize(file.Key) + 20);
        long offset = HeaderSize + indexSize;
        using var writer = new BinaryWriter(target, Encoding.UTF8, leaveOpen: true);
        writer.Write(Tag);
        writer.Write(Version);
        writer.Write(files.Count);
        writer.Write(indexSize);
        foreach (var ((name, bytes), nonce) in files.Zip(nonces))
        {
            writer.Write(name);
            writer.Write(offset);
            writer.Write(bytes.Length);
            writer.Write(nonce);
            offset += bytes.Length;
        }
        foreach (var ((_, bytes), nonce) in files.Zip(nonces))
        {
            if (nonce == 0)
                writer.Write(bytes);
            else
            {
                var secret = bytes.ToArray();
                new Cipher(key, nonce).Apply(0, secret);
                writer.Write(secret);
            }
        }
    }

    /// <summary>From the content, so that equal packs are equal files and no two files share a key stream.</summary>
    static ulong NonceOf(byte[] bytes) => BinaryPrimitives.ReadUInt64LittleEndian(SHA256.HashData(bytes)) | 1;

    static int NameSize(string name)
    {
        int size = Encoding.UTF8.GetByteCount(name);
        return size + (size < 128 ? 1 : 2);
    }

    void Read(Entry entry, long offset, Span<byte> target, Cipher? cipher)
    {
        if (offset < 0 || offset > entry.Length - target.Length)
            throw new EndOfStreamException("Read beyond the end of a sound pack's file.");
        read(entry.Offset + offset, target);
        cipher?.Apply(offset, target);
    }

    static void ReadFully(Microsoft.Win32.SafeHandles.SafeFileHandle file, long offset, Span<byte> target)
    {
        while (target.Length > 0)
        {
            int got = RandomAccess.Read(file, target, offset);
            if (got == 0)
                throw new EndOfStreamException("A sound pack has become shorter.");
            offset += got;
            target = target[got..];
        }
    }

    sealed class Cipher
    {
        const int BlockSize = 16;
        readonly byte[] key;
        readonly ulong nonce;

        public Cipher(ulong key, ulong nonce)
        {
            Span<byte> text = stackalloc byte[8];
            BinaryPrimitives.WriteUInt64LittleEndian(text, key);
            this.key = SHA256.HashData(text)[..16];
            this.nonce = nonce;
        }

        /// <summary>Enciphers or deciphers bytes that stand at an offset of the file.</summary>
        public void Apply(long offset, Span<byte> bytes)
        {
            using var aes = Aes.Create();
            aes.Key = key;
            Span<byte> counters = stackalloc byte[64 * BlockSize], stream = stackalloc byte[64 * BlockSize];
            while (bytes.Length > 0)
            {
                int skip = (int)(offset % BlockSize), count = Math.Min(bytes.Length, stream.Length - skip);
                int size = (skip + count + BlockSize - 1) / BlockSize * BlockSize;
                for (int i = 0; i < size; i += BlockSize)
                {
                    BinaryPrimitives.WriteUInt64LittleEndian(counters[i..], nonce);
                    BinaryPrimitives.WriteInt64LittleEndian(counters[(i + 8)..], (offset + i) / BlockSize);
                }
                aes.EncryptEcb(counters[..size], stream, PaddingMode.None);
                for (int i = 0; i < count; i++)
                    bytes[i] ^= stream[skip + i];
                offset += count;
                bytes = bytes[count..];
            }
        }
    }
}
