/*
 * Reads and writes AVI films whose pictures are whole JPEG files. The constructor walks the nested
 * chunks once and keeps only the place and length of each picture; Read then fetches the bytes of
 * one picture from the stream, in any order. Write needs no instance: it works out the sizes from
 * the picture lengths, then writes head, pictures and index strictly forward. Reading moves the
 * position of the one stream, so two threads must not read at once.
 */
using System.Buffers.Binary;
using System.Text;

namespace Qov.Engine;

/// <summary>A film without sound: JPEG pictures in an AVI file, which other programs can play too.</summary>
public sealed class AviFile : IDisposable
{
    /// <summary>
    /// Bytes before the first picture chunk: 12 for RIFF, 8 + 192 for the hdrl list, 12 for the
    /// head of the movi list. It must change along with those chunks.
    /// </summary>
    const int HeadSize = 224;

    readonly Stream file;
    readonly List<(long Start, int Length)> frames = [];

    /// <summary>Fails with an <see cref="IOException"/> or an <see cref="InvalidDataException"/>.</summary>
    public AviFile(Stream file)
    {
        this.file = file;
        if (Tag(0) != "RIFF" || Tag(8) != "AVI ")
            throw new InvalidDataException("This is no AVI file.");
        ReadChunks(12, file.Length);
        if (FramesPerSecond <= 0 || frames.Count == 0)
            throw new InvalidDataException("The film has no pictures.");
        (Width, Height) = ImageFile.ReadSize(Read(0));
    }

    public int Width { get; }
    public int Height { get; }
    public double FramesPerSecond { get; private set; }
    public int Count => frames.Count;

    public static AviFile Open(string path)
    {
        var file = File.OpenRead(path);
        try
        {
            return new AviFile(file);
        }
        catch
        {
            // If the constructor throws, the caller gets nothing to dispose, so the stream is
            // closed here.
            file.Dispose();
            throw;
        }
    }

    /// <summary>A picture as JPEG file.</summary>
    public byte[] Read(int frame) => Read(frames[frame].Start, frames[frame].Length);

    public void Dispose() => file.Dispose();

    public static void Write(Stream target, int width, int height, int framesPerSecond, IReadOnlyList<byte[]> pictures)
    {
        using var writer = new BinaryWriter(target, Encoding.ASCII, leaveOpen: true);
        // A picture takes 8 bytes of chunk head plus its length rounded up to even: 5 bytes take 8
        // + 6 = 14. Max throws on an empty list.
        int pictureSize = pictures.Sum(picture => 8 + (picture.Length + 1) / 2 * 2), largest = pictures.Max(picture => picture.Length);
        Chunk("RIFF", HeadSize - 8 + pictureSize + 8 + 16 * pictures.Count, "AVI ");
        Chunk("LIST", 192, "hdrl");
        Chunk("avih", 56);
        Numbers(1_000_000 / framesPerSecond, largest * framesPerSecond, 0, 0x10, pictures.Count, 0, 1, largest, width, height, 0, 0, 0, 0);
        Chunk("LIST", 116, "strl");
        Chunk("strh", 56, "vids", "MJPG");
        Numbers(0, 0, 0, 1, framesPerSecond, 0, pictures.Count, largest, -1, 0, 0, height << 16 | width);
        Chunk("strf", 40);
        Numbers(40, width, height, 24 << 16 | 1);
        writer.Write("MJPG"u8);
        Numbers(width * height * 3, 0, 0, 0, 0);
        Chunk("LIST", 4 + pictureSize, "movi");
        foreach (byte[] picture in pictures)
        {
            // The size leaves out the padding byte; ReadChunks adds it again when it steps on.
            Chunk("00dc", picture.Length);
            writer.Write(picture);
            if (picture.Length % 2 == 1)
                writer.Write((byte)0);
        }
        Chunk("idx1", 16 * pictures.Count);
        // Index offsets count from the movi tag, whose 4 letters precede the first picture.
        int at = 4;
        foreach (byte[] picture in pictures)
        {
            writer.Write("00dc"u8);
            Numbers(0x10, at, picture.Length);
            at += 8 + (picture.Length + 1) / 2 * 2;
        }

        void Chunk(string name, int size, params ReadOnlySpan<string> kinds)
        {
            writer.Write(Encoding.ASCII.GetBytes(name));
            writer.Write(size);
            foreach (string kind in kinds)
                writer.Write(Encoding.ASCII.GetBytes(kind));
        }

        void Numbers(params ReadOnlySpan<int> numbers)
        {
            foreach (int number in numbers)
                writer.Write(number);
        }
    }

    void ReadChunks(long at, long end)
    {
        while (at + 8 <= end)
        {
            string name = Tag(at);
            uint size = Number(at + 4);
            long start = at + 8, next = start + size + size % 2;
            // The extra byte lets a last chunk of odd size lack its padding.
            if (next > end + 1)
                return; // cut off: what came before it can be seen
            // A list holds 4 letters of kind before its chunks. The rate is a fraction: Write puts
            // 1 at offset 20 and 30 at 24 for 30 pictures per second.
            if (name == "LIST")
                ReadChunks(start + 4, start + size);
            else if (name == "strh" && Tag(start) == "vids" && Number(start + 20) is var scale and > 0)
                FramesPerSecond = (double)Number(start + 24) / scale;
            else if (name.EndsWith("dc", StringComparison.Ordinal) && size > 0)
                frames.Add((start, (int)size));
            at = next;
        }
    }

    string Tag(long at) => Encoding.ASCII.GetString(Read(at, 4));

    uint Number(long at) => BinaryPrimitives.ReadUInt32LittleEndian(Read(at, 4));

    byte[] Read(long at, int length)
    {
        byte[] bytes = new byte[length];
        file.Position = at;
        file.ReadExactly(bytes);
        return bytes;
    }
}
