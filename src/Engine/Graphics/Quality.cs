namespace Qov.Engine;

/// <summary>How much the drawing may cost.</summary>
public enum Quality { Standard, Low, Best }

/// <summary>What can be left out of a frame, to learn what it costs, or what it saves.</summary>
[Flags]
enum FramePart
{
    None = 0, CoarseMeshes = 1, KeptBackdrop = 2, Copy = 4, Shadows = 8, Glow = 16, Statues = 32, Widgets = 64,

    /// <summary>Where the processor draws, the grain of stone is looked up at one size, not between two.</summary>
    GrainOfOneSize = 128,

    /// <summary>Sparks and ribbons of light; all that stands about and is no statue.</summary>
    Sparks = 256, Room = 512,
}

public static class QualitySettings
{
    /// <summary>Only benches leave anything out.</summary>
    internal static FramePart LeftOut { get; set; }

    internal static bool Has(FramePart part) => (LeftOut & part) == 0;

    public static Quality Level { get; set; }

    /// <summary>The world is painted in so many pixels for each one across the window. Texts and widgets always get all of them.</summary>
    public static float Sharpness { get; set; } = 1;

    /// <summary>More pixels across than this are for machines that can do anything: nobody sees them in figures.</summary>
    const float WidestWorld = 2000;

    /// <summary>In how many pixels the world is painted for a picture that is so large in the window.</summary>
    public static (int Width, int Height) WorldSize(Rect place)
    {
        float share = Level == Quality.Best ? Sharpness : MathF.Min(Sharpness, WidestWorld / place.Width);
        return ((int)(place.Width * share), (int)(place.Height * share));
    }

    public static bool HasShadows => Level != Quality.Low && Has(FramePart.Shadows);

    /// <summary>Bright things shine beyond their edges.</summary>
    public static bool HasGlow => Level != Quality.Low && Has(FramePart.Glow);

    /// <summary>Meshes are painted with several samples a pixel: too many bytes a second for a weak graphics chip.</summary>
    public static bool HasSamples => Level != Quality.Low;
}
