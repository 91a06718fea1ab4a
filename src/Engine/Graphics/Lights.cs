using System.Numerics;

namespace Qov.Engine;

/// <summary>A light at a place, which reaches so far.</summary>
public readonly record struct Lamp(Vector3 Position, float Range, Color Color);

/// <summary>The light of a scene as its surfaces get it.</summary>
public sealed class Lights
{
    public const int MostLamps = 4;

    /// <summary>Where the main light shines to.</summary>
    public Vector3 Direction { get; set; } = Vector3.Normalize(new Vector3(0.75f, -0.6f, 0.45f));

    public Color Color { get; set; } = new(0.94f, 0.9f, 0.82f);

    /// <summary>What reaches the shaded side.</summary>
    public Color Ambient { get; set; } = new(0.24f, 0.29f, 0.46f);

    /// <summary>The nearest of these count, four at most.</summary>
    public List<Lamp> Lamps { get; } = [];

    /// <summary>Where figures throw their shadows, and how dark these are.</summary>
    public float Ground { get; set; }

    public Color Shadow { get; set; } = Color.Clear;

    /// <summary>What distant things fade into; its opacity is how much of them it hides in the end.</summary>
    public Color Fog { get; set; } = Color.Clear;

    public float FogStart { get; set; } = 10;
    public float FogEnd { get; set; } = 60;
}
