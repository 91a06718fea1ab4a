/*
 * Packs a picture behind five little-endian floats and unpacks it again; Write and Read must agree
 * on their order, since nothing in the bytes names them.
 */
using System.Buffers.Binary;

namespace Qov.Engine;

/// <summary>A sprite in an archive: its borders and scale, then the picture file as it is.</summary>
public static class SpriteFile
{
    const int HeadSize = 5 * sizeof(float);

    public static byte[] Write(ReadOnlySpan<byte> picture, Border border = default, float pixelsPerUnit = 1)
    {
        byte[] file = new byte[HeadSize + picture.Length];
        ReadOnlySpan<float> head = [border.Left, border.Top, border.Right, border.Bottom, pixelsPerUnit];
        for (int i = 0; i < head.Length; i++)
            BinaryPrimitives.WriteSingleLittleEndian(file.AsSpan(i * sizeof(float)), head[i]);
        picture.CopyTo(file.AsSpan(HeadSize));
        return file;
    }

    public static Sprite Read(string name, byte[] file)
    {
        // Float i starts at byte 4 * i, so the scale stands at 16 and the picture at 20; fewer
        // than 20 bytes throw.
        var border = new Border(Float(0), Float(1), Float(2), Float(3));
        return new Sprite(Texture.FromFile(file[HeadSize..], name), border, Float(4));

        float Float(int i) => BinaryPrimitives.ReadSingleLittleEndian(file.AsSpan(i * sizeof(float)));
    }
}
