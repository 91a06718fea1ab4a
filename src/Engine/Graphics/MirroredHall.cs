using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// The museum at night as a polished ball would show it: a dark floor, blue dusk, two moonlit windows on the left, a warm lamp on the
/// right. What shines reflects this picture.
/// </summary>
public static class MirroredHall
{
    const int Size = 128;

    static readonly Vector3 floor = new(0.035f, 0.04f, 0.085f), dusk = new(0.3f, 0.4f, 0.66f), ceiling = new(0.07f, 0.09f, 0.2f),
        moon = new(0.9f, 0.96f, 1), lamp = new(1, 0.72f, 0.36f);

    static readonly Lazy<Texture> texture = new(Make);

    internal static Texture Texture => texture.Value;

    /// <param name="place">From -1 to 1, to the right and up.</param>
    /// <param name="blur">How many times the picture has been halved.</param>
    public static Vector3 ColorAt(Vector2 place, float blur = 0)
    {
        float soft = 0.02f * MathF.Pow(2, blur);
        var color = Vector3.Lerp(dusk, ceiling, Smooth(0, 0.9f, place.Y));
        color = Vector3.Lerp(floor, color, Smooth(-0.12f - soft, 0.02f + soft, place.Y));
        float height = Between(0.08f, 0.78f, place.Y);
        color = Vector3.Lerp(color, moon, height * (Between(-0.78f, -0.52f, place.X) + Between(-0.42f, -0.16f, place.X)));
        float fromLamp = Vector2.Distance(place, new(0.58f, 0.3f));
        color = Vector3.Lerp(color, lamp, Smooth(0.24f + soft, 0.1f - soft, fromLamp));
        return color + dusk * (0.5f * Smooth(0.86f - soft, 1, place.Length()));

        float Between(float from, float to, float value) =>
            Smooth(from - soft, from + soft, value) * Smooth(to + soft, to - soft, value);
    }

    static Texture Make()
    {
        byte[] pixels = new byte[Size * Size * 4];
        for (int y = 0; y < Size; y++)
            for (int x = 0; x < Size; x++)
            {
                var color = ColorAt(new Vector2(x + 0.5f, y + 0.5f) * 2 / Size - Vector2.One);
                var shown = Vector3.Clamp(color, Vector3.Zero, Vector3.One) * 255;
                int at = (y * Size + x) * 4;
                pixels[at] = (byte)shown.X;
                pixels[at + 1] = (byte)shown.Y;
                pixels[at + 2] = (byte)shown.Z;
                pixels[at + 3] = 255;
            }
        return Texture.FromPixels(Size, Size, pixels, "mirrored hall", mipmaps: true);
    }

    static float Smooth(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
