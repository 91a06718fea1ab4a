namespace GwSystem.GwGraphics.GwMaterial;

/// <summary>Fades the tint of its renderer out, or in again.</summary>
public partial class GwMatAlphaFade : Component
{
    /// <summary>A tint's full strength.</summary>
    const float Full = 0.5f;

    /// <summary>Seconds from one end to the other.</summary>
    [Authored] float time = 1;

    bool fade;

    Material? Own => Get<Renderer>()?.OwnMaterial;

    /// <summary>False if it isn't fully there.</summary>
    public bool FadeOut() => Start(GetTintColor().A >= Full, fadesOut: true);

    /// <summary>False if something of it is still there.</summary>
    public bool FadeIn() => Start(GetTintColor().A <= 0, fadesOut: false);

    public bool FadeInOut(bool fadeIn) => fadeIn ? FadeIn() : FadeOut();

    public Color GetTintColor() => Own?.GetColor("_TintColor") ?? Color.White;
    public void SetTintColor(Color color) => Own?.Set("_TintColor", color);

    bool Start(bool can, bool fadesOut)
    {
        if (can)
        {
            fade = fadesOut;
            IsFading = true;
        }
        return can;
    }

    bool IsFading { get; set; }

    protected override void OnFrame()
    {
        if (!IsFading)
            return;
        var tint = GetTintColor();
        float alpha = Math.Clamp(tint.A + Full * Clock.Delta / MathF.Max(time, 1e-3f) * (fade ? -1 : 1), 0, Full);
        IsFading = alpha is > 0 and < Full;
        SetTintColor(tint with { A = alpha });
    }
}
