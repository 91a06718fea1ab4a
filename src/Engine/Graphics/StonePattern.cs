using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// The grain of stone, made once and laid on every figure: its tone in red, fine cracks in green, the light around them in blue,
/// and in its fourth part where there are any.
/// It continues at its edges.
/// </summary>
public static class StonePattern
{
    const int Size = 256, Cells = 6;

    static readonly Lazy<byte[]> pixels = new(Make);
    static readonly Lazy<Texture> texture =
        new(static () => Texture.FromPixels(Size, Size, pixels.Value, "stone", mipmaps: true, repeats: true));

    internal static Texture Texture => texture.Value;

    /// <param name="at">In repetitions of the pattern.</param>
    public static Vector4 ColorAt(Vector2 at)
    {
        int x = (int)MathF.Floor(at.X * Size) & Size - 1, y = (int)MathF.Floor(at.Y * Size) & Size - 1;
        var color = pixels.Value.AsSpan((y * Size + x) * 4, 4);
        return new Vector4(color[0], color[1], color[2], color[3]) / 255;
    }

    static byte[] Make()
    {
        byte[] pixels = new byte[Size * Size * 4];
        Parallel.For(0, Size, y =>
        {
            for (int x = 0; x < Size; x++)
            {
                var at = new Vector2(x, y) / Size;
                float tone = Clouds(at, 4, 11) * 0.65f + Vein(at) * 0.35f;
                // Cracks are the borders between cells, bent by noise, and only here and there.
                var bent = at + (new Vector2(Clouds(at, 6, 3), Clouds(at, 6, 7)) - new Vector2(0.5f)) * 0.14f;
                float away = ToBorder(bent * Cells), present = Smooth(0.46f, 0.6f, Clouds(at, 3, 23));
                int o = (y * Size + x) * 4;
                pixels[o] = Byte(tone);
                pixels[o + 1] = Byte(Smooth(0.05f, 0.015f, away));
                pixels[o + 2] = Byte(Smooth(0.3f, 0, away));
                pixels[o + 3] = Byte(present);
            }
        });
        return pixels;
    }

    static float Vein(Vector2 at)
    {
        float line = MathF.Abs(Clouds(at, 3, 31) - 0.5f) * 2;
        return Smooth(0, 0.16f, line);
    }

    /// <summary>How far a point is from the border between the two nearest cells.</summary>
    static float ToBorder(Vector2 at)
    {
        int cellX = (int)MathF.Floor(at.X), cellY = (int)MathF.Floor(at.Y);
        float nearest = 9, next = 9;
        for (int y = cellY - 1; y <= cellY + 1; y++)
            for (int x = cellX - 1; x <= cellX + 1; x++)
            {
                var seed = new Vector2(x + Random(x, y, Cells, 1) * 0.9f, y + Random(x, y, Cells, 2) * 0.9f);
                float distance = Vector2.Distance(at, seed);
                (nearest, next) = distance < nearest ? (distance, nearest) : (nearest, Math.Min(next, distance));
            }
        return next - nearest;
    }

    /// <summary>Soft noise of several finenesses, from 0 to 1.</summary>
    internal static float Clouds(Vector2 at, int cells, int seed)
    {
        float sum = 0, weight = 0.5f;
        for (int octave = 0; octave < 4; octave++, cells *= 2, weight /= 2)
        {
            var p = at * cells;
            int x = (int)MathF.Floor(p.X), y = (int)MathF.Floor(p.Y);
            float fx = Smooth(0, 1, p.X - x), fy = Smooth(0, 1, p.Y - y);
            float top = float.Lerp(Random(x, y, cells, seed), Random(x + 1, y, cells, seed), fx);
            float bottom = float.Lerp(Random(x, y + 1, cells, seed), Random(x + 1, y + 1, cells, seed), fx);
            sum += float.Lerp(top, bottom, fy) * weight;
        }
        return sum / 0.9375f;
    }

    static float Random(int x, int y, int period, int seed)
    {
        uint h = (uint)((x % period + period) % period * 374761393 + (y % period + period) % period * 668265263 + seed * 974634777);
        h = (h ^ h >> 13) * 1274126177;
        return ((h ^ h >> 16) & 0xFFFF) / 65535f;
    }

    static float Smooth(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    static byte Byte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);
}
