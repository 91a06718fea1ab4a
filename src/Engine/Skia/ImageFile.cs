using System.Buffers.Binary;
using SkiaSharp;

namespace Qov.Engine;

/// <summary>Reads and writes picture files. Pixels are rows of RGBA, top row first, premultiplied.</summary>
public static class ImageFile
{
    public readonly record struct Image(int Width, int Height, byte[] Pixels);

    public static (int Width, int Height) ReadSize(ReadOnlySpan<byte> file)
    {
        // A PNG says its size at a fixed place, and nearly all files are PNG.
        if (file.Length > 24 && file.StartsWith(PngHead))
            return (ReadInt(file[16..]), ReadInt(file[20..]));
        using var codec = Open(file);
        return (codec.Info.Width, codec.Info.Height);
    }

    public static Image Decode(ReadOnlySpan<byte> file)
    {
        using var codec = Open(file);
        byte[] pixels = new byte[codec.Info.Width * codec.Info.Height * 4];
        Decode(codec, pixels);
        return new Image(codec.Info.Width, codec.Info.Height, pixels);
    }

    /// <summary>Into a buffer that is used again, for pictures that follow each other.</summary>
    public static void Decode(ReadOnlySpan<byte> file, Span<byte> pixels)
    {
        using var codec = Open(file);
        Decode(codec, pixels);
    }

    /// <summary>As PNG without alpha, which is how a picture of the screen is meant.</summary>
    public static byte[] EncodePng(int width, int height, ReadOnlySpan<byte> pixels) =>
        Encode(width, height, pixels, static pixmap => pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 4)));

    /// <param name="quality">From 0 to 100.</param>
    public static byte[] EncodeJpeg(int width, int height, ReadOnlySpan<byte> pixels, int quality = 85) =>
        Encode(width, height, pixels, pixmap => pixmap.Encode(new SKJpegEncoderOptions(quality)));

    static unsafe byte[] Encode(int width, int height, ReadOnlySpan<byte> pixels, Func<SKPixmap, SKData?> encode)
    {
        fixed (byte* first = pixels)
        {
            using var pixmap = new SKPixmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)first);
            using SKData? data = encode(pixmap);
            return data?.ToArray() ?? throw new InvalidOperationException("The picture cannot be written.");
        }
    }

    static SKCodec Open(ReadOnlySpan<byte> file) =>
        SKCodec.Create(SKData.CreateCopy(file)) ?? throw new InvalidDataException("This is no picture file that can be read.");

    static unsafe void Decode(SKCodec codec, Span<byte> pixels)
    {
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (pixels.Length < info.BytesSize)
            throw new ArgumentException($"The buffer holds {pixels.Length} bytes, the picture {info.BytesSize}.", nameof(pixels));
        fixed (byte* first = pixels)
        {
            var result = codec.GetPixels(info, (nint)first);
            // A file that was cut off still shows what it has.
            if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
                throw new InvalidDataException($"The picture cannot be decoded: {result}.");
        }
    }

    static ReadOnlySpan<byte> PngHead => [0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10];

    static int ReadInt(ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadInt32BigEndian(bytes);
}
