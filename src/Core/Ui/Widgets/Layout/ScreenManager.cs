using System.Numerics;

namespace GwSystem.GwGraphics;

/// <summary>
/// The game's screen is the logical picture: touches, cameras and canvases count in its points, however large the window is.
/// </summary>
public static class ScreenManager
{
    public static int DefaultScreenWidth => (int)Picture.Width;
    public static int DefaultScreenHeight => (int)Picture.Height;

    /// <summary>What one point of the screen is in a picture of this size.</summary>
    public static Vector2 GetScrennRate(int baseWidth, int baseHeight) => new(baseWidth / Picture.Width, baseHeight / Picture.Height);
}
