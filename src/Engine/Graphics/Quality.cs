namespace Qov.Engine;

/// <summary>How much the drawing may cost.</summary>
public enum Quality { Standard, Low, Best }

public static class QualitySettings
{
    public static Quality Level { get; set; }

    public static bool HasShadows => Level != Quality.Low;
}
