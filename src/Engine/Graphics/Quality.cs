namespace Qov.Engine;

/// <summary>How much the drawing may cost.</summary>
public enum Quality { Standard, Low, Best }

public static class QualitySettings
{
    public static Quality Level { get; set; }

    /// <summary>The world is painted in so many pixels for each one across the window. Texts and widgets always get all of them.</summary>
    public static float Sharpness { get; set; } = 1;

    public static bool HasShadows => Level != Quality.Low;
}
