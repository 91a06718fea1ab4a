/*
 * Builds a square of cloud noise when Texture is first read, then hands out that same repeating
 * texture.
 */
using System.Numerics;

namespace Qov.Engine;

/// <summary>Soft white patches with clear air between them. They continue at the edges.</summary>
public static class CloudPattern
{
    const int Size = 128;

    static readonly Lazy<Texture> texture =
        new(static () => Texture.FromPixels(Size, Size, Make(), "clouds", mipmaps: true, repeats: true));

    public static Texture Texture => texture.Value;

    static byte[] Make()
    {
        byte[] pixels = new byte[Size * Size * 4];
        for (int i = 0; i < Size * Size; i++)
        {
            float tone = StonePattern.Clouds(new Vector2(i % Size, i / Size) / Size, 4, 47);
            // Tones up to 0.38 become clear air, those from 0.68 full white; 0.53 gives 0.5.
            float patch = Math.Clamp((tone - 0.38f) / 0.3f, 0, 1);
            // Four equal bytes are white premultiplied by its opacity; the curve eases both ends,
            // so 0.5 is stored as 127.
            pixels.AsSpan(i * 4, 4).Fill((byte)(patch * patch * (3 - 2 * patch) * 255));
        }
        return pixels;
    }
}
