namespace Qov.Engine;

/// <summary>The light on shaded sides, and the fog. The one that appeared last counts.</summary>
public sealed partial class Atmosphere : Component
{
    internal static readonly Color Night = new(0.24f, 0.29f, 0.46f);

    /// <summary>The one that counts now: the last that came.</summary>
    public static Atmosphere? Current => Stage.Atmospheres.Count > 0 ? Stage.Atmospheres[^1] : null;

    [Authored] public Color Ambient { get; set; } = Night;

    /// <summary>Its opacity is how much it hides in the end.</summary>
    [Authored] public Color Fog { get; set; } = Color.Clear;

    [Authored] public float FogStart { get; set; } = 10;
    [Authored] public float FogEnd { get; set; } = 60;

    /// <summary>The height of the ground on which figures throw their shadows.</summary>
    [Authored] public float Ground { get; set; }

    /// <summary>Its opacity is how dark they are.</summary>
    [Authored] public Color Shadow { get; set; } = new(0.01f, 0.015f, 0.04f, 0.55f);

    internal void Fill(Lights lights)
    {
        lights.Ambient = Ambient;
        lights.Fog = Fog;
        lights.FogStart = FogStart;
        lights.FogEnd = FogEnd;
        lights.Ground = Ground;
        lights.Shadow = Shadow;
    }

    protected internal override void OnEnabled() => Stage.Atmospheres.Add(this);
    protected internal override void OnDisabled() => Stage.Atmospheres.Remove(this);
}
