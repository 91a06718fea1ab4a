using System.Numerics;

namespace Qov.Engine;

public enum LightKind
{
    /// <summary>From far away, along the object's forward direction. Of several the brightest counts.</summary>
    Sun,

    /// <summary>From where the object stands, all around.</summary>
    Lamp,
}

public sealed partial class Light : Component
{
    [Authored] public LightKind Kind { get; set; }
    [Authored] public Color Color { get; set; } = new(0.94f, 0.9f, 0.82f);
    [Authored] public float Strength { get; set; } = 1;

    /// <summary>How far a lamp reaches.</summary>
    [Authored] public float Range { get; set; } = 5;

    internal void Shine(Lights lights)
    {
        var color = new Color(Color.R * Strength, Color.G * Strength, Color.B * Strength);
        if (Kind == LightKind.Lamp)
            lights.Lamps.Add(new Lamp(Object.Position, Range, color));
        else if (Brightness(color) > Brightness(lights.Color))
        {
            lights.Color = color;
            lights.Direction = Object.Forward;
        }
    }

    static float Brightness(Color color) => Vector3.Dot(new Vector3(color.R, color.G, color.B), new Vector3(0.3f, 0.6f, 0.1f));

    protected internal override void OnEnabled() => Stage.Lights.Add(this);
    protected internal override void OnDisabled() => Stage.Lights.Remove(this);
}
