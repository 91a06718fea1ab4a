using System.Numerics;

namespace GwSystem.GwUtil;

public static class SystemUtil
{
    /// <summary>How many pixels of the screen one unit of a design of this size takes.</summary>
    public static Vector2 GetScreenPixelScale(int width, int height)
    {
        var (screenWidth, screenHeight) = Device.ScreenSize;
        return new((float)screenWidth / width, (float)screenHeight / height);
    }

    /// <summary>In the player's browser.</summary>
    public static void OpenWebBrowser(string url) => Device.Open(url);

    /// <summary>A new mail in the player's own program.</summary>
    public static void OpenMailer(string address, string subject, string body) =>
        Device.Open($"mailto:{address}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}");
}
