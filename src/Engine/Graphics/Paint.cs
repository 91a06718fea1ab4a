namespace Qov.Engine;

/// <summary>How something is coloured. A plain colour does where nothing more is wanted.</summary>
public readonly record struct Paint(Color Color)
{
    /// <summary>The colour at its lower edge, for a gradient.</summary>
    public Color? Bottom { get; init; }

    /// <summary>The width of the line around a text or a box; pictures have none.</summary>
    public float Outline { get; init; }

    public Color OutlineColor { get; init; }

    /// <summary>Adds its light to what lies below instead of covering it.</summary>
    public bool IsLight { get; init; }

    public static implicit operator Paint(Color color) => new(color);
}

/// <summary>Which part of a gauge's picture shows. The round ones begin at the top.</summary>
public enum Fill { Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise }
