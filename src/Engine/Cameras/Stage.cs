namespace Qov.Engine;

/// <summary>What the scenes hold for the eye at this moment: cameras, lights, and all that can be seen.</summary>
static class Stage
{
    public static List<Camera> Cameras { get; } = [];
    public static List<Light> Lights { get; } = [];
    public static List<Atmosphere> Atmospheres { get; } = [];
    public static List<Renderer> Renderers { get; } = new(512);
    public static List<ParticleSystem> Particles { get; } = [];

    /// <summary>The light that now falls on everything.</summary>
    public static void Light(Lights lights)
    {
        lights.Lamps.Clear();
        lights.Color = Color.Clear;
        foreach (var light in Lights)
            light.Shine(lights);
        foreach (var system in Particles)
            system.Shine(lights);
        if (Atmosphere.Current is { } air)
            air.Fill(lights);
        else
        {
            lights.Ambient = Atmosphere.Night;
            lights.Fog = Color.Clear;
            lights.Shadow = Color.Clear;
        }
    }

    public static void Reset()
    {
        Cameras.Clear();
        Lights.Clear();
        Atmospheres.Clear();
        Renderers.Clear();
        Particles.Clear();
    }
}
