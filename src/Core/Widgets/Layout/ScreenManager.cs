using System.Numerics;

namespace GwSystem.GwGraphics;

/// <summary>
/// The game's screen is the logical picture: touches, cameras and canvases count in its points, however large the window is.
/// </summary>
public static class ScreenManager
{
    public static int DefaultScreenWidth => (int)Picture.Width;
    public static int DefaultScreenHeight => (int)Picture.Height;

    /// <summary>The screen made smaller until it fits into this size, in its own shape; never larger than it is.</summary>
    public static Vector2 GetScreenResolution(int baseWidth, int baseHeight)
    {
        float rate = Math.Min(1, Math.Min(baseWidth / Picture.Width, baseHeight / Picture.Height));
        return new Vector2((int)(Picture.Width * rate), (int)(Picture.Height * rate));
    }

    /// <summary>
    /// Paints the world as if the screen were no larger than this, for slow machines. Texts and widgets stay as sharp as the
    /// window, and so does all of it at the screen's full size.
    /// </summary>
    public static void SetResolution(int baseWidth, int baseHeight) =>
        QualitySettings.Sharpness = GetScreenResolution(baseWidth, baseHeight).X / Picture.Width;

    /// <summary>What one point of the screen is in a picture of this size.</summary>
    public static Vector2 GetScrennRate(int baseWidth, int baseHeight) => new(baseWidth / Picture.Width, baseHeight / Picture.Height);
}
