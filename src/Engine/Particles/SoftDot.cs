/*
 * Computes a round glow texture pixel by pixel on first use and keeps it for later callers.
 */
namespace Qov.Engine;

/// <summary>The picture of a single light: bright in the middle, fading to nothing.</summary>
static class SoftDot
{
    const int Size = 64;

    static readonly Lazy<Texture> texture = new(Make);

    public static Texture Texture => texture.Value;

    static Texture Make()
    {
        byte[] pixels = new byte[Size * Size * 4];
        for (int i = 0; i < Size * Size; i++)
        {
            float x = (i % Size + 0.5f) / Size * 2 - 1, y = (i / Size + 0.5f) / Size * 2 - 1;
            float left = Math.Max(0, 1 - MathF.Sqrt(x * x + y * y));
            float light = 0.55f * left * left + 0.45f * MathF.Pow(left, 6) * 1.6f;
            // One value fills all four channels, so alpha fades with colour; the sum would near
            // 0.55 + 0.72 = 1.27 at the middle, hence the cap.
            pixels.AsSpan(i * 4, 4).Fill((byte)(Math.Min(1, light) * 255));
        }
        return Texture.FromPixels(Size, Size, pixels, "light", mipmaps: true);
    }
}
