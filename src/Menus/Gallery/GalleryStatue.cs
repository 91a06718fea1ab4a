using System.Numerics;

namespace Qov;

/// <summary>The statue behind the gallery's widgets. It turns by itself, and faster for a while when it is pushed.</summary>
public partial class GalleryStatue : Component
{
    const float SlowsDown = 0.35f;

    static readonly Func<Color, Material>[] stones = [Stone.Marble, Stone.Bronze, Stone.Jade, Stone.Obsidian, Stone.Terracotta];

    /// <summary>Degrees a second.</summary>
    [Authored] public float speed = 18;

    /// <summary>Lights that rise from its cracks.</summary>
    [Authored] ParticleSystem embers;

    MeshRenderer body = null!;
    Vector4 gloss;
    float push;

    public bool Turns { get; set; } = true;

    /// <summary>The colour in its cracks.</summary>
    public Color Glow
    {
        get => body.OwnMaterial.GetColor("_GlowColor");
        set => body.OwnMaterial.Set("_GlowColor", value);
    }

    protected override void OnCreate()
    {
        body = Object.Add<MeshRenderer>();
        body.Mesh = Guardian.Build();
        body.CastsShadow = true;
        SetStone(0, Color.Parse("#FFB43A"));
        embers.Figure = body;
    }

    public void SetStone(int kind, Color glow)
    {
        body.Material = stones[kind](glow);
        gloss = body.OwnMaterial.GetVector("_Gloss");
    }

    /// <summary>From 0, as it left the quarry, to 1.</summary>
    public void Polish(float share) =>
        body.OwnMaterial.Set("_Gloss", gloss with { X = gloss.X + 0.2f * share, Y = gloss.Y * (1 - 0.7f * share) });

    /// <param name="degrees">A second more, to the right.</param>
    public void Push(float degrees) => push -= degrees;

    protected override void OnFrame()
    {
        push *= MathF.Pow(SlowsDown, Clock.Delta);
        Object.LocalAngles += new Vector3(0, ((Turns ? speed : 0) + push) * Clock.Delta, 0);
    }
}
