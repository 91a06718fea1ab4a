using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// The logical picture, 1600 by 900, as it lies in a window of any size: whole, as large as fits, with bars beside or above it.
/// </summary>
public static class Picture
{
    public const float Width = 1600, Height = 900;

    /// <summary>Units of the user interface over its whole width.</summary>
    public const float DesignWidth = 1280;

    /// <summary>Its place in a window of this many pixels, on whole pixels.</summary>
    public static Rect In(int width, int height)
    {
        float scale = Math.Min(width / Width, height / Height);
        float w = MathF.Round(Width * scale), h = MathF.Round(Height * scale);
        return new Rect(MathF.Floor((width - w) / 2), MathF.Floor((height - h) / 2), w, h);
    }

    /// <summary>From points of the picture, y upwards, to pixels, where the picture lies in this place.</summary>
    internal static Matrix3x2 ToPixels(Rect place)
    {
        float scale = place.Width / Width;
        return new Matrix3x2(scale, 0, 0, -scale, place.X, place.Bottom);
    }

    /// <summary>From a pixel of the window, y downwards, to a point of the picture, y upwards.</summary>
    public static Vector2 FromWindow(Vector2 pixel, int width, int height)
    {
        var place = In(width, height);
        return new Vector2((pixel.X - place.X) * Width / place.Width, Height - (pixel.Y - place.Y) * Height / place.Height);
    }
}
